// Live events as the player meets them in the lobby.
#include "core/flow/keys/LiveEventKeys.h"
#include "core/flow/keys/LobbyKeys.h"
#include "engine/assets/Template.h"
#include "events/EventPayloads.h"
#include "events/screens/points/CyclingEventPointsDisplay.h"
#include "tests/events/EventJourney.h"

using namespace std::chrono_literals;

namespace {

using EventScreenTest = EventJourney;

TEST_F(EventScreenTest, PointsCarryThePlayerPastTheEndOfARepeatingPathWhileTheEventEnds) {
    Start({{"ab_test.box_extra_card", "0"}}, 7 * 24h);
    // Kept for the whole test, because Running() no longer finds this event once it has ended.
    auto const event = Running();
    ASSERT_TRUE(event->Row().IsRepeatable);
    // Ten points more than the last tier needs: the first run is complete and the rest counts
    // towards the second. That is why CurrentTierLoop, which starts at 0, is expected to be 1 at
    // the end.
    event->GrantPoints(event->GetCollectionRewardTiers().back().BasePoints + 10);
    OpenEvent();
    Picture("collection-info");
    game->Tap("ok");
    Picture("collection-wallet");
    // The event ends while its page is open, so the page itself has to bring up the closing
    // dialog.
    game->MoveClock(7 * 24h);
    TapOnUntil("CollectionEventCompletedModal");
    Picture("collection-completed");
    game->Tap("ok");
    // The event is over by now, and hands out what the points for the second run had reached: now, or a moment ago.
    game->Wait(1);
    if (game->See().Shows("ItemClaimModal")) game->Tap("Claim");
    TapOnUntil("header/back");
    Picture("collection-second-run");
    EXPECT_EQ(event->Progress()->CurrentTierLoop, 1);
    EXPECT_EQ(event->Progress()->UnAppliedProgress(), 0);
    game->Tap("go");
    game->WaitFor("ConfirmationModal");
}

TEST_F(EventScreenTest, AnEventThatEndsInAMatchStillPaysWhatTheMatchReached) {
    Start({{"ab_test.box_extra_card", "0"}});
    auto const event = Running();
    auto const prize = event->GetCollectionRewardTiers().at(1);
    // One point short of the second tier: if it lies at 50, the player has 49. The first right
    // answer then reaches it while the event still runs.
    event->GrantPoints(prize.BasePoints - 1);
    EventManager::Trigger(EventKeys::ShowStageView);
    game->Tap("lower/play");
    game->Answer(true);
    // A minute past the end, in the middle of the match. The answers that follow are given after
    // the event is over.
    game->MoveClock(event->UserFacingTimeRemaining() + 1min);
    game->Answer(true);
    game->Answer(false);
    game->PlayOnUntil([](Sight const& sight) { return sight.Shows("These prizes were waiting"); }, "the prizes");
    Picture("ended-prizes");
    // At least, not exactly, since the match may bring more points than the one that was missing.
    EXPECT_GE(event->Progress()->AppliedProgress, prize.BasePoints);

    // Counted once the prizes are paid, so that a second payment after the kill would show as a
    // difference.
    auto const coins = Quizora::User->ItemCount("soft_currency");
    game->Kill();
    game->WaitFor("Lobby");
    // Gives a claim dialog time to appear; without the wait its absence would prove little.
    game->Wait(2);
    EXPECT_FALSE(game->See().Shows("ItemClaimModal"));
    EXPECT_EQ(Quizora::User->ItemCount("soft_currency"), coins);
}

TEST_F(EventScreenTest, PrizesThatWaitWhenTheNextEventStartsAreHandedOver) {
    Start({{"ab_test.box_extra_card", "0"}}, 6 * 24h);
    auto const event = Running();
    // The baseline for the box among the prizes that 100 points reach. Exactly one more at the end
    // means that it was opened, and not twice.
    int const opened = Opened();
    EventService::GrantCollectionPoints(*Quizora::User, *event, 100);
    Picture("ticker-claim");
    // Carries the player from the last day of this event into the next one, with the prizes still
    // unclaimed.
    game->MoveClock(21h);
    game->WaitFor("ItemClaimModal");
    game->Tap("content/claim");
    TapOnUntil("navigation/cells/NavigationBarCell");
    EXPECT_EQ(event->Progress()->UnAppliedProgress(), 0);
    EXPECT_EQ(Opened(), opened + 1);

    GoTo("Events");
    // The ended event is still on the list under its name, but leads to a dialog instead of its
    // path.
    game->Tap(event->Name());
    game->WaitFor("InactiveEventModal");
    Picture("ended");
}

TEST_F(EventScreenTest, PrizesOfAnEventThatEndedWhileThePlayerWasAwayAreCountedOnce) {
    Start({{"ab_test.box_extra_card", "0"}});
    auto const event = Running();
    EventService::GrantCollectionPoints(*Quizora::User, *event, 70);
    // What the player owns and what the top bar shows are compared apart, because the bar may lag
    // behind until the prizes have been claimed.
    auto const owned = [] { return std::pair(Quizora::User->ItemCount("soft_currency"), Gems()); };
    auto const shown = [] {
        return std::pair(TopBar::DisplayedAmount("soft_currency"), TopBar::DisplayedAmount("hard_currency"));
    };
    auto const before = owned();
    game->Freeze();
    game->MoveClock(8 * 24h);
    game->Kill();
    game->WaitFor("ItemClaimModal");
    // Stops the test if nothing was paid. Otherwise the bar would match both before and after
    // without having counted anything.
    ASSERT_NE(owned(), before);
    EXPECT_EQ(shown(), before);
    game->Tap("content/claim");
    // Leaves time for the bar to catch up. A prize added twice, or not at all, would leave it
    // different from what is owned.
    game->Wait(12);
    EXPECT_EQ(shown(), owned());
}

TEST_F(EventScreenTest, APathThatDoesNotRepeatEndsWithItsDialogAndLeavesTheTicker) {
    Start({{"trigger_collection_event_info_on_first_enter", "0"}, {"ab_test.box_extra_card", "0"}});
    auto const event = Running();
    auto const tiers = event->GetCollectionRewardTiers();
    // Applies everything up to one point before the end, so the single point granted next leaves
    // only the last prize waiting.
    event->Progress()->OverWriteProgressAndApply(tiers.back().BasePoints - 1);
    EventService::GrantCollectionPoints(*Quizora::User, *event, 1);
    game->Tap(TranslationStore::GetText("event_ticker.claim"));
    TapOnUntil("CollectionEventCompletedModal");
    Picture("collection-finished");
    EXPECT_TRUE(game->See().Shows(TranslationStore::GetText("event_end_modal.description_body.no_replay")));
    game->Back();
    game->Tap("header/back");
    game->Wait(1);
    EXPECT_TRUE(event->AreAllRewardsClaimed());
    EXPECT_FALSE(game->See().Shows(event->Name()));
}

TEST_F(EventScreenTest, AStageNoLongerPromisesADiscountThatEndsWhileThePlayerLooks) {
    Start();
    auto const discount = EventService::GetActiveDynamicEventOfType(Model::DynamicEvent::Types::DiscountDays);
    EventManager::Trigger(EventKeys::ShowStageView);
    game->WaitFor("% off");
    // The discount ends while the stage is on screen, and the wait that follows lets the open view
    // take notice.
    game->MoveClock(discount->UserFacingTimeRemaining() + 1min);
    game->Wait(2);
    // Checked first, so that the missing discount cannot simply mean that the stage has closed.
    EXPECT_TRUE(game->See().Find("lower/play"));
    EXPECT_FALSE(game->See().Shows("% off"));
}

TEST_F(EventScreenTest, PointsOfSeveralEventsTakeTurns) {
    Start();
    auto& display = Instantiate<View::CyclingEventPointsDisplay>(*Template::Get("events/CyclingPoints"));
    auto const entries = [](int keys, int planets) {
        return std::vector<CollectionPointsDisplayData>{
            {{"treasure_point", keys}, nullptr}, {{"space_point", planets}, nullptr}, {{"garden_point", 0}, nullptr}};
    };
    auto const shownAfter = [&](double seconds) {
        game->Wait(seconds);
        return display.CurrentlyDisplayedData().ItemAmount.Amount;
    };
    display.Initialize(entries(40, 15), {.PerformAutoCycling = true});
    EXPECT_EQ(shownAfter(0.5), 40);
    EXPECT_EQ(shownAfter(1.3), 15);
    // The looks fall at 0.5, 1.8, 3.1 and 4.4 seconds, one in each turn. Amounts of 40, 15, 40, 15
    // show two events taking turns; with a turn for the third, this look would find 0.
    EXPECT_EQ(shownAfter(1.3), 40) << "an event without points has no turn";
    EXPECT_EQ(shownAfter(1.3), 15);

    // Updated while the second event is in front. Had the display begun again with the first
    // entry, 80 would show instead of 30.
    display.UpdateAmount(entries(80, 30), 0.5f, View::CyclingDisplayProperties{}, {});
    EXPECT_EQ(shownAfter(3), 30) << "the same event stays in front";
    // With no points in any entry there is nothing to show, and the display switches its own
    // object off.
    display.Initialize(entries(0, 0), {});
    EXPECT_FALSE(display.Owner().ActiveSelf());
}

TEST_F(EventScreenTest, AKillOnThePathLosesAndDoublesNothingAndAnAdBringsMorePoints) {
    Start({{"trigger_collection_event_info_on_first_enter", "0"}});
    auto const tier = Running()->GetCollectionRewardTiers().at(1);
    auto const coins = [] { return Quizora::User->ItemCount("soft_currency"); };
    auto const before = coins();
    Running()->GrantPoints(tier.BasePoints);
    OpenEvent();
    // Long enough for the path to begin its show, short enough that the kill interrupts it.
    game->Wait(0.7);
    game->Kill();
    game->WaitFor("Lobby");
    // Exactly one reward more. The sum counts this tier alone, so it relies on no earlier tier
    // paying coins.
    EXPECT_EQ(coins(), before + tier.Reward->Amount());
    game->ReachLobby();
    auto const kept = coins();
    OpenEvent();
    game->WaitFor("header/back");
    EXPECT_EQ(coins(), kept);

    // After some matches an ad is offered, whose points go through the wallet like any others.
    game->Tap("header/back");
    auto const points = Running()->Progress()->Progress;
    // The offer has two conditions, points gained and matches played, and both are filled directly
    // instead of by playing. Taking the ad uses them up, as the last check shows.
    Running()->Progress()->AddPointsRewardedAdProgress(100);
    Running()->Progress()->AddGamesPlayedRewardedAdProgress(5);
    OpenEvent();
    game->Tap("ad/button");
    game->Tap("continue");
    game->Tap("content/claim");
    game->Wait(1);
    TapOnUntil("header/back");
    // All earlier points had been applied by then, so applied progress is the old total plus the
    // ad: 50 and an ad worth 20 would make 70.
    EXPECT_EQ(Running()->Progress()->AppliedProgress, points + Running()->PointsForRewardedAd());
    EXPECT_FALSE(Running()->HasMetRewardedAdRequirements());
}

TEST_F(EventScreenTest, TheBarCountsThePrizesOfAPathOnceTheyAreReachedAlsoForWhoLeavesIt) {
    Start({{"trigger_collection_event_info_on_first_enter", "0"}});
    auto const before = Gems();
    Running()->GrantPoints(Running()->GetCollectionRewardTiers().at(3).BasePoints); // coins, a lifeline, then gems
    OpenEvent();
    game->Wait(3);
    EXPECT_GT(Gems(), before);
    // The gems are owned as soon as they are reached, but the bar holds them back while the path
    // is still showing its prizes.
    EXPECT_EQ(TopBar::DisplayedAmount("hard_currency"), before);
    GoTo("Store");
    // Leaving cuts the show short, so the bar has to catch up without it. It is polled because the
    // amounts need not be right at once.
    game->WaitUntil(
        [] {
            return std::ranges::all_of(std::array{"soft_currency", "hard_currency"}, [](auto const* item) {
                return TopBar::DisplayedAmount(item) == Quizora::User->ItemCount(item);
            });
        },
        "all that the player owns", 20);
}

TEST_F(EventScreenTest, TheBackKeyLeadsThroughThePagesInBetween) {
    Start();
    auto const open = [&](std::shared_ptr<IEvent> const& event) {
        EventManager::Trigger(EventKeys::ShowEventView, {.Evnt = event});
        game->Wait(1);
    };
    open(Running());
    game->Tap("ok"); // what it is about
    game->Tap("header/back");

    // The callbacks hold a reference to this counter, so it has to live as long as the pages they
    // were given to.
    int closed = 0;
    EventManager::Trigger(EventKeys::ShowEventView, {.Evnt = Running(), .OnClose = [&] { ++closed; }});
    EventManager::Trigger(EventKeys::ShowStageView);
    game->Wait(1);
    EXPECT_EQ(closed, 0) << "covered is not left";
    open(Running());
    EXPECT_EQ(closed, 1) << "its page serves the newer request";
    game->Tap("header/back"); // as the key does
    game->WaitFor("lower/play");
    // Closing the event page uncovered the stage, and one more step back leads from there to the
    // lobby, so neither page is skipped.
    game->Back();
    game->Wait(1);
    EXPECT_TRUE(game->See().Find("content/play")) << "home";

    // Who turns to the shop has left the page, too.
    EventManager::Trigger(EventKeys::ShowEventView, {.Evnt = Running(), .OnClose = [&] { ++closed; }});
    GoTo("Store");
    // The request just made adds one to the earlier count of 1. The call of open in between passed
    // no callback and adds nothing.
    EXPECT_EQ(closed, 2);
}

TEST_F(EventScreenTest, AnEventWhoseArtFailsToArriveStaysAwayUntilItDoes) {
    Start({{"ab_test.event_tab", "0"}});
    // Set before the restart, so the new session already meets the failure when it asks for the
    // art of the next event.
    game->Fault("event_space", "500", 99);
    ComeBack(7 * 24h);
    EXPECT_TRUE(EventService::GetActiveCollectionEvents().empty());
    game->ClearFaults();
    ComeBack(24h);
    // Must hold before Running() is used below, which takes the first active event without asking
    // whether there is one.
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
    // Leaves the info dialog by a restart, and the lobby is entered anew before the list is looked
    // at.
    ComeBack(1min);
    GoTo("Events");
    Picture("list");
    EXPECT_TRUE(game->See().Shows(TranslationStore::GetText("qzo_live.event_title")));

    // A bonus drop sells its boxes on its page, and has an info page.
    game->Tap(EventService::GetActiveDynamicEventOfType(Model::DynamicEvent::Types::BonusDrop)->Name());
    game->WaitFor("rows/ShopItem");
    game->Tap("EventView/info");
    game->WaitFor(TranslationStore::GetText("event_info.bonus_drop.more"));
}

}
