// The market and the bonus weekend by taps.
#include "events/eventshop/ShopEventHelper.h"
#include "shop/records/Purchase.h"
#include "tests/events/EventJourney.h"

using namespace std::chrono_literals;

// Buys by taps in two shop events, one selling for event points and one adding a bonus to
// purchases, and compares wallet, top bar and dialogs after each purchase. Each test first calls
// ComeAsVeteran with the delay that brings its event, then shops.
class ShopEventScreenTest : public EventJourney {
protected:
    void ComeAsVeteran(TimeSpan later) {
        game.emplace(DriverOptions{.Language = Language(), .Player = "veteran"});
        ComeBack(later);
        PlayerItemStore::SetQuantity("hard_currency", 500);
        // The store was written directly, so the top bar has to be told of the new amount.
        TopBar::UpdateValues(false);
    }
    // Ends with the bonus dialog still open, which lets the tests look at the wallet before it is
    // closed.
    void BuyCoins() {
        EventManager::Trigger(EventKeys::GoToPanel, "Store");
        game->Tap("coins/store");
        game->Tap("coins_4");
        Picture("bonus-offered");
        game->Tap("buy");
        game->WaitFor("PurchaseBonusModal");
    }
    static std::int64_t Coins() { return Quizora::User->ItemCount("soft_currency"); }
};

TEST_F(ShopEventScreenTest, TheMarketSellsForApplesUntilTheShelfIsEmpty) {
    ComeAsVeteran(22 * 24h + 5h);
    auto& event = *EventService::GetAllActiveCampaignCollectionEventsOfType(LiveCollectionEvent::Types::Shop).at(0);
    // 590 is just short of the 600 item, yet pays for 150 and 250 and leaves 190.
    event.GrantPoints(590);
    GoTo("Events");
    game->Tap(event.Name());
    Picture("market");
    game->Tap("600");
    game->Tap("buy");
    game->WaitFor("OutOfCurrencyModal");
    game->Tap("ok");
    game->Wait(1);

    auto const gems = Quizora::User->ItemCount("hard_currency");
    for (char const* price : {"150", "250"}) {
        game->Tap(std::string("5 | ") + price);
        game->Tap("buy");
        // The next item can be tapped only when no dialog lies over the market.
        game->WaitUntil([&] { return game->See().Dialogs.empty(); }, "the end of the purchase");
        game->Wait(2);
    }
    EXPECT_EQ(Quizora::User->ItemCount("hard_currency"), gems + 10);
    EXPECT_EQ(TopBar::DisplayedAmount("hard_currency"), gems + 10);
    EXPECT_TRUE(game->See().Shows("190")) << "the apples left";
    EXPECT_TRUE(game->See().Shows("Sold out"));
    Picture("market-sold-out");
}

TEST_F(ShopEventScreenTest, ABonusIsThereBeforeItsDialogAndComesOnce) {
    ComeAsVeteran(4 * 24h + 12h);
    auto const before = Coins();
    BuyCoins();
    auto const after = Coins();
    auto const pack = PurchaseStore::Get("coins_4")->GetFinalOutput().front().Amount();
    // At least a fifth on top, with 10 coins of slack for rounding: a pack of 1,000 must bring
    // 1,190 or more.
    EXPECT_GE(after - before, pack * 1.2 - 10);
    Picture("bonus");
    game->Back();
    game->Back();
    game->PlayOnUntil([](Sight const& sight) { return sight.Dialogs.empty(); }, "the end of what follows a purchase");
    game->Wait(3);
    EXPECT_EQ(Coins(), after);
    EXPECT_EQ(TopBar::DisplayedAmount("soft_currency"), after);

    BuyCoins();
    auto const paid = Coins();
    // The game ends with the dialog open. Goods and bonus must be stored by then, and the next
    // start must neither pay nor show the bonus again.
    game->Kill();
    game->ReachLobby();
    EXPECT_EQ(Coins(), paid);
    EXPECT_FALSE(game->See().Shows("PurchaseBonusModal"));
}
