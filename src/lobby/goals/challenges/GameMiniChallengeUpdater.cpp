/*
 * Follows a match and feeds its events to the challenge as actions. Power-ups and right answers
 * are recorded as they happen, coins once at the end, when the rewards are known. GameEnd then
 * settles it: a challenge that was met is reported and paid, one that was not is just reported,
 * and either way a step is queued that shows the outcome.
 */
#include "lobby/goals/challenges/GameMiniChallengeUpdater.h"

#include "app/Quizora.h"
#include "core/flow/EventManager.h"
#include "data/local/Transaction.h"
#include "lobby/goals/challenges/MiniChallengeReports.h"
#include "lobby/goals/challenges/MiniChallengeViewData.h"
#include "lobby/stages/records/Stage.h"
#include "match/BasePvPMode.h"
#include "match/Logic.h"
#include "match/powerups/PowerUpUse.h"
#include "match/records/PowerUp.h"
#include "match/results/ResultsData.h"
#include "player/User.h"

namespace Game {
namespace {

using ChallengeAction = Model::GameMiniChallenge::Action;

class MiniChallengeOutcomeResultsAction : public IResultsAction {
public:
    explicit MiniChallengeOutcomeResultsAction(MiniChallengeResultsModalData outcome)
        : data(std::move(outcome)) {}

    int Priority() const override { return 1; }
    // Copies the data and adds the callback, which goes to the modal; this step does not call it
    // itself.
    void Play(Callback onComplete) override {
        EventManager::Trigger(EventKeys::ShowMiniChallengeResultsModal,
                              {data.Challenge, data.Granted, std::move(onComplete)});
    }

private:
    MiniChallengeResultsModalData data;
};

}

// The hooks use the challenge without a null check, so the mode must already have one here.
GameMiniChallengeUpdater::GameMiniChallengeUpdater(BasePvPMode& ofMode)
    : mode(ofMode)
    , challenge(ofMode.GameMiniChallenge()) {}

void GameMiniChallengeUpdater::PowerUpUsed(UsedPowerUpData const& data, ActiveQuestion const&) {
    challenge->RecordAction(ChallengeAction::UsePowerup, mode.TierInfos(), data.PowerUp->Reference);
}

// A wrong answer counts for nothing and leaves `nextRung` where it is. During the climb, the next
// right answer catches up: with `nextRung` at 0 and a right answer at index 4, the boxes on rungs
// 0 to 4 are recorded. Because `nextRung` moves on with them, no rung is looked at twice.
void GameMiniChallengeUpdater::QuestionComplete(Logic const& logic) {
    auto const& question = logic.ActiveQuestion;
    if (!question.ResultCorrect()) return;
    auto const& tiers = mode.TierInfos();
    // The boxes come when the opponent is out, and then some of them may stand on rungs that lie behind the player.
    for (; mode.Phase() == PvPModePhase::Climb && nextRung <= question.Index; ++nextRung)
        if (auto const& rung = tiers[static_cast<std::size_t>(nextRung)]; rung.HasGiftBox())
            challenge->RecordAction(ChallengeAction::ReachBox, tiers, rung.RewardTier->GiftBoxReference);
    if (question.Index == mode.OpponentLosingQuestionIndex())
        challenge->RecordAction(ChallengeAction::DefeatOpponent, tiers);
    challenge->RecordAction(ChallengeAction::AnswerQuestionCorrect, tiers);
}

void GameMiniChallengeUpdater::GameEnd(Logic const&, ResultsData& results) {
    auto const& tiers = mode.TierInfos();
    // Has to come before GetProgress below, or a coin challenge would be judged without the coins
    // of this match.
    challenge->RecordAction(ChallengeAction::WinSoftCurrency, tiers, {},
                            results.PlayerRewards.Amounts.GetTotalAmount(ItemStore::SOFT_CURRENCY));
    std::optional<GrantedRewards> granted;
    if (challenge->GetProgress(tiers).Completed) {
        QuizoraLogger::MiniChallengeComplete(*challenge, *mode.Stage());
        granted = GrantMiniChallengeReward();
        results.AuxillaryGrantedRewardsNotYetAnimated.Append(*granted);
    } else {
        QuizoraLogger::MiniChallengeIncomplete(*challenge, *mode.Stage(), tiers);
    }
    results.EnqueueAdditionalAction(std::make_shared<MiniChallengeOutcomeResultsAction>(
        MiniChallengeResultsModalData::Create(*challenge, tiers, granted)));
}

// The reward is worked out at this moment, so a stage or bet unlocked since the match began can
// change it. The transaction is opened before the grant, and Commit is reached only if Grant
// returns normally.
GrantedRewards GameMiniChallengeUpdater::GrantMiniChallengeReward() const {
    auto const& row = *challenge->CurrentMiniChallenge;
    TransactionData data("mini_challenge_reward", mode.Stage()->Reference);
    data.Data.SetName(row.Reference).SetTier(row.RequirementNumber).SetMatchId(std::nullopt);
    data.Data.SetRoundReference(mode.LoggingRoundReference());
    Com::Tarv::Sqlite::Transaction transaction;
    GrantedRewards granted = Quizora::User->Grant(challenge->Reward(), data, true);
    transaction.Commit();
    return granted;
}

}
