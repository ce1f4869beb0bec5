// The season pass by taps: its tab, its prizes, the premium pass and its prompts.
#include "core/time/QzoSystemTime.h"
#include "events/LiveDynamicEvent.h"
#include "events/battlepass/BattlePassPrompts.h"
#include "events/battlepass/PlayerBattlePassStore.h"
#include "events/giftboxes/GiftBoxCellStore.h"
#include "services/purchases/billing/SimulatedStore.h"
#include "services/purchases/library/IapManager.h"
#include "tests/lobby/LobbyFixture.h"

using Com::Tarv::Iap::SimulatedStore;
namespace Store = Model::PlayerBattlePassStore;

class BattlePassScreenTest : public LobbyFixture {
protected:
    // A copy: a change to it reaches the game only through Store::Write, and the next call asks
    // the store again.
    static Model::PlayerBattlePass Pass() { return Store::FirstActive().value(); }
    // Grants the crowns after the start and then enters the lobby anew, so a test begins in a
    // lobby that was entered with them.
    void StartWithCrowns(int count) {
        Start("veteran", {{"giftbox_upgrade_min_level", "999"}}); // chance may offer one before a prompt
        TransactionData data("debug_grant");
        Quizora::User->UnsafeGrant("battle_pass_point", &data, count, true);
        ComeBack();
    }
    void ComeBack() {
        Return();
        game->ReachLobby();
    }
};

TEST_F(BattlePassScreenTest, AKillBetweenPaymentAndPrizesCostsNothing) {
    StartWithCrowns(50);
    game->Tap("Pass");
    EXPECT_TRUE(Pass().HasUnclaimedRewards());
    game->Tap("Claim");
    // The kill follows the tap at once, so the claim must be saved by then, or the prizes could be
    // claimed a second time.
    game->Kill();
    game->ReachLobby();
    EXPECT_FALSE(Pass().HasUnclaimedRewards());

    auto const crowns = Pass().MaxProgressMade();
    auto const slots = GiftBoxCellStore::All().size();
    // A deferred payment has neither succeeded nor failed, so the track must stay locked, also
    // through a restart, until the store approves it.
    RunState<SimulatedStore::Script>().Answer = SimulatedStore::Outcome::Deferred;
    game->Tap("Pass");
    game->Tap("Get premium");
    game->Tap("buyMore");
    game->Wait(3);
    game->Kill();
    game->ReachLobby();
    EXPECT_FALSE(Pass().HasUnlockedPaidRewardTrack);
    // The cast is unchecked and relies on the tests running with SimulatedStore. The approval
    // comes in a new run of the game, long after the purchase dialog, and the kill after it shows
    // that the grant was saved.
    static_cast<SimulatedStore&>(*Com::Tarv::Iap::IapManager::Instance().StoreController()).ApproveDeferredPayments();
    game->Wait(1);
    game->Kill();
    game->ReachLobby();
    EXPECT_TRUE(Pass().HasUnlockedPaidRewardTrack);
    EXPECT_GT(Pass().MaxProgressMade(), crowns);
    EXPECT_EQ(GiftBoxCellStore::All().size(), slots + 1);
    game->Tap("Pass");
    Look("season-premium");
    EXPECT_FALSE(game->See().Shows("Get premium"));
}

TEST_F(BattlePassScreenTest, TheBoxOfTheSeasonsSlotOpensAsSoonAsTheSeasonEnds) {
    StartWithCrowns(0);
    game->Tap("Pass");
    game->Tap("Get premium");
    game->Tap("buyMore");
    game->Tap("pay");
    game->WaitUntil([] { return Pass().HasUnlockedPaidRewardTrack; }, "the premium pass");
    ComeBack();
    ASSERT_EQ(GiftBoxCellStore::NumSlots(), 5);
    // Each box takes a cell, which ends the loop. The fifth cell, which the pass brought, has to
    // be full when the season ends.
    while (GiftBoxCellStore::AnyFreeCells())
        GiftBoxCellStore::UpdateGrantedGiftboxStatusAndAssignBoxToCell("gold", "stage_01", "gold", nullptr);
    // The end is read while the season still runs, as Pass() needs an active pass.
    game->MoveClock(Pass().DynamicEvent()->EndTime() - QzoSystemTime::Now() + std::chrono::minutes(1));
    Until("BoxSummary");
    EXPECT_EQ(GiftBoxCellStore::NumSlots(), 4);
}

TEST_F(BattlePassScreenTest, TheLimitIsToldAfterTheMatchAndThePassOfferedInTheLobby) {
    StartWithCrowns(0);
    auto pass = Pass();
    pass.LastPointEarnDate = QzoSystemTime::Now();
    // One crown short, so a single crown from the match reaches the limit; the date above puts
    // these points in the current period. PointLimits can give null for a segment without a limit,
    // so this test needs one that has it.
    pass.PointsEarnedSinceLimitPeriod = pass.PointLimits(*Quizora::User)->MaximumPointsEarnableDuringPeriod - 1;
    Store::Write(pass);
    game->Tap("play");
    game->Tap("lower/play");
    Until("Results");
    Await("BattlePassLimitReachedModal");
    Look("season-limit");
    EXPECT_FALSE(game->See().Shows("Get premium"));
    game->Back();
    // The dialog already came once with the results, so the scene is part of the condition: only
    // its second coming, in the lobby, counts.
    game->PlayOnUntil(
        [&](Sight const& sight) { return sight.Scene == "Lobby" && Shows("BattlePassLimitReachedModal"); },
        "the same in the lobby");
    Look("season-limit-lobby");
    ComeBack();
    EXPECT_FALSE(BattlePassPrompts::AnyWaitsForLobby());
}

TEST_F(BattlePassScreenTest, ABoxWithoutASlotSpeaksForThePremiumPass) {
    StartWithCrowns(0);
    // With no free cell left, the box won in the match finds no slot, which is the occasion for
    // the dialog.
    while (GiftBoxCellStore::AnyFreeCells())
        GiftBoxCellStore::UpdateGrantedGiftboxStatusAndAssignBoxToCell("gold", "stage_01", "gold", nullptr);
    game->Tap("play");
    game->Tap("lower/play");
    Until("Results");
    // Either dialog may come first, and an upgrade offer has to be closed before the one about the
    // slot can be awaited.
    game->WaitUntil([&] { return Shows("GiftboxUpgradeModal") || Shows("BattlePassExtraBoxSlotPerkModal"); }, "dialog");
    if (Shows("GiftboxUpgradeModal")) {
        game->Wait(3); // it shows both boxes before it lets go
        game->Tap("GiftboxUpgradeModal/frame/panel/close");
    }
    Await("BattlePassExtraBoxSlotPerkModal");
    Look("season-slot");
    game->Tap("ok");
    game->ReachLobby();
}
