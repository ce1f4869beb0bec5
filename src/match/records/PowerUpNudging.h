// A rule that makes the button of a power-up move to catch the player's eye.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"

namespace Model {

// Ties together what to nudge and the criteria for starting, stopping and being ready again. It
// holds references only; the power-ups come by way of a PowerUpsToBeNudged row.
struct PowerUpNudging {
    std::string Reference;
    std::string PowerUpsToNudgeReference;
    // This list is named for all of its criteria, the two below for any one of theirs; keep that
    // difference in mind when moving a criterion from one list to another.
    std::vector<std::string> NudgingBeginsWhenAllReference;
    std::vector<std::string> NudgingStopsWhenAnyReference;
    std::vector<std::string> CooldownOverWhenAnyReference;
    // Rules are off by default, and the store doesn't filter them out.
    bool IsActive = false;
};

// A set of candidates with a way to choose among them, kept apart from the rule so that several
// rules can share it.
struct PowerUpsToBeNudged {
    enum class Selection : std::int32_t {
        None,
        All,
        IfHighestInventoryCount,
        IfHighestImpulsePurchaseCost,
        IfLowestImpulsePurchaseCost
    };

    std::string Reference;
    std::vector<std::string> PowerUpsReference;
    // None is the default, so a row has to name its way of choosing.
    Selection WhichPowerUpsToPick = Selection::None;
};

}

template <> struct Names<Model::PowerUpsToBeNudged::Selection> {
    using Selection = Model::PowerUpsToBeNudged::Selection;
    // These texts mirror the enumerators one by one; renaming one here changes what the data must
    // say.
    static constexpr std::pair<Selection, std::string_view> entries[]{
        {Selection::None, "None"},
        {Selection::All, "All"},
        {Selection::IfHighestInventoryCount, "IfHighestInventoryCount"},
        {Selection::IfHighestImpulsePurchaseCost, "IfHighestImpulsePurchaseCost"},
        {Selection::IfLowestImpulsePurchaseCost, "IfLowestImpulsePurchaseCost"},
    };
};

template <> struct Describe<Model::PowerUpNudging> {
    using Row = Model::PowerUpNudging;
    static constexpr std::string_view name = "PowerUpNudging";
    // The keys drop the "Reference" ending of the members, so the four reference fields spell
    // theirs out. The three lists of conditions all point to DynamicCriteria rows.
    static constexpr FieldList fields{
        Member<&Row::Reference>,
        Field{"power_ups_to_nudge", &Row::PowerUpsToNudgeReference, To<Model::PowerUpsToBeNudged>},
        Field{"nudging_begins_when_all", &Row::NudgingBeginsWhenAllReference, To<Model::DynamicCriteria>},
        Field{"nudging_stops_when_any", &Row::NudgingStopsWhenAnyReference, To<Model::DynamicCriteria>},
        Field{"cooldown_over_when_any", &Row::CooldownOverWhenAnyReference, To<Model::DynamicCriteria>},
        Member<&Row::IsActive>,
    };
};

template <> struct Describe<Model::PowerUpsToBeNudged> {
    static constexpr std::string_view name = "PowerUpsToBeNudged";
    static constexpr FieldList fields{
        Member<&Model::PowerUpsToBeNudged::Reference>,
        Field{"power_ups", &Model::PowerUpsToBeNudged::PowerUpsReference, To<Model::PowerUp>},
        Member<&Model::PowerUpsToBeNudged::WhichPowerUpsToPick>,
    };
};

// Two separate stores, as a rule and its set of power-ups are rows of their own, linked by
// reference.
struct PowerUpNudgingStore : ReferenceStore<Model::PowerUpNudging> {};
struct PowerUpsToBeNudgedStore : ReferenceStore<Model::PowerUpsToBeNudged> {};
