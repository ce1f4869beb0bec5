/*
 * Supplies what the shared tier rules of the base class need to know about streak events: their
 * segments, the results by which a player changes segment, and his progress. The event's own data
 * is found through GiftboxStreakEvents::Of, the progress through the player's one stored record.
 */
#include "events/streaks/GiftboxStreakEventSegmentHandler.h"

#include "data/settings/ABTests.h"
#include "events/LiveDynamicEvent.h"
#include "events/streaks/PlayerGiftboxStreakEventProgress.h"

using StreakTiers = GiftboxStreakEventSegmentHandler;

std::vector<StreakTiers::Segment> StreakTiers::SegmentsOf(Event const& event) const {
    auto const row = GiftboxStreakEvents::Of(event);
    // Without a row the event has no segments, and references that the store cannot resolve are
    // dropped, so the list can be shorter than SegmentsReference.
    if (!row) return {};
    return ListExtensions::WithoutNullElements(
        ListExtensions::Map(row->SegmentsReference, GiftBoxStreakEventSegmentStore::Get));
}

TierCriteria StreakTiers::CriteriaOf(Model::GiftBoxStreakEventSegment const& segment) const {
    return {.Success = segment.TierNumberForSuccess,
            .Failure = segment.TierNumberForFailure,
            .SuccessesToMoveUp = segment.NumOfSuccessToMoveUp,
            .FailuresToMoveDown = segment.NumOfFailuresToMoveDown};
}

int StreakTiers::GetEventProgressForSegmentation(Event const& event) const {
    auto const progress = Model::PlayerGiftboxStreakEventProgressStore::LastRecorded();
    // The record may still belong to another event, whose tiers must not count here.
    bool const inThisEvent =
        progress && progress->AssociatedGiftBoxStreakEvent->DynamicEventReference == event.Reference();
    return inThisEvent ? progress->HighestReachedTierIndex : 0;
}

bool StreakTiers::IsAbTestActiveForDynamicEvent(Event const&) const {
    return ABTests::IsActive(ABTests::WINSTREAK_SEGMENTATION);
}

bool StreakTiers::DoesEventStillExistInRefData(Event const& event) const {
    return GiftboxStreakEvents::Of(event) != nullptr;
}
