// Lays out the live events. A person writes patterns in assets/calendar/, each an event that comes back for ever:
//
//     {"reference": "double_xp", "first_start": "2026-01-06T08:00:00Z", "hours": 24, "period_days": 7,
//      "model": "dynamic_event", "row": {"type": "BonusXP", ...},
//      "named_by": [{"model": "flash_event_xp_bonus", "field": "event", "row": {"bonus_percentage": 100}}]}
//
// Each occurrence becomes an ordinary row, "double_xp_20260106", and so does every row that has to name it. Players'
// progress is kept by that reference, so a pattern that has been served must keep its name and its days.
#pragma once
#include "core/time/DateTime.h"
#include "data/refdata/depots/DepotCompiler.h"

class EventCalendar {
public:
    using SourceRows = Com::Tarv::RefData::SourceRows;

    // Far enough back to judge events that have ended, and no further ahead than a point item rests.
    static constexpr std::chrono::days WINDOW_BACK{28};
    static constexpr std::chrono::days WINDOW_AHEAD{7};
    // The player has 25 slots for progress, and needs some for events that have just ended.
    static constexpr int MOST_AT_ONCE = 12;

    // Reads every file of the folder. A pattern that makes no sense fails with an InvalidFormat.
    explicit EventCalendar(std::filesystem::path const& folder);

    // The same all day long.
    SourceRows RowsAround(DateTime now) const;

    // For the build: every occurrence until the patterns repeat together, and what is wrong with their order.
    SourceRows RowsOfOneCycle() const;
    std::vector<std::string> Conflicts() const;

private:
    struct Pattern {
        std::filesystem::path File;
        std::string Reference;
        DateTime FirstStart;
        TimeSpan Length;
        std::chrono::days Period;
        Json Written;

        Json const& Row() const { return Written["row"]; }
    };
    struct Occurrence {
        Pattern const* Of;
        DateTime Start;

        DateTime End() const { return Start + Of->Length; }
        std::string Reference() const { return Of->Reference + "_" + Start.ToString("yyyyMMdd"); }
    };

    static Pattern Read(std::filesystem::path const& file, Json const& written);
    // Those that touch the span, by their start.
    std::vector<Occurrence> Between(DateTime from, DateTime until) const;
    std::vector<Occurrence> OneCycle() const;
    static SourceRows RowsOf(std::vector<Occurrence> const& occurrences);

    std::vector<Pattern> patterns;
};
