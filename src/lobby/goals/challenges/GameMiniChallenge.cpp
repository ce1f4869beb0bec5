#include "lobby/goals/challenges/GameMiniChallenge.h"

#include "core/diagnostics/Log.h"
#include "core/texts/EnumNames.h"
#include "data/settings/ABTests.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "match/BetScaleUnlockPolicy.h"

namespace Model {

using ChallengeType = MiniChallenge::ChallengeType;

GameMiniChallenge::ProgressData GameMiniChallenge::GetProgress(Tiers const& tiers) const {
    auto const& challenge = *CurrentMiniChallenge;
    if (challenge.Type <= ChallengeType::None || challenge.Type > ChallengeType::WinSoftCurrencyRequiredForQuestion) {
        Com::Tarv::Utilities::Log::Exception("GameMiniChallenge",
                                             "GetProgress has not been implemented for mini challenge of type: " +
                                                 EnumExtensions::MemberName(challenge.Type));
        return {};
    }
    int const requirement = challenge.Type == ChallengeType::WinSoftCurrencyRequiredForQuestion
                                ? challenge.GetRequirementForWinSoftCurrencyChallengeType(tiers)
                                : challenge.RequirementNumber;
    return {playerCurrentProgress, requirement, requirement >= 1 && playerCurrentProgress >= requirement};
}

ItemAmountWithData GameMiniChallenge::Reward() const {
    auto const bet = ABTests::IsActive(ABTests::BET_SCALING) ? BetScaleUnlockPolicy::GetMaxUnlockedBet() : nullptr;
    return CurrentMiniChallenge->GetReward(*StageUnlockHelper::GetUserLastUnlockedStage(), bet.get());
}

void GameMiniChallenge::RecordAction(Action action, Tiers const& tiers, std::string const& reference, int number) {
    int const reached = Clamped<int>(std::int64_t{playerCurrentProgress} +
                                     GetAmountToIncrementCurrentProgressForAction(action, tiers, reference, number));
    playerCurrentProgress = std::max(0, std::min(reached, GetProgress(tiers).MaxValue));
}

int GameMiniChallenge::GetAmountToIncrementCurrentProgressForAction(Action action, Tiers const& tiers,
                                                                    std::string const& reference, int number) const {
    if (GetProgress(tiers).Completed) return 0;
    auto const type = CurrentMiniChallenge->Type;
    bool const isTheOneAskedFor = reference == CurrentMiniChallenge->RequirementReference;
    switch (action) {
    case Action::AnswerQuestionCorrect: return type == ChallengeType::AnswerNQuestionsCorrect;
    case Action::DefeatOpponent: return type == ChallengeType::BeatOpponent;
    case Action::ReachBox: return type == ChallengeType::ReachBox && isTheOneAskedFor;
    case Action::UsePowerup:
        return type == ChallengeType::UseAnyPowerupsNTimes ||
               (type == ChallengeType::UseXPowerupNTimes && isTheOneAskedFor);
    case Action::WinSoftCurrency: return type == ChallengeType::WinSoftCurrencyRequiredForQuestion ? number : 0;
    }
    return 0;
}

}
