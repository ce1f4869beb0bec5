// A riddle's picture by taps: tile after tile is bought and uncovered, and late payments find their tile.
#include "core/flow/keys/ShopKeys.h"
#include "events/puzzles/SetLtoProgressTracker.h"
#include "services/purchases/billing/SimulatedStore.h"
#include "services/purchases/library/IapManager.h"
#include "shop/purchases/PurchaseGrants.h"
#include "shop/purchases/QzoIapService.h"
#include "shop/records/Offer.h"
#include "shop/records/Purchase.h"
#include "tests/events/EventJourney.h"

using namespace std::chrono_literals;
using Com::Tarv::Iap::SimulatedStore;

// Plays the riddle page in a whole game by taps. Each test starts a game at a day when a certain
// event runs, buys some tiles behind the page's back and then opens it. Two counts matter:
// Progress is what has been paid for, and Seen is what the page has already uncovered. The second
// trails the first until the page has shown the tile, and the tests look at what happens in
// between: leaving, buying elsewhere, a game that is killed.
class PuzzleScreenTest : public EventJourney {
protected:
    void StartAfter(int days) {
        game.emplace(DriverOptions{.Language = Language(), .Player = "veteran"});
        ComeBack(days * 24h + 5h);
        PlayerItemStore::SetQuantity("hard_currency", 2000);
        // The gems were set behind the top bar's back, and later checks compare what it shows with
        // what is owned.
        TopBar::UpdateValues(false);
    }
    void StartInGallery() { StartAfter(36); }
    void StartInCabinet() { StartAfter(78); }
    void Open() {
        game->ReachLobby();
        game->Tap("riddles/place/button");
        game->Wait(1);
    }
    static Model::SetLtoProgressTracker Tracker() { return Model::SetLtoProgressTracker(SetLtoStore::GetActive()); }
    static int Seen() { return Tracker().AppliedProgress(); }
    // Without a look at them.
    static void BuyTiles(int count) {
        for (int i = 0; i < count; ++i) {
            // Read anew each time, as every purchase moves the progress.
            auto const tracker = Tracker();
            int const puzzle = tracker.FirstIncompleteOrLastCompletePuzzleIndex();
            auto const offers = tracker.GetPlayerOffers(puzzle);
            // The number of tiles done is also the index of the next offer: with 3 done, at(3) is
            // the fourth. Past the last tile of the last picture it would throw, so don't ask for
            // more tiles than are left.
            auto const next = offers.at(static_cast<std::size_t>(tracker.GetProgressCompletedInPuzzle(puzzle)));
            ASSERT_TRUE(
                PurchaseGrants::BuyWithCurrency({.Purchase = next.Offer()->Choices.front().Purchase()}).has_value());
        }
    }
    void BuyByTaps() {
        int const before = Seen();
        game->Tap("frame");
        game->Tap("buy");
        // Waits for the page and not for the payment, which counts earlier.
        game->PlayOnUntil([&](Sight const&) { return Seen() > before; }, "the tile to be uncovered");
    }
};

TEST_F(PuzzleScreenTest, AWholePictureIsPaidAndLeadsToTheNext) {
    StartInGallery();
    BuyTiles(7);
    Open();
    EXPECT_EQ(Seen(), 7) << "what was bought elsewhere shows at once";
    Picture("riddle");
    BuyByTaps();
    EXPECT_EQ(Seen(), 8);
    EXPECT_FALSE(game->See().Shows("LTOModal")) << "the next offer waits for a tap";

    // The ninth tile completes the first picture, so at least two boxes must open: one more would
    // be the tile's alone.
    auto const boxes = Opened();
    BuyByTaps();
    EXPECT_GT(Opened(), boxes + 1) << "the tile's own box, and the picture's";
    Picture("riddle-next");
    EXPECT_TRUE(game->See().Shows("Picture 2 of 3"));
    EXPECT_EQ(TopBar::DisplayedAmount("hard_currency"), Gems());
    BuyByTaps();
    EXPECT_EQ(Seen(), 10);

    game->MoveClock(24h * 6);
    game->WaitFor("PLAY");
    EXPECT_FALSE(game->See().Find("riddles/place/button")) << "the event is over";
}

