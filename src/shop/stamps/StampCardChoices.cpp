/*
 * Picks from a list of candidates the row whose segment suits the player's stats best. Starting
 * orders are filtered from the whole order table, while the next order, the card and the track
 * come from references that another row lists and that are first looked up in their store. Both
 * ways end in the same segment comparison.
 */
#include "shop/stamps/StampCardChoices.h"

#include "shop/MissingRow.h"

namespace StampCardChoices {
namespace {

template <class Row> Row BestFitting(std::vector<Row> const& rows, PlayerStats const& stats) {
    // A row without a segment takes part with the null-object segment.
    auto const segmentOf = [](Row const& row) {
        return std::optional<Model::Segment>(row->Segment).value_or(Model::Segment::CreateNullObject());
    };
    return Model::Segment::GetBestFittingSegment(rows, segmentOf, stats);
}

template <class Store>
typename Store::Row BestFittingOf(std::vector<std::string> const& references, PlayerStats const& stats) {
    std::vector<typename Store::Row> rows;
    for (auto const& reference : references) {
        // A reference without a row is logged and skipped, so the choice goes on among the others.
        if (auto row = Store::Get(reference))
            rows.push_back(std::move(row));
        else
            LogMissingRow("part of a stamp card", reference);
    }
    return BestFitting(rows, stats);
}

}

StampCardOrderStore::Row StartingOrder(PlayerStats const& stats) {
    return BestFitting(StampCardOrderStore::All([](auto const& order) { return order.IsStartingOrder; }), stats);
}

StampCardOrderStore::Row NextStampCardOrder(Model::StampCardOrder const& order, PlayerStats const& stats) {
    return BestFittingOf<StampCardOrderStore>(order.NextPossibleStampCardsReference, stats);
}

StampCardStore::Row BestFittingStampCard(Model::StampCardOrder const& order, PlayerStats const& stats) {
    return BestFittingOf<StampCardStore>(order.AvailableStampCardsReference, stats);
}

RewardTrackStore::Row SegmentedRewardTrack(Model::StampCardRewards const& rewards, PlayerStats const& stats) {
    return BestFittingOf<RewardTrackStore>(rewards.RewardTrackReference, stats);
}

}
