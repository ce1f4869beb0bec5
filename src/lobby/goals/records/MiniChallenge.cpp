/*
 * Turns a mini challenge's row into what the player reads and earns. The type picks the
 * translation key, and the requirement number, the item's name or a prize from the question tiers
 * fills the gaps in the text. The reward is either a fixed item amount or soft currency scaled by
 * what the highest unlocked stage costs.
 */
#include "lobby/goals/records/MiniChallenge.h"

#include "core/numbers/Numbers.h"
#include "lobby/stages/records/Stage.h"
#include "match/PvPMode.h"
#include "rewards/ItemNames.h"
#include "rewards/records/Item.h"
#include "services/language/records/Translation.h"
#include "ui/format/TextFormatter.h"

namespace Model {

std::string MiniChallenge::GetDescription(std::vector<QuestionTierInfo> const& tiers) const {
    auto const key = [](std::string const& kind) { return "mini_challenges.challenge." + kind + ".description"; };
    // Exactly 1 takes the singular key; 0 or 3 takes the plural one.
    auto const counted = [&](std::string const& kind) {
        return key(kind) + (RequirementNumber == 1 ? ".singular" : ".plural");
    };
    // Looked up before the type is known; a reference that the store lacks appears in the text as
    // it stands.
    auto const item = ItemStore::Get(RequirementReference);
    std::string const itemName = item ? ItemNameHelper::GetItemName(*item) : RequirementReference;

    switch (Type) {
    case ChallengeType::AnswerNQuestionsCorrect:
        return TranslationStore::Format(counted("answer_n_questions_correct"), {RequirementNumber});
    case ChallengeType::BeatOpponent: return TranslationStore::GetText(key("beat_opponent"));
    case ChallengeType::ReachBox: return TranslationStore::Format(key("reach_box"), {itemName});
    case ChallengeType::UseAnyPowerupsNTimes:
        return TranslationStore::Format(counted("use_any_powerups_n_times"), {RequirementNumber});
    case ChallengeType::UseXPowerupNTimes:
        return TranslationStore::Format(counted("use_x_powerup_n_times"), {itemName, RequirementNumber});
    case ChallengeType::WinSoftCurrencyRequiredForQuestion:
        return TranslationStore::Format(key("win_soft_currency"),
                                        {TextFormatter::Cash(GetRequirementForWinSoftCurrencyChallengeType(tiers))});
    default: return "#N/A";
    }
}

int MiniChallenge::GetRequirementForWinSoftCurrencyChallengeType(std::vector<QuestionTierInfo> const& tiers) const {
    if (Type != ChallengeType::WinSoftCurrencyRequiredForQuestion) return -1;
    // The number counts from 1: with 10 tiers, 1 reads tiers[0], 10 reads tiers[9], and 0 or 11
    // gives -1.
    if (RequirementNumber <= 0 || RequirementNumber > std::ssize(tiers)) return -1;
    return tiers[RequirementNumber - 1].CumulativeSoftCurrencyAmount;
}

ItemAmountWithData MiniChallenge::GetReward(Stage const& highestUnlockedStage,
                                            BetScale const* highestUnlockedBet) const {
    if (SoftCurrencyRewardAsMultipleOfHusCost <= 0) return NonSoftCurrencyReward.value_or(ItemAmountWithData());
    auto const cost =
        Game::PvPMode::GetCost(highestUnlockedStage.BaseCost, highestUnlockedStage, highestUnlockedBet).TotalCost;
    // The fraction is cut off: 0.25 of a cost of 150 gives 37. The product goes through 64 bits so
    // that a large one can be clamped to int afterwards.
    auto const amount = static_cast<std::int64_t>(SoftCurrencyRewardAsMultipleOfHusCost *
                                                  static_cast<float>(cost.Amount(ItemStore::SOFT_CURRENCY)));
    return ItemAmountWithData(ItemStore::SOFT_CURRENCY, Clamped<int>(amount));
}

}
