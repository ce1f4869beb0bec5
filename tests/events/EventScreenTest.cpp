// Gift boxes and live events as the player meets them in the lobby.
#include "app/Quizora.h"
#include "backend/LocalServer.h"
#include "backend/refdata/LiveRefData.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/LobbyKeys.h"
#include "core/flow/keys/RewardKeys.h"
#include "events/EventService.h"
#include "events/giftboxes/BoxPayloads.h"
#include "events/giftboxes/GiftBoxCellStore.h"
#include "events/giftboxes/GiftBoxForcedDrawTracker.h"
#include "events/giftboxes/records/FreeGiftBox.h"
#include "player/User.h"
#include "rewards/PlayerItemStore.h"
#include "rewards/screens/topbar/TopBar.h"
#include "tools/workshop/Driver.h"

#include <gtest/gtest.h>

using namespace std::chrono_literals;

namespace {

// The workshop's first of March lies in Treasure Week, whose path does not repeat; Star Voyage follows, and does.
class EventScreenTest : public testing::Test {
protected:
    void Start(std::map<std::string, std::string> settings = {}) {
        game.emplace(DriverOptions{.Language = Language(), .Player = "veteran", .Settings = std::move(settings)});
        GoTo("Home");
    }
    static std::string Language() {
        return std::getenv("QUIZORA_JOURNEY_LANGUAGE") ? std::getenv("QUIZORA_JOURNEY_LANGUAGE") : "en";
    }
    void GoTo(char const* panel) {
        EventManager::Trigger(EventKeys::GoToPanel, panel);
        game->Wait(0.5);
    }
    void Picture(std::string const& name) {
        game->Wait(1);
        game->Picture("build/journeys/events/" + name + ".png");
    }
    void ComeBack(TimeSpan later) {
        game->MoveClock(later);
        game->Restart();
        game->ReachLobby();
    }
    // Taps through reveals until that shows.
    void TapOnUntil(std::string const& what) {
        game->WaitUntil(
            [&] {
                Sight const sight = game->See();
                if (sight.Shows(what) || ListExtensions::Contains(sight.Components, std::string_view(what)))
                    return true;
                for (char const* button : {"anywhere", "skip", "discard", "content/continue"})
                    if (sight.Find(button)) return game->Tap(button), false;
                return false;
            },
            what, 180);
    }
    static GiftBoxCellStore::Cell Win(char const* box) {
        GiftBoxCellStore::UpdateGrantedGiftboxStatusAndAssignBoxToCell(box, "stage_01", box, nullptr);
        return ListExtensions::Find(GiftBoxCellStore::All(), [](auto const& cell) { return cell->JustRewarded; });
    }
    static std::int64_t Gems() { return Quizora::User->ItemCount("hard_currency"); }
    static int Opened() { return Model::GiftBoxForcedDrawTracker::BoxesOpened(); }
    static std::shared_ptr<LiveCollectionEvent> Running() { return EventService::GetActiveCollectionEvents().at(0); }
    void OpenEvent() {
        GoTo("Events");
        game->Tap(Running()->Name());
    }

    std::optional<Driver> game;
};

TEST_F(EventScreenTest, ABoxIsStartedRunsOutInItsPreviewAndOpensWithAnExtraCard) {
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

TEST_F(EventScreenTest, AnUpgradedBoxIsNotKeptTwiceByAKillDuringItsOpening) {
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

TEST_F(EventScreenTest, TheBoxAtTheEndOfAStreakIsOfferedUntilThePlayerDeclinesTwice) {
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

TEST_F(EventScreenTest, PointsCarryThePlayerPastTheEndOfARepeatingPathWhileTheEventEnds) {
    Start({{"ab_test.box_extra_card", "0"}});
    ComeBack(7 * 24h);
    auto const event = Running();
    ASSERT_TRUE(event->Row().IsRepeatable);
    event->GrantPoints(event->GetCollectionRewardTiers().back().BasePoints + 10);
    OpenEvent();
    Picture("collection-info");
    game->Tap("ok");
    Picture("collection-wallet");
    game->MoveClock(7 * 24h);
    TapOnUntil("CollectionEventCompletedModal");
    Picture("collection-completed");
    game->Tap("ok");
    TapOnUntil("header/back");
    Picture("collection-second-run");
    EXPECT_EQ(event->Progress()->CurrentTierLoop, 1);
    EXPECT_EQ(event->Progress()->UnAppliedProgress(), 0);
    game->Tap("go");
    game->WaitFor("ConfirmationModal");
}

TEST_F(EventScreenTest, AKillOnThePathNeitherLosesNorDoublesItsRewards) {
    Start({{"trigger_collection_event_info_on_first_enter", "0"}});
    auto const tier = Running()->GetCollectionRewardTiers().at(1);
    auto const coins = [] { return Quizora::User->ItemCount("soft_currency"); };
    auto const before = coins();
    Running()->GrantPoints(tier.BasePoints);
    OpenEvent();
    game->Wait(0.7);
    game->Kill();
    game->WaitFor("Lobby");
    EXPECT_EQ(coins(), before + tier.Reward->Amount());
    game->ReachLobby();
    auto const kept = coins();
    OpenEvent();
    game->WaitFor("header/back");
    EXPECT_EQ(coins(), kept);
}

TEST_F(EventScreenTest, AnEventWhoseArtFailsToArriveStaysAwayUntilItDoes) {
    Start({{"ab_test.event_tab", "0"}});
    game->Fault("event_space", "500", 99);
    ComeBack(7 * 24h);
    EXPECT_TRUE(EventService::GetActiveCollectionEvents().empty());
    game->ClearFaults();
    ComeBack(24h);
    ASSERT_EQ(EventService::GetActiveCollectionEvents().size(), 1u);
    GoTo("Home");
    game->Tap("events/button");
    Picture("list-as-page");
    EXPECT_TRUE(game->See().Shows(Running()->Name()));
}

TEST_F(EventScreenTest, AnEventThatEndsSoonSaysSoAndLeadsToItsPage) {
    Start({{"qzo_live.show_banner", "1"}, {"qzo_live.banner_display_end_time", "2027-03-08T12:00:00.000Z"}});
    game->MoveClock(6 * 24h + 14h);
    game->Restart();
    game->PlayOnUntil([](Sight const& sight) { return sight.Shows("EventEndingSoonModal"); }, "the dialog");
    Picture("ending-soon");
    game->Tap(TranslationStore::GetText("event_ending_soon_modal.action"));
    game->WaitFor("CollectionEventInfoModal");
    ComeBack(1min);
    GoTo("Events");
    Picture("list");
    EXPECT_TRUE(game->See().Shows(TranslationStore::GetText("qzo_live.event_title")));
}

}
