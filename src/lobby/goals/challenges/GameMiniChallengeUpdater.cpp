#include "lobby/goals/challenges/GameMiniChallengeUpdater.h"

#include "app/Quizora.h"
#include "data/local/Transaction.h"
#include "lobby/goals/challenges/MiniChallengeOutcomeResultsAction.h"
#include "lobby/stages/records/Stage.h"
#include "match/BasePvPMode.h"
#include "match/Logic.h"
#include "match/powerups/PowerUpUse.h"
#include "match/results/ResultsData.h"
#include "player/User.h"
#include "services/analytics/QuizoraLogger.h"

namespace Game {

using ChallengeAction = Model::GameMiniChallenge::Action;

GameMiniChallengeUpdater::GameMiniChallengeUpdater(BasePvPMode& itsMode)
    : mode(itsMode)
    , challenge(itsMode.GameMiniChallenge()) {}

void GameMiniChallengeUpdater::PowerUpUsed(UsedPowerUpData const& data, ActiveQuestion const&) {
    challenge->RecordAction(ChallengeAction::UsePowerup, mode.TierInfos(), data.PowerUp->Reference);
}

void GameMiniChallengeUpdater::QuestionComplete(Logic const& logic) {
    auto const& question = logic.ActiveQuestion;
    if (!question.ResultCorrect()) return;
    if (question.TierInfo->HasGiftBox())
        challenge->RecordAction(ChallengeAction::ReachBox, mode.TierInfos(),
                                question.TierInfo->RewardTier->GiftBoxReference);
    if (question.Index == mode.OpponentLosingQuestionIndex())
        challenge->RecordAction(ChallengeAction::DefeatOpponent, mode.TierInfos());
    challenge->RecordAction(ChallengeAction::AnswerQuestionCorrect, mode.TierInfos());
}

void GameMiniChallengeUpdater::GameEnd(Logic const&, ResultsData& results) {
    challenge->RecordAction(ChallengeAction::WinSoftCurrency, mode.TierInfos(), "",
                            results.PlayerRewards.Items.GetTotalAmount(ItemStore::SOFT_CURRENCY));
    LogMiniChallengeResult();
    GrantMiniChallengeRewardIfApplicableAndEnqueueResultsAction(results);
}

bool GameMiniChallengeUpdater::IsMet() const { return challenge->GetProgress(mode.TierInfos()).Completed; }

void GameMiniChallengeUpdater::LogMiniChallengeResult() const {
    if (IsMet())
        QuizoraLogger::Instance().MiniChallengeComplete(*challenge, *mode.Stage());
    else
        QuizoraLogger::Instance().MiniChallengeIncomplete(*challenge, *mode.Stage(), mode.TierInfos());
}

void GameMiniChallengeUpdater::GrantMiniChallengeRewardIfApplicableAndEnqueueResultsAction(ResultsData& results) const {
    std::optional<GrantedRewards> granted;
    if (IsMet()) {
        granted = GrantMiniChallengeReward();
        results.AuxillaryGrantedRewardsNotYetAnimated.Append(*granted);
    }
    results.EnqueueAdditionalAction(std::make_shared<MiniChallengeOutcomeResultsAction>(
        MiniChallengeResultsModalDataFactory(challenge, mode.TierInfos(), granted)));
}

GrantedRewards GameMiniChallengeUpdater::GrantMiniChallengeReward() const {
    auto const& row = *challenge->CurrentMiniChallenge;
    TransactionData data("mini_challenge_reward", mode.Stage()->Reference);
    data.Data.SetName(row.Reference)
        .SetTier(row.RequirementNumber)
        .SetMatchId(std::nullopt)
        .SetRoundReference(mode.LoggingRoundReference());
    Com::Tarv::Sqlite::Transaction transaction;
    auto granted = Quizora::User->Grant(challenge->Reward(), data, true);
    transaction.Commit();
    return granted;
}

}
