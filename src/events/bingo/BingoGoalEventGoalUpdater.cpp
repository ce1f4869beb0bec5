/*
 * Turns three moments of a match into goal actions by calling the functions of
 * PlayerBingoGoalEventGoalProgressUpdater, which do the counting and storing; the class adds no
 * state of its own.
 */
#include "events/bingo/BingoGoalEventGoalUpdater.h"

#include "events/bingo/PlayerBingoGoalEventGoalProgressUpdater.h"
#include "match/Logic.h"
#include "match/powerups/PowerUpUse.h"
#include "match/records/PowerUp.h"
#include "match/results/ResultsData.h"
#include "player/PlayerStreaksProgress.h"

namespace Game {

using namespace PlayerBingoGoalEventGoalProgressUpdater;

void BingoGoalEventGoalUpdater::PowerUpUsed(UsedPowerUpData const& data, ActiveQuestion const&) {
    if (data.PowerUp->Reference == ItemStore::POWERUP_EXPERT_ITEM) UpdateUseExpertGoal();
    if (data.PowerUp->IsItem) UpdateUseLifelineGoal();
}

void BingoGoalEventGoalUpdater::QuestionComplete(Logic const& logic) {
    if (logic.ActiveQuestion.ResultCorrect()) UpdateCorrectAnswersGoal();
}

void BingoGoalEventGoalUpdater::GameEnd(Logic const& logic, ResultsData& results) {
    UpdateWinCoinsGoal(results.PlayerRewards.Amounts.GetTotalAmount(ItemStore::SOFT_CURRENCY));
    // The index starts at 0, so a match that ends at index 9 counts as tier 10.
    UpdateReachQuestionTierGoal(logic.ActiveQuestion.Index + 1);
    UpdateFinishGameGoal();
    if (PlayerStreaksProgress::Instance()->CurrentTopPrizeWinStreak == 0) UpdateTopPrizeWinStreakGoal(true);
    // With 15 tiers a final safe index of 13 returns here and 14 goes on to the top prize goals.
    // The streak is reset before this point, so a win is added after the reset and isn't wiped by
    // it.
    if (logic.GetFinalSafeIndex() < std::ssize(logic.TierInfos()) - 1) return;
    UpdateTopPrizeWinGoal();
    UpdateTopPrizeWinStreakGoal(false);
}

}
