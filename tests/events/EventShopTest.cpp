// The shop of an event: its points buy what is on the shelves, until there is nothing left.
#include "data/local/PlayerDataDictionary.h"
#include "events/EventService.h"
#include "events/eventshop/ShopEventHelper.h"
#include "tests/data/LoadedGame.h"

using namespace std::chrono_literals;

namespace {

// Tests the shop of an event without screens: points are granted to an event from this data, and
// ShopEventHelper sells its items for them. The event "now" runs from the start, "next" begins a
// day after it ends, and "empty" has no tiers and therefore no shop. Item returns a snapshot of
// price and stock, so tests fetch it again after a purchase, or keep it to play a screen that is
// out of date. After a restart or a jump in time, EnterLobby has to set the events up again.
constexpr char const* twoMarkets = R"({"collection_event": [
    {"reference": "now", "type": "Shop", "collection_point": "shop_event_item", "start_time": "2027-03-01T00:00:00Z", "end_time": "2027-03-03T00:00:00Z", "shop_event_reward_tiers": [
        {"reference": "late", "index": 9, "reward": {"item": "expert_lena_frost", "base_amount": 1}, "cost": 10, "quantity_available": 1},
        {"reference": "rare", "index": 1, "reward": {"item": "powerup_crowd", "base_amount": 5}, "cost": 100, "scale_cost": 25, "quantity_available": 2},
        {"reference": "plenty", "index": 0, "reward": {"item": "powerup_crowd", "base_amount": 1}, "cost": 30},
        {"reference": "lost", "index": 48, "reward": {"item": "powerup_crowd", "base_amount": 1}, "cost": 1000, "quantity_available": 3}]},
    {"reference": "next", "type": "Shop", "collection_point": "shop_event_item", "start_time": "2027-03-04T00:00:00Z", "end_time": "2027-03-06T00:00:00Z", "shop_event_reward_tiers": [
        {"reference": "rare", "index": 1, "reward": {"item": "powerup_crowd", "base_amount": 5}, "cost": 100, "quantity_available": 2}]},
    {"reference": "empty", "type": "Shop", "collection_point": "shop_event_item", "start_time": "2027-03-01T00:00:00Z", "end_time": "2027-03-09T00:00:00Z"}]})";

struct EventShopTest : testing::Test {
    // Members are built before this body runs, so the game and its events are loaded by the time
    // the lobby is entered.
    EventShopTest() { EnterLobby(); }
    static void EnterLobby() {
        EventService::PerformSetupForEvents();
        EventService::CheckContentReadinessForEvents();
    }
    static LiveCollectionEvent& Event(char const* reference = "now") {
        return *EventService::GetCollectionEvent(reference);
    }
    static ShopEventHelper Shop(char const* event = "now") {
        // Throws when the event has no shop. Tests that expect none ask GetInstance themselves.
        return ShopEventHelper::GetInstance(Event(event)).value();
    }
    static ShopItem Item(char const* tier, char const* event = "now") {
        return ListExtensions::Find(Shop(event).GetShopItems(),
                                    [&](ShopItem const& item) { return item.RewardTier.Reference == tier; });
    }
    // Sells through the shop of "now" whatever item it is given, so items of another event do not
    // belong here.
    bool Buy(ShopItem const& item) { return Shop().MakePurchase(game.Player(), item, true).has_value(); }
    std::int64_t Helpers() { return game.Player().ItemCount("powerup_crowd"); }

    LoadedGame game{twoMarkets};
};

TEST_F(EventShopTest, PointsBuyWhatIsThereAtARisingPrice) {
    auto const helpers = Helpers();
    Event().GrantPoints(300);
    // Kept from before the first purchase, with a price of 100 and both pieces in stock, to be
    // offered again when the shelf is empty.
    ShopItem const stale = Item("rare");
    EXPECT_EQ(stale.Cost, 100);
    EXPECT_TRUE(Buy(stale));
    EXPECT_EQ(Shop().GetAvailablePoints(), 200);
    EXPECT_EQ(Helpers(), helpers + 5);

    game.Restart();
    EnterLobby();
    // The price rises by scale_cost with each piece sold: 100 + 1 * 25 = 125. That it does so
    // after a restart shows that the count of sold pieces was stored.
    EXPECT_EQ(Item("rare").Cost, 125);
    EXPECT_EQ(Item("rare").Stock.RemainingStock(), 1);
    EXPECT_TRUE(Buy(Item("rare")));
    EXPECT_TRUE(Item("rare").Stock.SoldOut());
    Event().GrantPoints(1000);
    EXPECT_FALSE(Buy(stale)) << "whoever still shows the old stock sells nothing";
    // Of 300 points, 100 and 125 were spent, which leaves 75, and 1000 came on top. The refused
    // purchase took nothing.
    EXPECT_EQ(Shop().GetAvailablePoints(), 1075);
    EXPECT_EQ(Helpers(), helpers + 10);

    // This tier names neither a quantity nor a scale_cost, so it does not sell out and costs 30
    // each time.
    for (int i = 0; i < 3; ++i) EXPECT_TRUE(Buy(Item("plenty")));
    EXPECT_FALSE(Item("plenty").Stock.SoldOut());
    EXPECT_EQ(Item("plenty").Cost, 30);
    EXPECT_FALSE(Buy(Item("lost"))) << "there are counters for 48 things";
}

