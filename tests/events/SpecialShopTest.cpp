// Bonus weekends: some purchases bring more than was paid for.
#include "core/chance/Random.h"
#include "core/time/QzoSystemTime.h"
#include "events/EventService.h"
#include "events/specialshop/PlayerSpecialShopEvent.h"
#include "events/specialshop/SpecialShopEventItemGranter.h"
#include "events/specialshop/SpecialShopEventScheduler.h"
#include "player/PlayerStats.h"
#include "shop/purchases/PurchaseGrants.h"
#include "shop/records/Purchase.h"
#include "shop/store/FirstPurchaseBonusEligibilityManager.h"
#include "tests/data/LoadedGame.h"

using namespace std::chrono_literals;

namespace {

// Checks who takes part in a bonus weekend and what his purchases then bring. EnterLobby makes the
// events ready and schedules the shop event, which enrols the player in one segment, and that
// segment's bonus decides the percentage added by Buy or Fulfill. The data holds disabled entries,
// equal priorities and a segment for spenders, so that each rule of the choice has a case. Tests
// share the clock and the stored enrolment, and EnterLobby must be called again after time has
// passed to join a later event.
constexpr char const* twoWeekends = R"({
    "dynamic_event": [
        {"reference": "now", "type": "SpecialShopEvent", "start_time": "2027-03-01T00:00:00Z", "end_time": "2027-03-03T00:00:00Z"},
        {"reference": "next", "type": "SpecialShopEvent", "start_time": "2027-03-04T00:00:00Z", "end_time": "2027-03-06T00:00:00Z"},
        {"reference": "private", "type": "SpecialShopEvent", "start_time": "2027-03-08T00:00:00Z", "end_time": "2027-03-09T00:00:00Z"}],
    "special_shop_event": [
        {"reference": "shop_off", "dynamic_event": "now", "special_shop_event_segments": ["second"], "enabled": false},
        {"reference": "shop_now", "dynamic_event": "now", "special_shop_event_segments": ["off", "spender", "first", "second"], "enabled": true},
        {"reference": "shop_next", "dynamic_event": "next", "special_shop_event_segments": ["spender", "second"], "enabled": true},
        {"reference": "shop_private", "dynamic_event": "private", "special_shop_event_segments": ["spender"], "enabled": true}],
    "special_shop_event_segment": [
        {"reference": "off", "special_shop_event_bonus": "tenth", "priority": 0, "enabled": false},
        {"reference": "spender", "segment_criteria": [{"criteria": "TotalSpend", "min": 1000, "max": -1}], "special_shop_event_bonus": "half", "priority": 1, "enabled": true},
        {"reference": "first", "special_shop_event_bonus": "tenth", "priority": 5, "enabled": true},
        {"reference": "second", "special_shop_event_bonus": "half", "priority": 5, "enabled": true}],
    "special_shop_event_bonus": [
        {"reference": "tenth", "purchases": ["lifelines_50", "lifelines_150", "lifelines_250", "lifelines_1000", "gems"], "percentage_pools": [{"min_percent": 10, "max_percent": 10, "weight": 1}]},
        {"reference": "half", "purchases": ["lifelines_50"], "percentage_pools": [{"min_percent": 50, "max_percent": 50, "weight": 1}]}],
    "purchase": [
        {"reference": "lifelines_50", "product_name": "item.powerup_crowd", "input_item": "hard_currency", "input_quantity_raw": 1, "output": [{"item": "powerup_crowd", "base_amount": 50}]},
        {"reference": "lifelines_150", "product_name": "item.powerup_crowd", "input_item": "hard_currency", "input_quantity_raw": 1, "output": [{"item": "powerup_crowd", "base_amount": 150}]},
        {"reference": "lifelines_250", "product_name": "item.powerup_crowd", "input_item": "hard_currency", "input_quantity_raw": 1, "output": [{"item": "powerup_crowd", "base_amount": 250}]},
        {"reference": "lifelines_1000", "product_name": "item.powerup_crowd", "input_item": "hard_currency", "input_quantity_raw": 1, "output": [{"item": "powerup_crowd", "base_amount": 1000}]},
        {"reference": "plain", "product_name": "item.powerup_crowd", "input_item": "hard_currency", "input_quantity_raw": 1, "output": [{"item": "powerup_crowd", "base_amount": 1000}]},
        {"reference": "gems", "product_name": "purchase.gems_1", "input_item": "real_money", "input_quantity_raw": 99, "first_purchase_multiplier": 2, "output": [{"item": "hard_currency", "base_amount": 200}]}]})";

