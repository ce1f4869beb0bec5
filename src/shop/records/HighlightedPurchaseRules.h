// What a set of daily deals must look like.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"

#include <cstdint>

namespace Model {

// A rule without numbers of its own: CriteriaClass picks which check is meant, and Enabled says
// whether it applies.
struct HighlightedPurchaseSimpleRules {
    // The values count up from None = 0 to NoDuplicatesWithinFeature = 5, so inserting one in the
    // middle renumbers those after it.
    enum class Definition : std::int32_t {
        None,
        NoOwnedCosmetics,
        EarnedExpertsOnly,
        NoMaxedExperts,
        DifferentFromLastFeature,
        NoDuplicatesWithinFeature
    };

    std::string Reference;
    Definition CriteriaClass = Definition::None;
    bool Enabled = false;
};

// The days a rule holds on, counted from 1.
struct HighlightedPurchaseFeatureIntervalRule {
    int InitialFeatureInterval = 0; // the first of them
    int RepeatFeatureInterval = 0;  // then every so many days
};

// So many deals must have this price.
struct HighlightedPurchaseInputTypeRule {
    std::string Reference;
    // The two limits form a range: 1 and 2 ask for one or two such deals, while 0 and -1 ask for
    // nothing and forbid nothing.
    int MinAffectedSlots = 0;               // 0 or less: none must
    // The default 0 is a real limit and not the absence of one; only a negative number lifts it.
    int MaxAffectedSlots = 0;               // negative: all may
    std::string MustContainInputTypeString; // the item to pay with, or "free"
    // Without a value the row brings no interval. The member bears the same name as its type,
    // which is why the type is written with Model:: in front.
    std::optional<Model::HighlightedPurchaseFeatureIntervalRule> HighlightedPurchaseFeatureIntervalRule;
};

// So many deals must bring something of this kind.
struct HighlightedPurchaseItemTypeAndRarityRule {
    // The counts work as in the price rule, but a deal is judged by what it gives and not by what
    // it costs.
    std::string Reference;
    int MinAffectedSlots = 0;                         // 0 or less: none must
    int MaxAffectedSlots = 0;                         // negative: all may
    // Type and rarity narrow the choice separately: with "None" here and a rarity named below,
    // things of any type count if they have that rarity.
    std::string MustContainOutputsOfItemTypeString;   // a name of Item::Types; "None": any
    std::string MustContainOutputsOfItemRarityString; // a name of Item::Rarities; "None": any
    std::optional<Model::HighlightedPurchaseFeatureIntervalRule> HighlightedPurchaseFeatureIntervalRule;
};

}

template <> struct Names<Model::HighlightedPurchaseSimpleRules::Definition> {
    using Definition = Model::HighlightedPurchaseSimpleRules::Definition;
    // Each enumerator has its text here. The compiler does not ask for an entry when one is added,
    // so the enum and this list must be changed together.
    static constexpr std::pair<Definition, std::string_view> entries[]{
        {Definition::None, "None"},
        {Definition::NoOwnedCosmetics, "NoOwnedCosmetics"},
        {Definition::EarnedExpertsOnly, "EarnedExpertsOnly"},
        {Definition::NoMaxedExperts, "NoMaxedExperts"},
        {Definition::DifferentFromLastFeature, "DifferentFromLastFeature"},
        {Definition::NoDuplicatesWithinFeature, "NoDuplicatesWithinFeature"},
    };
};

template <> struct Describe<Model::HighlightedPurchaseSimpleRules> {
    using Row = Model::HighlightedPurchaseSimpleRules;
    static constexpr std::string_view name = "HighlightedPurchaseSimpleRules";
    static constexpr FieldList fields{
        Member<&Row::Reference>,
        Member<&Row::CriteriaClass>,
        Member<&Row::Enabled>,
    };
};

template <> struct Describe<Model::HighlightedPurchaseFeatureIntervalRule> {
    using Row = Model::HighlightedPurchaseFeatureIntervalRule;
    static constexpr std::string_view name = "HighlightedPurchaseFeatureIntervalRule";
    // This record has no reference and no store, because it exists only inside the two rules that
    // hold it.
    static constexpr FieldList fields{
        Member<&Row::InitialFeatureInterval>,
        Member<&Row::RepeatFeatureInterval>,
    };
};

template <> struct Describe<Model::HighlightedPurchaseInputTypeRule> {
    using Row = Model::HighlightedPurchaseInputTypeRule;
    static constexpr std::string_view name = "HighlightedPurchaseInputTypeRule";
    // The interval is listed like a plain member; its own fields come from its description above.
    static constexpr FieldList fields{
        Member<&Row::Reference>,
        Member<&Row::MinAffectedSlots>,
        Member<&Row::MaxAffectedSlots>,
        Member<&Row::MustContainInputTypeString>,
        Member<&Row::HighlightedPurchaseFeatureIntervalRule>,
    };
};

template <> struct Describe<Model::HighlightedPurchaseItemTypeAndRarityRule> {
    using Row = Model::HighlightedPurchaseItemTypeAndRarityRule;
    static constexpr std::string_view name = "HighlightedPurchaseItemTypeAndRarityRule";
    static constexpr FieldList fields{
        Member<&Row::Reference>,
        Member<&Row::MinAffectedSlots>,
        Member<&Row::MaxAffectedSlots>,
        Member<&Row::MustContainOutputsOfItemTypeString>,
        Member<&Row::MustContainOutputsOfItemRarityString>,
        Member<&Row::HighlightedPurchaseFeatureIntervalRule>,
    };
};

// Each of the three kinds of rule has its own store, since their rows have different fields.
struct HighlightedPurchaseSimpleRulesStore : ReferenceStore<Model::HighlightedPurchaseSimpleRules> {};
struct HighlightedPurchaseInputTypeRuleStore : ReferenceStore<Model::HighlightedPurchaseInputTypeRule> {};
struct HighlightedPurchaseItemTypeAndRarityRuleStore : ReferenceStore<Model::HighlightedPurchaseItemTypeAndRarityRule> {
};
