// The shop, the membership and the mini store, as a player taps through them.
#include "core/time/QzoSystemTime.h"
#include "shop/store/StorePurchaseData.h"
#include "tests/shop/ShopJourney.h"
#include "ui/dialogs/ConfirmationModalData.h"

using ShopScreenTest = ShopJourney;

TEST_F(ShopScreenTest, ABonusThatWasPromisedAtTheTapComesAlsoWhenTheWeekendEndsMeanwhile) {
    game.emplace(DriverOptions{.Player = "veteran"});
    // MoveClock takes a span, hence the difference to now. It becomes Sunday, 17:55 UTC, and the
    // restart lets the game begin at that time.
    game->MoveClock(DateTime::Utc(2027, 3, 7, 17, 55) - QzoSystemTime::Now());
    game->Restart();
    game->ReachLobby();
    OpenShop("hard_currency");
    game->Tap("tiles/gems_3");
    game->WaitFor("PurchaseConfirmationModal");
    game->Tap("buy");
    // The clock may move only once the payment is open: the tap on "buy" has to fall before the
    // weekend's end.
    game->WaitUntil([&] { return game->See().Find("pay") != nullptr; }, "the payment");
    // Now it is about 18:05, so the end lies between "buy" and "pay". The bonus dialog must come
    // all the same.
    game->MoveClock(10min);
    game->Wait(2);
    game->Tap("pay");
    game->WaitFor("PurchaseBonusModal");
}

TEST_F(ShopScreenTest, ADealForCoinsAsksForCoins) {
    Start();
    PlayerItemStore::SetQuantity("soft_currency", 0);
    // Enough gems, so that coins are all that can be lacking; the check below sees that none of
    // them were taken instead.
    PlayerItemStore::SetQuantity("hard_currency", 500);
    EventManager::Trigger(EventKeys::StorePurchaseRequest, {PurchaseStore::Get("deal_mirel_tavisk"), "store"});
    game->WaitFor("Not enough coins");
    EXPECT_EQ(Gems(), 500);
}

TEST_F(ShopScreenTest, GemsAreBoughtWithMoneyAndCoinsWithGems) {
    Start();
    OpenShop();
    Look("top");
    game->Tap("gems_2");
    Look("confirm");
    game->Tap("buy");
    Look("sheet");
    game->Tap("pay");
    AwaitNoDialog();
    EXPECT_EQ(Gems(), 560);

    OpenShop("soft_currency");
    Look("coins");
    // Read before the purchase, as the balance to expect after it.
    auto const promised = Coins() + PurchaseStore::Get("coins_2")->GetFinalOutput().front().Amount();
    game->Tap("coins_2");
    game->Tap("buy");
    AwaitNoDialog();
    // The top bar gets time to catch up, since below it is compared with the balance itself.
    game->Wait(2);
    EXPECT_EQ(Coins(), promised);
    EXPECT_EQ(TopBar::DisplayedAmount("soft_currency"), promised);
    // 560 gems less the 26 that coins_2 costs.
    EXPECT_EQ(TopBar::DisplayedAmount("hard_currency"), 534);
}

TEST_F(ShopScreenTest, WithoutTheMembershipAPurchaseRemovesAds) {
    Start({{"ab_test.vip", "0"}, {"ab_test.first_time_2x_hc", "0"}, {"ab_test.streamlined_shop", "1"}});
    game->Tap(Language::Translate("lobby.shop"));
    Look("streamlined");
    game->Tap("more");
    Look("ad-free");
    auto const& interstitials = QzoAdsService::Instance().InterstitialAd();
    PayFor("gems_1");
    // The smallest pack leaves the ads on; only gems_2 below turns them off.
    EXPECT_FALSE(interstitials.IsDisabled());
    game->Wait(5);
    PayFor("gems_2");
    EXPECT_TRUE(interstitials.IsDisabled());
    // 50 + 280. Other journeys get 100 and 560 from the same packs, twice as much, because
    // `ab_test.first_time_2x_hc` is off here.
    EXPECT_EQ(Gems(), 330);
    EXPECT_FALSE(game->See().Shows("No ads between"));
}

TEST_F(ShopScreenTest, MembersHaveTheirBenefitsForTheirTime) {
    Start();
    // Asks anew at each call, because the output depends on the membership: the usual amount
    // before, about one and a half times as much during, and the usual one again after.
    auto const coinsInPack = [] { return PurchaseStore::Get("coins_4")->GetFinalOutput().front().Amount(); };
    int const usual = coinsInPack();
    OpenShop();
    game->Tap("banners/next");
    game->Tap("ShopBanner");
    Look("membership");
    // No "pay" follows, as this is the free trial. The renewal further down does ask for it.
    game->Tap("buy");
    game->Tap("ok");
    EXPECT_TRUE(VIPBenefitsHelper::EligibleForRemoveAds());
    EXPECT_NEAR(coinsInPack(), usual * 1.5, 500);
    OpenShop("soft_currency");
    Look("member");

    game->MoveClock(72h + 1min);
    game->SetPaused(true); // what the game takes for a visit: whoever was away for days is sold nothing
    game->SetPaused(false);
    EXPECT_FALSE(VIPBenefitsHelper::EligibleForRemoveAds());
    EXPECT_EQ(coinsInPack(), usual);
    // The trial has been used, so it can't be redeemed again.
    EXPECT_FALSE(VIPHelper::RedeemVipProduct(*VIPHelper::GetSimpleVIPFreeTrialProduct()));

    Quizora::Instance().TransitionToScene(SceneNames::Lobby, TransitionScene::Loader);
    game->PlayOnUntil([](Sight const& sight) { return sight.Shows("VipUpsellModal"); }, "the offer to renew");
    game->Tap("buy");
    game->Tap("pay");
    game->Tap("ok");
    // The paid membership lasts thirty days: after 29 days and 23 hours it still holds, and with
    // the hour below it is over.
    game->MoveClock(30 * 24h - 1h);
    EXPECT_TRUE(VIPBenefitsHelper::EligibleForRemoveAds());
    game->MoveClock(1h);
    EXPECT_FALSE(VIPBenefitsHelper::EligibleForRemoveAds());
}

