// The tiers that the segments of an event form, whatever kind of event it is. Tier 0 serves everybody while players are
// not told apart; nobody moves there.
#pragma once
#include "core/collections/ListExtensions.h"
#include "events/records/Segment.h"
#include "events/tiers/IDynamicEventSegment.h"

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
