// The shop, the membership, ads and the mailbox, as a player taps through them.
#include "app/Quizora.h"
#include "core/flow/EventManager.h"
#include "core/texts/Language.h"
#include "player/User.h"
#include "rewards/PlayerItemStore.h"
#include "rewards/mailbox/MailboxMessageStore.h"
#include "rewards/screens/topbar/TopBar.h"
#include "shop/ads/AdTracker.h"
#include "shop/ads/InterstitialAdOnRewardedAdDeclines.h"
#include "shop/ads/QzoAdsService.h"
#include "shop/ads/RewardedAdPromptModalData.h"
#include "shop/store/GoToStoreData.h"
#include "shop/store/OutOfCurrencyModalData.h"
#include "shop/store/StoreItemHelper.h"
#include "shop/vip/VIPBenefitsHelper.h"
#include "shop/vip/VIPHelper.h"
#include "tools/workshop/Driver.h"

#include <gtest/gtest.h>

namespace {

using namespace std::chrono_literals;

class ShopScreenTest : public testing::Test {
protected:
    void Start(std::map<std::string, std::string> settings = {}) {
        char const* const language = std::getenv("QUIZORA_TEST_LANGUAGE");
        game.emplace(
            DriverOptions{.Language = language ? language : "en", .Player = "first-day", .Settings = settings});
        PlayerItemStore::SetQuantity("xp", LevelStore::XpRequired(6));
        Quizora::User->UpdateCurrentLevel(Quizora::User->TotalXp());
        PlayerItemStore::SetQuantity("hard_currency", 0);
        ReenterLobby();
    }
    void ReenterLobby() {
        Quizora::Instance().TransitionToScene(SceneNames::Lobby, TransitionScene::Loader);
        game->WaitUntil([] { return !Quizora::Instance().SceneLoadInProgress(); }, "the lobby");
        game->ReachLobby();
    }
    void Look(std::string const& name) {
        game->Wait(1);
        game->Picture("build/journeys/shop-" + name + ".png");
    }
    static std::int64_t Gems() { return Quizora::User->ItemCount("hard_currency"); }
    static std::int64_t Coins() { return Quizora::User->ItemCount("soft_currency"); }
    static void OpenShop(std::string section = {}) {
        EventManager::Trigger(EventKeys::GoToStore, {.LobbyStoreData = LobbyStoreData{std::move(section)}});
    }
    void AwaitNoDialog() {
        game->WaitUntil([&] { return game->See().Dialogs.empty(); }, "the dialogs' end");
    }
    void PayFor(std::string const& tile) {
        game->Tap(tile);
        game->Tap("buy");
        game->Tap("pay");
        AwaitNoDialog();
    }
    void WatchAd() {
        game->Tap("ad/button");
        game->Tap("continue");
    }
    static void LackCoins(Callback onComplete = {}) {
        EventManager::Trigger(EventKeys::ShowOutOfCurrencyModal,
                              OutOfCurrencyModalData::GetDataForCurrencyCost(
                                  "soft_currency", OutOfCurrencyContext::StageCost, {}, {}, {}, {}, false, onComplete));
    }

    std::optional<Driver> game;
};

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
    auto const promised = Coins() + PurchaseStore::Get("coins_2")->GetFinalOutput().front().Amount();
    game->Tap("coins_2");
    game->Tap("buy");
    AwaitNoDialog();
    game->Wait(2);
    EXPECT_EQ(Coins(), promised);
    EXPECT_EQ(TopBar::DisplayedAmount("soft_currency"), promised);
    EXPECT_EQ(TopBar::DisplayedAmount("hard_currency"), 532);
}

TEST_F(ShopScreenTest, WithoutTheMembershipAPurchaseRemovesAds) {
    Start({{"ab_test.vip", "0"}, {"ab_test.first_time_2x_hc", "0"}, {"ab_test.streamlined_shop", "1"}});
    game->Tap(Language::Translate("lobby.shop"));
    Look("streamlined");
    game->Tap("more");
    Look("ad-free");
    auto const& interstitials = QzoAdsService::Instance().InterstitialAd();
    PayFor("gems_1");
    EXPECT_FALSE(interstitials.IsDisabled());
    game->Wait(5);
    PayFor("gems_2");
    EXPECT_TRUE(interstitials.IsDisabled());
    EXPECT_EQ(Gems(), 330);
    EXPECT_FALSE(game->See().Shows("No ads between"));
}

