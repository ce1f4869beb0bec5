#include "backend/calendar/EventCalendar.h"

#include "core/Failures.h"
#include "engine/services/SafeFile.h"

#include <algorithm>
#include <numeric>

EventCalendar::EventCalendar(std::filesystem::path const& folder) {
    for (auto const& file : std::set<std::filesystem::path>(std::filesystem::directory_iterator(folder), {})) try {
            Json const written = Json::Parse(SafeFile::Read(file).value());
            for (Json const& pattern : written.Items()) patterns.push_back(Read(file, pattern));
        } catch (std::exception const& error) {
            throw InvalidFormat(file.string() + ": " + error.what());
        }
}

EventCalendar::Pattern EventCalendar::Read(std::filesystem::path const& file, Json const& written) {
    Pattern const pattern{file,
                          written["reference"].AsText(),
                          DateTime::ParseIso(written["first_start"].AsText()).ToUniversalTime(),
                          std::chrono::hours(written["hours"].AsInteger()),
                          std::chrono::days(written["period_days"].AsInteger()),
                          written};
    if (!written["model"].IsText() || !pattern.Row().IsObject())
        throw InvalidFormat(pattern.Reference + " needs a model and a row");
    if (pattern.Length <= TimeSpan::zero() || pattern.Length >= pattern.Period)
        throw InvalidFormat(pattern.Reference + " must last some hours, and end before it comes back");
    return pattern;
}

EventCalendar::SourceRows EventCalendar::RowsAround(DateTime now) const {
    DateTime const today = now.Date();
    return RowsOf(Between(today - WINDOW_BACK, today + std::chrono::days(1) + WINDOW_AHEAD));
}

std::vector<EventCalendar::Occurrence> EventCalendar::Between(DateTime from, DateTime until) const {
    std::vector<Occurrence> found;
    for (Pattern const& pattern : patterns) {
        // A pattern also runs before its first start, so that no clock finds the calendar empty.
        TimeSpan const period = pattern.Period;
        DateTime start = pattern.FirstStart + period * ((from - pattern.FirstStart) / period - 2);
        for (; start < until; start += period)
            if (start + pattern.Length >= from) found.push_back({&pattern, start});
    }
    std::ranges::stable_sort(found, {}, &Occurrence::Start);
    return found;
}

EventCalendar::SourceRows EventCalendar::RowsOf(std::vector<Occurrence> const& occurrences) {
    auto const written = [](DateTime time) { return time.ToString("yyyy-MM-ddTHH:mm:ss") + "Z"; };
    SourceRows rows;
    for (Occurrence const& occurrence : occurrences) {
        Pattern const& pattern = *occurrence.Of;
        std::string const reference = occurrence.Reference();
        Json event = pattern.Row();
        event.Set("reference", reference)
            .Set("start_time", written(occurrence.Start))
            .Set("end_time", written(occurrence.End()));
        rows[pattern.Written["model"].AsText()].push_back({pattern.File, std::move(event)});

        Json const* const namers = pattern.Written.Find("named_by");
        for (Json const& namer : namers ? namers->Items() : std::span<Json const>()) {
            Json row = namer["row"];
            row.Set("reference", reference).Set(namer["field"].AsText(), Json::Array().Add(reference));
            rows[namer["model"].AsText()].push_back({pattern.File, std::move(row)});
        }
    }
    return rows;
}

// With a window's length on top, so that the seam between two cycles is in it.
std::vector<EventCalendar::Occurrence> EventCalendar::OneCycle() const {
    if (patterns.empty()) return {};
    std::int64_t days = 1;
    for (Pattern const& pattern : patterns) days = std::lcm(days, pattern.Period.count());
    DateTime const from = patterns.front().FirstStart;
    return Between(from, from + std::chrono::days(days) + WINDOW_BACK);
}

EventCalendar::SourceRows EventCalendar::RowsOfOneCycle() const { return RowsOf(OneCycle()); }

std::vector<std::string> EventCalendar::Conflicts() const {
    auto const share = [](Occurrence const& one, Occurrence const& other, std::string_view field) {
        Json const* const mine = one.Of->Row().Find(field);
        Json const* const theirs = other.Of->Row().Find(field);
        return mine && theirs && *mine == *theirs;
    };
    std::vector<std::string> conflicts;
    auto const cycle = OneCycle();
    for (auto later = cycle.begin(); later != cycle.end(); ++later) {
        int running = 1;
        for (auto earlier = cycle.begin(); earlier != later; ++earlier) {
            bool const overlaps = later->Start <= earlier->End();
            running += overlaps;
            if (overlaps && share(*earlier, *later, "type"))
                conflicts.push_back(later->Reference() + " overlaps " + earlier->Reference() +
                                    ", which is of its kind");
            if (share(*earlier, *later, "collection_point") &&
                later->Start - earlier->End() <= WINDOW_AHEAD + std::chrono::days(1))
                conflicts.push_back(later->Reference() + " takes the point item of " + earlier->Reference() +
                                    " too soon");
        }
        if (running > MOST_AT_ONCE) conflicts.push_back("Too many events run when " + later->Reference() + " starts");
    }
    return conflicts;
}
