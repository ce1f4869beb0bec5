#include "events/battlepass/BattlePassEventSegmentationHandler.h"

#include "data/settings/ABTests.h"
#include "events/LiveDynamicEvent.h"
#include "events/battlepass/BattlePassEvents.h"
#include "events/battlepass/PlayerBattlePassStore.h"
#include "events/tiers/SegmentTiers.h"
#include "player/PlayerStats.h"

using Handler = BattlePassEventSegmentationHandler;

static std::vector<Handler::Segment> SegmentsOf(LiveDynamicEvent const& event) {
    auto const pass = BattlePassEvents::Of(event);
    return pass ? BattlePassEvents::Segments(*pass) : std::vector<Handler::Segment>();
}

Handler::Segment Handler::SegmentOfTier(Event const& event, int tier) {
    auto const segments = SegmentsOf(event);
    if (!battlePassTiers.IsSegmentationActiveForDynamicEvent(event)) return SegmentTiers::WithNumber(segments, 0);
    if (auto own = SegmentTiers::WithNumber(segments, tier)) return own;
    return SegmentTiers::WithNumber(segments, SegmentTiers::BestFitting(segments, *PlayerStats::GetUserInstance()));
}

Handler::Segment Handler::GetCurrentSegmentForEvent(Event const& event, int tier) const {
    auto const segment = SegmentOfTier(event, tier);
    return segment ? segment : SegmentTiers::WithNumber(SegmentsOf(event), 0);
}

int Handler::GetEventInitialTierNumberForSegmentation(Event const& event, PlayerStats const& stats) const {
    return SegmentTiers::BestFitting(SegmentsOf(event), stats);
}

int Handler::GetEventProgressForSegmentation(Event const& event) const {
    auto const pass = BattlePassEvents::Of(event);
    auto const played = pass ? Model::PlayerBattlePassStore::Find(*pass) : std::nullopt;
    return played ? Clamped<int>(played->MaxProgressMade()) : 0;
}

int Handler::GetNextTierForSegmentation(Event const& event, int tier) const {
    if (auto const segment = SegmentOfTier(event, tier); segment && segment->UseStoreSegmentForPromotionOnly)
        return GetEventInitialTierNumberForSegmentation(event, *PlayerStats::GetUserInstance());
    return SegmentTiers::Above(SegmentsOf(event), tier);
}

int Handler::GetPreviousTierForSegmentation(Event const& event, int tier) const {
    return SegmentTiers::Below(SegmentsOf(event), tier);
}

bool Handler::IsAbTestActiveForDynamicEvent(Event const&) const {
    return ABTests::IsActive(ABTests::BATTLEPASS_SEGMENTATION);
}

bool Handler::IsSegmentationActiveForDynamicEvent(Event const& event) const {
    return IsAbTestActiveForDynamicEvent(event) && SegmentTiers::TellPlayersApart(SegmentsOf(event));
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
