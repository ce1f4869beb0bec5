// A first event of the player's own: matches played or won bring rewards for some hours.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"

#include <cstdint>

namespace Model {

// Holds the settings of an early engagement event: how long it runs, what earns a point and, by
// reference, the dynamic event and the reward track it belongs with. Names gives each goal type
// its text, and Describe lists the fields for the reference data.
struct EarlyEngagementEvent {
    enum class GoalTypes : std::int32_t { None, GamesPlayed, MatchesWon };

    std::string Reference;
    std::string DynamicEventReference;
    int RunTimeInHours = 0;
    std::string RewardTrackReference;
    GoalTypes GoalType = GoalTypes::None; // what earns a point
};

}

template <> struct Names<Model::EarlyEngagementEvent::GoalTypes> {
    using GoalTypes = Model::EarlyEngagementEvent::GoalTypes;
    // Each goal type is paired with its text here, so a new enumerator needs its own entry as
    // well.
    static constexpr std::pair<GoalTypes, std::string_view> entries[]{
        {GoalTypes::None, "None"},
        {GoalTypes::GamesPlayed, "GamesPlayed"},
        {GoalTypes::MatchesWon, "MatchesWon"},
    };
};

template <> struct Describe<Model::EarlyEngagementEvent> {
    static constexpr std::string_view name = "EarlyEngagementEvent";
    // The two references carry explicit keys, which differ from their member names, and the type
    // of record they point to.
    static constexpr FieldList fields{
        Member<&Model::EarlyEngagementEvent::Reference>,
        Field{"dynamic_event", &Model::EarlyEngagementEvent::DynamicEventReference, To<Model::DynamicEvent>},
        Member<&Model::EarlyEngagementEvent::RunTimeInHours>,
        Field{"reward_track", &Model::EarlyEngagementEvent::RewardTrackReference, To<Model::RewardTrack>},
        Member<&Model::EarlyEngagementEvent::GoalType>,
    };
};

struct EarlyEngagementEventStore : ReferenceStore<Model::EarlyEngagementEvent> {};
