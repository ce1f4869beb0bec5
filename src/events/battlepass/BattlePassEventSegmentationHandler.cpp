/*
 * Supplies the rules by which a battle pass sorts players into tiers: its segments, the points
 * that move a player up or down, and the progress to be measured against them. All of it starts
 * from the pass that belongs to the event, and a missing pass leads to empty answers.
 */
#include "events/battlepass/BattlePassEventSegmentationHandler.h"

#include "data/settings/ABTests.h"
#include "events/LiveDynamicEvent.h"
#include "events/battlepass/BattlePassEvents.h"
#include "events/battlepass/PlayerBattlePassStore.h"

using Handler = BattlePassEventSegmentationHandler;

std::vector<Handler::Segment> Handler::SegmentsOf(Event const& event) const {
    auto const pass = BattlePassEvents::Of(event);
    return pass ? BattlePassEvents::Segments(*pass) : std::vector<Segment>();
}

TierCriteria Handler::CriteriaOf(Model::BattlePassEventSegment const& segment) const {
    // Success and failure are both measured in points of the pass, the same measure that
    // `GetEventProgressForSegmentation` reports.
    return {.Success = segment.PointsForPromotion,
            .Failure = segment.PointsForDemotion,
            .SuccessesToMoveUp = segment.NumOfSuccessesToMoveUp,
            .FailuresToMoveDown = segment.NumOfFailuresToMoveDown,
            .StatisticsDecide = segment.UseStoreSegmentForPromotionOnly};
}

Handler::Segment Handler::GetCurrentSegmentForEvent(Event const& event, int tier) const {
    auto const segment = SegmentOfTier(event, tier);
    // A tier that the pass no longer has falls back to segment 0; without a pass the list is
    // empty.
    return segment ? segment : SegmentTiers::WithNumber(SegmentsOf(event), 0);
}

int Handler::GetEventProgressForSegmentation(Event const& event) const {
    auto const pass = BattlePassEvents::Of(event);
    auto const played = pass ? Model::PlayerBattlePassStore::Find(*pass) : std::nullopt;
    // No pass and a pass never played both count as 0 points.
    return played ? Clamped<int>(played->MaxProgressMade()) : 0;
}

bool Handler::IsAbTestActiveForDynamicEvent(Event const&) const {
    // One test covers all passes, so the event makes no difference.
    return ABTests::IsActive(ABTests::BATTLEPASS_SEGMENTATION);
}

bool Handler::DoesEventStillExistInRefData(Event const& event) const { return BattlePassEvents::Of(event) != nullptr; }
