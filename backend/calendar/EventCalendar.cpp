/*
 * Turns patterns of events into dated rows. The constructor lays each pattern over its file's
 * defaults, and `Read` checks it and stores one entry for each first start. `Between` finds the
 * occurrences that touch a span, and `RowsOf` fills their placeholders and groups the rows by
 * model; `RowsAround` does so for the days around now, `RowsOfOneCycle` for a full repeat.
 * `Conflicts` compares the occurrences of that cycle with one another and with shipped seasons.
 * Occurrences point at patterns, so they must not outlive the calendar.
 */
#include "backend/calendar/EventCalendar.h"

#include "core/Failures.h"
#include "core/numbers/Numbers.h"
#include "data/refdata/depots/RowPatterns.h"
#include "engine/services/SafeFile.h"

#include <algorithm>

namespace {

// Puts a Z on the time as it is, so it must be UTC already; `TimeIn` sees to that for times that
// are read.
std::string Written(DateTime time) { return time.ToString("yyyy-MM-ddTHH:mm:ss") + "Z"; }
DateTime TimeIn(Json const& text) { return DateTime::ParseIso(text.AsText()).ToUniversalTime(); }

}

EventCalendar::EventCalendar(std::filesystem::path const& folder) {
    // A folder lists its files in no certain order. The set sorts them, so the patterns, and the
    // rows made of them, come in the same order everywhere.
    for (auto const& file : std::set<std::filesystem::path>(std::filesystem::directory_iterator(folder), {})) try {
            Json const written = Json::Parse(SafeFile::Read(file).value());
            for (Json const& pattern : written["patterns"].Items())
                Read(file, Com::Tarv::RefData::Merged(written["defaults"], pattern));
        } catch (std::exception const& error) {
            // An unreadable file ends here, too, since `value()` throws on an empty result. The
            // message names the file to mend.
            throw InvalidFormat(file.string() + ": " + error.what());
        }
}

void EventCalendar::Read(std::filesystem::path const& file, Json const& written) {
    Json const* const served = written.Find("served_days");
    Pattern pattern{file,
                    written["reference"].AsText(),
                    {},
                    std::chrono::hours(written["hours"].AsInteger()),
                    std::chrono::days(written["period_days"].AsInteger()),
                    served ? std::chrono::days(served->AsInteger()) : WINDOW_BACK,
                    written};
    if (!written["model"].IsText() || !pattern.Row().IsObject())
        throw InvalidFormat(pattern.Reference + " needs a model and a row");
    // With a period of 7 days, 1 to 167 hours will do. Thus an entry can't overlap itself, and the
    // period is above zero before the next check divides by it.
    if (pattern.Length <= TimeSpan::zero() || pattern.Length >= pattern.Period)
        throw InvalidFormat(pattern.Reference + " must last some hours, and end before it comes back");
    // 84 % 7 is 0 and passes; 84 % 10 leaves 4 and fails, since such a pattern would not be back
    // in step when the cycle ends.
    if (CYCLE % pattern.Period != std::chrono::days::zero())
        throw InvalidFormat(pattern.Reference + " must come back after a divisor of 84 days");

    Json const& starts = written["first_start"];
    // A single date is treated as a list of one.
    for (Json const& start : starts.IsArray() ? starts.Items() : std::span(&starts, 1)) {
        pattern.FirstStart = TimeIn(start);
        RowsOf({{&pattern, pattern.FirstStart}}); // a wrong placeholder fails here
        patterns.push_back(pattern);
    }
}

EventCalendar::SourceRows EventCalendar::RowsAround(DateTime now) const {
    DateTime const today = now.Date();
    // On 2026-01-06 the span runs from 2025-01-06 up to, but not including, 2026-01-14.
    auto served = Between(today - WINDOW_BACK, today + std::chrono::days(1) + WINDOW_AHEAD);
    // This can only shorten the window: "served_days" above 365 brings nothing back that `Between`
    // has left out.
    std::erase_if(served, [&](Occurrence const& one) { return one.End() < today - one.Of->ServedAfterwards; });
    return RowsOf(served);
}

