// Bets with hard currency: a dearer match that pays more. Each stage names the bets it offers.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"

namespace Model {

// Questions count from 1; both ends belong to the range.
struct HardCurrencyBetQuestionTierRewardMultiplier {
    // A range from 6 to 10 covers five questions; equal ends cover a single one.
    int QuestionNumberStartInclusive = 0;
    int QuestionNumberEndInclusive = 0;
    float RewardMultiplier = 0;
};

// One bet on offer: its price, the factors for what a match pays, and further factors that depend
// on the question reached.
struct HardCurrencyBetTier {
    enum class StageType : std::int32_t { None, HUS, NotHUS };

    std::string Reference;
    // None is the default and belongs to neither group of stages.
    StageType ApplicableToStagesOfType = StageType::None; // the player's highest stage, or any other
    int BaseHardCurrencyCost = 0;
    // This and the next two are separate factors, so a bet can raise one kind of reward and leave
    // another alone. Each starts at 0 rather than 1, so a row has to state the ones it uses.
    float BaseSoftCurrencyRewardMultiplier = 0;
    float BaseEventPointRewardMultiplier = 0;
    float BaseXpRewardMultiplier = 0;
    std::string BaseGiftBoxReference; // on the first reward tier; better ones follow
    std::vector<HardCurrencyBetQuestionTierRewardMultiplier> QuestionTierRewardMultipliers;

    // Of the first range that holds the question; 1 outside of all.
    float GetRewardMultiplierForQuestionTier(int number) const {
        // With 1 to 5 at 1.0 and 6 to 10 at 1.5, question 7 gets 1.5 and question 11 falls through
        // to 1. Where ranges overlap the earlier one wins, so the order in the data matters.
        for (auto const& range : QuestionTierRewardMultipliers)
            if (range.QuestionNumberStartInclusive <= number && number <= range.QuestionNumberEndInclusive)
                return range.RewardMultiplier;
        // A factor of 1 changes nothing, so gaps between ranges and an empty list are harmless.
        return 1;
    }
};

// Ties a stage to the bets that it offers. Both sides are held as references, so one bet can serve
// several stages at different prices.
struct HardCurrencyBetStageData {
    std::string Reference;
    std::string StageReference;
    // A bet with a base cost of 10 costs 15 on a stage with a modifier of 5.
    int BetCostModifier = 0; // added to the price of each bet
    std::vector<std::string> AllowedBetReferences;
    // The store below adds no filter for this, so whoever reads the rows has to check it.
    bool Active = false;
};

}

template <> struct Names<Model::HardCurrencyBetTier::StageType> {
    using StageType = Model::HardCurrencyBetTier::StageType;
    // Written by hand: a new stage type needs its entry here as well as in the enum.
    static constexpr std::pair<StageType, std::string_view> entries[]{
        {StageType::None, "None"},
        {StageType::HUS, "HUS"},
        {StageType::NotHUS, "NotHUS"},
    };
};

template <> struct Describe<Model::HardCurrencyBetQuestionTierRewardMultiplier> {
    using Row = Model::HardCurrencyBetQuestionTierRewardMultiplier;
    static constexpr std::string_view name = "HardCurrencyBetQuestionTierRewardMultiplier";
    static constexpr FieldList fields{
        Member<&Row::QuestionNumberStartInclusive>,
        Member<&Row::QuestionNumberEndInclusive>,
        Member<&Row::RewardMultiplier>,
    };
};

template <> struct Describe<Model::HardCurrencyBetTier> {
    static constexpr std::string_view name = "HardCurrencyBetTier";
    // The gift box is given its key by hand, because the data says "base_gift_box" and the member
    // has another name.
    static constexpr FieldList fields{
        Member<&Model::HardCurrencyBetTier::Reference>,
        Member<&Model::HardCurrencyBetTier::ApplicableToStagesOfType>,
        Member<&Model::HardCurrencyBetTier::BaseHardCurrencyCost>,
        Member<&Model::HardCurrencyBetTier::BaseSoftCurrencyRewardMultiplier>,
        Member<&Model::HardCurrencyBetTier::BaseEventPointRewardMultiplier>,
        Member<&Model::HardCurrencyBetTier::BaseXpRewardMultiplier>,
        Field{"base_gift_box", &Model::HardCurrencyBetTier::BaseGiftBoxReference, To<Model::GiftBox>},
        Member<&Model::HardCurrencyBetTier::QuestionTierRewardMultipliers>,
    };
};

template <> struct Describe<Model::HardCurrencyBetStageData> {
    using Row = Model::HardCurrencyBetStageData;
    static constexpr std::string_view name = "HardCurrencyBetStageData";
    // AllowedBetReferences points to HardCurrencyBetTier rows by reference; the bets themselves
    // aren't copied into the stage's row.
    static constexpr FieldList fields{
        Member<&Row::Reference>,       Field{"stage", &Row::StageReference, To<Model::Stage>},
        Member<&Row::BetCostModifier>, Member<&Row::AllowedBetReferences, To<Model::HardCurrencyBetTier>>,
        Member<&Row::Active>,
    };
};

struct HardCurrencyBetTierStore : ReferenceStore<Model::HardCurrencyBetTier> {};
struct HardCurrencyBetStageDataStore : ReferenceStore<Model::HardCurrencyBetStageData> {};
