// Everything that is sold is bought, and what arrives is compared with what the buyer read before. What gift boxes hold
// is compared with their previews in GiftBoxTest.
#include "backend/calendar/EventCalendar.h"
#include "events/EventService.h"
#include "events/battlepass/BattlePassScheduler.h"
#include "events/collection/LiveCollectionEvent.h"
#include "events/dice/DiceEventScheduler.h"
#include "events/dice/DiceOfPurchases.h"
#include "events/specialshop/PlayerSpecialShopEvent.h"
#include "events/specialshop/SpecialShopEventScheduler.h"
#include "events/tiers/DynamicEventSegmentationUpdater.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "shop/producers/PlayerItemProducerOutputGranter.h"
#include "shop/purchases/PurchaseGrants.h"
#include "shop/records/ItemProducer.h"
#include "shop/records/VIPProduct.h"
#include "shop/store/FirstPurchaseBonusEligibilityManager.h"
#include "shop/store/PurchaseConfirmationModalData.h"
#include "shop/vip/VIPHelper.h"
#include "tests/data/LoadedGame.h"

using namespace std::chrono_literals;

namespace {

// A season, a bonus weekend and a dice event run, so that what they sell and add counts, too.
constexpr char const* generousDay = R"({
    "dynamic_event": [
        {"reference": "weekend", "type": "SpecialShopEvent", "start_time": "2027-03-01T00:00:00Z", "end_time": "2027-03-03T00:00:00Z"},
        {"reference": "season", "type": "BattlePassEvent", "start_time": "2027-03-01T00:00:00Z", "end_time": "2027-03-28T00:00:00Z"},
        {"reference": "dice", "type": "DiceEvent", "start_time": "2027-03-01T00:00:00Z", "end_time": "2027-03-03T00:00:00Z"}],
    "battle_pass_event": [{"reference": "season", "dynamic_event": "season", "item_to_collect": "battle_pass_point",
        "battle_pass_event_segments": ["season_everybody"]}],
    "special_shop_event": [{"reference": "weekend", "dynamic_event": "weekend",
        "special_shop_event_segments": ["bonus_for_everybody", "bonus_for_newcomers"], "enabled": true}],
    "dice_event": [{"reference": "dice", "dynamic_event": "dice", "dice_event_sources": ["dice_everybody"], "roll_to_point_scale": 1,
        "enabled": true, "rewards": [{"points_threshold": 9999, "rewards": {"item": "powerup_crowd", "base_amount": 1}}]}]})";

// Each test runs once for a VIP member and once for anybody else, as the bool parameter says. The
// game is a member, so it is loaded with generousDay before the constructor body sets up and
// schedules the events in it. Owns, Buy and PromisedBy give the sides of the comparison: what the
// player has, what was granted and what the dialog said.
struct PromiseTest : testing::TestWithParam<bool> {
    PromiseTest() {
        EventService::PerformSetupForEvents();
        EventService::CheckContentReadinessForEvents();
        SpecialShopEventScheduler::Schedule();
        DiceEventScheduler::Schedule(game.Player());
        DynamicEventSegmentationUpdater::UpdatePlayerDynamicEventSegmentation(EventService::GetActiveDynamicEvents());
        BattlePassScheduler::Schedule();
        FirstPurchaseBonusEligibilityManager::Instance().UpdateABTestStatus();
        if (GetParam()) EXPECT_TRUE(VIPHelper::RedeemVipProduct(*VIPProductStore::Get("month")));
    }
    // The first card of an expert brings him himself.
    std::int64_t Owns(std::string const& item) {
        // Owning an expert counts as one more than the cards in the inventory. Somebody with the
        // expert and 3 cards has 4, and a first card that leaves the count at 0 still shows as a
        // gain of 1.
        return game.Player().ItemCount(item) + (PlayerExpertStore::IsExpertOwned(item) ? 1 : 0);
    }

