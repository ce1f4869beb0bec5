// Players who collect much get longer ways with larger rewards. For each kind of collection event the player has a
// tier, which rises and falls with how his events end.
#pragma once
#include "events/collection/records/CollectionEvent.h"
#include "events/tiers/PlayerEventTier.h"

struct PlayerCollectionEventSegmentation
    : PlayerEventTier<PlayerCollectionEventSegmentation, LiveCollectionEvent, Model::CollectionEvent::Types> {
    using PlayerEventTier::PlayerEventTier;
};

template <> struct Describe<PlayerCollectionEventSegmentation> {
    using Base = PlayerCollectionEventSegmentation::PlayerEventTier;
    static constexpr std::string_view model = "player_collection_event_segmentation";
    static constexpr FieldList fields{};
};

using PlayerCollectionEventSegmentationStore =
    PlayerEventTierStore<PlayerCollectionEventSegmentation, LiveCollectionEvent, Model::CollectionEvent::Types>;
