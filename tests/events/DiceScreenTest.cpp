// Dice by taps: they come from the shop, by mail and with rewards, and roll wherever they come from.
#include "events/dice/PlayerDiceEvent.h"
#include "rewards/RewardPayloads.h"
#include "rewards/mailbox/MailboxMessageStore.h"
#include "tests/events/EventJourney.h"

using namespace std::chrono_literals;

namespace {

// Plays the dice event through its screens with a player whose gems are topped up, so that a test
// can buy, receive or be granted dice and then watch them roll. Two helpers read the stores
// directly: the dice still held and RewardClaimProgress. WatchThemRoll holds the rule the tests
// share: once the roll dialog is up, the dice are already spent and the progress is recorded, so
// the dialog only shows what has happened. PayForChestOfCoins stops short of that dialog, which
// lets a test step in between.
class DiceScreenTest : public EventJourney {
protected:
    DiceScreenTest() {
        // EventJourney::Start is not used here, so the driver must be built first: ComeBack works
        // on it at once.
        game.emplace(DriverOptions{.Language = Language(), .Player = "veteran"});
        ComeBack(16 * 24h + 5h);
        PlayerItemStore::SetQuantity("hard_currency", 3000);
    }
    static std::int64_t Dice() { return Quizora::User->ItemCount("dice_event_die"); }
    static int Progress() { return PlayerDiceEventStore::LastRecorded()->RewardClaimProgress; }
    void PayForChestOfCoins() {
        game->Tap("coins/store");
        game->Wait(1);
        game->Tap("coins_6");
        game->Tap("buy");
    }
    void BuyChestOfCoins() {
        PayForChestOfCoins();
        game->WaitFor("DiceRollModal");
        game->Wait(1);
    }
    void WatchThemRoll() {
        game->WaitFor("DiceRollModal");
        EXPECT_EQ(Dice(), 0);
        EXPECT_GT(Progress(), 0) << "nothing waits for the dialog";
        // Two taps on purpose: the first call skips through reveals until the button shows, the
        // second closes the dialog. That no such button is left a second later means that no
        // second roll dialog followed.
        TapOnUntil("OK");
        game->Tap("OK");
        game->Wait(1);
        EXPECT_FALSE(game->See().Find("OK"));
    }
};

TEST_F(DiceScreenTest, APurchaseBringsDiceAndTheyLeadAlongThePath) {
    BuyChestOfCoins();
    Picture("dice-roll");
    WatchThemRoll();
    int const reached = Progress();
    GoTo("Events");
    game->Tap("Lucky Dice");
    game->WaitFor("Final prize");
    Picture("dice-path");
    EXPECT_EQ(Progress(), reached);
    EXPECT_TRUE(game->See().Shows("Get dice"));

    Quizora::User->UnsafeGrant("dice_event_die", nullptr, 40, true); // as if the game had ended before they rolled
    game->Tap("header/back");
    game->Tap("Lucky Dice");
    WatchThemRoll();
    game->WaitFor("Final prize");
    Picture("dice-path-end");
    EXPECT_FALSE(game->See().Shows("Get dice")) << "they are of no use any more";
}

TEST_F(DiceScreenTest, DiceFromTheMailAndBehindASkippedRewardRoll) {
    MailboxMessageStore::AddNewMessage(Model::MailboxMessage::NewDiceEventReward(1, "10"));
    GoTo("Home");
    game->Tap("mailbox/button");
    Picture("dice-mail");
    game->Tap("DiceEntry/letter/open");
    game->WaitFor("ItemClaimModal");
    Picture("dice-claim");
    game->Tap("content/claim");
    WatchThemRoll();
    Picture("dice-mail-rolled");
    game->WaitFor("Bring a friend");

    // Read before the grant, so the comparison holds whether the points are recorded with the
    // grant or with the dialog.
    int const before = Progress();
    TransactionData reason("test");
    auto const granted = Quizora::User->Grant(
        std::vector<Model::ItemAmountWithData>{{"soft_currency", 50}, {"dice_event_die", 1}}, reason);
    EventManager::Trigger(EventKeys::ShowObtainRewardsView,
                          {.GrantedRewards = granted,
                           .CurrencyLayoutRect = TopBar::GetCurrencyIcon("soft_currency"),
                           .EnableAnimationSkipping = true});
    game->Wait(0.5);
    game->Tap("rewards/skip"); // while the coins fly
    WatchThemRoll();
    EXPECT_GT(Progress(), before);
}

TEST_F(DiceScreenTest, WhatCoversTheDiceOrEndsTheGameCostsNothing) {
    // A changed copy is written back whole, which leaves the rest of the record as it was.
    auto player = *PlayerDiceEventStore::LastRecorded();
    player.RewardClaimProgress = 7; // the next point brings a box
    PlayerDiceEventStore::Write(player);
    BuyChestOfCoins();
    CoverDialogForAWhile();
    TapOnUntil("BoxOpenView");
    TapOnUntil("OK");
    game->Tap("OK");

    int const before = Progress();
    BuyChestOfCoins();
    // Read while the roll dialog is still open. The kill then comes before it is closed, and the
    // same number afterwards shows that the roll was neither lost nor repeated.
    int const after = Progress();
    EXPECT_GT(after, before);
    game->Kill();
    game->ReachLobby();
    EXPECT_EQ(Progress(), after);
    EXPECT_EQ(Dice(), 0);
}

TEST_F(DiceScreenTest, WhoMinimisesWhileBoughtCoinsFlyInSeesTheDiceRoll) {
    PayForChestOfCoins();
    game->Wait(0.3);
    game->SetPaused(true);
    game->Wait(15);
    // The purchase arrives during the pause but its dice stay unrolled, so there is still
    // something to watch on return.
    EXPECT_GT(Dice(), 0);
    game->SetPaused(false);
    WatchThemRoll();
}

}