std::vector<EventCalendar::Occurrence> EventCalendar::Between(DateTime from, DateTime until) const {
    std::vector<Occurrence> found;
    for (Pattern const& pattern : patterns) {
        // A pattern also runs before its first start, so that no clock finds the calendar empty.
        TimeSpan const period = pattern.Period;
        // Begins two periods early, which is enough whichever way the division rounds, and the
        // loop drops what ended before the span. With a first start on January 6 and 7 days, a
        // span from January 20 gives 14 / 7 - 2 = 0, so it begins at January 6; one from January 1
        // gives -2, so December 23.
        DateTime start = pattern.FirstStart + period * ((from - pattern.FirstStart) / period - 2);
        for (; start < until; start += period)
            if (start + pattern.Length >= from) found.push_back({&pattern, start});
    }
    // Occurrences that start together keep the order of their patterns. `Conflicts` relies on the
    // sorting.
    std::ranges::stable_sort(found, {}, &Occurrence::Start);
    return found;
}

EventCalendar::SourceRows EventCalendar::RowsOf(std::vector<Occurrence> const& occurrences) {
    SourceRows rows;
    for (Occurrence const& occurrence : occurrences) {
        Pattern const& pattern = *occurrence.Of;
        Json event = occurrence.Filled(pattern.Row());
        event.Set("reference", occurrence.Reference())
            .Set("start_time", Written(occurrence.Start))
            .Set("end_time", Written(occurrence.End()));
        rows[pattern.Model()].push_back({pattern.File, std::move(event)});

        Json const* const own = pattern.Written.Find("own_rows");
        for (Json const& each : own ? own->Items() : std::span<Json const>()) {
            Json row = occurrence.Filled(each["row"]);
            if (!row.Find("reference")) row.Set("reference", occurrence.Reference());
            rows[each["model"].AsText()].push_back({pattern.File, std::move(row)});
        }
    }
    return rows;
}

Json EventCalendar::Occurrence::Filled(Json const& value) const {
    return Com::Tarv::RefData::Filled(value, std::bind_front(&Occurrence::ValueOf, this));
}

// The name comes without its braces. In "start+20h", 9 - 6 - 1 = 2 characters are the number, so a
// start at 08:00 on January 6 gives 04:00 on January 7. Hours that can't be read end in the
// exception below.
Json EventCalendar::Occurrence::ValueOf(std::string_view placeholder) const {
    if (placeholder == "pattern") return Of->Reference;
    if (placeholder == "event") return Reference();
    constexpr std::string_view later = "start+";
    if (placeholder.starts_with(later) && placeholder.ends_with('h'))
        if (auto const hours = ReadNumber<int>(placeholder.substr(later.size(), placeholder.size() - later.size() - 1)))
            return Written(Start + std::chrono::hours(*hours));
    throw InvalidFormat(Of->Reference + " has an unknown placeholder: " + std::string(placeholder));
}

TimeSpan EventCalendar::LengthOf(std::string_view type) const {
    // The first pattern of the type speaks for all of them, even if another has a different
    // length.
    auto const pattern = std::ranges::find(patterns, type, &Pattern::Kind);
    return pattern == patterns.end() ? TimeSpan() : pattern->Length;
}

// With the seam on top.
std::vector<EventCalendar::Occurrence> EventCalendar::OneCycle() const {
    if (patterns.empty()) return {};
    DateTime const from = patterns.front().FirstStart;
    // 84 + 28 = 112 days, so that the end of one cycle is also compared with the beginning of the
    // next.
    return Between(from, from + CYCLE + SEAM);
}

EventCalendar::SourceRows EventCalendar::RowsOfOneCycle() const { return RowsOf(OneCycle()); }

// Of a rivals event it is the last moment to find a rival.
DateTime EventCalendar::Occurrence::EndForPlayers() const {
    Json const* const rivals = Of->Row().Find("rival_event_data");
    return rivals ? TimeIn(Filled((*rivals)["matchmaking_end_time"])) : End();
}

std::vector<std::string> EventCalendar::Conflicts(SourceRows const& shipped) const {
    std::vector<std::string> conflicts;
    auto const note = [&](std::string conflict) {
        if (!conflict.empty()) conflicts.push_back(std::move(conflict));
    };
    auto const cycle = OneCycle();
    for (auto later = cycle.begin(); later != cycle.end(); ++later) {
        // Counts the later event itself and those before it that have not ended when it starts;
        // one that ends at that very moment still counts. The thirteenth is too many.
        int running = 1;
        for (auto earlier = cycle.begin(); earlier != later; ++earlier) {
            running += later->Start <= earlier->End();
            note(ConflictOf(*earlier, *later));
        }
        if (running > MOST_AT_ONCE) note("Too many events run when " + later->Reference() + " starts");
        note(ConflictWithSeasons(*later, shipped));
    }
    return conflicts;
}

