// Tells the goals of the player's bingo card what he has done. Their rewards wait until BingoRewardFlow claims them.
#pragma once
#include "events/bingo/PlayerBingoGoalEventGoalProgress.h"

class GiftBoxRewards;

namespace PlayerBingoGoalEventGoalProgressUpdater {

void UpdateFinishGameGoal();
void UpdateWinCoinsGoal(int coinsWon);
bool IsSilverOrBetter(std::string_view giftBoxReference);
void UpdateWinSilverBoxGoal(std::string_view giftBoxReference);
void UpdateOpenGiftboxGoal(GiftBoxRewards const& openedBoxes);
void UpdateUseExpertGoal();
void UpdateUseLifelineGoal();
void UpdateCorrectAnswersGoal();
void UpdateHardCurrencyBetCountGoal();
void UpdateWatchAdGoal();
void UpdateReachQuestionTierGoal(int tierReached);
void UpdateTopPrizeWinGoal();
// A streak that breaks begins anew, unless its reward waits already.
void UpdateTopPrizeWinStreakGoal(bool reset);

void RecordGoalAction(Model::BingoGoals::BingoGoalTypes type, int amount);

}
