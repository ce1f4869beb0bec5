/*
 * Turns what happens in a match into a count toward one challenge, and that count into progress
 * and a reward. RecordAction asks how much an action is worth to this type of challenge and adds
 * it, up to the requirement that GetProgress works out. The count is the one thing that changes;
 * requirement and reward are worked out anew on every call, from the tiers passed in and from what
 * the player has unlocked.
 */
#include "lobby/goals/challenges/GameMiniChallenge.h"

#include "core/diagnostics/Log.h"
#include "data/settings/ABTests.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "match/BetScaleUnlockPolicy.h"

namespace Model {

GameMiniChallenge::ProgressData GameMiniChallenge::GetProgress(Tiers const& tiers) const {
    using enum MiniChallenge::ChallengeType;
    auto const& challenge = *CurrentMiniChallenge;
    if (challenge.Type <= None || challenge.Type > WinSoftCurrencyRequiredForQuestion) {
        Com::Tarv::Utilities::Log::Exception("GameMiniChallenge",
                                             "GetProgress has not been implemented for mini challenge of type: " +
                                                 std::string(NameOf(challenge.Type)));
        return {};
    }
    int const required = challenge.Type == WinSoftCurrencyRequiredForQuestion
                             ? challenge.GetRequirementForWinSoftCurrencyChallengeType(tiers)
                             : challenge.RequirementNumber;
    return {playerCurrentProgress, required, required >= 1 && playerCurrentProgress >= required};
}

// The count stops at the requirement: at 80 of 100 coins, winning 50 adds 20. The check for
// `missing` comes first because std::clamp needs an upper bound that is not below 0. The default
// number of -1 is clamped to 0.
void GameMiniChallenge::RecordAction(Action action, Tiers const& tiers, std::string const& reference, int number) {
    int const missing = GetProgress(tiers).MaxValue - playerCurrentProgress;
    if (missing > 0)
        playerCurrentProgress +=
            std::clamp(GetAmountToIncrementCurrentProgressForAction(action, reference, number), 0, missing);
}

// The comparisons give a bool, so a matching action counts as 1 and another as 0. Coins alone
// count by `number`.
int GameMiniChallenge::GetAmountToIncrementCurrentProgressForAction(Action action, std::string const& reference,
                                                                    int number) const {
    using Type = MiniChallenge::ChallengeType;
    Type const type = CurrentMiniChallenge->Type;
    bool const named = CurrentMiniChallenge->RequirementReference == reference;
    switch (action) {
    case Action::AnswerQuestionCorrect: return type == Type::AnswerNQuestionsCorrect;
    case Action::DefeatOpponent: return type == Type::BeatOpponent;
    case Action::ReachBox: return type == Type::ReachBox && named;
    case Action::UsePowerup: return type == Type::UseAnyPowerupsNTimes || (type == Type::UseXPowerupNTimes && named);
    case Action::WinSoftCurrency: return type == Type::WinSoftCurrencyRequiredForQuestion ? number : 0;
    }
    return 0;
}

ItemAmountWithData GameMiniChallenge::Reward() const {
    auto const bet = ABTests::IsActive(ABTests::BET_SCALING) ? BetScaleUnlockPolicy::GetMaxUnlockedBet() : nullptr;
    return CurrentMiniChallenge->GetReward(*StageUnlockHelper::GetUserLastUnlockedStage(), bet.get());
}

}
