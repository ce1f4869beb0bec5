// Limited-time offers: when they come up, what ends them, and that nothing is sold twice.
#include "shop/records/Offer.h"
#include "ShopJourney.h"
#include "core/flow/keys/AccountKeys.h"
#include "core/time/QzoSystemTime.h"
#include "data/local/PlayerDataHelper.h"
#include "data/local/SessionData.h"
#include "events/leagues/LeaguesHelper.h"
#include "lobby/rating/RatingPromptTrigger.h"
#include "match/results/ResultsData.h"
#include "services/purchases/billing/SimulatedStore.h"
#include "services/purchases/library/IapManager.h"
#include "shop/offers/LTOModalData.h"
#include "shop/offers/OfferManager.h"
#include "shop/offers/PlayerOfferStore.h"
#include "shop/purchases/PurchaseGrants.h"
#include "shop/purchases/QzoIapService.h"
#include "shop/records/Purchase.h"
#include "tools/workshop/FirstWeek.h"

namespace {

using Trigger = Model::OfferGroup::Trigger;
using Com::Tarv::Iap::SimulatedStore;

// Drives limited-time offers through the running game and its simulated store. Start clears the
// offers that came up on the way in, so each test that uses it chooses its own. Begin then starts
// an offer directly, without asking whether its group is due, and Show opens the page with the
// offers running at that moment. Running lists them in the manager's order, which the comparisons
// rely on. Purchases go through the page, the currency grant or the store, and the tests look at
// what was paid and which offers are left.
class OfferTest : public ShopJourney {
protected:
    void Start() {
        ShopJourney::Start();
        Quizora::User->UnsafeGrant("xp", nullptr, 1, true); // so that the level outlives the next start
        // Has to follow the start, since reaching the lobby may itself bring up an offer.
        PlayerOfferStore::Reset();
    }
    static std::vector<std::string> Running() {
        std::vector<std::string> offers;
        for (auto const& running : OfferManager::CurrentlyActiveOffers()) offers.push_back(running.OfferReference);
        return offers;
    }
    // The returned record is the caller's to keep, which one test uses to act on an offer after
    // its end. The offer must exist, as it is dereferenced unchecked.
    static Model::PlayerOffer Begin(std::string const& offer) {
        return OfferManager::ProvideRegularOffer(*OfferStore::Get(offer), Trigger::EnterLobby);
    }
    // The list is fixed when the event is sent, so an offer has to begin before this call to be on
    // the page.
    void Show(Callback onClose = {}) {
        EventManager::Trigger(EventKeys::ShowLTOModal,
                              {OfferManager::CurrentlyActiveOffers(), "test", "", false, onClose});
        game->Wait(1);
    }
    bool Offered() { return game->See().Shows("LTOModal"); }
};

using Offers = std::vector<std::string>;

}

TEST_F(OfferTest, TheStarterPackWaitsInTheLobbyIsBoughtOnceAndBringsABetterOne) {
    Start();
    ReenterLobby();
    EXPECT_EQ(Running(), Offers{"starter_pack"});
    // The offer is running but must not open by itself; it waits in its place in the lobby.
    EXPECT_FALSE(Offered()) << "before the player has played";

    game->Tap("offer/place/button");
    game->WaitFor(Language::Translate("offer.starter_pack.info"));
    game->Tap("stage/buy");
    game->Tap("pay");
    game->PlayOnUntil([](Sight const& sight) { return sight.IsLobbyAtRest(); }, "the end of the purchase");
    EXPECT_GE(Gems(), 150); // and what the box holds
    EXPECT_EQ(Running(), Offers{});
    EXPECT_FALSE(game->See().Shows(Language::Translate("lobby.offer")));

    // The better offer comes with the next start, not directly after the purchase.
    game->Restart();
    game->ReachLobby();
    EXPECT_EQ(Running(), Offers{"encore"});
    OpenShop();
    game->WaitFor(Language::Translate("offer.encore.info"));
}

TEST_F(OfferTest, ItEndsHoweverItIsPaidAndWhenever) {
    Start();
    PlayerItemStore::SetQuantity("hard_currency", 100);
    StorePurchaseData const help{PurchaseStore::Get("lifelines_fifty_fifty")};
    Begin("lifelines_fifty_fifty");
    EXPECT_EQ(help.NameForLogging(), "lifelines_fifty_fifty");
    // Paid in gems, without the page or the store, and the offer must end all the same.
    ASSERT_TRUE(PurchaseGrants::BuyWithCurrency(help));
    EXPECT_EQ(Running(), Offers{});

    Begin("second_wind");
    auto const coins = Coins();
    game->WaitUntil([] { return QzoIapService::Instance().IAPManagerInitialized(); }, "the store");
    // Set before the request, so that the store leaves the payment open and the goods are not yet
    // granted.
    RunState<SimulatedStore::Script>().Answer = SimulatedStore::Outcome::Deferred;
    EventManager::Trigger(EventKeys::StorePurchaseRequest, {PurchaseStore::Get("second_wind_lives"), "lto"});
    game->WaitFor("needs approval");
    // Cuts the game off while the payment is open, so that nothing held in memory can finish the
    // purchase later.
    game->Kill();
    game->ReachLobby();
    // An unapproved payment leaves the offer running. The starter pack has joined it on reaching
    // the lobby.
    EXPECT_EQ(Running(), (Offers{"starter_pack", "second_wind"}));
    // The new run has to set up its store connection again before the approval can arrive.
    game->WaitUntil([] { return QzoIapService::Instance().IAPManagerInitialized(); }, "the store");
    static_cast<SimulatedStore&>(*Com::Tarv::Iap::IapManager::Instance().StoreController()).ApproveDeferredPayments();
    game->Wait(1);
    // The goods arrive although the page and the run that asked for them are gone.
    EXPECT_GT(Coins(), coins);
    EXPECT_EQ(Running(), Offers{"starter_pack"});
    // Checks that the end of the offer was stored and not only noted in memory.
    PlayerDataHelper::FullReload();
    EXPECT_EQ(Running(), Offers{"starter_pack"});
}

