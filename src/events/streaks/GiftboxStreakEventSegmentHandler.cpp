#include "events/streaks/GiftboxStreakEventSegmentHandler.h"

#include "core/collections/ListExtensions.h"
#include "data/settings/ABTests.h"
#include "events/LiveDynamicEvent.h"
#include "events/streaks/PlayerGiftboxStreakEventProgress.h"
#include "player/PlayerStats.h"

using StreakTiers = GiftboxStreakEventSegmentHandler;

static std::vector<StreakTiers::Segment> LaddersOf(LiveDynamicEvent const& event) {
    auto const row = GiftboxStreakEvents::Of(event);
    if (!row) return {};
    return ListExtensions::WithoutNullElements(
        ListExtensions::Map(row->SegmentsReference, GiftBoxStreakEventSegmentStore::Get));
}

// Where players may be put.
static std::vector<StreakTiers::Segment> OpenLaddersOf(LiveDynamicEvent const& event) {
    return ListExtensions::Filter(LaddersOf(event),
                                  [](auto const& ladder) { return ladder->Enabled && ladder->TierNumber > 0; });
}

StreakTiers::Segment StreakTiers::GetSegmentTierFromEvent(Event const& event, int tier) const {
    auto const withNumber = [ladders = LaddersOf(event)](int number) {
        return ListExtensions::Find(ladders, [&](auto const& ladder) { return ladder->TierNumber == number; });
    };
    if (!IsSegmentationActiveForDynamicEvent(event)) return withNumber(0);
    if (auto own = withNumber(tier)) return own;
    return withNumber(GetEventInitialTierNumberForSegmentation(event, *PlayerStats::GetUserInstance()));
}

int StreakTiers::GetEventInitialTierNumberForSegmentation(Event const& event, PlayerStats const& stats) const {
    auto const best = Model::Segment::GetBestFittingSegment(OpenLaddersOf(event),
                                                            &Model::GiftBoxStreakEventSegment::Segment, stats);
    return best ? best->TierNumber : NO_TIER;
}

int StreakTiers::GetEventProgressForSegmentation(Event const& event) const {
    auto const progress = Model::PlayerGiftboxStreakEventProgressStore::LastRecorded();
    bool const inThisEvent =
        progress && progress->AssociatedGiftBoxStreakEvent->DynamicEventReference == event.Reference();
    return inThisEvent ? progress->HighestReachedTierIndex : 0;
}

int StreakTiers::GetNextTierForSegmentation(Event const& event, int tier) const {
    int next = NO_TIER;
    for (auto const& ladder : OpenLaddersOf(event))
        if (int const number = ladder->TierNumber; number > tier && (next == NO_TIER || number < next)) next = number;
    return next;
}

int StreakTiers::GetPreviousTierForSegmentation(Event const& event, int tier) const {
    int previous = NO_TIER;
    for (auto const& ladder : OpenLaddersOf(event))
        if (ladder->TierNumber < tier) previous = std::max(previous, ladder->TierNumber);
    return previous;
}

bool StreakTiers::IsAbTestActiveForDynamicEvent(Event const&) const {
    return ABTests::IsActive(ABTests::WINSTREAK_SEGMENTATION);
}

bool StreakTiers::IsSegmentationActiveForDynamicEvent(Event const& event) const {
    return IsAbTestActiveForDynamicEvent(event) &&
           std::ranges::any_of(LaddersOf(event), [](auto const& ladder) { return ladder->TierNumber > 0; });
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