// Expects `earlier` to start no later than `later`, and reports only the first conflict it finds,
// or an empty text.
std::string EventCalendar::ConflictOf(Occurrence const& earlier, Occurrence const& later) {
    auto const is = [&](std::string_view what) {
        return later.Reference() + " " + std::string(what) + " " + earlier.Reference();
    };
    if (later.Start <= earlier.End() && earlier.Of->Kind() == later.Of->Kind())
        return is("is of the same kind and overlaps");

    Json const* const points = later.Of->Row().Find("collection_point");
    // Compared after filling, so an item named after its event differs between occurrences. The
    // same item must rest more than 7 + 1 = 8 days: after an end on January 10 at 08:00, it may
    // return only after January 18 at 08:00.
    if (points && earlier.Filled(earlier.Of->Row()["collection_point"]) == later.Filled(*points) &&
        later.Start - earlier.End() <= WINDOW_AHEAD + std::chrono::days(1))
        return is("takes too soon the point item of");

    // Ends exactly 6 hours apart are still allowed, and so is an event of exactly 48 hours.
    if (earlier.Of->Length > LONG_EVENT && later.Of->Length > LONG_EVENT &&
        std::chrono::abs(later.EndForPlayers() - earlier.EndForPlayers()) < BETWEEN_ENDS)
        return is("ends in the same hours as");

    // They share a place in the lobby. A player's run of a step-up offer may begin in the offer's last moment.
    auto const week = [](DateTime time) { return (time - DateTime::Utc(2001, 1, 1)) / std::chrono::days(7); };
    // Weeks begin on Monday at 00:00 UTC, as 2001-01-01 was a Monday. An offer that ends on Sunday
    // at 20:00 and lets a run last 24 hours therefore takes up the next week, too.
    auto const lastWeek = [&](Occurrence const& one) {
        Json const* const run = one.Of->Row().Find("expiration_in_hours");
        return week(one.End() + std::chrono::hours(run ? run->AsInteger() : 0));
    };
    // As a set, the pair matches whichever kind starts first, and two events of one kind do not
    // match.
    std::set<std::string> const kinds{earlier.Of->Kind(), later.Of->Kind()};
    if (kinds == std::set<std::string>{"SetLto", "step_up_offer_schedule"} && week(later.Start) <= lastWeek(earlier))
        return is("is in the same week as");
    return {};
}

// The results of a league are dialogs, too, and the board of an event is judged by the last season that has ended.
std::string EventCalendar::ConflictWithSeasons(Occurrence const& event, SourceRows const& shipped) {
    auto const conflict = [&](std::string_view model, auto const& collides) -> std::string {
        auto const rows = shipped.find(model);
        // Without shipped rows of the model, there is nothing to collide with.
        if (rows == shipped.end()) return {};
        for (auto const& row : rows->second) {
            if (row.Values["is_debug"] == Json(true)) continue;
            TimeSpan const season = std::chrono::seconds(row.Values["season_duration_seconds"].AsInteger());
            TimeSpan const sinceFirst = event.EndForPlayers() - TimeIn(row.Values["init_time"]);
            // The second argument is the time since the last change of season. The remainder is
            // negative for an event before the first season, so a season is added: with 7 days, -2
            // becomes 5. The check for a positive season comes first, because it keeps the
            // remainder from dividing by zero.
            if (season > TimeSpan::zero() && collides(season, (sinceFirst % season + season) % season))
                return event.Reference() + " does not suit the seasons of " + row.Values["reference"].AsText();
        }
        return {};
    };
    std::string found;
    if (event.Of->Kind() == "Expert")
        found = conflict("expert_event_leaderboard", [&](TimeSpan season, TimeSpan sinceLast) {
            // Such an event must end exactly when a season does, and must fit into one.
            return sinceLast != TimeSpan::zero() || event.Of->Length > season;
        });
    if (found.empty() && event.Of->Length > LONG_EVENT)
        found = conflict("league", [](TimeSpan season, TimeSpan sinceLast) {
            // Measures to the nearer change of season, before or after. With 168 hours, an end 166
            // hours into the season is 2 hours from the next change, which is too close.
            return std::min(sinceLast, season - sinceLast) < BETWEEN_ENDS;
        });
    return found;
}
