#include "lobby/goals/records/MiniChallenge.h"

#include "match/PvPMode.h"
#include "match/QuestionTierInfo.h"
#include "rewards/ItemAmounts.h"
#include "rewards/ItemNames.h"
#include "services/language/records/Translation.h"
#include "ui/texts/TextFormatter.h"

namespace Model {

std::string MiniChallenge::GetDescription(std::vector<QuestionTierInfo> const& tiers) const {
    auto const key = [](std::string const& task) { return "mini_challenges.challenge." + task + ".description"; };
    auto const counted = [&](std::string const& task) {
        return key(task) + (RequirementNumber == 1 ? ".singular" : ".plural");
    };
    auto const item = ItemStore::Get(RequirementReference);
    auto const itemName = item ? ItemNameHelper::GetItemName(*item) : RequirementReference;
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
    if (Type != ChallengeType::WinSoftCurrencyRequiredForQuestion || RequirementNumber <= 0 ||
        RequirementNumber > std::ssize(tiers))
        return -1;
    return tiers[static_cast<std::size_t>(RequirementNumber - 1)].CumulativeSoftCurrencyAmount;
}

ItemAmountWithData MiniChallenge::GetReward(Stage const& highestUnlockedStage,
                                            BetScale const* highestUnlockedBet) const {
    if (SoftCurrencyRewardAsMultipleOfHusCost <= 0) return NonSoftCurrencyReward.value_or(ItemAmountWithData());
    int const cost =
        ItemAmounts(Game::PvPMode::GetCost(highestUnlockedStage, highestUnlockedBet)).Amount(ItemStore::SOFT_CURRENCY);
    return {ItemStore::SOFT_CURRENCY, ToInteger<int>(SoftCurrencyRewardAsMultipleOfHusCost * static_cast<float>(cost))};
}

}
