// Animations that experienced players see at a higher speed.
#pragma once
#include "data/refdata/ReferenceStore.h"

namespace Model {

// One row of reference data. By default a row is disabled, with a multiplier of 0, so both values
// have to come from the data before it is of use.
struct FasterAnimationSettings {
    static constexpr char const* RESULTS_ANIMATIONS_REFERENCE = "results_animations";
    static constexpr char const* COLLECTION_EVENTS_ANIMATIONS_REFERENCE = "collection_event_animations";
    static constexpr char const* GOAL_ANIMATIONS_REFERENCE = "goal_animations";

    std::string Reference;
    float SpeedMultiplier = 0;
    bool Enabled = false;
    int UnlockLevel = 0;
};

}

// The compile-time list of the record's fields. A field added to the struct is not part of it
// until it is named here too.
template <> struct Describe<Model::FasterAnimationSettings> {
    static constexpr std::string_view name = "FasterAnimationSettings";
    static constexpr FieldList fields{
        Member<&Model::FasterAnimationSettings::Reference>,
        Member<&Model::FasterAnimationSettings::SpeedMultiplier>,
        Member<&Model::FasterAnimationSettings::Enabled>,
        Member<&Model::FasterAnimationSettings::UnlockLevel>,
    };
};

struct FasterAnimationSettingsStore : ReferenceStore<Model::FasterAnimationSettings> {};