    // Goods without an in-app purchase are paid in the game's own currency. The others skip the
    // store's dialog and go straight to Fulfill as if paid, with their reference as the id, so
    // each of them is a payment of its own.
    static auto Buy(PurchaseStore::Row const& sold) {
        StorePurchaseData const request{.Purchase = sold, .LoggingLocation = "store"};
        if (!sold->InAppPurchase()) return PurchaseGrants::BuyWithCurrency(request);
        return PurchaseGrants::Fulfill(
            {.PurchaseId = sold->Reference, .ProductId = sold->Reference, .PurchasedAt = QzoSystemTime::Now().Ticks()},
            request);
    }

    LoadedGame game{generousDay};
};

Model::ItemAmounts PromisedBy(PurchaseStore::Row const& sold) {
    auto const dialog = PurchaseConfirmationModalData::Builder::BuilderForStoreContext(sold, true)
                            .SetPurchaseButtonActionForStoreContext({.Purchase = sold, .LoggingLocation = "store"})
                            .Build();
    Model::ItemAmounts promised;
    promised.Add(dialog->MainOutputItem.ItemAmount());
    for (auto const& extra : dialog->OtherOutputItems) promised.Add(extra.ItemAmount());
    // The VIP bonus is a quantity of the main item and not an item of its own. With a main item of
    // 100 and a bonus of 20, 120 have to arrive.
    if (dialog->VipBonusQuantity)
        promised.Add({dialog->MainOutputItem.ItemReference, Clamped<int>(*dialog->VipBonusQuantity)});
    return promised;
}

}

TEST_P(PromiseTest, WhatTheDialogPromisesArrives) {
    using Type = Model::Item::Types;
    for (auto const& sold : PurchaseStore::All()) {
        if (sold->Output.empty()) continue; // a pig, which is broken and not bought
        // Members leave out season_premium and the others season_premium_crowns, so between them
        // the two runs buy both.
        if (sold->Reference == (GetParam() ? "season_premium" : "season_premium_crowns")) continue; // one for a season
        SCOPED_TRACE(sold->Reference);
        // The dialog, the event, the dice and the main amount are read before the purchase, which
        // may itself change what they say.
        auto const promised = PromisedBy(sold);
        auto const weekend = PlayerSpecialShopEventStore::RunningFor(*sold);
        int const dice = DiceOfPurchases::CountFor(*sold);
        double const main = sold->GetFinalOutput().front().Amount();
        auto const [least, most] = weekend ? weekend->Bonus()->PercentRangeOf(*sold) : std::pair(0, 0);
        // The price is handed out before the snapshot is taken, so it is no gain, and paying it
        // shows as a loss.
        game.Player().UnsafeGrant(sold->InputItem, nullptr, sold->GetInputQuantity(), true);
        std::map<std::string, std::int64_t> before;
        for (auto const& item : ItemStore::All()) before[item->Reference] = Owns(item->Reference);

        auto const success = Buy(sold);
        ASSERT_TRUE(success);
        for (auto const& [item, amount] : promised) {
            SCOPED_TRACE(item);
            auto const type = ItemStore::TypeOf(item);
            // Gift boxes are counted by the opened ones under their name. A box that is missing
            // counts as 0 and fails the comparison instead of throwing in at.
            if (type == Type::GiftBox) {
                auto const& opened = success->GrantedRewards.GiftBoxRewards;
                EXPECT_EQ(opened.contains(item) ? std::ssize(opened.at(item)) : 0, amount);
                continue;
            }
            EXPECT_EQ(success->GrantedRewards.GrantedItems.GetTotalAmount(item), amount);
            if (type == Type::VIPProduct || type == Type::RandomCard) continue;
            // It is the player's now, beside what boxes brought and what the price took.
            EXPECT_GE(Owns(item) - before[item], amount - (item == sold->InputItem ? sold->GetInputQuantity() : 0));
        }
        EXPECT_EQ(Owns(ItemStore::DICE) - before[ItemStore::DICE], dice);

        ASSERT_EQ(success->Bonus.has_value(), weekend.has_value());
        if (weekend) {
            // The bonus as a percentage of the main item: 30 on top of 200 gives 15. That must lie
            // in the event's range, with one point to spare on either side, and agree with a
            // multiplier of 0.15.
            double const share = 100. * success->Bonus->Reward.Amount() / main;
            EXPECT_GE(share, least - 1);
            EXPECT_LE(share, most + 1);
            EXPECT_NEAR(share, success->Bonus->Multiplier * 100, 1) << "the dialog names it";
        }
    }
}

