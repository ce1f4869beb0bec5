// Counts the ads that the player has watched at each placement, in three windows: a period that begins with a watch,
// the day and the week in UTC. Weeks begin on Sunday.
#pragma once
#include "core/time/DateTime.h"
#include "services/ads/records/AdPlacement.h"

namespace Model::AdTracker {

void Load(bool force = false);
void Unload();
bool Loaded();

// Only a placement with a period or a limit is counted.
bool ShouldRecordAdWatch(AdPlacement const& placement);
void RecordAdWatched(AdPlacement const& placement);

// The placement's own limits; AdPlacement::HasReachedMaxAds also knows the global ones.
bool HasReachedMaxAds(AdPlacement const& placement);
bool HasReachedMaxAdsPerPeriod(AdPlacement const& placement);
bool HasReachedDailyLimit(AdPlacement const& placement);
bool HasReachedWeeklyLimit(AdPlacement const& placement);

int AdsWatchedPeriod(AdPlacement const& placement);
int AdsWatchedDay(AdPlacement const& placement);
int AdsWatchedWeek(AdPlacement const& placement);

// The window of the last watch has ended.
bool IsNewPeriod(AdPlacement const& placement);
bool IsNewDay(AdPlacement const& placement);
bool IsNewWeek(AdPlacement const& placement);
DateTime PeriodEnd(AdPlacement const& placement);
DateTime DayEnd(AdPlacement const& placement);
DateTime WeekEnd(AdPlacement const& placement);
// Of the period; negative after its end.
TimeSpan TimeRemaining(AdPlacement const& placement);

// For debug commands. The first two last until the next load.
void ResetAdsWatchedForPlacement(AdPlacement const& placement);
void SetAdViews(std::string const& placementReference, int periodViews, int dailyViews, int weeklyViews);
void DebugReset();
std::string DebugPrint(std::string const& placementReference);
std::vector<std::string> DebugPrintAll();

}
