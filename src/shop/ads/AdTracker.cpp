/*
 * Keeps, for each placement, the ends of three windows and the watches counted in them, both in
 * memory and in a serialized dictionary. StatsOf loads the records on first use, RecordAdWatched
 * changes them and Store writes them back. Nothing is cleared when a window ends: its end is
 * compared with the clock at every question, and an outdated count then reads as 0. A question may
 * also write, because EndOfWindow shortens and stores an end that lies too far ahead.
 */
#include "shop/ads/AdTracker.h"

#include "core/collections/JsonPayload.h"
#include "core/diagnostics/Log.h"
#include "core/texts/Format.h"
#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "data/local/PagedCollections.h"
#include "data/local/StoredDate.h"
#include "engine/frame/RunState.h"

namespace {

// The ends are seconds since 1970.
struct PlacementStats {
    // Zero, the state of a placement without a watch, lies in the past, so its window reads as
    // over.
    std::int64_t PeriodEnd = 0;
    std::int64_t DayEnd = 0;
    std::int64_t WeekEnd = 0;
    // Kept up only for a cap of 2 or more; read it through AdsWatchedPeriod, which allows for
    // that.
    int Watched = 0;
    int WatchedDay = 0;
    int WatchedWeek = 0;

    bool IsPlausible() const {
        // The ends are later turned into dates and shifted by a window's length, so values outside
        // this range are refused on loading. The counts are not checked.
        static constexpr std::int64_t year9999 = 253'370'764'800;
        return std::min({PeriodEnd, DayEnd, WeekEnd}) >= 0 && std::max({PeriodEnd, DayEnd, WeekEnd}) < year9999;
    }
};

struct WatchedAds {
    // Empty until Load has run, which is what Loaded tests.
    std::optional<PlayerDataVariableKeyDictionary> SerializedStatsByPlacement;
    std::map<std::string, PlacementStats> StatsByPlacement;
};

}

template <> struct Describe<PlacementStats> {
    // The letters are the keys in the stored text, so changing one would cut off the counts
    // already saved under it.
    static constexpr FieldList fields{
        Field{"a", &PlacementStats::PeriodEnd},  Field{"b", &PlacementStats::DayEnd},
        Field{"c", &PlacementStats::WeekEnd},    Field{"d", &PlacementStats::Watched},
        Field{"e", &PlacementStats::WatchedDay}, Field{"f", &PlacementStats::WatchedWeek},
    };
};