// Each producer is started now and asked once a day for 30 days, the first time on the day it
// starts. What it paid in all is compared with its TotalOutput, gift boxes by number and the rest
// by amount.
TEST_P(PromiseTest, AProducerPaysAllThatItShows) {
    for (auto const& producer : ItemProducerStore::All()) {
        Model::PlayerItemProducerStore::Write({producer, QzoSystemTime::Now()});
        GrantedRewards paid;
        for (int day = 0; day < 30; ++day) {
            if (auto const today = Model::PlayerItemProducerOutputGranter::Produce(*producer)) paid.Append(*today);
            game.Pass(24h);
            QzoSystemTime::SetServerTime(game.now);
        }
        for (auto const& promised : producer->TotalOutput())
            EXPECT_EQ(ItemStore::TypeOf(promised.ItemReference) == Model::Item::Types::GiftBox
                          ? std::ssize(paid.GiftBoxRewards.at(promised.ItemReference))
                          : paid.GrantedItems.GetTotalAmount(promised.ItemReference),
                      promised.Amount())
                << producer->Reference;
    }
}

// Bool gives false and true, so each TEST_P above runs as Others and as Member.
INSTANTIATE_TEST_SUITE_P(Everybody, PromiseTest, testing::Bool(),
                         [](auto const& member) { return member.param ? "Member" : "Others"; });

// "These boxes hold more of this", says the offer on the last day of an event, whatever else runs beside it.
TEST(EventRushTest, EveryBoxOfTheOfferHoldsPointsOfTheEventThatEnds) {
    EventCalendar const calendar(Packaged::Folder() / "server" / "calendar");
    std::map<std::string, Json> rows;
    for (int week = 0; week < 6; ++week) {
        // Asks around six days a week apart, from March 1 to April 5. An event that turns up in
        // several weeks is kept once, because rows is keyed by its reference.
        auto const around = calendar.RowsAround(DateTime::Utc(2027, 3, 1) + week * 7 * 24h);
        for (auto const& row : around.at("collection_event")) rows[row.Values["reference"].AsText()] = row.Values;
    }
    Json all = Json::Array();
    for (auto& [reference, row] : rows) {
        row.Remove("asset_bundle_info"); // the test downloads no art
        all.Add(row);
    }
    LoadedGame game(Json::Object().Set("collection_event", all).Write());
    game.Player().UnsafeGrant("xp", nullptr, LevelStore::XpRequired(20), true);

    auto events = EventService::GetAllEvents();
    // Sorted by their end, the events can be visited with a clock that only moves forward.
    std::ranges::sort(events, {}, [](auto const& event) { return event->EndTime(); });
    std::set<std::string> checked;
    for (auto const& event : events) {
        auto const collection = event->AsCollectionEvent();
        if (!collection || collection->Type() != Model::CollectionEvent::Types::BasicCollection) continue;
        // An event ending on the 10th is tried at the same hour of the 9th. One whose last day
        // began before the present time is passed over, as the clock is not turned back.
        if (event->EndTime() - 24h < game.now) continue;
        game.now = event->EndTime() - 24h;
        QzoSystemTime::SetServerTime(game.now);
        // The clock has jumped, so the events are set up again for the new time before one is
        // expected to be active.
        EventService::PerformSetupForEvents();
        EventService::CheckContentReadinessForEvents();
        SCOPED_TRACE(event->Reference());
        ASSERT_TRUE(event->IsActive());
        auto const success = PurchaseGrants::Fulfill({.PurchaseId = event->Reference(), .ProductId = "event_rush"},
                                                     {.Purchase = PurchaseStore::Get("event_rush")});
        ASSERT_TRUE(success);
        for (auto const& [reference, boxes] : success->GrantedRewards.GiftBoxRewards)
            for (auto const& box : boxes)
                EXPECT_GT(box.GetTotalAmount(collection->CollectionPointReference()), 0) << reference;
        checked.insert(collection->CollectionPointReference());
    }
    // Events can be passed over above, so this makes sure that six different kinds of points were
    // really tried.
    EXPECT_EQ(checked.size(), 6u);
}