TEST_F(EventShopTest, WhatIsTooDearStaysAndAnExpertWaitsForHisStage) {
    // One point less than the cheapest unlocked item costs.
    Event().GrantPoints(29);
    EXPECT_FALSE(Buy(Item("plenty")));
    EXPECT_EQ(Shop().GetAvailablePoints(), 29);
    EXPECT_TRUE(Item("late").IsLevelLocked());
    // Far more than the price of 10, so only the level can be the reason for the refusal that
    // follows.
    Event().GrantPoints(10'000);
    EXPECT_FALSE(Buy(Item("late")));
    game.Player().Level = 99;
    EXPECT_FALSE(Item("late").IsLevelLocked());
    EXPECT_TRUE(Buy(Item("late")));
}

TEST_F(EventShopTest, TheBadgeTellsOfMoreThanWasSeen) {
    EXPECT_FALSE(Event().ShouldShowNotificationBadge(game.Player()));
    Event().GrantPoints(30);
    EXPECT_TRUE(Event().ShouldShowNotificationBadge(game.Player()));
    // Opening the shop records how many items the player could afford by then, and the badge
    // returns only when that number grows.
    Shop().UpdateStateUponShopPanelOpened();
    EXPECT_FALSE(Event().ShouldShowNotificationBadge(game.Player()));
    // 30 + 69 = 99 points buy nothing that 30 did not, as the next item costs 100. The one point
    // granted after that brings it within reach.
    Event().GrantPoints(69);
    EXPECT_FALSE(Event().ShouldShowNotificationBadge(game.Player()));
    Event().GrantPoints(1);
    EXPECT_TRUE(Event().ShouldShowNotificationBadge(game.Player()));
    EXPECT_FALSE(ShopEventHelper::GetInstance(Event("empty")));
    EXPECT_FALSE(Event("empty").ShouldShowNotificationBadge(game.Player()));
}

TEST_F(EventShopTest, OnlyAnEventThatRunsFillsTheShelvesAnew) {
    Event().GrantPoints(500);
    EXPECT_TRUE(Buy(Item("rare")));
    // Asking for a shop that has not opened yields none and must leave the counters alone. Both
    // events have a "rare" at index 1, so a refill here would show in the stock checked next.
    EXPECT_FALSE(ShopEventHelper::GetInstance(Event("next")));
    EXPECT_EQ(Item("rare").Stock.RemainingStock(), 1);
    game.Pass(72h);
    EnterLobby();
    // Two again, although the last event left one: the shelves were filled when the new event took
    // over.
    EXPECT_EQ(Item("rare", "next").Stock.RemainingStock(), 2);
    EXPECT_FALSE(ShopEventHelper::GetInstance(Event("now")));
}

TEST_F(EventShopTest, AnUnreadableCounterClosesNoShop) {
    // Called for its effect: the shelves are filled for this event before the record is spoilt, so
    // that a first filling does not replace the bad values later.
    Shop();
    auto const record = PlayerDataDictionary<std::string>::ReadOrCreate("shop_event_stock_tracker");
    // The key is the index of the tier, so this spoils the counter of "rare" and leaves "plenty",
    // at index 0, as it was.
    record->Set("1", "many");
    record->Set("num_seen_unique_items_able_to_afford", "?");
    record->Write();
    game.Restart();
    EnterLobby();
    // A counter that cannot be read counts as sold out, so the item is withheld and not given away
    // beyond its stock.
    EXPECT_TRUE(Item("rare").Stock.SoldOut());
    EXPECT_FALSE(Item("plenty").Stock.SoldOut());
    EXPECT_FALSE(Shop().ShouldShowNotification());
}

}
