// Stamp cards and producers: each milestone and each day pays once.
#include "app/Quizora.h"
#include "backend/LocalServer.h"
#include "backend/refdata/LiveRefData.h"
#include "core/flow/EventManager.h"
#include "core/texts/Language.h"
#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "data/local/Database.h"
#include "data/local/PlayerDataHelper.h"
#include "player/User.h"
#include "rewards/PlayerItemStore.h"
#include "shop/producers/ItemProducerListing.h"
#include "shop/producers/PlayerItemProducerOutputGranter.h"
#include "shop/purchases/PurchaseGrants.h"
#include "shop/records/Purchase.h"
#include "shop/stamps/PlayerStampCardStore.h"
#include "shop/stamps/StampCardRewardFlow.h"
#include "shop/stamps/StampCardScheduler.h"
#include "shop/store/GoToStoreData.h"
#include "shop/vip/VIPHelper.h"
#include "tools/workshop/Driver.h"

#include <gtest/gtest.h>

namespace {

using namespace std::chrono_literals;
namespace Granter = Model::PlayerItemProducerOutputGranter;

// Plays the stamp card and the daily fountain through a driven game and compares the player's item
// counts before and after. Purchases come in by two roads: Pay goes through the shop's own
// buttons, while Stamp hands a finished grant straight to the card's flow. Both act on the one
// running game, whose clock the tests move. A card exists only once the player's level allows it,
// so GetCard comes before Card or Stamp. Tests reload the player's data or restart the game to see
// that the stored records, and not just those in memory, carry the result.
class LoyaltyTest : public testing::Test {
protected:
    static std::int64_t Count(std::string const& item) { return Quizora::User->ItemCount(item); }
    // Throws when no card is active, so a test whose card may have run out reads
    // PlayerStampCardStore::All instead.
    static Model::PlayerStampCard Card() { return Model::PlayerStampCardStore::FirstActive().value(); }
    // Empty once the fountain has ended or was never there. The gem_drip row itself has to exist,
    // as it is dereferenced unchecked.
    static auto Fountain() {
        return Model::PlayerItemProducerStore::GetPlayerItemProducer(*ItemProducerStore::Get("gem_drip"));
    }

    // The experience is granted first because scheduling gives no card to a player below the
    // needed level. The event then tells the running game about the new card.
    void GetCard() {
        Quizora::User->UnsafeGrant("xp", nullptr, LevelStore::XpRequired(8), true);
        Model::StampCardScheduler::Schedule();
        EventManager::Trigger(EventKeys::StampCardUpdated);
    }
    // Reports a purchase as successful without going through the store, so the pack's own goods
    // are not credited and a change in the counts comes from the card alone. The wait also keeps
    // `done` alive until the callback that refers to it has run.
    void Stamp(std::string const& purchase) {
        StorePurchaseData const request{PurchaseStore::Get(purchase)};
        PurchaseGrant grant{*request.Purchase, request, {}};
        StampCardRewardFlow::OnPurchaseSuccess(grant);
        bool done = false;
        StorePurchaseSuccessData{request.Purchase, {}, grant.AfterReveal}.ShowWhatFollows([&] { done = true; });
        game.WaitUntil([&] { return done; }, "the stamp");
    }
    void Pay(std::string const& tile) {
        EventManager::Trigger(EventKeys::GoToStore, {.LobbyStoreData = LobbyStoreData{"hard_currency"}});
        game.Tap(tile);
        game.Tap("buy");
        game.Tap("pay");
    }
    // Another day brings the lobby anew.
    void Pass(TimeSpan time) {
        game.MoveClock(time);
        game.Wait(3);
        game.ReachLobby();
    }
    void Look(std::string const& name) {
        game.Wait(1.3);
        game.Picture("build/journeys/shop-" + name + ".png");
    }

    Driver game{{.Player = "first-day"}};
};

}

TEST_F(LoyaltyTest, AFullCardPaysItsShareAndIsFollowedByTheNext) {
    Model::StampCardScheduler::Schedule();
    // The first-day player is still below the level for cards, so scheduling must leave the store
    // empty.
    EXPECT_TRUE(Model::PlayerStampCardStore::IsEmpty());
    GetCard();
    // Counted before the first stamp, because the card may hand out these helpers at stamps along
    // the way.
    auto const halvings = Count("powerup_fifty_fifty");
    Pay("gems_2");
    game.WaitFor(Language::Translate("stamp_card.stamped"));
    Look("stamping");
    game.WaitUntil([&] { return game.See().Dialogs.empty(); }, "the shop");
    Look("stamp-card");

    Stamp("coins_1");
    PlayerDataHelper::FullReload();
    // The stamp comes from the gems_2 bought above. The coins_1 purchase adds none, and the reload
    // shows that the count was stored.
    EXPECT_EQ(Card().Rewards.ProgressMade, 1u);
    // Stamps two, three and four; the gems_3 below is the fifth and fills the card.
    for (int stamp = 2; stamp < 5; ++stamp) Stamp("gems_1");
    auto const gems = Count("hard_currency");
    Stamp("gems_3");
    // The card pays a tenth of the gems in the packs that stamped it: 280 + 150 + 600 = 1030, so
    // 103. Had Stamp credited the last pack as well, the difference would be 703.
    EXPECT_EQ(Count("hard_currency") - gems, (280 + 3 * 50 + 600) / 10);
    EXPECT_EQ(Count("powerup_fifty_fifty") - halvings, 3);
    EXPECT_EQ(Card().GenerationIndex, 1u);
    EXPECT_EQ(Card().Rewards.ProgressMade, 0u);
}

