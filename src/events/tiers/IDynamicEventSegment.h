// The rules of a kind of event that comes in tiers: where a new player starts, what counts as success or failure, and
// which streak of them moves the player. A kind names its rules in its row of EventKinds.
#pragma once
class LiveDynamicEvent;
class PlayerStats;

class IDynamicEventSegment {
public:
    using Event = LiveDynamicEvent;
    static constexpr int NO_TIER = -1;

    virtual int GetEventInitialTierNumberForSegmentation(Event const& event, PlayerStats const& stats) const = 0;
    // 0 when the player has no progress in that very event.
    virtual int GetEventProgressForSegmentation(Event const& event) const = 0;
    virtual int GetNextTierForSegmentation(Event const& event, int tier) const = 0;
    virtual int GetPreviousTierForSegmentation(Event const& event, int tier) const = 0;

    virtual bool IsAbTestActiveForDynamicEvent(Event const& event) const = 0;
    // The test is on, and the event has tiers.
    virtual bool IsSegmentationActiveForDynamicEvent(Event const& event) const = 0;

    virtual bool PlayerPassedCriteriaForSuccess(Event const& event, int tier, int progress) const = 0;
    virtual bool PlayerPassedCriteriaForFailure(Event const& event, int tier, int progress) const = 0;
    virtual bool IsSuccessCriteriaActiveForPlayerSegment(Event const& event, int tier) const = 0;
    virtual bool IsFailureCriteriaActiveForPlayerSegment(Event const& event, int tier) const = 0;
    virtual bool PlayerShouldBePromoted(Event const& event, int tier, int streak) const = 0;
    virtual bool PlayerShouldBeDemoted(Event const& event, int tier, int streak) const = 0;

    virtual bool PlayerSegmentExistsAndEnabled(Event const& event, int tier) const = 0;
    virtual bool DoesEventStillExistInRefData(Event const& event) const = 0;

protected:
    ~IDynamicEventSegment() = default;
};
