#include "events/streaks/GiftboxStreakEventSegmentHandler.h"

#include "data/settings/ABTests.h"
#include "events/LiveDynamicEvent.h"
#include "events/streaks/PlayerGiftboxStreakEventProgress.h"
#include "events/tiers/SegmentTiers.h"
#include "player/PlayerStats.h"

using StreakTiers = GiftboxStreakEventSegmentHandler;

static std::vector<StreakTiers::Segment> LaddersOf(LiveDynamicEvent const& event) {
    auto const row = GiftboxStreakEvents::Of(event);
    if (!row) return {};
    return ListExtensions::WithoutNullElements(
        ListExtensions::Map(row->SegmentsReference, GiftBoxStreakEventSegmentStore::Get));
}

StreakTiers::Segment StreakTiers::GetSegmentTierFromEvent(Event const& event, int tier) const {
    auto const ladders = LaddersOf(event);
    if (!IsSegmentationActiveForDynamicEvent(event)) return SegmentTiers::WithNumber(ladders, 0);
    if (auto own = SegmentTiers::WithNumber(ladders, tier)) return own;
    return SegmentTiers::WithNumber(ladders, SegmentTiers::BestFitting(ladders, *PlayerStats::GetUserInstance()));
}

int StreakTiers::GetEventInitialTierNumberForSegmentation(Event const& event, PlayerStats const& stats) const {
    return SegmentTiers::BestFitting(LaddersOf(event), stats);
}

int StreakTiers::GetEventProgressForSegmentation(Event const& event) const {
    auto const progress = Model::PlayerGiftboxStreakEventProgressStore::LastRecorded();
    bool const inThisEvent =
        progress && progress->AssociatedGiftBoxStreakEvent->DynamicEventReference == event.Reference();
    return inThisEvent ? progress->HighestReachedTierIndex : 0;
}

int StreakTiers::GetNextTierForSegmentation(Event const& event, int tier) const {
    return SegmentTiers::Above(LaddersOf(event), tier);
}

int StreakTiers::GetPreviousTierForSegmentation(Event const& event, int tier) const {
    return SegmentTiers::Below(LaddersOf(event), tier);
}

bool StreakTiers::IsAbTestActiveForDynamicEvent(Event const&) const {
    return ABTests::IsActive(ABTests::WINSTREAK_SEGMENTATION);
}

bool StreakTiers::IsSegmentationActiveForDynamicEvent(Event const& event) const {
    return IsAbTestActiveForDynamicEvent(event) && SegmentTiers::TellPlayersApart(LaddersOf(event));
}

bool StreakTiers::IsSuccessCriteriaActiveForPlayerSegment(Event const& event, int tier) const {
    auto const ladder = GetSegmentTierFromEvent(event, tier);
    return ladder && ladder->TierNumberForSuccess >= 0;
}

bool StreakTiers::IsFailureCriteriaActiveForPlayerSegment(Event const& event, int tier) const {
    auto const ladder = GetSegmentTierFromEvent(event, tier);
    return ladder && ladder->TierNumberForFailure >= 0;
}

bool StreakTiers::PlayerPassedCriteriaForSuccess(Event const& event, int tier, int progress) const {
    auto const ladder = GetSegmentTierFromEvent(event, tier);
    return ladder && progress > ladder->TierNumberForSuccess;
}

bool StreakTiers::PlayerPassedCriteriaForFailure(Event const& event, int tier, int progress) const {
    auto const ladder = GetSegmentTierFromEvent(event, tier);
    return ladder && progress < ladder->TierNumberForFailure;
}

bool StreakTiers::PlayerShouldBePromoted(Event const& event, int tier, int streak) const {
    auto const ladder = GetSegmentTierFromEvent(event, tier);
    return ladder && ladder->NumOfSuccessToMoveUp >= 0 && streak >= ladder->NumOfSuccessToMoveUp;
}

bool StreakTiers::PlayerShouldBeDemoted(Event const& event, int tier, int streak) const {
    auto const ladder = GetSegmentTierFromEvent(event, tier);
    return ladder && ladder->NumOfFailuresToMoveDown >= 0 && -streak >= ladder->NumOfFailuresToMoveDown;
}

bool StreakTiers::PlayerSegmentExistsAndEnabled(Event const& event, int tier) const {
    auto const ladder = GetSegmentTierFromEvent(event, tier);
    return ladder && ladder->Enabled;
}

bool StreakTiers::DoesEventStillExistInRefData(Event const& event) const {
    return GiftboxStreakEvents::Of(event) != nullptr;
}