TEST_F(LoyaltyTest, ACardsTimeRunsFromItsFirstStamp) {
    GetCard();
    // Far longer than a card lasts once it is running. The stamp after it still counts, so waiting
    // without a stamp uses up nothing.
    Pass(1000h);
    Stamp("gems_1");
    // One hour short of 720 hours, or 30 days, after the first stamp, so the second is still in
    // time.
    Pass(719h);
    Stamp("gems_1");
    EXPECT_EQ(Card().Rewards.ProgressMade, 2u);
    Pass(1h);
    Stamp("gems_1");
    // The 720 hours are now full and the third stamp must not reach the old card. It is read from
    // the whole list, since it no longer counts as active.
    EXPECT_EQ(Model::PlayerStampCardStore::All().front().Rewards.ProgressMade, 2u);
    Model::StampCardScheduler::Schedule();
    // The card that is active now has no stamp yet, so its time is not running.
    EXPECT_FALSE(Card().IsExpiring());
}

TEST_F(LoyaltyTest, AFountainPaysOncePerDayUntilItEnds) {
    auto const producer = ItemProducerStore::Get("gem_drip");
    // Taken before the purchase, so that the payment made on buying is part of the sum below.
    auto const gems = Count("hard_currency");
    Pay("gem_drip");
    game.WaitUntil([&] { return Fountain().has_value(); }, "the fountain");
    game.PlayOnUntil([](Sight const& sight) { return sight.IsLobbyAtRest(); }, "the shop");
    Look("fountain");
    game.Tap("gem_drip");
    game.WaitFor("More gems in");
    Look("fountain-waits");
    // One more, as when it was bought again before the old one was cleared away.
    PlayerItemStore::SetQuantity("gem_drip", 2);

    for (int day = 0; day < 8; ++day) {
        // Today's share is already paid, so a second call must pay nothing. The reload then makes
        // the next payment rely on the stored record.
        EXPECT_FALSE(Granter::Produce(*producer));
        PlayerDataHelper::FullReload();
        // One second past the refresh is enough for the next payment. When the fountain has ended
        // there is no refresh to ask about, and the clock just moves on a day.
        game.MoveClock(Fountain() ? Granter::TimeUntilNextRefresh(*Fountain()) + 1s : TimeSpan(24h));
        Granter::Produce(*producer);
    }
    // Eight payments of 60 make 480. A single day paid twice would already give 540.
    EXPECT_EQ(Count("hard_currency") - gems, 8 * 60);
    // The surplus copy must go together with the one that ended, or it would stay behind as a
    // fountain that is over.
    EXPECT_EQ(Count("gem_drip"), 0);
    game.WaitFor("Every day");
}

TEST_F(LoyaltyTest, AFountainThatEndedInTheFutureHasCountedItsLastDay) {
    Model::PlayerItemProducerStore::Write({ItemProducerStore::Get("gem_drip"), QzoSystemTime::Now()});
    game.MoveClock(24h * 7 - 1min);
    // With a minute of its seven days left this payment is the last one, and Fountain comes back
    // empty straight after it.
    EXPECT_TRUE(Granter::Produce(*ItemProducerStore::Get("gem_drip")));
    EXPECT_FALSE(Fountain());
    game.MoveClock(1min - 24h * 7);
    game.Restart();
    game.ReachLobby();
    ASSERT_TRUE(Fountain());
    // Back at the start the record is valid again and holds the one payment made ahead of time:
    // neither forgotten nor followed by another on reaching the lobby.
    EXPECT_EQ(Fountain()->TimesProduced, 1u);
}

TEST_F(LoyaltyTest, WhatIsPaidForWhileTheClockIsSlowLastsItsTime) {
    // The clock is 40 days slow while everything below is bought. Setting it right later jumps
    // further than a month's membership, a week's fountain or a card's 30 days would last if their
    // dates stayed as written.
    game.SetClockError(-40 * 24h, Driver::ServicesAre::OnTheDevice);
    game.Restart();
    game.ReachLobby();
    ASSERT_TRUE(VIPHelper::RedeemVipProduct(*VIPProductStore::Get("month")));
    Pay("gem_drip");
    game.WaitUntil([&] { return Fountain().has_value(); }, "the fountain");
    game.Restart();
    game.ReachLobby();
    EXPECT_TRUE(Fountain());
    GetCard();
    Stamp("gems_1");

    game.SetClockError({}, Driver::ServicesAre::OnTheDevice);
    game.Restart();
    game.ReachLobby();
    // A missing end time becomes the default date, which fails the comparison instead of throwing.
    EXPECT_GT(VIPHelper::GetVipEndTime().value_or(DateTime()), QzoSystemTime::Now() + std::chrono::days(29));
    ASSERT_TRUE(Fountain());
    EXPECT_GT(Fountain()->TimeRemainingUntilExpiration(), std::chrono::days(6));
    EXPECT_EQ(Card().Rewards.ProgressMade, 1u);
}

