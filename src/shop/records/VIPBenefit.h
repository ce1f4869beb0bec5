// What members enjoy, and how the game tells everybody else about it.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"

#include <cstdint>

namespace Model {

// The message to players who are no members yet.
struct VIPTargetedMessagingData {
    std::string TitleReference;
    // Like the other texts here, this holds the key of a Translation and not words that could be
    // shown as they are.
    std::string RawDescriptionReference;
    std::string RetroactiveBonusBlurbReference;
    bool Enabled = false;
    int CooldownMins = 0;
    int CooldownActionsCompleted = 0; // before it may show again
    bool ApplyRetroactively = false;  // whoever joins now gets the bonus for what was just done
};

// One struct serves all types of benefit: the numbers of the different types lie side by side and
// start at 0. Nothing in it ties a number to Type, so a reader has to look at Type first.
struct VIPBenefit {
    enum class Types : std::int32_t {
        None,
        RemoveAds,
        MilestoneAtSilverBox,
        FasterFreeBox,
        BonusCoinsFromShop,
        BonusCardsInShopBoxes
    };

    std::string Reference;
    Types Type = Types::None;
    std::string RawDescriptionLongReference;
    std::string DescriptionShortReference;
    std::string IconReference;
    // Absent is not the same as present with Enabled off, so check that there is a value before
    // reading the flag.
    std::optional<VIPTargetedMessagingData> TargetedMessagingData;
    int FasterFreeBoxIntervalMins = 0; // between free gift boxes
    int BonusCardsInShopBoxesAmount = 0;
    // Since it is a fraction and no factor, 0 adds nothing and 1 doubles: with 0.25, 1000 coins
    // bring 250 more.
    float BonusCoinsFromShopMultiplier = 0; // a fraction on top: 0.5 adds half

    // In the player's language; the long one with this benefit's numbers.
    std::string DescriptionShort() const;
    std::string DescriptionLong() const;
};

}

template <> struct Names<Model::VIPBenefit::Types> {
    using Types = Model::VIPBenefit::Types;
    // Pairs texts with enumerators by hand. A type that is added to the enum needs its pair here
    // too.
    static constexpr std::pair<Types, std::string_view> entries[]{
        {Types::None, "None"},
        {Types::RemoveAds, "RemoveAds"},
        {Types::MilestoneAtSilverBox, "MilestoneAtSilverBox"},
        {Types::FasterFreeBox, "FasterFreeBox"},
        {Types::BonusCoinsFromShop, "BonusCoinsFromShop"},
        {Types::BonusCardsInShopBoxes, "BonusCardsInShopBoxes"},
    };
};

template <> struct Describe<Model::VIPTargetedMessagingData> {
    static constexpr std::string_view name = "VIPTargetedMessagingData";
    // The three texts spell out their names because the members end in "Reference" and the names
    // do not: TitleReference goes by "title". Renaming such a member leaves its name in the data
    // alone.
    static constexpr FieldList fields{
        Field{"title", &Model::VIPTargetedMessagingData::TitleReference, To<Model::Translation>},
        Field{"raw_description", &Model::VIPTargetedMessagingData::RawDescriptionReference, To<Model::Translation>},
        Field{"retroactive_bonus_blurb", &Model::VIPTargetedMessagingData::RetroactiveBonusBlurbReference,
              To<Model::Translation>},
        Member<&Model::VIPTargetedMessagingData::Enabled>,
        Member<&Model::VIPTargetedMessagingData::CooldownMins>,
        Member<&Model::VIPTargetedMessagingData::CooldownActionsCompleted>,
        Member<&Model::VIPTargetedMessagingData::ApplyRetroactively>,
    };
};

template <> struct Describe<Model::VIPBenefit> {
    static constexpr std::string_view name = "VIPBenefit";
    // The two descriptions are marked as keys of Translation rows. IconReference has no such mark,
    // so nothing here says which kind of row or asset it points to.
    static constexpr FieldList fields{
        Member<&Model::VIPBenefit::Reference>,
        Member<&Model::VIPBenefit::Type>,
        Field{"raw_description_long", &Model::VIPBenefit::RawDescriptionLongReference, To<Model::Translation>},
        Field{"description_short", &Model::VIPBenefit::DescriptionShortReference, To<Model::Translation>},
        Member<&Model::VIPBenefit::IconReference>,
        Member<&Model::VIPBenefit::TargetedMessagingData>,
        Member<&Model::VIPBenefit::FasterFreeBoxIntervalMins>,
        Member<&Model::VIPBenefit::BonusCardsInShopBoxesAmount>,
        Member<&Model::VIPBenefit::BonusCoinsFromShopMultiplier>,
    };
};

struct VIPBenefitStore : ReferenceStore<Model::VIPBenefit> {};
