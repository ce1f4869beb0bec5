/*
 * Turns match events into achievement actions: power-ups as they are used, right answers as each
 * question ends, and the finished game with its coins at the end. It keeps no state of its own and
 * reads earlier progress from PlayerAchievementStore.
 */
#include "lobby/goals/hooks/AchievementUpdater.h"

#include "lobby/goals/PlayerAchievementStore.h"
#include "match/Logic.h"
#include "match/powerups/PowerUpUse.h"
#include "match/records/PowerUp.h"
#include "match/results/ResultsData.h"

namespace Game {

using AchievementAction = Model::Achievement::Action;

void AchievementUpdater::PowerUpUsed(UsedPowerUpData const& data, ActiveQuestion const&) {
    if (data.Expert) PlayerAchievementStore::RecordAction(AchievementAction::UseExpert, 1);
    // Independent of the test above, so one use can record both actions.
    if (data.PowerUp->IsItem) PlayerAchievementStore::RecordAction(AchievementAction::UseLifeline, 1);
}

void AchievementUpdater::QuestionComplete(Logic const& logic) {
    if (!logic.ActiveQuestion.ResultCorrect()) return;
    PlayerAchievementStore::RecordAction(AchievementAction::AnswerCorrect, 1);
    // Index counts from 0, so the question at index 4 is rung 5.
    int const rung = logic.ActiveQuestion.Index + 1;
    auto const climb = AchievementStore::GetByActionType(AchievementAction::CompleteQuestionTier);
    // Passes the rung itself, not 1, and only when it beats the stored progress: with 7 stored,
    // rung 5 records nothing and rung 8 records 8.
    if (climb && PlayerAchievementStore::GetProgress(climb->Reference) < rung)
        PlayerAchievementStore::RecordAction(AchievementAction::CompleteQuestionTier, rung);
}

void AchievementUpdater::GameEnd(Logic const&, ResultsData& results) {
    PlayerAchievementStore::RecordAction(AchievementAction::FinishGame, 1);
    PlayerAchievementStore::RecordAction(AchievementAction::WinCoins,
                                         results.PlayerRewards.Amounts.GetTotalAmount(ItemStore::SOFT_CURRENCY));
}

}
