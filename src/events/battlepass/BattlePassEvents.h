// What the rows of a battle pass come to for the player, whose tier decides on rewards, limits and prompts. Nothing is
// kept: a move to another tier counts at once. Each answer may be none where the rows leave something out.
#pragma once
#include "engine/assets/AssetTable.h"
#include "events/EventFwd.h"
#include "events/battlepass/records/BattlePassDisplay.h"
#include "events/battlepass/records/BattlePassEvent.h"
#include "events/battlepass/records/BattlePassPerks.h"
#include "rewards/records/RewardTrack.h"

namespace Model {
struct Purchase;
}

namespace BattlePassEvents {

using Pass = Model::BattlePassEvent;

// The live event that runs the pass.
std::shared_ptr<LiveDynamicEvent> DynamicEvent(Pass const& pass);
bool IsActive(Pass const& pass);
// By its dates alone, also while its art still loads. Nothing runs without the server's time.
bool IsWithinDates(Pass const& pass);
BattlePassEventStore::Row Of(LiveDynamicEvent const& event);
// The one that starts next.
std::shared_ptr<LiveDynamicEvent> NextToStart();

std::vector<BattlePassEventSegmentStore::Row> Segments(Pass const& pass);
BattlePassEventSegmentStore::Row PlayerCurrentSegment(Pass const& pass);
std::string CurrentSegmentReference(Pass const& pass);
BattlePassEventRewardsStore::Row Rewards(Pass const& pass);
BattlePassEventPointLimitsStore::Row PointLimits(Pass const& pass);
BattlePassEventPurchasesStore::Row PremiumPassPurchases(Pass const& pass);
std::shared_ptr<Model::Purchase const> PurchaseToUnlockPaidRewards(Pass const& pass);
std::shared_ptr<Model::Purchase const> PurchaseToUnlockPaidRewardsWithProgress(Pass const& pass);
// The tracks that a new pass begins with.
RewardTrackStore::Row SegmentedFreeRewardTrack(Pass const& pass, PlayerStats const& stats);
RewardTrackStore::Row SegmentedPaidRewardTrack(Pass const& pass, PlayerStats const& stats);

BattlePassEventDisplayModalPromptByPointsEarnedStore::Row ExtraPointsModalSettings(Pass const& pass);
BattlePassEventDisplayPerksModalStore::Row PerksModalSettings(Pass const& pass);
BattlePassEventDisplayPointsLimitModalStore::Row PointsLimitModalSetting(Pass const& pass);
BattlePassEventDisplayPurchaseModalStore::Row PurchaseModalSettings(Pass const& pass);
BattlePassEventDisplayExtraBoxSlotModalStore::Row ExtraBoxSlotPerkModalSettings(Pass const& pass);

// The banner in the shop, which comes with the art of the event.
std::shared_ptr<Template const> GetShopBanner(Pass const& pass);

}
