// A small task for a single match.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"
#include "rewards/records/ItemAmountWithData.h"

namespace Model {
struct BetScale;
struct QuestionTierInfo;
struct Stage;

struct MiniChallenge {
    // A new type needs a name in the table below and a case in GetDescription, which otherwise
    // answers "#N/A".
    enum class ChallengeType : std::int32_t {
        None,
        AnswerNQuestionsCorrect,
        BeatOpponent,
        ReachBox,
        UseAnyPowerupsNTimes,
        UseXPowerupNTimes,
        WinSoftCurrencyRequiredForQuestion
    };

    std::string Reference;
    ChallengeType Type = ChallengeType::None;
    // As a question it counts from 1 into the tiers; as a count it also chooses between singular
    // and plural wording.
    int RequirementNumber = 0;        // how many, or the question whose prize must be won
    std::string RequirementReference; // the gift box or power-up
    // Paid when the multiple below is 0 or less; if this is empty too, GetReward returns a default
    // item amount.
    std::optional<ItemAmountWithData> NonSoftCurrencyReward;
    // Takes precedence over the fixed reward, even when both are set.
    float SoftCurrencyRewardAsMultipleOfHusCost = 0; // above 0: the reward, by the price of the player's highest stage
    int Weight = 0;                                  // below 1: never drawn
    bool Enabled = false;

    // The tiers matter for the soft currency type alone; the other texts ignore them.
    std::string GetDescription(std::vector<QuestionTierInfo> const& tiers) const;
    // -1 for another type, or a rung that the ladder lacks.
    int GetRequirementForWinSoftCurrencyChallengeType(std::vector<QuestionTierInfo> const& tiers) const;
    // The bet is handed on to the cost calculation as a pointer, without being read here.
    ItemAmountWithData GetReward(Stage const& highestUnlockedStage, BetScale const* highestUnlockedBet) const;
};

}

template <> struct Names<Model::MiniChallenge::ChallengeType> {
    using ChallengeType = Model::MiniChallenge::ChallengeType;
    // Pairs each enumerator with its own spelling, so renaming one means changing both sides.
    static constexpr std::pair<ChallengeType, std::string_view> entries[]{
        {ChallengeType::None, "None"},
        {ChallengeType::AnswerNQuestionsCorrect, "AnswerNQuestionsCorrect"},
        {ChallengeType::BeatOpponent, "BeatOpponent"},
        {ChallengeType::ReachBox, "ReachBox"},
        {ChallengeType::UseAnyPowerupsNTimes, "UseAnyPowerupsNTimes"},
        {ChallengeType::UseXPowerupNTimes, "UseXPowerupNTimes"},
        {ChallengeType::WinSoftCurrencyRequiredForQuestion, "WinSoftCurrencyRequiredForQuestion"},
    };
};

template <> struct Describe<Model::MiniChallenge> {
    using Row = Model::MiniChallenge;
    static constexpr std::string_view name = "MiniChallenge";
    // The requirement reference is declared as pointing to an Item, the same kind of row that
    // GetDescription looks up.
    static constexpr FieldList fields{
        Member<&Row::Reference>,
        Member<&Row::Type>,
        Member<&Row::RequirementNumber>,
        Member<&Row::RequirementReference, To<Model::Item>>,
        Member<&Row::NonSoftCurrencyReward>,
        Member<&Row::SoftCurrencyRewardAsMultipleOfHusCost>,
        Member<&Row::Weight>,
        Member<&Row::Enabled>,
    };
};

struct MiniChallengeStore : ReferenceStore<Model::MiniChallenge> {};
