// The tiers that the segments of an event form, whatever kind of event it is. Tier 0 serves everybody while players are
// not told apart; nobody moves there.
#pragma once
#include "core/collections/ListExtensions.h"
#include "events/records/Segment.h"
#include "events/tiers/IDynamicEventSegment.h"
#include "player/PlayerStats.h"

namespace SegmentTiers {

template <class Row> Row WithNumber(std::vector<Row> const& segments, int tier) {
    return ListExtensions::Find(segments, [&](Row const& segment) { return segment->TierNumber == tier; });
}

template <class Row> bool TellPlayersApart(std::vector<Row> const& segments) {
    return std::ranges::any_of(segments, [](Row const& segment) { return segment->TierNumber > 0; });
}

// Where players may be put.
template <class Row> std::vector<Row> Open(std::vector<Row> const& segments) {
    return ListExtensions::Filter(segments,
                                  [](Row const& segment) { return segment->Enabled && segment->TierNumber > 0; });
}

template <class Row> int BestFitting(std::vector<Row> const& segments, PlayerStats const& stats) {
    auto const segmentOf = [](Row const& row) -> Model::Segment const& { return row->Segment; };
    auto const best = Model::Segment::GetBestFittingSegment(Open(segments), segmentOf, stats);
    return best ? best->TierNumber : IDynamicEventSegment::NO_TIER;
}

template <class Row> int Above(std::vector<Row> const& segments, int tier) {
    int next = IDynamicEventSegment::NO_TIER;
    for (Row const& segment : Open(segments))
        if (int const number = segment->TierNumber; number > tier)
            next = next == IDynamicEventSegment::NO_TIER ? number : std::min(next, number);
    return next;
}

template <class Row> int Below(std::vector<Row> const& segments, int tier) {
    int previous = IDynamicEventSegment::NO_TIER;
    for (Row const& segment : Open(segments))
        if (segment->TierNumber < tier) previous = std::max(previous, segment->TierNumber);
    return previous;
}
}

// What a segment asks of the player. Negative: nothing does it.
struct TierCriteria {
    int Success = -1; // more is a success
    int Failure = -1; // less is a failure
    int SuccessesToMoveUp = -1;
    int FailuresToMoveDown = -1;
    bool StatisticsDecide = false; // after each success the player goes where his statistics say, up or down
};

// The rules of a kind whose rows are segments. The kind says which ones an event has, and what they ask.
template <class Row> class SegmentRules : public IDynamicEventSegment {
public:
    using Segment = Row;

    int GetEventInitialTierNumberForSegmentation(Event const& event, PlayerStats const& stats) const final {
        return SegmentTiers::BestFitting(SegmentsOf(event), stats);
    }
    int GetNextTierForSegmentation(Event const& event, int tier) const final {
        return CriteriaOf(event, tier).StatisticsDecide
                   ? GetEventInitialTierNumberForSegmentation(event, *PlayerStats::GetUserInstance())
                   : SegmentTiers::Above(SegmentsOf(event), tier);
    }
    int GetPreviousTierForSegmentation(Event const& event, int tier) const final {
        return SegmentTiers::Below(SegmentsOf(event), tier);
    }
    bool IsSegmentationActiveForDynamicEvent(Event const& event) const final {
        return IsAbTestActiveForDynamicEvent(event) && SegmentTiers::TellPlayersApart(SegmentsOf(event));
    }

    bool IsSuccessCriteriaActiveForPlayerSegment(Event const& event, int tier) const final {
        return CriteriaOf(event, tier).Success >= 0;
    }
    bool IsFailureCriteriaActiveForPlayerSegment(Event const& event, int tier) const final {
        return CriteriaOf(event, tier).Failure >= 0;
    }
    bool PlayerPassedCriteriaForSuccess(Event const& event, int tier, int progress) const final {
        return SegmentOfTier(event, tier) && progress > CriteriaOf(event, tier).Success;
    }
    bool PlayerPassedCriteriaForFailure(Event const& event, int tier, int progress) const final {
        return SegmentOfTier(event, tier) && progress < CriteriaOf(event, tier).Failure;
    }
    bool PlayerShouldBePromoted(Event const& event, int tier, int streak) const final {
        TierCriteria const criteria = CriteriaOf(event, tier);
        return criteria.StatisticsDecide || (criteria.SuccessesToMoveUp >= 0 && streak >= criteria.SuccessesToMoveUp);
    }
    bool PlayerShouldBeDemoted(Event const& event, int tier, int streak) const final {
        int const needed = CriteriaOf(event, tier).FailuresToMoveDown;
        return needed >= 0 && -streak >= needed;
    }

    bool PlayerSegmentExistsAndEnabled(Event const& event, int tier) const final {
        Row const segment = SegmentOfTier(event, tier);
        return segment && segment->Enabled;
    }

protected:
    ~SegmentRules() = default;

    virtual std::vector<Row> SegmentsOf(Event const& event) const = 0;
    virtual TierCriteria CriteriaOf(typename Row::element_type const& segment) const = 0;

    // The one that serves a tier, or else the one that fits the player's statistics; none when neither leads to one.
    Row SegmentOfTier(Event const& event, int tier) const {
        auto const segments = SegmentsOf(event);
        if (!IsSegmentationActiveForDynamicEvent(event)) return SegmentTiers::WithNumber(segments, 0);
        if (Row own = SegmentTiers::WithNumber(segments, tier)) return own;
        return SegmentTiers::WithNumber(segments, SegmentTiers::BestFitting(segments, *PlayerStats::GetUserInstance()));
    }

private:
    TierCriteria CriteriaOf(Event const& event, int tier) const {
        Row const segment = SegmentOfTier(event, tier);
        return segment ? CriteriaOf(*segment) : TierCriteria();
    }
};
