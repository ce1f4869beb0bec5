// Bets with hard currency: a dearer match that pays more. Each stage names the bets it offers.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"

namespace Model {

// Questions count from 1; both ends belong to the range.
struct HardCurrencyBetQuestionTierRewardMultiplier {
    int QuestionNumberStartInclusive = 0;
    int QuestionNumberEndInclusive = 0;
    float RewardMultiplier = 0;
};

struct HardCurrencyBetTier {
    enum class StageType : std::int32_t { None, HUS, NotHUS };

    std::string Reference;
    StageType ApplicableToStagesOfType = StageType::None; // the player's highest stage, or any other
    int BaseHardCurrencyCost = 0;
    float BaseSoftCurrencyRewardMultiplier = 0;
    float BaseEventPointRewardMultiplier = 0;
    float BaseXpRewardMultiplier = 0;
    std::string BaseGiftBoxReference; // on the first reward tier; better ones follow
    std::vector<HardCurrencyBetQuestionTierRewardMultiplier> QuestionTierRewardMultipliers;

    // Of the first range that holds the question; 1 outside of all.
    float GetRewardMultiplierForQuestionTier(int number) const {
        for (auto const& range : QuestionTierRewardMultipliers)
            if (range.QuestionNumberStartInclusive <= number && number <= range.QuestionNumberEndInclusive)
                return range.RewardMultiplier;
        return 1;
    }
};

struct HardCurrencyBetStageData {
    std::string Reference;
    std::string StageReference;
    int BetCostModifier = 0; // added to the price of each bet
    std::vector<std::string> AllowedBetReferences;
    bool Active = false;
};

}

template <> struct Names<Model::HardCurrencyBetTier::StageType> {
    using StageType = Model::HardCurrencyBetTier::StageType;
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
        Field{"question_number_start_inclusive", &Row::QuestionNumberStartInclusive},
        Field{"question_number_end_inclusive", &Row::QuestionNumberEndInclusive},
        Field{"reward_multiplier", &Row::RewardMultiplier},
    };
};

template <> struct Describe<Model::HardCurrencyBetTier> {
    static constexpr std::string_view name = "HardCurrencyBetTier";
    static constexpr FieldList fields{
        Field{"reference", &Model::HardCurrencyBetTier::Reference},
        Field{"applicable_to_stages_of_type", &Model::HardCurrencyBetTier::ApplicableToStagesOfType},
        Field{"base_hard_currency_cost", &Model::HardCurrencyBetTier::BaseHardCurrencyCost},
        Field{"base_soft_currency_reward_multiplier", &Model::HardCurrencyBetTier::BaseSoftCurrencyRewardMultiplier},
        Field{"base_event_point_reward_multiplier", &Model::HardCurrencyBetTier::BaseEventPointRewardMultiplier},
        Field{"base_xp_reward_multiplier", &Model::HardCurrencyBetTier::BaseXpRewardMultiplier},
        Field{"base_gift_box", &Model::HardCurrencyBetTier::BaseGiftBoxReference, To<Model::GiftBox>},
        Field{"question_tier_reward_multipliers", &Model::HardCurrencyBetTier::QuestionTierRewardMultipliers},
    };
};

template <> struct Describe<Model::HardCurrencyBetStageData> {
    using Row = Model::HardCurrencyBetStageData;
    static constexpr std::string_view name = "HardCurrencyBetStageData";
    static constexpr FieldList fields{
        Field{"reference", &Row::Reference},
        Field{"stage", &Row::StageReference, To<Model::Stage>},
        Field{"bet_cost_modifier", &Row::BetCostModifier},
        Field{"allowed_bet_references", &Row::AllowedBetReferences, To<Model::HardCurrencyBetTier>},
        Field{"active", &Row::Active},
    };
};

struct HardCurrencyBetTierStore : ReferenceStore<Model::HardCurrencyBetTier> {};
struct HardCurrencyBetStageDataStore : ReferenceStore<Model::HardCurrencyBetStageData> {};