namespace Model::AdTracker {
namespace {

PlacementStats& StatsOf(std::string const& placementReference) {
    Load();
    // An unknown placement gets a zeroed entry. The reference survives later insertions into the
    // map, but not a forced Load or an Unload, which replace the map.
    return RunState<WatchedAds>().StatsByPlacement[placementReference];
}

void Store(std::string const& placementReference, PlacementStats const& stats) {
    // Dereferences the dictionary without a check, so Load must have run; callers get there by way
    // of StatsOf.
    RunState<WatchedAds>().SerializedStatsByPlacement->Add(placementReference, JsonSerializable::Serialize(stats));
}

// A window that began while the clock ran ahead ends as late as one that begins now; if it was far ahead, it is over.
DateTime EndOfWindow(AdPlacement const& placement, std::int64_t PlacementStats::*window, DateTime begins,
                     TimeSpan length) {
    PlacementStats& stats = StatsOf(placement.Reference);
    DateTime const end = TimeTools::DateTimeUtcFromSecondsSinceEpoch(stats.*window);
    // The start is worked back from the stored end. If PastOrNever does not return it unchanged,
    // the window counts as over, and the stored end stays as it is.
    if (PastOrNever(end - length) != end - length) return {};
    if (end <= begins + length) return end;
    // With a period of 60 minutes at 11:00, an end of 12:02 that passed the check above is cut to
    // 12:00 and saved. A minute later the limit is 12:01, so 12:00 stands and the window runs out
    // normally.
    stats.*window = DateTimeExtensions::SecondsSinceEpoch(begins + length);
    Store(placement.Reference, stats);
    return begins + length;
}

// An open window began with a watch, which is all that a cap below 2 needs to know.
int Counted(bool windowIsNew, int cap, int stored) { return windowIsNew ? 0 : cap < 2 ? 1 : stored; }

void CountInPeriod(AdPlacement const& placement, PlacementStats& stats) {
    // With a cap of one, the period is a pause after each watch.
    if (!IsNewPeriod(placement) && placement.MaxAdsPerPeriod != 1) return void(++stats.Watched);
    // The period starts at the watch itself: with a length of 60 minutes, a watch at 10:00 sets
    // the end to 11:00, and with a cap of 3 further watches before then leave that end alone.
    stats.PeriodEnd = DateTimeExtensions::SecondsSinceEpoch(QzoSystemTime::Now() +
                                                            std::chrono::minutes(placement.PeriodLengthMinutes));
    if (placement.MaxAdsPerPeriod >= 2) stats.Watched = 1;
}

void CountInDays(bool windowIsNew, int daysFromLastMidnight, std::int64_t& end, int& watched) {
    if (!windowIsNew) return void(++watched);
    // Days and weeks end at a midnight, however late in the day the first watch came.
    end =
        DateTimeExtensions::SecondsSinceEpoch(QzoSystemTime::LastMidnight() + std::chrono::days(daysFromLastMidnight));
    watched = 1;
}

}

void Load(bool force) {
    if (Loaded() && !force) return;
    // Replaces the whole state, so entries changed in memory but not stored are dropped, and
    // references from StatsOf must not be kept across this.
    auto& [serialized, byPlacement] = RunState<WatchedAds>() = {PlayerDataVariableKeyDictionary("ad_tracker_2", 2), {}};
    for (auto const& [placement, text] : *serialized) {
        // A bad entry costs just that placement its counts, which start again from zero; the loop
        // goes on with the others.
        if (auto const stats = JsonPayload::Parse<PlacementStats>(text); stats && stats->IsPlausible())
            byPlacement[placement] = *stats;
        else
            Com::Tarv::Utilities::Log::Exception("AdTracker", "Unreadable entry for " + placement);
    }
}

// Empties the dictionary too, so the next StatsOf loads afresh.
void Unload() { RunState<WatchedAds>() = {}; }

bool Loaded() { return RunState<WatchedAds>().SerializedStatsByPlacement.has_value(); }

bool ShouldRecordAdWatch(AdPlacement const& placement) {
    // A limit of 0 needs no counting, since it is reached with 0 ads watched.
    return placement.PeriodLengthMinutes >= 1 || placement.DailyLimit >= 1 || placement.WeeklyLimit >= 1;
}

// Counts for this placement alone; the global one, which AdPlacement::HasReachedMaxAds also asks
// about, needs a call of its own.
void RecordAdWatched(AdPlacement const& placement) {
    if (!ShouldRecordAdWatch(placement)) return;
    PlacementStats& stats = StatsOf(placement.Reference);
    // Sunday is day 0 and gives 7, a whole week; Wednesday is 3 and gives 4, Saturday 1.
    int const daysToSunday = 7 - static_cast<int>(QzoSystemTime::LastMidnight().Weekday());
    CountInPeriod(placement, stats);
    // IsNewDay is answered before CountInDays moves the end. Asked afterwards, it would find the
    // window open and the old count would go on growing.
    CountInDays(IsNewDay(placement), 1, stats.DayEnd, stats.WatchedDay);
    CountInDays(IsNewWeek(placement), daysToSunday, stats.WeekEnd, stats.WatchedWeek);
    Store(placement.Reference, stats);
}

bool HasReachedMaxAds(AdPlacement const& placement) {
    return HasReachedWeeklyLimit(placement) || HasReachedDailyLimit(placement) || HasReachedMaxAdsPerPeriod(placement);
}

bool HasReachedMaxAdsPerPeriod(AdPlacement const& placement) {
    // Here 0 means no cap, unlike the daily and weekly limits.
    return placement.MaxAdsPerPeriod >= 1 && AdsWatchedPeriod(placement) >= placement.MaxAdsPerPeriod;
}

bool HasReachedDailyLimit(AdPlacement const& placement) {
    // A limit of 0 forbids every ad and a negative one lifts the limit. With 3, the third watch of
    // the day reaches it.
    return placement.DailyLimit >= 0 && AdsWatchedDay(placement) >= placement.DailyLimit;
}

bool HasReachedWeeklyLimit(AdPlacement const& placement) {
    return placement.WeeklyLimit >= 0 && AdsWatchedWeek(placement) >= placement.WeeklyLimit;
}

int AdsWatchedPeriod(AdPlacement const& placement) {
    // For a cap of 1 the answer is 1 while the period is open and 0 after it, whatever number is
    // stored.
    return Counted(IsNewPeriod(placement), placement.MaxAdsPerPeriod, StatsOf(placement.Reference).Watched);
}

int AdsWatchedDay(AdPlacement const& placement) {
    return Counted(IsNewDay(placement), placement.DailyLimit, StatsOf(placement.Reference).WatchedDay);
}

int AdsWatchedWeek(AdPlacement const& placement) {
    return Counted(IsNewWeek(placement), placement.WeeklyLimit, StatsOf(placement.Reference).WatchedWeek);
}

bool IsNewPeriod(AdPlacement const& placement) {
    // Without a length there is no window: the count reads as 0 and a cap per period is never
    // reached.
    return placement.PeriodLengthMinutes < 1 || QzoSystemTime::Now() >= PeriodEnd(placement);
}

// Ends are midnights, so comparing with the last midnight flips the answer at the very moment the
// day changes.
bool IsNewDay(AdPlacement const& placement) { return DayEnd(placement) <= QzoSystemTime::LastMidnight(); }

bool IsNewWeek(AdPlacement const& placement) { return WeekEnd(placement) <= QzoSystemTime::LastMidnight(); }

DateTime PeriodEnd(AdPlacement const& placement) {
    return EndOfWindow(placement, &PlacementStats::PeriodEnd, QzoSystemTime::Now(),
                       std::chrono::minutes(placement.PeriodLengthMinutes));
}

DateTime DayEnd(AdPlacement const& placement) {
    return EndOfWindow(placement, &PlacementStats::DayEnd, QzoSystemTime::LastMidnight(), std::chrono::days(1));
}

DateTime WeekEnd(AdPlacement const& placement) {
    // Seven days from the last midnight is the furthest a week can end, on a Sunday. On a
    // Wednesday the true end, four days ahead, passes untouched.
    return EndOfWindow(placement, &PlacementStats::WeekEnd, QzoSystemTime::LastMidnight(), std::chrono::days(7));
}

TimeSpan TimeRemaining(AdPlacement const& placement) { return TimeTools::TimeUntil(PeriodEnd(placement)); }

void ResetAdsWatchedForPlacement(AdPlacement const& placement) { SetAdViews(placement.Reference, 0, 0, 0); }

void SetAdViews(std::string const& placementReference, int periodViews, int dailyViews, int weeklyViews) {
    PlacementStats& stats = StatsOf(placementReference);
    // The ends stay as they are, so the numbers show only in a window that is still open.
    std::tie(stats.Watched, stats.WatchedDay, stats.WatchedWeek) = std::tuple(periodViews, dailyViews, weeklyViews);
}

void DebugReset() {
    // Clear needs the dictionary to exist, hence this first load; the forced one below then
    // rebuilds the counts from the emptied dictionary.
    Load();
    RunState<WatchedAds>().SerializedStatsByPlacement->Clear();
    Load(true);
}

std::string DebugPrint(std::string const& placementReference) {
    auto const placement = AdPlacementStore::Get(placementReference);
    if (!placement) return "There is no placement " + placementReference;
    // These are the counts the limits go by, not the stored ones, so an ended window prints 0.
    return Format(
        "{0}: {1} in the period, {2} today, {3} this week",
        {placementReference, AdsWatchedPeriod(*placement), AdsWatchedDay(*placement), AdsWatchedWeek(*placement)});
}

std::vector<std::string> DebugPrintAll() {
    std::vector<std::string> lines;
    for (auto const& placement : AdPlacementStore::All()) lines.push_back(DebugPrint(placement->Reference));
    return lines;
}

}
