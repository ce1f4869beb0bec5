// Lays out the live events. A person writes patterns in assets/calendar/, each an event that comes back for ever:
//
//     {"defaults": {"model": "dynamic_event", "row": {"name": "event.{pattern}", ...}},
//      "patterns": [
//         {"reference": "double_xp", "first_start": "2026-01-06T08:00:00Z", "hours": 24, "period_days": 7,
//          "row": {"type": "BonusXP", ...},
//          "own_rows": [{"model": "flash_event_xp_bonus", "row": {"event": ["{event}"], "bonus_percentage": 100}}]}]}
//
// Each occurrence becomes an ordinary row of the model, "double_xp_20260106", with "start_time" and "end_time". Beside
// it, it gets rows of its own: those that name the event, a capsule machine that is full again. They bear its
// reference, too, unless they say another. In all their texts,
//
//     {pattern}     is "double_xp",
//     {event}       is "double_xp_20260106", in a list or alone, as the field wants it,
//     {start+20h}   is a date, so many hours after the start.
//
// What all patterns of a file share stands in its defaults; a pattern's own values win, member by member. An event that
// comes several times in a period lists its first starts: ["2026-01-09T18:00:00Z", "2026-01-16T18:00:00Z"].
//
// assets/README.md has the plan that says when which kind of event runs. Players' progress is kept by the reference of
// an occurrence, so a pattern that has been served must keep its name and its days.
#pragma once
#include "core/time/DateTime.h"
#include "data/refdata/depots/DepotCompiler.h"

class EventCalendar {
public:
    using SourceRows = Com::Tarv::RefData::SourceRows;

    // Who comes back within a year finds what he had won or paid for in an event. A pattern whose events owe nothing
    // says with "served_days" that its rows may go sooner. Ahead, the window is no longer than a point item rests.
    static constexpr std::chrono::days WINDOW_BACK{365};
    static constexpr std::chrono::days WINDOW_AHEAD{7};
    // After twelve weeks all patterns repeat together. The seam between two cycles is this long.
    static constexpr std::chrono::days CYCLE{84};
    static constexpr std::chrono::days SEAM{28};
    // The player has 25 slots for progress, and needs some for events that have just ended.
    static constexpr int MOST_AT_ONCE = 12;
    // A longer event tells the player that it ends soon, and no other may do so in the same hours. The game has both
    // as settings: "event_ending_modal.min_event_time_mins" and "event_ending_modal.trigger_time_mins".
    static constexpr std::chrono::hours LONG_EVENT{48};
    static constexpr std::chrono::hours BETWEEN_ENDS{6};

    // Reads every file of the folder. A pattern that makes no sense fails with an InvalidFormat.
    explicit EventCalendar(std::filesystem::path const& folder);

    // The same all day long.
    SourceRows RowsAround(DateTime now) const;

    // How long the events of a type run; 0 without any.
    TimeSpan LengthOf(std::string_view type) const;

    // For the build: every occurrence until the patterns repeat together, and what is wrong with their order, also
    // beside the seasons of leagues and boards among the shipped rows.
    SourceRows RowsOfOneCycle() const;
    std::vector<std::string> Conflicts(SourceRows const& shipped = {}) const;

private:
    struct Pattern {
        std::filesystem::path File;
        std::string Reference;
        DateTime FirstStart;
        TimeSpan Length;
        std::chrono::days Period;
        std::chrono::days ServedAfterwards;
        Json Written;

        Json const& Row() const { return Written["row"]; }
        std::string const& Model() const { return Written["model"].AsText(); }
        // The type of an event, or the model where it has no types.
        std::string const& Kind() const { return Row().Find("type") ? Row()["type"].AsText() : Model(); }
    };
    struct Occurrence {
        Pattern const* Of;
        DateTime Start;

        DateTime End() const { return Start + Of->Length; }
        DateTime EndForPlayers() const;
        std::string Reference() const { return Of->Reference + "_" + Start.ToString("yyyyMMdd"); }

        // The value with all its placeholders filled.
        Json Filled(Json const& value) const;
        Json ValueOf(std::string_view placeholder) const;
    };

    void Read(std::filesystem::path const& file, Json const& written);
    // Those that touch the span, by their start.
    std::vector<Occurrence> Between(DateTime from, DateTime until) const;
    std::vector<Occurrence> OneCycle() const;
    static SourceRows RowsOf(std::vector<Occurrence> const& occurrences);

    static std::string ConflictOf(Occurrence const& earlier, Occurrence const& later);
    static std::string ConflictWithSeasons(Occurrence const& event, SourceRows const& shipped);

    std::vector<Pattern> patterns;
};