TEST_F(OfferTest, AnOpenPageSellsNothingThatIsOverAndAnswersItsCallerOnce) {
    Start();
    PlayerItemStore::SetQuantity("hard_currency", 100);
    int answers = 0;
    Begin("lifelines_fifty_fifty");
    Show([&] { ++answers; });
    // Takes the offer past its end while its page stays open.
    game->MoveClock(13h);
    game->Tap("stage/buy");
    AwaitNoDialog();
    // No gem is spent, and closing the page still gives the caller its one answer.
    EXPECT_EQ(std::pair(Gems(), answers), std::pair(std::int64_t{100}, 1));

    // Asked for again while it is open, it owes both an answer.
    Begin("lifelines_crowd");
    Show([&] { ++answers; });
    Show([&] { ++answers; });
    game->Tap("stage/buy");
    game->PlayOnUntil([](Sight const& sight) { return sight.IsLobbyAtRest(); }, "the end of the purchase");
    // 100 gems less the price of 25 leave 75. The two calls add two answers to the earlier one.
    EXPECT_EQ(std::pair(Gems(), answers), std::pair(std::int64_t{75}, 3));
}

TEST_F(OfferTest, OnATabletTheNextPageComesToTheMiddleBeforeItSells) {
    Start();
    game->Resize("tablet");
    Begin("starter_pack");
    Begin("encore");
    Show();
    // Remembered before the purchase, as the sold offer then drops out of the list.
    auto const first = Running().at(0);
    // The tablet is wide enough to show part of the next page at the right edge. A tap on its
    // button must only bring it to the middle, so no payment step may follow.
    game->TapAt({0.97f, 0.775f});
    game->Wait(1);
    EXPECT_FALSE(game->See().Find("pay"));
    game->TapAt({0.5f, 0.775f});
    game->Tap("pay");
    game->PlayOnUntil([](Sight const& sight) { return sight.IsLobbyAtRest(); }, "the end of the purchase");
    // The second offer was sold and the first is untouched.
    EXPECT_EQ(Running(), Offers{first});
}

TEST_F(OfferTest, ARecordThatSomebodyKeptRevivesNothing) {
    Start();
    auto const kept = Begin("lifelines_crowd");
    OfferManager::EndOffer(kept);
    // The kept record still describes a running offer. Marking it as seen may change only that
    // mark in the store; writing the whole record back would start the offer again.
    kept.MarkAsSeen();
    EXPECT_EQ(Running(), Offers{});
    // The store is asked by group, so the key is lifelines and not the offer's own name.
    EXPECT_TRUE(PlayerOfferStore::Get("lifelines")->HasBeenSeen);

    // The pause between two counts from the end, and the number of times from the start.
    auto const triggered = [](std::string const& group, Trigger trigger) {
        auto const groups = OfferManager::GetTriggeredGroups({trigger});
        return std::ranges::any_of(groups, [&](auto const& row) { return row->Reference == group; });
    };
    EXPECT_FALSE(triggered("lifelines", Trigger::EnterResults));
    // The same question is answered differently 48 hours after the end, so the pause is over by
    // then.
    game->MoveClock(48h);
    EXPECT_TRUE(triggered("lifelines", Trigger::EnterResults));
    // Each beginning counts, even with no end in between. Three use up the group's limit, so the
    // 30 days that follow do not bring it back.
    for (int times = 0; times < 3; ++times) Begin("starter_pack");
    game->MoveClock(24h * 30);
    EXPECT_FALSE(triggered("starter", Trigger::EnterLobby));
}

TEST_F(OfferTest, AClockThatRanAheadBringsBackNothing) {
    Start();
    game->MoveClock(24h * 100);
    // One offer is ended and one left running while the clock is 100 days ahead, so both kinds of
    // record carry dates from the future.
    OfferManager::EndOffer(Begin("starter_pack"));
    Begin("lifelines_crowd");
    game->MoveClock(-24h * 100);
    game->Restart();
    game->ReachLobby();
    EXPECT_FALSE(PlayerOfferStore::Get("lifelines")->Active());
    // Measured against the corrected clock, an end date from the future would leave about 100
    // days. No more than 48 hours may remain.
    EXPECT_LE(PlayerOfferStore::Get("starter")->TimeRemaining(), 48h);
}