TEST_F(ShopScreenTest, MembersHaveTheirBenefitsForTheirTime) {
    Start();
    auto const coinsInPack = [] { return PurchaseStore::Get("coins_4")->GetFinalOutput().front().Amount(); };
    int const usual = coinsInPack();
    OpenShop();
    game->Tap("ShopBanner");
    Look("membership");
    game->Tap("buy");
    game->Tap("ok");
    EXPECT_TRUE(VIPBenefitsHelper::EligibleForRemoveAds());
    EXPECT_NEAR(coinsInPack(), usual * 1.5, 500);
    OpenShop("soft_currency");
    Look("member");

    game->MoveClock(72h + 1min);
    EXPECT_FALSE(VIPBenefitsHelper::EligibleForRemoveAds());
    EXPECT_EQ(coinsInPack(), usual);
    EXPECT_FALSE(VIPHelper::RedeemVipProduct(*VIPHelper::GetSimpleVIPFreeTrialProduct()));

    Quizora::Instance().TransitionToScene(SceneNames::Lobby, TransitionScene::Loader);
    game->PlayOnUntil([](Sight const& sight) { return sight.Shows("VipUpsellModal"); }, "the offer to renew");
    game->Tap("buy");
    game->Tap("pay");
    game->Tap("ok");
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
    game->Tap("store");
    Look("mini-store");
    game->Tap("coins_1");
    game->Tap("buy");
    Look("out-of-gems");
    game->Tap("store");
    PayFor("gems_1");
    Look("mini-gems");
    EXPECT_EQ(completed, 0);
    game->Back();
    EventManager::Trigger(EventKeys::LeaveMiniStore);
    game->Wait(1);
    EXPECT_EQ(completed, 1);
    EXPECT_TRUE(game->See().IsLobbyAtRest());
}

TEST_F(ShopScreenTest, TheMiniStoreLeadsBackIntoTheMatch) {
    Start();
    game->Tap("play");
    game->PlayOnUntil([&](Sight const&) { return game->CanAnswer(); }, "a question");
    for (int twice = 0; twice < 2; ++twice)
        EventManager::Trigger(EventKeys::GoToStore, {std::make_shared<MiniStoreData>("hard_currency")});
    Look("match");
    PayFor("gems_1");
    game->Tap("page/back");
    game->Answer(true);
    EXPECT_GE(Gems(), 100);
}

TEST_F(ShopScreenTest, AnAdPaysOnlyWhenFinishedAndWithinItsCap) {
    Start();
    auto const placement = AdPlacementStore::Get("lobby");
    auto const before = Coins();
    LackCoins();
    game->Tap("ad/button");
    Look("ad");
    game->Back();
    game->Tap("ok");
    EXPECT_EQ(Coins(), before);
    EXPECT_EQ(Model::AdTracker::AdsWatchedDay(*placement), 0);

    for (int watched = 1; watched <= placement->MaxAdsPerPeriod; ++watched) {
        game->Wait(5);
        WatchAd();
        game->Tap("claim");
        AwaitNoDialog();
        EXPECT_EQ(Coins(),
                  before + watched * Services::AdService::AdFacades::RewardedAdFacade::AdSoftCurrency().Amount());
        LackCoins();
    }
    game->Tap("ad/button");
    game->WaitFor(Language::Translate("rewarded_ad.tooltip.limit_reached"));
    game->MoveClock(61min);
    EXPECT_TRUE(placement->IsEligible());
}

