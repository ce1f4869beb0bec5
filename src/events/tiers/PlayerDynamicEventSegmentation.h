// The player's tier in one kind of dynamic event.
#pragma once
#include "events/records/DynamicEvent.h"
#include "events/tiers/PlayerEventTier.h"

// Ties the shared tier record to dynamic events. State and behaviour come from PlayerEventTier;
// this type adds only the identity that gives the family its own model name and its own store.
struct PlayerDynamicEventSegmentation
    : PlayerEventTier<PlayerDynamicEventSegmentation, LiveDynamicEvent, Model::DynamicEvent::Types> {
    using PlayerEventTier::PlayerEventTier;
};

template <> struct Describe<PlayerDynamicEventSegmentation> {
    using Base = PlayerDynamicEventSegmentation::PlayerEventTier;
    static constexpr std::string_view model = "player_dynamic_event_segmentation";
    // Empty because the stored fields are described once, for Base.
    static constexpr FieldList fields{};
};

using PlayerDynamicEventSegmentationStore =
    PlayerEventTierStore<PlayerDynamicEventSegmentation, LiveDynamicEvent, Model::DynamicEvent::Types>;
