// Step-up offers: each step pays once, whatever becomes of its payment.
#include "ShopJourney.h"
#include "core/time/QzoSystemTime.h"
#include "data/local/PlayerDataHelper.h"
#include "rewards/tracks/PlayerRewardTrackStore.h"
#include "services/purchases/billing/SimulatedStore.h"
#include "services/purchases/library/IapManager.h"
#include "shop/offers/stepup/PlayerStepUpOfferStore.h"
#include "shop/offers/stepup/StepUpOfferSteps.h"
#include "shop/purchases/QzoIapService.h"
#include "shop/store/StorePurchaseData.h"

namespace {

namespace Store = Model::PlayerStepUpOfferStore;
using Com::Tarv::Iap::SimulatedStore;

// Run reads the store at each call, so Steps and TakeFreeStep see what the last payment or restart
// left. With no active run it throws, so a test asks FirstActive where the offer may have ended.
class StepUpOfferTest : public ShopJourney {
protected:
    // Wednesday evening of the week that has one.
    void StartOnItsDay() {
        Start();
        Quizora::User->UnsafeGrant("xp", nullptr, 1, true); // so that the level outlives the start
        // Counted from the time at which the player's game begins. The restart after it lets the
        // game start on the offer's day.
        game->MoveClock(24h * 16 + 8h);
        ComeBack();
    }
    // The lobby can stand before the store is ready, and Pay and Approve need the store, so both
    // are awaited.
    void ComeBack() {
        game->Restart();
        game->ReachLobby();
        game->WaitUntil([] { return QzoIapService::Instance().IAPManagerInitialized(); }, "the store");
    }
    static auto Run() { return Store::FirstActive().value(); }
    static std::uint32_t Steps() { return Run().RewardTrack.RewardsClaimed; }
    // Claims without any dialog. No rewards come back when the next step has a price, and that
    // counts as not taken.
    static bool TakeFreeStep() { return !Model::StepUpOfferSteps::ClaimFreeStep(*Run().StepUpOffer).empty(); }

    // The outcome is set before the request, so the store answers by itself and no payment has to
    // be tapped. After Deferred nothing is granted until Approve.
    void Pay(std::string const& purchase, SimulatedStore::Outcome outcome) {
        RunState<SimulatedStore::Script>().Answer = outcome;
        EventManager::Trigger(EventKeys::StorePurchaseRequest, {PurchaseStore::Get(purchase), "test"});
        game->Wait(1);
    }
    void Approve() {
        // The cast holds only because the tests run with the simulated store; with another
        // controller it would be undefined behaviour.
        static_cast<SimulatedStore&>(*Com::Tarv::Iap::IapManager::Instance().StoreController())
            .ApproveDeferredPayments();
        game->Wait(1);
    }
};

}

TEST_F(StepUpOfferTest, ItIsClimbedByFreeAndPaidStepsInTheLobby) {
    StartOnItsDay();
    game->Tap("stepUpOffer/place/button");
    std::string const take = "StepUpOfferStep/claim";
    for (auto const step : {1u, 2u, 3u}) {
        game->Wait(1.5);
        Look("step-up-" + std::to_string(step));
        game->Tap(take);
        // Step 2 is the one with a price, so only there does the payment open between the claim
        // and the reward.
        if (step == 2) {
            game->WaitFor("payment is simulated");
            game->Wait(0.5);
            game->Tap("pay");
        }
        game->WaitFor("ItemClaimModal");
        EXPECT_EQ(Steps(), step);
        // The reward's dialogs are played through until the button is back; otherwise the next
        // round would tap too early.
        game->PlayOnUntil([&](Sight const& sight) { return sight.Find(take) != nullptr; }, "the next step");
    }
    EXPECT_EQ(TopBar::DisplayedAmount("hard_currency"), Gems());
    game->ReachLobby();
    while (Store::FirstActive()) {
        auto run = Run();
        // Seven is the last step. The loop ends because a run with all steps claimed is no longer
        // active, and it repeats in case another run stands behind the first.
        run.RewardTrack.RewardsClaimed = 7;
        Store::Write(run);
    }
    // The runs were written directly to their store, so the lobby has to be told to look again.
    EventManager::Trigger(EventKeys::LTOUpdate);
    game->Wait(0.5);
    EXPECT_FALSE(game->See().Find("stepUpOffer/place/button")) << "there is nothing left to climb";
}

