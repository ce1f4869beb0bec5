// Gift boxes as the player meets them in the lobby.
#include "backend/LocalServer.h"
#include "backend/refdata/LiveRefData.h"
#include "core/flow/keys/RewardKeys.h"
#include "engine/assets/Template.h"
#include "events/giftboxes/BoxPayloads.h"
#include "events/giftboxes/GiftBoxGrants.h"
#include "events/giftboxes/GiftBoxGrind.h"
#include "events/giftboxes/free/MoneyPot.h"
#include "events/giftboxes/records/FreeGiftBox.h"
#include "events/giftboxes/screens/banners/GiftBoxGrindBanner.h"
#include "events/giftboxes/screens/dialogs/GiftBoxGrindInfoModal.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "rewards/RewardPayloads.h"
#include "tests/events/EventJourney.h"
#include "tools/workshop/Showcase.h"
#include "ui/dialogs/ConfirmationModalData.h"

#include <gmock/gmock.h>

using namespace std::chrono_literals;

namespace {

using BoxScreenTest = EventJourney;

TEST_F(BoxScreenTest, ABoxIsStartedRunsOutInItsPreviewAndOpensWithAnExtraCard) {
    Start();
    // A chance of 1 makes the extra card certain, so the steps below needn't depend on luck.
    game->Services().Get<LiveRefData>().Set("gift_box", "gold", "bonus_card_chance", 1);
    ComeBack(1min);
    GoTo("Home");
    // With all cells emptied first, the won box has room, and no other box can be started or
    // opened in its place.
    for (auto const& cell : GiftBoxCellStore::All()) cell->ForceEmptyCell();
    auto const cell = Win("gold");
    int const before = Opened();
    game->Tap(cell->Reference + "/button");
    Picture("preview-start");
    game->Tap("actions/start");
    Picture("preview-rush");
    ASSERT_TRUE(cell->HasStarted);
    game->Tap("ad/button");
    game->Tap("continue");
    // The ad's effect arrives some time after the tap, so the test waits until it is counted in
    // the cell before it moves the clock.
    game->WaitUntil([&] { return cell->NumAdsWatched == 1; }, "the ad's minutes");
    // The preview stays open while the time runs out, and its claim button has to appear without
    // the player leaving and coming back.
    game->MoveClock(3h + 30min);
    game->Tap("actions/claim");

    TapOnUntil("ways/buy");
    Picture("extra-card");
    auto const gems = Gems();
    game->Tap("ways/buy");
    // The card may cost at most 8 gems. The comparison is open upwards because the revealed card
    // can itself bring gems.
    EXPECT_GE(Gems(), gems - 8);
    Picture("extra-card-revealed");
    TapOnUntil("BoxSummary");
    game->Wait(1);
    Picture("summary");
    game->ReachLobby();
    game->Wait(3);
    EXPECT_TRUE(cell->IsEmpty());
    EXPECT_EQ(Opened(), before + 1);
    // The number in the top bar is kept apart from the player's real count, so at the end both
    // must agree again.
    EXPECT_EQ(TopBar::DisplayedAmount("hard_currency"), Gems());
}

TEST_F(BoxScreenTest, AnExtraCardOfFewGemsIsNotSoldForMore) {
    Start();
    game->Services().Get<LiveRefData>().Set("gift_box", "gold", "bonus_card_chance", 1);
    ComeBack(1min);
    int const price = GiftBoxStore::Get("gold")->BonusCardHardCurrencyCost;
    // The two sides of the limit: a card holding exactly as many gems as it costs isn't offered
    // for sale, one gem more and it is.
    for (int const gems : {price, price + 1}) {
        // The draw is written by hand, ordinary items first and the extra card after them, so that
        // the card holds exactly the gems under test.
        GetRewardsResult const drawn{Model::ItemsToGrant({{"soft_currency", 10}}),
                                     {Model::ItemsToGrant({{"hard_currency", gems}})}};
        EventManager::Trigger(
            EventKeys::ShowBoxOpenView,
            {.GrantedRewards = GiftBoxGrants::GrantDrawn(*Quizora::User, "gold", drawn, TransactionData("test"))});
        TapOnUntil("discard");
        EXPECT_EQ(static_cast<bool>(game->See().Find("ways/buy")), gems > price);
        game->Wait(1);
        game->Back();
        game->Wait(1);
        EXPECT_FALSE(game->See().Find("discard")) << "the back key declines, too";
        game->ReachLobby();
    }
}

TEST_F(BoxScreenTest, AnUpgradedBoxIsNotKeptTwiceByAKillDuringItsOpening) {
    Start();
    for (auto const& cell : GiftBoxCellStore::All()) cell->ForceEmptyCell();
    int const before = Opened();
    EventManager::Trigger(EventKeys::ShowGiftboxUpgradeModal,
                          std::make_shared<GiftboxUpgradeModalData>("bronze", Win("bronze"), "stage_01",
                                                                    CollectionEvents{Running()}, "bronze"));
    game->Wait(0.5);
    // This press of the back key must leave the modal open, since its buy button is tapped below.
    game->Back();
    game->Wait(1);
    Picture("upgrade");
    game->Tap("content/buy");
    game->WaitFor("anywhere");
    // The kill comes when the upgraded box is already opening but the player hasn't gone through
    // it. After the restart no bronze box may be left in a cell, and the opened boxes may have
    // grown by one only.
    game->Kill();
    game->ReachLobby();
    EXPECT_EQ(GiftBoxCellStore::GetCount("bronze"), 0);
    EXPECT_EQ(Opened(), before + 1);
}

TEST_F(BoxScreenTest, TheBackKeyGoesOnWithWhatIsRevealedAndDoesNotAskWhetherToLeave) {
    Start({{"ab_test.box_extra_card", "0"}});
    // The items are granted before the view is triggered, so the view merely shows what the player
    // already has. That is why the top bar can be compared with the real gems at the end.
    auto const openBox = [](Driver&) {
        TransactionData data("test");
        EventManager::Trigger(EventKeys::ShowBoxOpenView,
                              {.GrantedRewards = Quizora::User->UnsafeGrant("shop_bronze", &data, 1, false)});
    };
    auto const show = [](char const* screen) { return [=](Driver& driver) { Showcase::Show(driver, screen); }; };
    // Four different reveals go through the same loop, so each of them has to answer the back key
    // in the same way.
    std::pair<char const*, std::function<void(Driver&)>> const reveals[]{
        {"box", openBox}, {"piggy bank", show("piggy-burst")}, {"level", show("level-up")}, {"tug", show("tug-won")}};
    for (auto const& [name, begin] : reveals) {
        SCOPED_TRACE(name);
        begin(*game);
        game->Wait(0.5);
        // The lobby must really be covered at this point, or the loop below would end without a
        // single press and prove nothing.
        ASSERT_FALSE(game->See().Find("NavigationBarCell"));
        // Presses until the lobby is back, at most 60 times with half a second after each, so a
        // screen that ignores the key fails the test instead of hanging it. The question whether
        // to quit is looked for after every press, for a later one could bring it up as well.
        for (int presses = 0; !game->See().Find("NavigationBarCell"); ++presses) {
            ASSERT_LT(presses, 60);
            game->Back();
            game->Wait(0.5);
            ASSERT_FALSE(game->See().Shows("QuitOverlay"));
        }
        EXPECT_EQ(TopBar::DisplayedAmount("hard_currency"), Gems());
    }
}

TEST_F(BoxScreenTest, WhatComesAtOnceIsShownOneAfterTheOther) {
    Start({{"ab_test.box_extra_card", "0"}});
    std::vector<std::string> seen;
    auto const grant = [](char const* item) {
        TransactionData data("test");
        return Quizora::User->UnsafeGrant(item, &data, 1, false);
    };
    // Both are triggered without a pause, so the second is asked for while the first hasn't been
    // seen yet. The name is captured by value since the callbacks run long after the loop.
    for (char const* const name : {"first prize", "second prize"})
        EventManager::Trigger(EventKeys::ShowItemClaimModal, {.Title = name,
                                                              .GrantedRewards = grant("hard_currency"),
                                                              .OnComplete = [&, name] { seen.push_back(name); }});
    game->WaitFor("first prize");
    game->ReachLobby();
    EXPECT_THAT(seen, testing::ElementsAre("first prize", "second prize"));

    seen.clear();
    for (char const* const name : {"first box", "second box"})
        EventManager::Trigger(EventKeys::ShowBoxOpenView,
                              {.GrantedRewards = grant("shop_bronze"), .OnClose = [&, name] {
                                   // Closing a box opens yet another dialog. The second box must
                                   // still get its turn, and each must close just once and in
                                   // order.
                                   seen.push_back(name);
                                   EventManager::Trigger(EventKeys::ShowConfirmationModal, {.Title = name});
                               }});
    game->ReachLobby();
    EXPECT_THAT(seen, testing::ElementsAre("first box", "second box"));
    EXPECT_EQ(TopBar::DisplayedAmount("hard_currency"), Gems());
}

TEST_F(BoxScreenTest, TheBoxAtTheEndOfAStreakIsOfferedUntilThePlayerDeclinesTwice) {
    Start({{"ab_test.box_extra_card", "0"}});
    TransactionData data("test");
    GrantedRewards free = Quizora::User->UnsafeGrant("basic", &data, 1, false);
    free.GiftBoxStreakBonus = GiftBoxStreakBonusStore::All().at(0);
    int closed = 0;
    // Counts how often the view reports its end; by the end of the test this must be once,
    // although the offer was left and returned to.
    EventManager::Trigger(EventKeys::ShowBoxOpenView, {.GrantedRewards = free, .OnClose = [&] { ++closed; }});
    TapOnUntil("BoxPurchaseModal");
    Picture("streak-offer");
    // The first press asks whether the player really declines, and ok leads back to the offer.
    // Then one press asks again and another, in place of ok, declines for good.
    game->Back();
    game->Tap("ok");
    game->Wait(1);
    ASSERT_TRUE(game->See().Shows("BoxPurchaseModal"));
    game->Back();
    game->Wait(1);
    game->Back();
    game->WaitFor("NavigationBarCell");
    game->Wait(1);
    EXPECT_EQ(closed, 1);
}

TEST_F(BoxScreenTest, TheFreeBoxAndTheMedalBoxAreCollectedFromTheirBanners) {
    Start({{"ab_test.box_extra_card", "0"}});
    // An empty ready time makes the free box ready now, without waiting on the clock.
    Model::MoneyPot::SetReadyTime({});
    Model::GiftBoxGrind::BeginGrindIfNecessary();
    EventManager::Trigger(EventKeys::ShowGiftBoxGrindInfoModal);
    Picture("medals-info");
    game->Back();
    // This progress has to fill the meter in one go, for the collect button of the medals is
    // tapped below.
    Model::GiftBoxGrind::AddNewProgressIfPossible(1, *StageUnlockHelper::GetUserLastUnlockedStage(), nullptr, 99, 0,
                                                  false);
    // The state was changed behind the screen's back, so the test leaves Home and returns before
    // it looks at the banners.
    GoTo("Events");
    GoTo("Home");
    Picture("banners-ready");

    // The results show a full meter, but no button that would do nothing.
    auto& shownOnly = Instantiate<View::GiftBoxGrindBanner>(*Template::Get("giftboxes/GrindBanner"));
    shownOnly.Initialize(false, false);
    EXPECT_FALSE(shownOnly.Owner().Find("collect")->ActiveSelf());
    EXPECT_TRUE(shownOnly.Owner().Find("bar")->ActiveSelf());
    // This banner was made by hand beside that of the lobby and has to go before the collect
    // buttons are looked for.
    Destroy(shownOnly.Owner());

    int const before = Opened();
    for (char const* banner : {"freeBox/collect", "medals/collect"}) {
        game->Tap(banner);
        game->WaitFor("anywhere");
        game->ReachLobby();
        // Once its box is collected a banner may not keep its button, or the same box could be
        // taken again.
        EXPECT_FALSE(game->See().Find(banner));
    }
    Picture("banners-waiting");
    EXPECT_EQ(Opened(), before + 2);
}

}
