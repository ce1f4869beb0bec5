// Gift boxes as the player meets them in the lobby.
#include "backend/LocalServer.h"
#include "backend/refdata/LiveRefData.h"
#include "core/flow/keys/RewardKeys.h"
#include "events/giftboxes/BoxPayloads.h"
#include "events/giftboxes/GiftBoxGrind.h"
#include "events/giftboxes/free/MoneyPot.h"
#include "events/giftboxes/records/FreeGiftBox.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "tests/events/EventJourney.h"

using namespace std::chrono_literals;

namespace {

using BoxScreenTest = EventJourney;

TEST_F(BoxScreenTest, ABoxIsStartedRunsOutInItsPreviewAndOpensWithAnExtraCard) {
    Start();
    game->Services().Get<LiveRefData>().Set("gift_box", "gold", "bonus_card_chance", 1);
    ComeBack(1min);
    GoTo("Home");
    for (auto const& cell : GiftBoxCellStore::All()) cell->ForceEmptyCell();
    auto const cell = Win("gold");
    int const before = Opened();
    game->Tap(cell->Reference + "/button");
    Picture("preview-start");
    game->Tap("actions/start");
    Picture("preview-rush");
    ASSERT_TRUE(cell->HasStarted);
    game->MoveClock(4h);
    game->Tap("actions/claim");

    TapOnUntil("ways/buy");
    Picture("extra-card");
    auto const gems = Gems();
    game->Tap("ways/buy");
    EXPECT_GE(Gems(), gems - 8);
    Picture("extra-card-revealed");
    TapOnUntil("BoxSummary");
    game->Wait(1);
    Picture("summary");
    game->ReachLobby();
    game->Wait(3);
    EXPECT_TRUE(cell->IsEmpty());
    EXPECT_EQ(Opened(), before + 1);
    EXPECT_EQ(TopBar::DisplayedAmount("hard_currency"), Gems());
}

TEST_F(BoxScreenTest, AnUpgradedBoxIsNotKeptTwiceByAKillDuringItsOpening) {
    Start();
    for (auto const& cell : GiftBoxCellStore::All()) cell->ForceEmptyCell();
    int const before = Opened();
    EventManager::Trigger(EventKeys::ShowGiftboxUpgradeModal,
                          std::make_shared<GiftboxUpgradeModalData>("bronze", Win("bronze"), "stage_01",
                                                                    CollectionEvents{Running()}, "bronze"));
    game->Wait(0.5);
    game->Back();
    game->Wait(1);
    Picture("upgrade");
    game->Tap("content/buy");
    game->WaitFor("anywhere");
    game->Kill();
    game->ReachLobby();
    EXPECT_EQ(GiftBoxCellStore::GetCount("bronze"), 0);
    EXPECT_EQ(Opened(), before + 1);
}

TEST_F(BoxScreenTest, TheBoxAtTheEndOfAStreakIsOfferedUntilThePlayerDeclinesTwice) {
    Start({{"ab_test.box_extra_card", "0"}});
    TransactionData data("test");
    GrantedRewards free = Quizora::User->UnsafeGrant("basic", &data, 1, false);
    free.GiftBoxStreakBonus = GiftBoxStreakBonusStore::All().at(0);
    int closed = 0;
    EventManager::Trigger(EventKeys::ShowBoxOpenView, {.GrantedRewards = free, .OnClose = [&] { ++closed; }});
    TapOnUntil("BoxPurchaseModal");
    Picture("streak-offer");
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
    Model::MoneyPot::SetReadyTime({});
    Model::GiftBoxGrind::BeginGrindIfNecessary();
    EventManager::Trigger(EventKeys::ShowGiftBoxGrindInfoModal);
    Picture("medals-info");
    game->Back();
    Model::GiftBoxGrind::AddNewProgressIfPossible(1, *StageUnlockHelper::GetUserLastUnlockedStage(), nullptr, 99, 0,
                                                  false);
    GoTo("Events");
    GoTo("Home");
    Picture("banners-ready");
    int const before = Opened();
    for (char const* banner : {"freeBox/collect", "medals/collect"}) {
        game->Tap(banner);
        game->WaitFor("anywhere");
        game->ReachLobby();
        EXPECT_FALSE(game->See().Find(banner));
    }
    Picture("banners-waiting");
    EXPECT_EQ(Opened(), before + 2);
}

}
