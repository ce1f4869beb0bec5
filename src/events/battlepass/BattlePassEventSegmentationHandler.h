// How the points of a pass move the player between its tiers. Tier 0 serves everybody while players are not told apart;
// nobody moves there.
#pragma once
#include "events/battlepass/records/BattlePassEvent.h"
#include "events/tiers/SegmentTiers.h"

class BattlePassEventSegmentationHandler final : public SegmentRules<BattlePassEventSegmentStore::Row> {
public:
    // The one that serves a tier, also when the pass no longer has that tier. None when the pass has left the data.
    Segment GetCurrentSegmentForEvent(Event const& event, int tier) const;

    int GetEventProgressForSegmentation(Event const& event) const override;
    bool IsAbTestActiveForDynamicEvent(Event const& event) const override;
    bool DoesEventStillExistInRefData(Event const& event) const override;

private:
    std::vector<Segment> SegmentsOf(Event const& event) const override;
    TierCriteria CriteriaOf(Model::BattlePassEventSegment const& segment) const override;
};

inline constexpr BattlePassEventSegmentationHandler battlePassTiers;
