/*
 * Turns what happens in a match into progress on the player's dynamic criteria. The methods answer
 * moments of the match and write straight to one shared store, with SetProgress for values that
 * replace the old one and AddProgress for running counts. Several criteria have a second kind that
 * moves only when the match is on the highest stage the player's level has unlocked, which is
 * decided once in the constructor.
 */
#include "events/criteria/DynamicCriteriaUpdater.h"

#include "app/Quizora.h"
#include "events/criteria/PlayerDynamicCriteriaStore.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "match/BasePvPMode.h"
#include "match/Logic.h"
#include "match/powerups/PowerUpUse.h"
#include "match/results/ResultsData.h"
#include "player/User.h"

namespace Game {

static Model::PlayerDynamicCriteriaStore& TrackedCriteria() { return Model::PlayerDynamicCriteriaStore::Instance(); }

static StageStore::Row HighestStageOfPlayer() {
    return StageUnlockHelper::GetMaxUnlockedStageByLevel(Quizora::User->Level);
}

// Takes the best stat for the question's subject among the experts that can be used now, or 0 if
// there are none.
static void RecordBestExpert(ActiveQuestion const& question) {
    int stars = 0;
    for (auto const& expert : PlayerExpertStore::All())
        if (expert->CanUse()) stars = std::max(stars, expert->GetSubjectStat(question.Question.Subject()));
    TrackedCriteria().SetProgress(Model::DynamicCriteria::FulfillmentType::HighestAvailableExpertStarInCurrentGame,
                                  stars);
}

// False when no stage is unlocked. The answer is kept for the whole match, even if the player's
// level changes.
DynamicCriteriaUpdater::DynamicCriteriaUpdater(BasePvPMode const& mode)
    : pvpMode(mode)
    , isHighestUnlockedStage(HighestStageOfPlayer() && HighestStageOfPlayer()->Reference == mode.Stage()->Reference) {}

void DynamicCriteriaUpdater::QuestionChanged(ActiveQuestion const& question) {
    TrackedCriteria().SetProgress(Kind::PowerUpsUsedInASingleQuestion, 0);
    RecordBestExpert(question);
}

void DynamicCriteriaUpdater::PowerUpUsed(UsedPowerUpData const& data, ActiveQuestion const& question) {
    TrackedCriteria().AddProgress(Kind::PowerUpsUsedInASingleQuestion, 1);
    // The best is worked out again, as CanUse may answer differently once an expert has been used.
    if (data.Expert) RecordBestExpert(question);
}

void DynamicCriteriaUpdater::QuestionComplete(Logic const& logic) {
    CountOne(Kind::AnswerQuestions, Kind::AnswerQuestionsHUS);
    TrackedCriteria().AddProgress(Kind::QuestionsCompletedSincePowerUpNudge, 1);
    if (logic.ActiveQuestion.ResultCorrect()) RecordRightAnswer(logic);
}

void DynamicCriteriaUpdater::RecordRightAnswer(Logic const& logic) const {
    auto& criteria = TrackedCriteria();
    // Also the number of the question just answered, counted from 1: a right answer at index 0
    // sets the tier to 1.
    int const next = logic.ActiveQuestion.Index + 1;
    if (logic.ActiveQuestion.Index == pvpMode.OpponentLosingQuestionIndex())
        criteria.AddProgress(Kind::OpponentsBeat, 1);
    criteria.SetProgress(Kind::CompleteQuestionTier, next);
    if (isHighestUnlockedStage) criteria.SetProgress(Kind::CompleteQuestionTierHUS, next);
    // After the last question, next would lie outside TierInfos. With 10 tiers, a right answer at
    // index 8 gives next 9 and counts as reaching the last question.
    if (!logic.HasNextQuestion()) return;
    if (logic.TierInfos().at(next).RewardTier) criteria.AddProgress(Kind::ReachGiftboxTier, 1);
    if (next == std::ssize(logic.TierInfos()) - 1) criteria.AddProgress(Kind::ReachLastQuestion, 1);
}

void DynamicCriteriaUpdater::GameEnd(Logic const& logic, ResultsData& results) {
    int const coins = results.PlayerRewards.Amounts.GetTotalAmount(ItemStore::SOFT_CURRENCY);
    TrackedCriteria().AddProgress(Kind::WinSoftCurrency, coins);
    // The stage is looked up afresh, whichever one was played. Without a positive cost it is
    // skipped, since the coins are divided by it.
    if (auto const stage = HighestStageOfPlayer(); stage && stage->BaseCost.Amount > 0)
        TrackedCriteria().AddProgress(Kind::WinHUSNormalizedSoftCurrency, coins / stage->BaseCost.Amount);
    CountOne(Kind::FinishGame, Kind::FinishGameHUS);
    // A win needs the last tier to be secured: with 10 tiers, a final safe index of at least 9.
    if (logic.GetFinalSafeIndex() >= std::ssize(logic.TierInfos()) - 1) CountOne(Kind::WinGame, Kind::WinHUS);
}

void DynamicCriteriaUpdater::CountOne(Kind anywhere, Kind onHighestStage) const {
    TrackedCriteria().AddProgress(anywhere, 1);
    if (isHighestUnlockedStage) TrackedCriteria().AddProgress(onHighestStage, 1);
}

}