struct SpecialShopTest : testing::Test {
    SpecialShopTest() {
        EnterLobby();
        // Pays for the test purchases, which cost 1 each.
        game.Player().UnsafeGrant("hard_currency", nullptr, 100, true);
    }
    // The scheduler comes last because it picks from events that the two calls before it have set
    // up and made ready.
    static void EnterLobby() {
        EventService::PerformSetupForEvents();
        EventService::CheckContentReadinessForEvents();
        SpecialShopEventScheduler::Schedule();
    }
    std::int64_t Has(char const* item) { return game.Player().ItemCount(item); }
    // Empty when the purchase did not go through; a success without a bonus still has a value.
    static std::optional<StorePurchaseSuccessData> Buy(char const* purchase) {
        return PurchaseGrants::BuyWithCurrency({.Purchase = PurchaseStore::Get(purchase), .LoggingLocation = "store"});
    }
    // Reads the last recorded enrolment, which remains after the event is over, while Running is
    // empty by then.
    static std::string Segment() { return PlayerSpecialShopEventStore::LastRecorded()->LastSegment->Reference; }

    LoadedGame game{twoWeekends};
};

TEST_F(SpecialShopTest, ABonusComesWithTheGoodsAndOnce) {
    struct Case {
        char const* Purchase;
        int Goods, Bonus;
    };
    // Rounded to tens, and halves of them to the even one.
    for (auto const& [purchase, goods, bonus] : {Case{"lifelines_50", 50, 0},
                                                 {"lifelines_150", 150, 20},
                                                 {"lifelines_250", 250, 20},
                                                 {"lifelines_1000", 1000, 100},
                                                 {"plain", 1000, 0}}) {
        auto const before = Has("powerup_crowd");
        auto const success = Buy(purchase);
        ASSERT_TRUE(success);
        // The player is in the segment with 10 percent. 50 gives 5, rounded to 0; 150 gives 15,
        // rounded to 20; 250 gives 25, rounded down to 20. The plain purchase is not on the
        // bonus's list.
        EXPECT_EQ(Has("powerup_crowd"), before + goods + bonus) << purchase;
        // A bonus rounded to 0 must be absent, not present with an amount of 0.
        ASSERT_EQ(success->Bonus.has_value(), bonus > 0) << purchase;
        if (bonus) EXPECT_EQ(success->Bonus->Reward.Amount(), bonus);
    }

    FirstPurchaseBonusEligibilityManager::Instance().UpdateABTestStatus();
    // A payment that arrives when nobody waits for it. The first time, twice the gems bring twice the bonus.
    auto const gems = Has("hard_currency");
    Com::Tarv::Iap::Purchase const payment{.PurchaseId = "late", .ProductId = "gems"};
    ASSERT_TRUE(PurchaseGrants::Fulfill(payment, {.Purchase = PurchaseStore::Get("gems")}));
    // 200 doubled is 400, and the 10 percent are taken from the doubled amount.
    EXPECT_EQ(Has("hard_currency"), gems + 400 + 40);
    // The payment and its bonus must be stored, and the start must not fulfil them a second time.
    game.Restart();
    EXPECT_EQ(Has("hard_currency"), gems + 400 + 40);

    // Taken while the weekend runs, to stand for a payment made in time but delivered after the
    // end.
    auto const inTime = QzoSystemTime::Now().Ticks();
    game.Pass(40h);
    auto const late = Buy("lifelines_1000");
    EXPECT_FALSE(late->Bonus) << "the weekend is over";
    // The time of payment decides, not that of delivery. The first purchase is used up, so 200
    // come undoubled and 10 percent are 20. Without a time the payment counts as late here,
    // although the one above, also without a time, got its bonus during the weekend.
    for (auto const& [id, paidAt, bonus] :
         {std::tuple("in time", inTime, 20), {"too late", QzoSystemTime::Now().Ticks(), 0}, {"unknown", 0, 0}}) {
        auto const before = Has("hard_currency");
        ASSERT_TRUE(PurchaseGrants::Fulfill({.PurchaseId = id, .ProductId = "gems", .PurchasedAt = paidAt},
                                            {.Purchase = PurchaseStore::Get("gems")}));
        EXPECT_EQ(Has("hard_currency"), before + 200 + bonus) << id;
    }
}