TEST_F(ShopScreenTest, ThePromptCanBeClaimedAgainAndCountsDeclines) {
    Start();
    std::string heard;
    RewardedAdPromptModalData const offer{.OnAdView = [&](auto const&) { heard += "paid "; },
                                          .OnClose = [&] { heard += "closed "; },
                                          .ItemToRewardReference = "hard_currency",
                                          .ItemToRewardQuantity = 2,
                                          .Title = Language::Translate("rewarded_interstitial_ad.watch_title"),
                                          .AdPlacementReference = "level_up"};
    for (bool const byBackKey : {false, true}) {
        EventManager::Trigger(EventKeys::ShowRewardedAdPromptModal, offer);
        Look("prompt");
        game->Wait(4);
        WatchAd();
        game->Wait(1);
        byBackKey ? game->Back() : game->Tap("claim");
        AwaitNoDialog();
        game->Wait(1);
    }
    EventManager::Trigger(EventKeys::ShowRewardedAdPromptModal, offer);
    game->Tap("close");
    game->Wait(1);
    EXPECT_EQ(heard, "paid closed paid closed closed ");
    EXPECT_EQ(InterstitialAdOnRewardedAdDeclines::NumberOfRewardedAdDeclines(), 1);
}

TEST_F(ShopScreenTest, TheTheatrePaysForWatchedAdsAndRenews) {
    Start();
    Look("home");
    game->Tap("theatre/button");
    Look("theatre");
    for (int ads = 0; !game->See().Find("claim"); ++ads) {
        ASSERT_LT(ads, 10);
        WatchAd();
        game->Wait(5);
    }
    Look("theatre-claim");
    game->Tap("claim");
    game->PlayOnUntil([](Sight const& sight) { return sight.Find("shop") && !sight.Find("claim"); }, "the list");
    game->MoveClock(25h);
    game->Wait(3);
    EXPECT_TRUE(game->See().Find("ad/button"));
}

TEST_F(ShopScreenTest, TheMailboxPaysEachMessageOnce) {
    Start();
    MailboxMessageStore::AddNewMessage(Model::MailboxMessage::NewAdminGrantItem("hard_currency", 25, ""));
    game->Tap("mailbox/button");
    EXPECT_EQ(MailboxMessageStore::UnseenCount(), 0);
    game->Tap("GiftEntry/letter/open");
    game->Tap("sheet/content/claim");
    AwaitNoDialog();
    EXPECT_EQ(Gems(), 25);
    EXPECT_FALSE(game->See().Find("GiftEntry/letter/open"));

    MailboxMessageStore::AddNewMessage(Model::MailboxMessage::NewAdminGrantItem("xp", 5, ""));
    MailboxMessageStore::AddNewMessage(Model::MailboxMessage::NewFacebookInviteReward("Anna", ""));
    MailboxMessageStore::AddNewMessage(Model::MailboxMessage::NewFacebookSignInReward());
    Look("mailbox");
    game->Tap("GiftEntry/letter/open");
    game->PlayOnUntil([](Sight const&) { return Quizora::Instance().SceneLoadInProgress(); }, "the reload");
    game->Restart();
    game->ReachLobby();
    EXPECT_EQ(Gems(), 25);
    EXPECT_EQ(MailboxMessageStore::AllValid().size(), 2u);
}

TEST_F(ShopScreenTest, SavingsAreMeasuredAgainstTheSmallestPack) {
    Start();
    for (auto const& [purchase, bonus] : {std::pair{"gems_1", 0}, {"gems_2", 11}, {"gems_6", 49}, {"piggy_bank", 0}})
        EXPECT_EQ(StoreItemHelper::CalculateSavingsForPurchase(*PurchaseStore::Get(purchase)).BonusPercent, bonus);
    for (auto const& [gems, purchase] : {std::pair{5.f, "coins_1"}, {70.f, "coins_3"}, {159.f, "coins_3"}})
        EXPECT_EQ(StoreItemHelper::ClosestPurchase("soft_currency", gems, true)->Reference, purchase);
    EXPECT_EQ(SavingsDiscount(1.125f).BonusPercent, 12);
    EXPECT_EQ(SavingsDiscount(50, 0, 100, 0), SavingsDiscount());
}
