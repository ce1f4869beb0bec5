// The capsule machine of a stage by taps.
#include "events/capsules/PlayerVedodovurMachineStore.h"
#include "tests/lobby/LobbyFixture.h"
#include "tools/workshop/Showcase.h"

// Plays the capsule machine of a stage, and once that of an event, the way a player does: by taps
// and by reading texts off the screen. Enter starts a veteran save with a known number of gems and
// hands over to OpenMachine, which walks there from the lobby, so the game has to stand in the
// lobby when OpenMachine is called alone. Expectations compare the texts found by Reads with the
// gems the player owns, and some tests kill or restart the game in between to see what was saved.
class CapsuleScreenTest : public LobbyFixture {
protected:
    void Enter(std::int64_t gems, std::map<std::string, std::string> settings = {}) {
        Start("veteran", std::move(settings));
        PlayerItemStore::SetQuantity("hard_currency", gems);
        OpenMachine();
    }
    void OpenMachine() {
        game->Tap("play");
        game->Tap("entrance");
        game->Wait(1.5);
    }
    // Until the machine can be left again.
    void TurnAndTakeAll() {
        game->Tap("turn");
        game->Wait(1);
        // Either button ends the wait, because a turn can finish in two ways: the discount test
        // has to tap okay after its turns, the first test goes straight back.
        game->PlayOnUntil([](Sight const& sight) { return sight.Find("page/back") || sight.Find("okay"); },
                          "the end of a turn");
    }
    bool Reads(std::string const& text) const { return game->See().Shows(text); }
};

TEST_F(CapsuleScreenTest, ATurnIsPaidOnceWhateverHappensMeanwhile) {
    Enter(100);
    game->Tap("turn");
    EXPECT_LT(Owned("hard_currency"), 100);
    game->Back(); // a capsule is on its way
    game->Wait(1);
    EXPECT_TRUE(Reads("Collect them all"));
    // Noted after the charge and compared after the kill, so that both a second charge and a
    // refund would show. The 1/11 below proves that the capsule under way was saved too.
    auto const gems = Owned("hard_currency");
    game->Kill();
    game->ReachLobby();
    EXPECT_EQ(Owned("hard_currency"), gems);
    OpenMachine();
    EXPECT_TRUE(Reads("1/11"));
    TurnAndTakeAll();
    EXPECT_TRUE(Reads("2/11"));
    game->Back();
    game->Wait(1);
    EXPECT_TRUE(Reads("Museum of Why")) << "the key leaves the machine, not the stages";
}

TEST_F(CapsuleScreenTest, NothingIsTakenWithoutGemsOrConnection) {
    Enter(5);
    game->Tap("turn");
    game->Wait(2);
    EXPECT_FALSE(Reads("1/11"));
    EXPECT_EQ(Owned("hard_currency"), 5);
    game->ReachLobby();

    PlayerItemStore::SetQuantity("hard_currency", 100);
    game->SetNetwork(false);
    Return();
    game->ReachLobby();
    OpenMachine();
    game->Tap("turn");
    Await("OfflineModal");
    EXPECT_EQ(Owned("hard_currency"), 100);
}

TEST_F(CapsuleScreenTest, TheLastCapsuleBringsThePrizeForAllOfThem) {
    Start("veteran");
    Showcase::Show(*game, "last-capsule");
    PlayerItemStore::SetQuantity("hard_currency", 200);
    OpenMachine();
    game->Tap("turn");
    Until("ItemClaimModal");
    game->PlayOnUntil([](Sight const& sight) { return sight.Find("page/back"); }, "the machine");
    game->Wait(2);
    EXPECT_TRUE(Reads("Every capsule is yours!"));
    EXPECT_FALSE(game->See().Find("turn"));
}

TEST_F(CapsuleScreenTest, WhoLeavesADiscountBehindIsAskedFirst) {
    Enter(500, {{"vedodovur_discount.discount_chance_min", "1"}});
    TurnAndTakeAll();
    TurnAndTakeAll();
    game->Tap("okay");
    game->Wait(4);
    EXPECT_TRUE(Reads("10% off"));
    game->Back();
    game->Tap("stay");
    game->Wait(1);
    EXPECT_TRUE(Reads("10% off"));
    game->Back();
    // Staying kept the offer; leaving gives it up, which shows when the machine is entered again.
    game->Tap("leave");
    game->Wait(1);
    game->Tap("entrance");
    game->Wait(1.5);
    EXPECT_FALSE(Reads("10% off"));
}

TEST_F(CapsuleScreenTest, TheMachineOfAnEventIsFullAgainNextTime) {
    using namespace std::chrono_literals;
    Start("veteran");
    auto const visit = [&](TimeSpan later) {
        game->MoveClock(later);
        game->Restart();
        game->ReachLobby();
        PlayerItemStore::SetQuantity("hard_currency", 200);
        game->Tap("events/button");
        game->Tap("Candy Capsules");
        game->Wait(2);
    };
    visit(std::chrono::days(7) + 6h);
    EXPECT_TRUE(Reads("0/12"));
    game->Tap("turn");
    game->Wait(1);
    game->Kill();
    game->ReachLobby();
    // A day later the capsule still counts, although the game was killed during its turn; 41 days
    // after that the count is back at 0/12.
    visit(24h);
    EXPECT_TRUE(Reads("1/12"));
    game->Tap("header/back");
    game->Wait(1);
    visit(std::chrono::days(41));
    EXPECT_TRUE(Reads("0/12"));
}