TEST_F(LoyaltyTest, TheCountdownEndsWhenTheFountainPays) {
    DateTime const tomorrow = DateTimeExtensions::StartOfNextDay(QzoSystemTime::Now());
    game.MoveClock(tomorrow + 5h - QzoSystemTime::Now());
    Model::PlayerItemProducer const early{ItemProducerStore::Get("gem_drip"), tomorrow, 1, QzoSystemTime::Now()};
    // The clock stands five hours into the day and the refresh is three hours off, so it falls
    // eight hours after the day's start and not at midnight.
    EXPECT_TRUE(TimeSpanExtensions::IsApproximately(Granter::TimeUntilNextRefresh(early), 3h));
    game.MoveClock(3h - 2s);
    EXPECT_FALSE(Granter::CanProduce(early));
    // From two seconds before the refresh to two seconds after it, so countdown and payment must
    // agree on the moment.
    game.MoveClock(4s);
    EXPECT_TRUE(Granter::CanProduce(early));

    // 7,000 coins for $1.99, where 50 coins cost a gem and 50 gems $0.99.
    auto const listed = ItemProducerListing::ForSection({.Currency = "soft_currency"});
    // 7,000 coins are worth 140 gems, and 140 gems at $0.99 for 50 cost about $2.77. Against $1.99
    // that is 1.39 times the price, a bonus of 39 percent.
    EXPECT_NEAR(listed.at(0).SavingsDiscount.BonusPercent, 39, 1);
}

TEST_F(LoyaltyTest, AnUnreadableDateCountsAsNoEntry) {
    GetCard();
    Quizora::User->UnsafeGrant("gem_drip", nullptr, 1, true);
    ASSERT_TRUE(Fountain());
    // Spoils the year in the stored dates of both models while leaving the JSON itself readable,
    // so only the dates fail.
    Com::Tarv::Sqlite::Database::NonQuery("UPDATE player_data SET json = replace(json, '2027-', 'soon') "
                                          "WHERE model IN ('player_item_producer', 'player_stamp_card')");
    // Announced before the reload, because that is when the spoiled rows are read.
    Complaints::Expect("A stored date can't be read");
    PlayerDataHelper::FullReload();
    EXPECT_FALSE(Fountain());
    // The unreadable card counts as absent, so a new one can be scheduled and takes the stamp
    // below.
    Model::StampCardScheduler::Schedule();
    Stamp("gems_1");
    EXPECT_EQ(Card().Rewards.ProgressMade, 1u);
}

TEST_F(LoyaltyTest, AnEmptyDepotTakesNothingAwayAndRenewsNothing) {
    GetCard();
    Quizora::User->UnsafeGrant("gem_drip", nullptr, 1, true);
    // This one purchase gives the card its stamp and uses up the first-purchase bonus of gems_1;
    // both are checked after each round.
    Pay("gems_1");
    game.WaitUntil([&] { return game.See().Dialogs.empty(); }, "the shop");
    auto& live = game.Services().Get<LiveRefData>();
    auto const comeBack = [&] {
        game.Restart();
        game.ReachLobby();
    };
    // Where other rows name those of the empty depot, the shipped depots take its place.
    Complaints::Expect("the shipped ones take their place");
    for (std::string const model : {"item_producer", "stamp_card_order", "stamp_card", "purchase"}) {
        SCOPED_TRACE(model);
        // Exchange puts in no rows and returns the former ones, which are kept to be put back
        // below.
        auto const rows = live.Exchange(model, {});
        comeBack();
        // Only these two depots may really stand empty. For stamp_card and purchase both counts
        // stay above zero.
        EXPECT_EQ(ItemProducerStore::Count() == 0, model == "item_producer");
        EXPECT_EQ(StampCardOrderStore::Count() == 0, model == "stamp_card_order");
        // Opens the shop while the depot is empty. Nothing is compared here; the game only has to
        // get through it.
        EventManager::Trigger(EventKeys::GoToStore, {.LobbyStoreData = LobbyStoreData{}});
        game.Wait(1);

        live.Exchange(model, rows);
        comeBack();
        EXPECT_TRUE(Fountain());
        EXPECT_EQ(Card().Rewards.ProgressMade, 1u);
        EXPECT_FALSE(PurchaseStore::Get("gems_1")->EligibleForFirstPurchaseBonus());
        // Never bought, so it shows that the bonus is not simply gone for every pack.
        EXPECT_TRUE(PurchaseStore::Get("gems_2")->EligibleForFirstPurchaseBonus());
    }
}
