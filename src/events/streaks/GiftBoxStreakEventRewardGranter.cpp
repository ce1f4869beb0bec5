/*
 * Settles a win streak when a match ends and prepares what the results screen plays about it.
 * GameEnd moves the streak, grants the tiers that are new, and queues an action that holds the
 * streak and those grants. When played, the action either finishes at once, shows the change of
 * rank, or first offers to save the streak. The gift boxes open after the rank change closes, and
 * onComplete runs last.
 */
#include "events/streaks/GiftBoxStreakEventRewardGranter.h"

#include "app/Quizora.h"
#include "core/flow/ActionQueue.h"
#include "core/flow/EventManager.h"
#include "events/streaks/GiftBoxStreakModalData.h"
#include "events/streaks/GiftBoxStreakReports.h"
#include "events/streaks/GiftboxStreakMatch.h"
#include "lobby/stages/records/Stage.h"
#include "match/bets/HardCurrencyBet.h"
#include "match/results/ResultsData.h"
#include "player/User.h"
#include "rewards/RewardPayloads.h"

namespace Game {
namespace {

// What the results screen shows of it: the way to save a streak, the move on the ladder, and the boxes that it brought.
class GiftBoxStreakEventResultsAction : public IResultsAction {
public:
    // Copies the stage and the bet tier as text, so that Play does not have to go back to the
    // mode.
    GiftBoxStreakEventResultsAction(std::shared_ptr<GiftboxStreakMatch> itsStreak,
                                    GiftBoxStreakRewards::GrantedTiers rewards, BasePvPMode const& mode)
        : streak(std::move(itsStreak))
        , granted(std::move(rewards))
        , stageReference(mode.Stage()->Reference)
        , betTier(mode.HardCurrencyBet() ? mode.HardCurrencyBet()->BetTierModel->Reference : "") {}

    int Priority() const override { return 1; }

    void Play(Callback onComplete) override {
        // A player who started on tier 0 and has not moved sees nothing; one who started higher is
        // skipped only if the streak can go no further.
        bool const nothingHappened = streak->TiersChanged() < 1 &&
                                     (streak->InitialTierIndexBeforeGame() == 0 || !streak->CanProgressStreakFurther());
        // What the match has paid is shown, even if the event ended meanwhile.
        if (nothingHappened || (streak->IsEventOver() && granted.empty())) return SafeInvoke(onComplete), void();
        if (!streak->CanRevertStreak()) return ShowRankChange(streak, granted, onComplete);
        // The results may be gone by then, and this step with them.
        auto const afterwards = [streak = streak, granted = granted, onComplete] {
            // Asked again after the saver has closed: a streak that can still be reverted was not
            // saved, and only then is the loss reported.
            if (streak->CanRevertStreak()) QuizoraLogger::GiftBoxStreakEventLose(*streak);
            ShowRankChange(streak, granted, onComplete);
        };
        EventManager::Trigger(EventKeys::ShowGiftBoxStreakSaverModal, {streak, stageReference, betTier, afterwards});
    }

private:
    // Builds the queue of boxes first but starts it only when the rank change modal closes. Being
    // static, it can run after the action itself is gone.
    static void ShowRankChange(std::shared_ptr<GiftboxStreakMatch> const& streak,
                               GiftBoxStreakRewards::GrantedTiers const& granted, Callback const& onComplete) {
        ActionQueue boxes;
        for (auto const& [tier, rewards] : granted)
            for (auto const& reward : rewards)
                if (!reward.GrantedReward.GiftBoxRewards.empty())
                    boxes.Enqueue([shown = reward.GrantedReward](Callback resume) {
                        EventManager::Trigger(EventKeys::ShowObtainRewardsView,
                                              {.GrantedRewards = shown, .OnClose = resume});
                    });
        // Queued even when there are no boxes, so the results go on either way.
        boxes.EnqueueImmediateConsuming([onComplete] { SafeInvoke(onComplete); });
        EventManager::Trigger(EventKeys::ShowGiftBoxStreakRankChangeModal,
                              {streak, granted, [boxes]() mutable { boxes.Start(); }});
    }

    std::shared_ptr<GiftboxStreakMatch> streak;
    GiftBoxStreakRewards::GrantedTiers granted;
    std::string stageReference;
    std::string betTier;
};

}

void GiftBoxStreakEventRewardGranter::GameEnd(Logic const&, ResultsData& results) {
    auto const& streak = pvpMode.Streak;
    if (!streak) return;
    // Has to come before the grant, which compares the highest tier before the match with the
    // highest one now.
    streak->UpdateStreakBasedOnMatchResult(pvpMode.Result());
    auto granted = GiftBoxStreakRewards::GrantTiersReachedBy(*streak, *Quizora::User);
    // The results get their copies here, before the grants are moved into the action.
    for (auto const& [tier, rewards] : granted)
        for (auto const& reward : rewards) results.AuxillaryGrantedRewardsNotYetAnimated.Append(reward.GrantedReward);
    results.EnqueueAdditionalAction(
        std::make_shared<GiftBoxStreakEventResultsAction>(streak, std::move(granted), pvpMode));
}

}
