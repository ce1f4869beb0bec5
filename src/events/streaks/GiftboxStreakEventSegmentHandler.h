// How the player's streaks move him between tiers, each with a ladder of its own. Tier 0 serves everybody while players
// are not told apart; nobody moves there.
#pragma once
#include "events/streaks/records/GiftBoxStreakEvent.h"
#include "events/tiers/IDynamicEventSegment.h"

class GiftboxStreakEventSegmentHandler final : public IDynamicEventSegment {
public:
    using Segment = GiftBoxStreakEventSegmentStore::Row;

    // The one that serves a tier, or else the one that fits the player's statistics.
    Segment GetSegmentTierFromEvent(Event const& event, int tier) const;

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
};

inline constexpr GiftboxStreakEventSegmentHandler streakTiers;