TEST_F(ShopScreenTest, TheMiniStoreEndsEveryRequestOnce) {
    Start();
    int completed = 0;
    LackCoins([&] { ++completed; });
    Look("out-of-coins");
    game->Tap("column/store");
    Look("mini-store");
    // Without gems the coins can't be bought, so a second dialog opens on top of the first
    // request, and its store sells gems.
    game->Tap("coins_1");
    game->Tap("buy");
    Look("out-of-gems");
    game->Tap("column/store");
    PayFor("gems_1");
    Look("mini-gems");
    // Buying gems doesn't answer the request for coins, which is still open.
    EXPECT_EQ(completed, 0);
    game->Back();
    // Back and this event both ask the store to close. Whichever ends the request, the other must
    // not complete it again.
    EventManager::Trigger(EventKeys::LeaveMiniStore);
    game->Wait(1);
    EXPECT_EQ(completed, 1);
    EXPECT_TRUE(game->See().IsLobbyAtRest());
}

TEST_F(ShopScreenTest, TheEndOfAPurchaseLeavesTheNextDialogOpen) {
    Start();
    EventManager::Trigger(EventKeys::GoToStore, {std::make_shared<MiniStoreData>("hard_currency"), {}, true});
    game->Tap("gems_1");
    game->Tap("buy");
    game->Wait(5);
    game->Tap("pay");
    EXPECT_FALSE(game->See().Find("close")) << "the reveal takes all taps, also above the mini store";
    // Closes the reveal. The next confirmation opens straight after it, when the first purchase
    // may still be winding up; if that closed whatever dialog is on top, the check below would
    // miss this one.
    game->Back();
    game->Tap("gems_2");
    game->Tap("buy");
    game->Wait(5);
    game->Tap("pay");
    EXPECT_TRUE(game->See().Shows("PurchaseConfirmationModal"));
    AwaitNoDialog();
    game->Wait(3);
    // 100 from gems_1 and 560 from gems_2.
    EXPECT_EQ(TopBar::DisplayedAmount("hard_currency"), 660);
}

TEST_F(ShopScreenTest, GemsThatArriveBehindAnotherDialogAreCounted) {
    Start();
    OpenShop();
    game->Tap("gems_1");
    game->Tap("buy");
    game->WaitFor("payment is simulated");
    // Comes while the payment is open, so the gems arrive with another dialog in the way. The top
    // bar must still end at the full 100.
    EventManager::Trigger(EventKeys::ShowConfirmationModal, {.Title = "News", .Description = "Meanwhile"});
    game->Wait(1);
    game->Tap("pay");
    game->Back();
    AwaitNoDialog();
    game->Wait(3);
    EXPECT_EQ(TopBar::DisplayedAmount("hard_currency"), 100);
}

TEST_F(ShopScreenTest, TheMiniStoreLeadsBackIntoTheMatch) {
    Start();
    BeginMatch();
    game->PlayOnUntil([&](Sight const&) { return game->CanAnswer(); }, "a question");
    // Asked for twice, but a single way back has to lead to the question, so the second request
    // must not stack another store on the first.
    for (int twice = 0; twice < 2; ++twice)
        EventManager::Trigger(EventKeys::GoToStore, {std::make_shared<MiniStoreData>("hard_currency")});
    Look("match");
    PayFor("gems_1");
    game->Tap("page/back");
    // Works only if the match took up again where the store interrupted it.
    game->Answer(true);
    EXPECT_GE(Gems(), 100);
}

TEST_F(ShopScreenTest, SavingsAreMeasuredAgainstTheSmallestPack) {
    Start();
    // gems_1 is the yardstick and so saves nothing; gems_2 gives 11 percent more for the money.
    for (auto const& [purchase, bonus] : {std::pair{"gems_1", 0}, {"gems_2", 11}, {"gems_6", 49}, {"piggy_bank", 0}})
        EXPECT_EQ(StoreItemHelper::CalculateSavingsForPurchase(*PurchaseStore::Get(purchase)).BonusPercent, bonus);
    // The number is a price in gems, and the pack nearest to it is wanted: 70 and 159 both lead to
    // coins_3.
    for (auto const& [gems, purchase] : {std::pair{5.f, "coins_1"}, {70.f, "coins_3"}, {159.f, "coins_3"}})
        EXPECT_EQ(StoreItemHelper::ClosestPurchase("soft_currency", gems, true)->Reference, purchase);
    // A float holds 1.125 exactly, so this is a true half: 12.5 percent becomes 12, not 13.
    EXPECT_EQ(SavingsDiscount(1.125f).BonusPercent, 12);
    EXPECT_EQ(SavingsDiscount(50, 0, 100, 0), SavingsDiscount());
}
