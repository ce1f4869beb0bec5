#include "events/battlepass/BattlePassEventSegmentationHandler.h"

#include "core/collections/ListExtensions.h"
#include "data/settings/ABTests.h"
#include "events/LiveDynamicEvent.h"
#include "events/battlepass/BattlePassEvents.h"
#include "events/battlepass/PlayerBattlePassStore.h"
#include "player/PlayerStats.h"

namespace {

using Handler = BattlePassEventSegmentationHandler;
using Segments = std::vector<Handler::Segment>;

Segments SegmentsOf(LiveDynamicEvent const& event) {
    auto const pass = BattlePassEvents::Of(event);
    return pass ? BattlePassEvents::Segments(*pass) : Segments();
}

// Where players may be put.
Segments CandidatesOf(LiveDynamicEvent const& event) {
    return ListExtensions::Filter(SegmentsOf(event),
                                  [](auto const& segment) { return segment->Enabled && segment->TierNumber > 0; });
}

Handler::Segment WithNumber(Segments const& segments, int tier) {
    return ListExtensions::Find(segments, [&](auto const& segment) { return segment->TierNumber == tier; });
}

}

Handler::Segment Handler::SegmentOfTier(Event const& event, int tier) {
    auto const segments = SegmentsOf(event);
    if (!battlePassTiers.IsSegmentationActiveForDynamicEvent(event)) return WithNumber(segments, 0);
    if (auto own = WithNumber(segments, tier)) return own;
    return WithNumber(segments, battlePassTiers.GetEventInitialTierNumberForSegmentation(
                                    event, *PlayerStats::GetUserInstance()));
}

Handler::Segment Handler::GetCurrentSegmentForEvent(Event const& event, int tier) const {
    auto const segment = SegmentOfTier(event, tier);
    return segment ? segment : WithNumber(SegmentsOf(event), 0);
}

int Handler::GetEventInitialTierNumberForSegmentation(Event const& event, PlayerStats const& stats) const {
    auto const best = Model::Segment::GetBestFittingSegment(CandidatesOf(event),
                                                            &Model::BattlePassEventSegment::Segment, stats);
    return best ? best->TierNumber : NO_TIER;
}

int Handler::GetEventProgressForSegmentation(Event const& event) const {
    auto const pass = BattlePassEvents::Of(event);
    auto const played = pass ? Model::PlayerBattlePassStore::Find(*pass) : std::nullopt;
    return played ? Clamped<int>(played->MaxProgressMade()) : 0;
}

int Handler::GetNextTierForSegmentation(Event const& event, int tier) const {
    if (auto const segment = SegmentOfTier(event, tier); segment && segment->UseStoreSegmentForPromotionOnly)
        return GetEventInitialTierNumberForSegmentation(event, *PlayerStats::GetUserInstance());
    int next = NO_TIER;
    for (auto const& candidate : CandidatesOf(event))
        if (int const number = candidate->TierNumber; number > tier && (next == NO_TIER || number < next)) next = number;
    return next;
}

int Handler::GetPreviousTierForSegmentation(Event const& event, int tier) const {
    int previous = NO_TIER;
    for (auto const& candidate : CandidatesOf(event))
        if (candidate->TierNumber < tier) previous = std::max(previous, candidate->TierNumber);
    return previous;
}

bool Handler::IsAbTestActiveForDynamicEvent(Event const&) const {
    return ABTests::IsActive(ABTests::BATTLEPASS_SEGMENTATION);
}

bool Handler::IsSegmentationActiveForDynamicEvent(Event const& event) const {
    return IsAbTestActiveForDynamicEvent(event) &&
           std::ranges::any_of(SegmentsOf(event), [](auto const& segment) { return segment->TierNumber > 0; });
}

bool Handler::IsSuccessCriteriaActiveForPlayerSegment(Event const& event, int tier) const {
    auto const segment = SegmentOfTier(event, tier);
    return segment && segment->PointsForPromotion >= 0;
}

bool Handler::IsFailureCriteriaActiveForPlayerSegment(Event const& event, int tier) const {
    auto const segment = SegmentOfTier(event, tier);
    return segment && segment->PointsForDemotion >= 0;
}

bool Handler::PlayerPassedCriteriaForSuccess(Event const& event, int tier, int progress) const {
    auto const segment = SegmentOfTier(event, tier);
    return segment && progress > segment->PointsForPromotion;
}

bool Handler::PlayerPassedCriteriaForFailure(Event const& event, int tier, int progress) const {
    auto const segment = SegmentOfTier(event, tier);
    return segment && progress < segment->PointsForDemotion;
}

bool Handler::PlayerShouldBePromoted(Event const& event, int tier, int streak) const {
    auto const segment = SegmentOfTier(event, tier);
    if (!segment) return false;
    int const needed = segment->NumOfSuccessesToMoveUp;
    return segment->UseStoreSegmentForPromotionOnly || (needed >= 0 && streak >= needed);
}

bool Handler::PlayerShouldBeDemoted(Event const& event, int tier, int streak) const {
    auto const segment = SegmentOfTier(event, tier);
    return segment && segment->NumOfFailuresToMoveDown >= 0 && -streak >= segment->NumOfFailuresToMoveDown;
}

bool Handler::PlayerSegmentExistsAndEnabled(Event const& event, int tier) const {
    auto const segment = SegmentOfTier(event, tier);
    return segment && segment->Enabled;
}

bool Handler::DoesEventStillExistInRefData(Event const& event) const { return BattlePassEvents::Of(event) != nullptr; }
