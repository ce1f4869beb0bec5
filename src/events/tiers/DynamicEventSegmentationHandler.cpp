/*
 * Answers tier questions about a dynamic event through the rules of its kind, and applies the
 * outcome to the player's record. An expired event is judged a success, a failure or neither; that
 * feeds the record's streak, and the streak is then offered to the rules, which decide on a move.
 * Nothing is kept here: streak and tier live in the record. A kind without rules yields a null
 * pointer, which the public functions test before they use it.
 */
#include "events/tiers/DynamicEventSegmentationHandler.h"

#include "core/diagnostics/Log.h"
#include "events/LiveDynamicEvent.h"

namespace DynamicEventSegmentationHandler {
namespace {

using EventResult = PlayerDynamicEventSegmentation::EventResult;
constexpr int NO_TIER = IDynamicEventSegment::NO_TIER;

IDynamicEventSegment const* RulesOf(LiveDynamicEvent const& event) { return event.Kind().Tiers; }

int WithoutTier(std::string const& why) {
    Com::Tarv::Utilities::Log::Exception("DynamicEventSegmentationHandler", why + ", returning -1");
    return NO_TIER;
}

// Success is asked first, so it wins if both criteria are met. The kind must have rules by now.
// Under SegmentRules with Success 10 and Failure 3, a progress of 11 succeeds, 2 fails, and 3 to
// 10 remain.
EventResult Judge(LiveDynamicEvent const& event, int tier, int progress) {
    auto const& rules = *RulesOf(event);
    if (rules.IsSuccessCriteriaActiveForPlayerSegment(event, tier) &&
        rules.PlayerPassedCriteriaForSuccess(event, tier, progress))
        return EventResult::Success;
    if (rules.IsFailureCriteriaActiveForPlayerSegment(event, tier) &&
        rules.PlayerPassedCriteriaForFailure(event, tier, progress))
        return EventResult::Failure;
    return EventResult::Remain;
}

}

bool IsAbTestActiveForEvent(LiveDynamicEvent const& event) {
    return RulesOf(event) && RulesOf(event)->IsAbTestActiveForDynamicEvent(event);
}

bool IsSegmentationActiveForEvent(LiveDynamicEvent const& event) {
    return RulesOf(event) && RulesOf(event)->IsSegmentationActiveForDynamicEvent(event);
}

int GetInitialSegmentTierForDynamicEvent(LiveDynamicEvent const& event, PlayerStats const& stats) {
    return RulesOf(event) ? RulesOf(event)->GetEventInitialTierNumberForSegmentation(event, stats) : NO_TIER;
}

int GetPlayerCurrentTierForEvent(LiveDynamicEvent const& event) {
    // Two different answers: 0 means that tiers don't apply, while -1, which is logged, means that
    // they do but the player has no record.
    if (!IsSegmentationActiveForEvent(event)) return 0;
    if (auto const record = PlayerDynamicEventSegmentationStore::GetPlayerSegmentationForType(event.Type()))
        return record->TierNumber;
    return WithoutTier("The segmentation store does not contain an entry for this type, was the DB read correctly?");
}

bool PlayerSegmentForEventTypeExistsAndEnabled(LiveDynamicEvent const& event, int tier) {
    return RulesOf(event) && RulesOf(event)->PlayerSegmentExistsAndEnabled(event, tier);
}

// With open tiers 1 and 4 and a closed tier 2, SegmentRules that go by neighbours lead from 2 to
// 4; if only 1 is open, they lead to 1.
int FindNextTierNumberIfCurrentInvalid(LiveDynamicEvent const& event, int tier) {
    auto const* rules = RulesOf(event);
    if (!rules) return 0;
    if (int const above = rules->GetNextTierForSegmentation(event, tier); above != NO_TIER) return above;
    if (int const below = rules->GetPreviousTierForSegmentation(event, tier); below != NO_TIER) return below;
    return WithoutTier("There are no enabled segments for this DynamicEvent");
}

void UpdatePlayerSegmentIfDynamicEventExpired(PlayerDynamicEventSegmentation& record, LiveDynamicEvent const& event) {
    auto const* rules = RulesOf(event);
    // Progress is read only after the event is known to be expired and still in the data.
    if (!rules || !record.CurEventIsExpired() || !rules->DoesEventStillExistInRefData(event)) return;
    int const progress = rules->GetEventProgressForSegmentation(event);
    if (event.IsFTUEEvent() || progress < 1 || !IsSegmentationActiveForEvent(event)) return;
    // The streak must be updated first, since the tier check reads it from the record.
    record.UpdateSuccessFailStreak(Judge(event, record.TierNumber, progress));
    UpdatePlayerTierIfNeeded(record, event);
}

void UpdatePlayerTierIfNeeded(PlayerDynamicEventSegmentation& record, LiveDynamicEvent const& event) {
    auto const* rules = RulesOf(event);
    if (!rules) return;
    int const tier = record.TierNumber;
    int next = NO_TIER;
    if (rules->PlayerShouldBePromoted(event, tier, record.CurrentSuccessFailStreak))
        next = rules->GetNextTierForSegmentation(event, tier);
    else if (rules->PlayerShouldBeDemoted(event, tier, record.CurrentSuccessFailStreak))
        next = rules->GetPreviousTierForSegmentation(event, tier);
    // NO_TIER is negative, so a missing neighbour changes nothing. Moving to the same tier is
    // skipped too, as it would reset the streak to 0.
    if (next >= 0 && next != tier) record.UpdateToNewTier(next);
}

}
