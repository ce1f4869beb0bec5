// Live events as the player meets them in the lobby.
#include "tests/events/EventJourney.h"

using namespace std::chrono_literals;

namespace {

using EventScreenTest = EventJourney;

TEST_F(EventScreenTest, PointsCarryThePlayerPastTheEndOfARepeatingPathWhileTheEventEnds) {
    Start({{"ab_test.box_extra_card", "0"}}, 7 * 24h);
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