TEST_F(PuzzleScreenTest, GemsOfARowThatIsPaidElsewhereAreOnTheTopBar) {
    StartInCabinet();
    BuyTiles(14);
    Open();
    GoTo("Store");
    // Bought while another page is open. The fifteenth tile completes a row, and its gems must
    // reach the top bar without the riddle page's help.
    BuyTiles(1);
    game->Wait(4);
    EXPECT_EQ(TopBar::DisplayedAmount("hard_currency"), Gems());
    GoTo("Home");
    Open();
    EXPECT_EQ(Seen(), 15);
}

TEST_F(PuzzleScreenTest, WhoLeavesBeforeHisPrizeIsShownSeesItWhenHeReturns) {
    StartInCabinet();
    BuyTiles(2);
    Open();
    game->Tap("frame");
    game->Tap("buy");
    // Catches the short moment when the third tile is paid for and the dialogs are gone, but the
    // page hasn't uncovered it yet.
    game->PlayOnUntil([](Sight const& sight) { return Tracker().Progress() == 3 && sight.Dialogs.empty(); },
                      "the page");
    ASSERT_EQ(Seen(), 2) << "the tile is just being uncovered";
    GoTo("Store");
    game->Wait(2);
    GoTo("Home");
    Open();
    game->WaitFor("ItemClaimModal");
    game->ReachLobby();
    Open();
    // The prize was shown on the first return, so a second visit must not bring it again.
    EXPECT_FALSE(game->See().Shows("ItemClaimModal"));
}

TEST_F(PuzzleScreenTest, RowsHavePrizesOfTheirOwn) {
    StartInCabinet();
    BuyTiles(2);
    Open();
    auto const lives = Quizora::User->ItemCount("powerup_fifty_fifty");
    BuyByTaps();
    // The third tile completes the first row, which pays two.
    EXPECT_EQ(Quizora::User->ItemCount("powerup_fifty_fifty"), lives + 2);
    Picture("riddle-rows");
}

TEST_F(PuzzleScreenTest, APaymentThatArrivesAfterAKillUncoversItsTile) {
    StartInGallery();
    // Leaves only the last of 27 tiles, which is sold for money and so goes through the store.
    BuyTiles(26);
    game->WaitUntil([] { return QzoIapService::Instance().IAPManagerInitialized(); }, "the store");
    // The store is told to leave the payment pending, so the game is killed with nothing granted
    // and the progress stays at 26.
    RunState<SimulatedStore::Script>().Answer = SimulatedStore::Outcome::Deferred;
    EventManager::Trigger(EventKeys::StorePurchaseRequest, {PurchaseStore::Get("riddle_3_9_money"), "test"});
    game->Wait(1);
    game->Kill();
    game->ReachLobby();
    EXPECT_EQ(Tracker().Progress(), 26);

    Open();
    // The new run has to connect to its store first; only then can the approval reach the game.
    game->WaitUntil([] { return QzoIapService::Instance().IAPManagerInitialized(); }, "the store");
    static_cast<SimulatedStore&>(*Com::Tarv::Iap::IapManager::Instance().StoreController()).ApproveDeferredPayments();
    game->WaitFor("ItemClaimModal");
    // The prize's dialog can be up before the tile is uncovered, so the page is played on until it
    // catches up.
    game->PlayOnUntil([](Sight const&) { return Seen() == 27; }, "the last tile");
    EXPECT_EQ(Quizora::User->ItemCount("hat_crown"), 1);
    Picture("riddle-last");
    game->ReachLobby();
    EXPECT_FALSE(game->See().Find("riddles/place/button")) << "there is nothing left to uncover";
}
