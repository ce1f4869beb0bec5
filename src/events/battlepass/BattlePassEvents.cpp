/*
 * Follows the references between battle pass rows, from a pass to its live event and on to what
 * applies to the player. Rewards, point limits, purchases and dialog settings are reached row by
 * row from PlayerCurrentSegment, which needs the live event to find the player's tier. A null at
 * one step is handed on as null, so callers need only check the end result. IsWithinDates and
 * NextToStart find nothing without the server's time.
 */
#include "events/battlepass/BattlePassEvents.h"

#include "core/collections/ListExtensions.h"
#include "core/time/QzoSystemTime.h"
#include "events/EventService.h"
#include "events/battlepass/BattlePassEventSegmentationHandler.h"
#include "events/tiers/DynamicEventSegmentationHandler.h"
#include "shop/records/Purchase.h"

namespace BattlePassEvents {
namespace {

using Model::BattlePassEventDisplay;
using Model::BattlePassEventPurchases;
using Model::BattlePassEventRewards;
using Model::BattlePassEventSegment;

// The row that another one names, if there is that other one.
template <class Store, class From>
typename Store::Row RowNamedBy(std::shared_ptr<From const> const& from, std::string From::*reference) {
    // Null in gives null out, which lets the lookups below nest without a check at each step.
    return from ? Store::Get((*from).*reference) : nullptr;
}

// Takes two steps from the player's tier: its DisplaySettingsReference names the display row, and
// the given member of that row names the settings wanted. A pass without a live event ends in
// null, because there is no tier to start from.
template <class Store> typename Store::Row Display(Pass const& pass, std::string BattlePassEventDisplay::*reference) {
    auto const tier = PlayerCurrentSegment(pass);
    return RowNamedBy<Store>(
        RowNamedBy<BattlePassEventDisplayStore>(tier, &BattlePassEventSegment::DisplaySettingsReference), reference);
}

// References without a row are dropped first, because segmentOf dereferences each track it is
// given. A track without a Segment of its own takes part with a default one instead of being left
// out.
RewardTrackStore::Row BestFitting(std::vector<std::string> const& tracks, PlayerStats const& stats) {
    auto const segmentOf = [](auto const& track) { return track->Segment.value_or(Model::Segment()); };
    return Model::Segment::GetBestFittingSegment(
        ListExtensions::WithoutNullElements(ListExtensions::Map(tracks, RewardTrackStore::Get)), segmentOf, stats);
}

}

std::shared_ptr<LiveDynamicEvent> DynamicEvent(Pass const& pass) {
    return EventService::GetDynamicEvent(pass.DynamicEventReference);
}

bool IsActive(Pass const& pass) {
    auto const event = DynamicEvent(pass);
    return event && event->IsActive();
}

bool IsWithinDates(Pass const& pass) {
    auto const event = DynamicEvent(pass);
    DateTime const now = QzoSystemTime::Now();
    // Both ends count: a pass from 10:00 to 12:00 is still within its dates at exactly 12:00. The
    // event is tested first, since its dates are read through the pointer.
    return event && QzoSystemTime::HasServerTime() && now >= event->StartTime() && now <= event->EndTime();
}

BattlePassEventStore::Row Of(LiveDynamicEvent const& event) {
    return BattlePassEventStore::Find(
        [&](auto const& pass) { return pass.DynamicEventReference == event.Reference(); });
}

std::shared_ptr<LiveDynamicEvent> NextToStart() {
    if (!QzoSystemTime::HasServerTime()) return nullptr;
    DynamicEvents coming;
    // Only a start strictly after now counts, so a pass that starts at this very moment is left to
    // IsWithinDates. Feature-locked events are skipped even if they would start sooner.
    for (auto const& pass : BattlePassEventStore::All())
        if (auto event = DynamicEvent(*pass);
            event && event->StartTime() > QzoSystemTime::Now() && !event->IsFeatureLocked())
            coming.push_back(std::move(event));
    return ListExtensions::MinItem(coming, [](auto const& event) { return event->StartTime(); });
}

// A reference without a row leaves no gap, so the result can be shorter than the list in the pass,
// and positions in the two needn't match.
std::vector<BattlePassEventSegmentStore::Row> Segments(Pass const& pass) {
    return ListExtensions::WithoutNullElements(
        ListExtensions::Map(pass.BattlePassEventSegmentsReference, BattlePassEventSegmentStore::Get));
}

BattlePassEventSegmentStore::Row PlayerCurrentSegment(Pass const& pass) {
    auto const event = DynamicEvent(pass);
    if (!event) return nullptr;
    return battlePassTiers.GetCurrentSegmentForEvent(
        *event, DynamicEventSegmentationHandler::GetPlayerCurrentTierForEvent(*event));
}

// Reports put the result straight into their data, so a missing tier has to become a string here
// and not a null row.
std::string CurrentSegmentReference(Pass const& pass) {
    auto const tier = PlayerCurrentSegment(pass);
    return tier ? tier->Reference : "";
}

BattlePassEventRewardsStore::Row Rewards(Pass const& pass) {
    return RowNamedBy<BattlePassEventRewardsStore>(PlayerCurrentSegment(pass),
                                                   &BattlePassEventSegment::RewardsReference);
}

BattlePassEventPointLimitsStore::Row PointLimits(Pass const& pass) {
    return RowNamedBy<BattlePassEventPointLimitsStore>(PlayerCurrentSegment(pass),
                                                       &BattlePassEventSegment::PointLimitsReference);
}

BattlePassEventPurchasesStore::Row PremiumPassPurchases(Pass const& pass) {
    return RowNamedBy<BattlePassEventPurchasesStore>(Rewards(pass), &BattlePassEventRewards::PurchasesReference);
}

// The longest chain here: tier, rewards row, purchases row, purchase. A gap in any of them gives
// null.
std::shared_ptr<Model::Purchase const> PurchaseToUnlockPaidRewards(Pass const& pass) {
    return RowNamedBy<PurchaseStore>(PremiumPassPurchases(pass),
                                     &BattlePassEventPurchases::PurchaseToUnlockPaidRewardsReference);
}

std::shared_ptr<Model::Purchase const> PurchaseToUnlockPaidRewardsWithProgress(Pass const& pass) {
    return RowNamedBy<PurchaseStore>(PremiumPassPurchases(pass),
                                     &BattlePassEventPurchases::PurchaseToUnlockPaidRewardsWithProgressReference);
}

// Two choices follow each other: the tier decides which rewards row counts, then the stats decide
// among the free tracks in it.
RewardTrackStore::Row SegmentedFreeRewardTrack(Pass const& pass, PlayerStats const& stats) {
    auto const rewards = Rewards(pass);
    return rewards ? BestFitting(rewards->FreeRewardTracksReference, stats) : nullptr;
}

RewardTrackStore::Row SegmentedPaidRewardTrack(Pass const& pass, PlayerStats const& stats) {
    auto const rewards = Rewards(pass);
    return rewards ? BestFitting(rewards->PaidRewardTracksReference, stats) : nullptr;
}

BattlePassEventDisplayModalPromptByPointsEarnedStore::Row ExtraPointsModalSettings(Pass const& pass) {
    return Display<BattlePassEventDisplayModalPromptByPointsEarnedStore>(
        pass, &BattlePassEventDisplay::ExtraPointsModalSettingsReference);
}

BattlePassEventDisplayPerksModalStore::Row PerksModalSettings(Pass const& pass) {
    return Display<BattlePassEventDisplayPerksModalStore>(pass, &BattlePassEventDisplay::PerksModalSettingsReference);
}

BattlePassEventDisplayPointsLimitModalStore::Row PointsLimitModalSetting(Pass const& pass) {
    return Display<BattlePassEventDisplayPointsLimitModalStore>(
        pass, &BattlePassEventDisplay::PointsLimitModalSettingReference);
}

BattlePassEventDisplayPurchaseModalStore::Row PurchaseModalSettings(Pass const& pass) {
    return Display<BattlePassEventDisplayPurchaseModalStore>(pass,
                                                             &BattlePassEventDisplay::PurchaseModalSettinngsReference);
}

BattlePassEventDisplayExtraBoxSlotModalStore::Row ExtraBoxSlotPerkModalSettings(Pass const& pass) {
    return Display<BattlePassEventDisplayExtraBoxSlotModalStore>(
        pass, &BattlePassEventDisplay::ExtraBoxSlotPerkModalSettingsReference);
}

std::shared_ptr<Template const> GetShopBanner(Pass const& pass) {
    auto const event = DynamicEvent(pass);
    return event ? event->GetAsset<Template>("ShopBannerPrefab") : nullptr;
}

}
