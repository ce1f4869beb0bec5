// How the player's streaks move him between tiers, each with a ladder of its own. Tier 0 serves everybody while players
// are not told apart; nobody moves there.
#pragma once
#include "events/streaks/records/GiftBoxStreakEvent.h"
#include "events/tiers/SegmentTiers.h"

class GiftboxStreakEventSegmentHandler final : public SegmentRules<GiftBoxStreakEventSegmentStore::Row> {
public:
    Segment GetSegmentTierFromEvent(Event const& event, int tier) const { return SegmentOfTier(event, tier); }

    int GetEventProgressForSegmentation(Event const& event) const override;
    bool IsAbTestActiveForDynamicEvent(Event const& event) const override;
    bool DoesEventStillExistInRefData(Event const& event) const override;

private:
    std::vector<Segment> SegmentsOf(Event const& event) const override;
    TierCriteria CriteriaOf(Model::GiftBoxStreakEventSegment const& segment) const override;
};

inline constexpr GiftboxStreakEventSegmentHandler streakTiers;