TEST_F(OfferTest, APassKeepsTheLastGroupThatReachesTheBar) {
    Start();
    // Having no coins is what makes the second_wind offer apply at all.
    PlayerItemStore::SetQuantity("soft_currency", 0);
    auto const picked = [](std::vector<std::string> const& groups, int slots) {
        OfferManager::Groups rows;
        for (auto const& group : groups) rows.push_back(OfferGroupStore::Get(group));
        Offers offers;
        for (auto const& offer : OfferManager::GetTopOffersInGroups(rows, slots)) offers.push_back(offer->Reference);
        return offers;
    };
    EXPECT_EQ(picked({"starter", "second_wind"}, 1), Offers{"second_wind"}); // it overrides
    // With one slot the later group displaces the earlier, so turning the order round turns the
    // result round.
    EXPECT_EQ(picked({"second_wind", "starter"}, 1), Offers{"starter_pack"});
    // With room for both nothing is displaced, though starter is passed last and comes out first.
    EXPECT_EQ(picked({"second_wind", "starter"}, 2), (Offers{"starter_pack", "second_wind"}));
    EXPECT_EQ(picked({"starter"}, 0), Offers{});
    PlayerItemStore::SetQuantity("soft_currency", 100000);
    // The slot stays empty, as the only group given has nothing for a player with plenty of coins.
    EXPECT_EQ(picked({"second_wind"}, 1), Offers{}); // nobody is in need
}

TEST_F(OfferTest, ADefeatWithoutCoinsIsAnsweredAndNothingElseOpens) {
    game.emplace(DriverOptions{.Player = "third-day"});
    PlayerOfferStore::Reset();
    // Marks the automatic offer of this run as already used. The offer after a defeat must open in
    // spite of it.
    SessionData::LTOModalShownAutomatically = true; // by an offer that can wait for the next run
    FirstWeek::StartMatch(*game);
    // The purse must be empty when the wrong answer ends the match, since that is when the offer
    // is chosen.
    PlayerItemStore::SetQuantity("soft_currency", 0);
    game->Answer(false);
    game->PlayOnUntil([](Sight const& sight) { return sight.Shows("LTOModal"); }, "the offer");
    EXPECT_EQ(Running(), Offers{"second_wind"});
    game->WaitFor(Language::Translate("offer.second_wind"));
    EXPECT_FALSE(game->See().Shows(Language::Translate("offer.starter_pack")));
    game->ReachLobby();
    // A prompt for a rating qualifies right after the offer was shown and must not open on top of
    // it; the wait below gives it time to appear.
    EventManager::Trigger(EventKeys::RatingPromptQualified,
                          std::make_shared<Utilities::RatingPrompt::RatingPromptTrigger>());
    game->Wait(2);
    EXPECT_TRUE(game->See().IsLobbyAtRest());
}

TEST_F(OfferTest, ALeaguesOfferNamesTheLeagueAtStake) {
    Start();
    auto const offer = OfferStore::Get("league_climb");
    auto const& tiers = LeaguesHelper::GetActiveLeague()->Tiers;
    // From the lowest tier the offer speaks of the one above it, so the league needs at least two
    // tiers.
    LeaguesHelper::SetMostRecentTier(tiers.front());
    EXPECT_EQ(offer->Description(), "Your next league: " + tiers[1].Name() + ". Here’s a head start.");
    EXPECT_EQ(offer->Name(), Language::Translate("lto_league_stay_name"));
    // Above the last tier there is none to name, so the text turns to keeping the present one.
    LeaguesHelper::SetMostRecentTier(tiers.back());
    EXPECT_EQ(offer->Description(), "Your league: " + tiers.back().Name() + ". Here’s some help to stay there.");
    EXPECT_EQ(offer->Name(), Language::Translate("lto_league_promote_name"));
}

TEST_F(OfferTest, SavingsAreMeasuredOnWhatTheShopAsks) {
    Start();
    // Without a choice the first one is meant; a choice that the offer lacks throws.
    auto const saved = [](std::string const& offer, int choice = 0) {
        return OfferStore::Get(offer)->Choices.at(static_cast<std::size_t>(choice)).Savings().SavedPercent;
    };
    // 25 / 45 leaves 56 percent to pay, so 44 percent is saved.
    EXPECT_EQ(saved("lifelines_fifty_fifty"), 44); // 45 gems' worth for 25
    EXPECT_LT(saved("second_wind", 0), saved("second_wind", 1));
    EXPECT_LT(saved("second_wind", 1), saved("second_wind", 2));
    EXPECT_GT(saved("encore"), saved("starter_pack"));
    // The former prices on the doors promise no more than that.
    for (auto const& offer : OfferStore::All())
        for (auto const& choice : offer->Choices)
            if (auto const former = choice.OldPurchase())
                EXPECT_LE(former->GetInputQuantity(),
                          choice.Savings().ValueRatio * static_cast<float>(choice.Purchase()->GetInputQuantity()) + 1)
                    << choice.PurchaseReference;
}
