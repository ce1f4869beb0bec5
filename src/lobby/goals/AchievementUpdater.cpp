/*
 * Turns match events into achievement progress by passing an action and an amount to
 * `RecordAction`.
 */
#include "lobby/goals/AchievementUpdater.h"

#include "lobby/goals/PlayerAchievementStore.h"
#include "match/Logic.h"
#include "match/powerups/PowerUpUse.h"
#include "match/results/ResultsData.h"

namespace Game {

using Deed = Model::Achievement::Action;
using PlayerAchievementStore::RecordAction;

void AchievementUpdater::PowerUpUsed(UsedPowerUpData const& data, ActiveQuestion const&) {
    // The two tests are independent: an expert power-up that is also an item records both actions.
    if (data.PowerUp->Reference == ItemStore::POWERUP_EXPERT_ITEM) RecordAction(Deed::UseExpert, 1);
    if (data.PowerUp->IsItem) RecordAction(Deed::UseLifeline, 1);
}

void AchievementUpdater::QuestionComplete(Logic const& logic) {
    if (!logic.ActiveQuestion.ResultCorrect()) return;
    RecordAction(Deed::AnswerCorrect, 1);
    int const rung = logic.ActiveQuestion.Index + 1;
    auto const climber = AchievementStore::GetByActionType(Deed::CompleteQuestionTier);
    // The rung is recorded only when it beats the stored progress. With progress 7, a correct
    // answer at index 4 gives rung 5 and records nothing.
    if (climber && PlayerAchievementStore::GetProgress(climber->Reference) < rung)
        RecordAction(Deed::CompleteQuestionTier, rung);
}

void AchievementUpdater::GameEnd(Logic const&, ResultsData& results) {
    RecordAction(Deed::FinishGame, 1);
    RecordAction(Deed::WinCoins, results.PlayerRewards.Items.GetTotalAmount(ItemStore::SOFT_CURRENCY));
}

}