TEST_F(StepUpOfferTest, NeitherAKillNorALatePaymentCostsAStep) {
    StartOnItsDay();
    EXPECT_TRUE(TakeFreeStep());
    EXPECT_FALSE(TakeFreeStep()) << "the second one has a price";
    // Measured after the first step, so that its reward doesn't count as part of the payment.
    auto gems = Gems();
    Pay("deep_dive_1", SimulatedStore::Outcome::Deferred);
    // The payment is still open when the game dies: afterwards the player stands at step 1 with no
    // new gems.
    game->Kill();
    ComeBack();
    EXPECT_EQ(std::pair(Steps(), Gems() - gems), std::pair(1u, std::int64_t{0}));
    Approve();
    EXPECT_EQ(std::pair(Steps(), Gems() - gems), std::pair(2u, std::int64_t{180}));
    // Killed again after the approval: the 180 gems must neither be lost nor be granted a second
    // time.
    game->Kill();
    ComeBack();
    EXPECT_EQ(std::pair(Steps(), Gems() - gems), std::pair(2u, std::int64_t{180}));

    // The purchase has paid for the next two as well.
    EXPECT_TRUE(TakeFreeStep());
    EXPECT_TRUE(TakeFreeStep());
    EXPECT_FALSE(TakeFreeStep());
    gems = Gems();
    auto const lives = Quizora::User->ItemCount("powerup_extra_life");
    Pay("deep_dive_2", SimulatedStore::Outcome::Deferred);
    // The offer ends while its second payment is open, so the approval below finds no active run
    // and must pay out nevertheless.
    game->MoveClock(24h * 3);
    ComeBack();
    EXPECT_FALSE(Store::FirstActive());
    Approve();
    EXPECT_GE(Gems() - gems, 630);
    EXPECT_GE(Quizora::User->ItemCount("powerup_extra_life"), lives + 2) << "the free steps behind it";
    // One for the first step and three from each purchase make seven, just what the track takes,
    // so none is left over.
    EXPECT_EQ(Quizora::User->ItemCount("deep_dive"), 0);

    // 3 + 25 days make 28, when the offer comes round again: a new run, without steps and with its
    // first one free.
    game->MoveClock(24h * 25);
    ComeBack();
    EXPECT_EQ(Steps(), 0u);
    EXPECT_TRUE(TakeFreeStep());
}

TEST_F(StepUpOfferTest, WhatMovesThePlayerUpCountsWhoeverGaveIt) {
    StartOnItsDay();
    Quizora::User->UnsafeGrant("deep_dive", nullptr, 8, true);
    game->Tap("stepUpOffer/place/button");
    game->Wait(1);
    // The first step's one and the 8 granted make 9. The track takes 7, and 2 stay with the
    // player.
    EXPECT_EQ(Run().RewardTrack.ProgressMade, 7u);
    EXPECT_EQ(Quizora::User->ItemCount("deep_dive"), 2) << "for the next time";
    for (int step = 1; step <= 7; ++step) EXPECT_TRUE(TakeFreeStep()) << step;
    // Claiming the seventh step ends the run, even though its time isn't up.
    EXPECT_FALSE(Store::FirstActive());
}

TEST_F(StepUpOfferTest, WhatAnEndedOfferStillOwesIsPaidAndShown) {
    StartOnItsDay();
    Quizora::User->UnsafeGrant("deep_dive", nullptr, 7, true);
    // Lets the progress go into the track. No step is claimed, so all rewards are still owed when
    // the offer ends.
    game->Tap("stepUpOffer/place/button");
    game->Wait(1);
    game->MoveClock(24h * 3);
    game->Restart();
    bool shown = false;
    // ComeBack would pass the dialog unseen. Here each sight on the way is checked, and `shown`
    // stays true once the dialog has gone.
    game->ReachLobby([&](Sight const& sight) { shown = shown || sight.Shows("This is yours:"); });
    EXPECT_TRUE(shown);
}