TEST_F(SpecialShopTest, ThePlayerKeepsHisSegmentUntilTheEventIsOver) {
    // Two shop events point to this weekend; the one listed first is disabled and must be passed
    // over.
    EXPECT_EQ(PlayerSpecialShopEventStore::Running()->AssociatedShopEvent->Reference, "shop_now");
    // The segment with priority 0 is disabled and the player has not spent enough for the next
    // one, which leaves two with priority 5.
    EXPECT_EQ(Segment(), "first") << "of equals the first one listed";
    auto const since = PlayerSpecialShopEventStore::Running()->EnrollmentTime;

    // 5000 is above the 1000 the spender segment asks for, so a new choice would now move him
    // there. The segment and the enrolment time must stay nevertheless.
    PlayerStats::GetUserInstance()->UpdatePurchaseStats(5000);
    game.Pass(1h);
    game.Restart();
    EnterLobby();
    EXPECT_EQ(Segment(), "first");
    EXPECT_EQ(PlayerSpecialShopEventStore::Running()->EnrollmentTime, since);

    game.Pass(48h);
    // Running goes by the clock and needs no visit to the lobby to notice the end.
    EXPECT_FALSE(PlayerSpecialShopEventStore::Running());
    EnterLobby();
    EXPECT_EQ(Segment(), "first") << "nothing runs";
    game.Pass(24h);
    EnterLobby();
    EXPECT_EQ(PlayerSpecialShopEventStore::Running()->AssociatedShopEvent->Reference, "shop_next");
    // A new event means a new choice. He now meets the spender criteria, and the lower number,
    // priority 1, goes before 5.
    EXPECT_EQ(Segment(), "spender");
}

TEST_F(SpecialShopTest, AnEventWithoutASegmentForThePlayerLeavesHimOut) {
    // Reaches the event whose single segment asks for spending, which this player has not done.
    game.Pass(7 * 24h);
    EnterLobby();
    EXPECT_TRUE(EventService::GetDynamicEvent("private")->IsActive());
    EXPECT_FALSE(PlayerSpecialShopEventStore::Running());
    // Being left out costs him the bonus but must not block the purchase itself.
    EXPECT_TRUE(Buy("lifelines_50"));
}

TEST(SpecialShopBonusTest, EachPoolComesByItsWeightAndGivesAllItsPercentages) {
    // A fixed seed makes the 4000 draws the same in each run.
    Torvick::Rand() = Random(7);
    Model::SpecialShopEventBonus const bonus{.PercentagePools = {{20, 30, 3}, {41, 45, 1}, {90, 99, 0}}};
    EXPECT_EQ(bonus.MinPoolPercent(), 20);
    // The limits cover pools of weight 0 too, although nothing is drawn from them.
    EXPECT_EQ(bonus.MaxPoolPercent(), 99);
    std::map<int, int> drawn;
    for (int i = 0; i < 4000; ++i) ++drawn[static_cast<int>(std::lround(bonus.GenerateRandomBonusMultiplier() * 100))];
    // 11 percentages from 20 to 30 and 5 from 41 to 45. This is checked before the sum below,
    // whose lookups would add any missing percentage to the map.
    EXPECT_EQ(drawn.size(), 16);
    int low = 0;
    for (int percent = 20; percent <= 30; ++percent) low += drawn[percent];
    // Weight 3 of 4 makes 3000 of 4000 draws expected; 120 is more than four standard deviations.
    EXPECT_NEAR(low, 3000, 120);
    // Without pools there is nothing to draw, and the multiplier is 0.
    EXPECT_EQ(Model::SpecialShopEventBonus().GenerateRandomBonusMultiplier(), 0);
}

}
