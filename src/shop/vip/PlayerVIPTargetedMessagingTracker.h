// When the membership was last advertised in any way, and for each benefit when it was praised and how often the player
// has missed it since. The tracker only remembers; its callers decide.
#pragma once
#include "core/time/DateTime.h"

#include <vector>

namespace Model::PlayerVIPTargetedMessagingTracker {

inline constexpr char const* LAST_UPSELL_OR_MSG_SHOWN_TIME_KEY = "last_upsell_or_msg_shown_time";
// More benefits are not tracked, and read as never shown.
inline constexpr int MAX_KEYS = 49;

void Load(bool force = false);
void Unload();
bool Loaded();

DateTime LastUpsellOrTargetedMessagingShownTime();
void RecordVIPUpsellModalShown(DateTime shown);

void RecordActionCompleteForBenefit(std::string const& benefit);
void RecordTargetedMessageShownForBenefit(std::string const& benefit, DateTime shown);
int GetNumActionsCompletedForBenefitSinceMessageLastShown(std::string const& benefit);
DateTime GetMessageLastShownTimeForBenefit(std::string const& benefit);

// For debug commands.
void Reset();
std::vector<std::string> DebugGetListOfAllMessageTrackingData();

}