TEST_F(StepUpOfferTest, AClockThatRanAheadKeepsNoRunBeyondItsTime) {
    StartOnItsDay();
    // Into the next time of the offer, where a step is taken that must not count once the clock is
    // right again.
    game->MoveClock(24h * 28);
    ComeBack();
    EXPECT_TRUE(TakeFreeStep());
    game->MoveClock(-24h * 28);
    ComeBack();
    // The run from the future would end weeks from now, so this bound shows that it was replaced.
    EXPECT_LE(Run().OfferEndDate, QzoSystemTime::Now() + 48h);
    EXPECT_EQ(Steps(), 0u);
}

// A season's pass and the stamps of bought packs stand there, too.
TEST_F(StepUpOfferTest, AClockThatRanAheadLeavesAllOtherTracksAlone) {
    StartOnItsDay();
    EXPECT_TRUE(TakeFreeStep());
    auto const other = RewardTrackStore::Find(
        [](auto const& track) { return track.Reference != Run().RewardTrack.RewardTrack->Reference; });
    // A function and not a kept reference, because the store is asked for again after each
    // restart.
    auto const tracks = []() -> auto& { return Model::PlayerRewardTrackStore::Instance(); };
    tracks().Write(Model::PlayerRewardTrack(other, 3, 0, 0));
    // Three days ahead the offer is over, and then the clock returns to its day. Both the step
    // taken and the foreign track must outlast this.
    for (auto const days : {3, -3}) {
        game->MoveClock(24h * days);
        ComeBack();
    }
    EXPECT_EQ(Steps(), 1u);
    // Stops the test here if the track is gone, as the next line reads from it.
    ASSERT_TRUE(tracks().HasPlayerRewardTrack(*other)) << other->Reference;
    EXPECT_EQ(tracks().GetPlayerRewardTrack(*other).ProgressMade, 3u);
}

// By a clock that is slow by ten days the offer isn't in the data yet, and by 28 the one before it runs.
TEST_F(StepUpOfferTest, ASlowClockTakesNoStep) {
    StartOnItsDay();
    EXPECT_TRUE(TakeFreeStep());
    for (auto const days : {10, 28}) {
        game->MoveClock(-24h * days);
        ComeBack();
        // Ten days back no offer runs; 28 days back an earlier one does. Once the clock is right
        // again, the step must still be there.
        EXPECT_EQ(Store::FirstActive().has_value(), days == 28);
        game->MoveClock(24h * days);
        ComeBack();
        EXPECT_EQ(Steps(), 1u) << days;
    }
}

TEST_F(StepUpOfferTest, APurchaseBringsThePlayerPastTheStepsThatItMakesFree) {
    Start();
    std::map<int, std::string> paid;
    for (auto const& [step, purchase] : StepUpOfferSegmentStore::Get("deep_dive")->PaidMilestones("deep_dive"))
        paid[step.Milestone] = purchase->Reference;
    // Step 1 is free. The purchase at 2 also covers 3 and 4, and the one at 5 covers 6 and 7.
    EXPECT_EQ(paid, (std::map<int, std::string>{{2, "deep_dive_1"}, {5, "deep_dive_2"}}));
    // Without progress, each step has its price, and the purchases begin again.
    EXPECT_EQ(StepUpOfferSegmentStore::Get("deep_dive")->PaidMilestones("none").size(), 6u);

    Model::StepUpOfferSchedule schedule{.StartTime = DateTime::Utc(2027, 1, 1), .EndTime = DateTime::Utc(2027, 1, 2)};
    EXPECT_TRUE(schedule.IsWithinSchedule(schedule.StartTime));
    // The start belongs to the schedule, the end doesn't.
    EXPECT_FALSE(schedule.IsWithinSchedule(schedule.EndTime));
    schedule.EndTime = schedule.StartTime; // no end
    EXPECT_TRUE(schedule.IsWithinSchedule(DateTime::Utc(2099, 1, 1)));
}
