/*
 * Tallies what many visits bring and turns the tallies into text for a person. The driver's frame
 * event feeds it with the grants that the analytics service reported, and the caller feeds it with
 * a note after each return and each visit. The tallies only grow, and Summary and Complaint merely
 * read them, so both can be asked for at any time.
 */
#include "tools/workshop/Chronicle.h"

#include "backend/LocalServer.h"
#include "backend/analytics/IngestionService.h"
#include "core/numbers/Numbers.h"
#include "events/EventService.h"

Chronicle::Chronicle(Driver& givenGame, std::filesystem::path pictures)
    : game(givenGame)
    , folder(std::move(pictures)) {
    // The server keeps only the newest reports.
    constexpr int framesBetweenLooks = 150;
    // At thirty frames a second this looks once in five seconds of the game. Reports that arrive
    // after the last look stay uncounted.
    game.FrameComputed.Add(*this, [this](double) {
        if (++frames % framesBetweenLooks == 0) ReadReports();
    });
}

void Chronicle::ReadReports() {
    auto const& service = game.Services().Get<IngestionService>();
    auto const count = service.Count();
    if (count == reportsRead) return;
    auto const kept = service.Events();
    // The count goes on growing while the list holds only its newest part. With 120 read before,
    // 200 counted now and 50 kept, 80 are new but only the last 50 can still be read. The exchange
    // remembers the new count in the same step.
    auto const unread = std::min(kept.size(), count - std::exchange(reportsRead, count));
    for (auto const& report : std::span(kept).last(unread)) {
        if (!report["event_info"]["type"].AsText().ends_with("_transaction")) continue;
        Json const& source = report["event_info"]["data"]["source"];
        auto const name = report["event_info"]["name"].AsText();
        if (name.find("reward") == name.npos && name.find("claim") == name.npos) continue;
        // A source that isn't text leaves the report's name alone as the key.
        ++gains[name + " " + (source.IsText() ? source.AsText() : "")];
    }
}

void Chronicle::NoteReturn(int day) {
    if (folder.empty()) return;
    char name[32];
    // The last number runs 1, 2, 3 and then 1 again, across the days: the fifth return, on day 9,
    // is written to lobby-09-2.png.
    std::snprintf(name, sizeof name, "lobby-%02d-%d.png", day, 1 + returns++ % 3);
    game.Picture(folder / name);
}

void Chronicle::NoteVisit(FirstWeek::Visit const& visit) {
    // Two covers on the return and one after a match make three for this visit. A visit on which
    // nothing opened is still noted as zero, since the size of this list is the number of visits.
    std::size_t opened = visit.Return.Covers.size();
    matches += static_cast<int>(visit.AfterMatches.size());
    for (auto const& cover : visit.Return.Covers) ++greetings["on a return: " + cover.Name];
    for (auto const& arrival : visit.AfterMatches) {
        opened += arrival.Covers.size();
        for (auto const& cover : arrival.Covers) ++greetings["after a match: " + cover.Name];
    }
    openedOnVisits.push_back(opened);
    for (auto const& event : EventService::GetActiveEvents()) ++running[event->Reference()];
}

static std::string Listed(std::map<std::string, int> const& counts) {
    std::string text;
    for (auto const& [what, count] : counts) text += "  " + NumberText(count) + "  " + what + "\n";
    return text;
}

// The gift of the day and a goal that was reached are worth it.
std::string Chronicle::Complaint() const {
    std::string complaints;
    // The division drops the remainder: on ten visits the limit is three, so four times is a
    // complaint.
    int const visits = static_cast<int>(openedOnVisits.size());
    for (auto const& [greeting, times] : greetings)
        if (times > visits / 3 && !greeting.ends_with("DailyCalendarModal") && !greeting.ends_with("GoalsView"))
            complaints += "On " + NumberText(visits) + " visits this opened by itself " + NumberText(times) +
                          " times, " + greeting + "\n";
    return complaints;
}

std::string Chronicle::Summary() const {
    auto opened = openedOnVisits;
    std::ranges::sort(opened);
    // Of an even number of visits the upper middle one is taken: 1, 2, 4, 7 give 4. Without a
    // visit there is no element to read.
    std::string const perVisit = opened.empty() ? ""
                                                : ", on a visit " + NumberText(opened[opened.size() / 2]) +
                                                      " in the median and " + NumberText(opened.back()) + " at most";
    return NumberText(opened.size()) + " visits, " + NumberText(matches) + " matches\nOpened by itself" + perVisit +
           ":\n" + Listed(greetings) + "Events, and the visits on which they ran:\n" + Listed(running) + "Paid:\n" +
           Listed(gains);
}
