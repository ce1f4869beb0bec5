// How the points of a pass move the player between its tiers. Tier 0 serves everybody while players are not told apart;
// nobody moves there.
#pragma once
#include "events/battlepass/records/BattlePassEvent.h"
#include "events/tiers/IDynamicEventSegment.h"

class BattlePassEventSegmentationHandler final : public IDynamicEventSegment {
public:
    using Segment = BattlePassEventSegmentStore::Row;

    // The one that serves a tier, also when the pass no longer has that tier. None when the pass has left the data.
    Segment GetCurrentSegmentForEvent(Event const& event, int tier) const;

    int GetEventInitialTierNumberForSegmentation(Event const& event, PlayerStats const& stats) const override;
    int GetEventProgressForSegmentation(Event const& event) const override;
    int GetNextTierForSegmentation(Event const& event, int tier) const override;
    int GetPreviousTierForSegmentation(Event const& event, int tier) const override;
    bool IsAbTestActiveForDynamicEvent(Event const& event) const override;
    bool IsSegmentationActiveForDynamicEvent(Event const& event) const override;
    bool PlayerPassedCriteriaForSuccess(Event const& event, int tier, int progress) const override;
    bool PlayerPassedCriteriaForFailure(Event const& event, int tier, int progress) const override;
    bool IsSuccessCriteriaActiveForPlayerSegment(Event const& event, int tier) const override;
    bool IsFailureCriteriaActiveForPlayerSegment(Event const& event, int tier) const override;
    bool PlayerShouldBePromoted(Event const& event, int tier, int streak) const override;
    bool PlayerShouldBeDemoted(Event const& event, int tier, int streak) const override;
    bool PlayerSegmentExistsAndEnabled(Event const& event, int tier) const override;
    bool DoesEventStillExistInRefData(Event const& event) const override;

private:
    // None when neither the tier nor the player's statistics lead to one.
    static Segment SegmentOfTier(Event const& event, int tier);
};

inline constexpr BattlePassEventSegmentationHandler battlePassTiers;
