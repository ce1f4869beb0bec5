// The events that one climbs, by taps: the first steps, a gem rush and a streak of wins.
#include "data/local/SessionData.h"
#include "events/streaks/PlayerGiftboxStreakEventProgress.h"
#include "events/streaks/firststeps/EarlyEngagementEventProgressUpdater.h"
#include "events/streaks/firststeps/EarlyEngagementEvents.h"
#include "shop/offers/OfferManager.h"
#include "shop/records/Offer.h"
#include "tests/events/EventJourney.h"
#include "tools/workshop/FirstWeek.h"

using namespace std::chrono_literals;

class LadderEventScreenTest : public EventJourney {
protected:
    // Replaces a game that is already running. Without a later time the player stays at the moment
    // the saved state begins with.
    void Become(char const* player, TimeSpan later = {}) {
        game.emplace(DriverOptions{.Language = Language(), .Player = player});
        if (later > 0s) ComeBack(later);
    }
    // With win set, it returns as soon as the match has begun and the caller plays it on.
    // Otherwise it goes on to the first question that can be answered and answers it wrongly.
    void PlayMatch(bool win) {
        GoTo("Home");
        game->Tap("play");
        game->Tap("lower/play");
        if (win) return;
        game->PlayOnUntil([&](Sight const&) { return game->CanAnswer(); }, "a question");
        game->Answer(false);
    }
    void OpenPage(char const* event) {
        GoTo("Events");
        game->Tap(event);
        game->Wait(1);
    }
    // The target is found once and copied, so the second tap hits the same spot even if the first
    // has already removed the button. Tests use it to see that a hasty double tap pays once.
    void TapTwice(char const* button) {
        game->WaitUntil([&] { return game->See().Find(button) != nullptr; }, button);
        auto const target = *game->See().Find(button);
        game->Tap(target);
        game->Tap(target);
    }
    static int Streak() { return Model::PlayerGiftboxStreakEventProgressStore::LastRecorded()->CurrentTierIndex; }
};

TEST_F(LadderEventScreenTest, TheFirstPrizeComesAfterTwoMatchesAndOnlyOnce) {
    Become("first-day");
    for (int const rightAnswers : {5, 5, 15}) FirstWeek::PlayMatch(*game, rightAnswers);
    auto const halves = Quizora::User->ItemCount("powerup_fifty_fifty");
    OfferManager::ProvideRegularOffer(*OfferStore::Get("starter_pack"), Model::OfferGroup::Trigger::EnterLobby);
    // With an offer at hand and this flag cleared, the offer is free to open by itself. It must
    // still wait until the prize has been shown.
    SessionData::LTOModalShownAutomatically = false;
    game->Tap("claimable/claim");
    game->WaitFor("×2");
    EXPECT_FALSE(game->See().Shows("LTOModal")) << "an offer must not cover the way there";
    TapOnUntil("LTOModal");
    game->Tap("panel/close");
    TapOnUntil("header/back");
    game->Wait(3);
    Picture("first-steps");
    EXPECT_EQ(Quizora::User->ItemCount("powerup_fifty_fifty"), halves + 2);
    EXPECT_FALSE(EventService::GetEvent("first_steps")->HasClaimableReward(*Quizora::User));
}

TEST_F(LadderEventScreenTest, WhoLeavesTheFirstStepsOnTheWayHasTheirPrizes) {
    Become("first-day");
    FirstWeek::PlayMatch(*game, 5);
    // The progress is recorded directly, without playing the matches. Coming back after no time
    // lets the lobby take it up.
    for (int match = 0; match < 6; ++match) Game::EarlyEngagementEventProgressUpdater::RecordProgress(true, "stage_01");
    ComeBack(0s);
    auto const gems = Gems();
    game->Tap("claimable/claim");
    // Leaves for the store while the prizes are still being shown. The gems must be the player's
    // already, and the top bar must show the true amount instead of one that lags behind.
    game->Tap("gems/store");
    game->Wait(1);
    EXPECT_GT(Gems(), gems);
    EXPECT_EQ(TopBar::DisplayedAmount("hard_currency"), Gems());
    game->ReachLobby();
    GoTo("Home");
    EXPECT_FALSE(game->See().Find("claimable/claim"));
}

TEST_F(LadderEventScreenTest, SpentGemsAreWorthAPrize) {
    Become("veteran", 14 * 24h + 5h);
    PlayerItemStore::SetQuantity("hard_currency", 500);
    TransactionData const reason("test");
    // The event counts gems that are spent, so they go through Consume with a reason. 500 less 12
    // leaves 488, and the prize brings no gems.
    Quizora::User->Consume("hard_currency", &reason, 12);
    GoTo("Home");
    auto const halves = Quizora::User->ItemCount("powerup_fifty_fifty");
    game->Tap("claimable/claim");
    game->Tap("TierRow/claim");
    game->Wait(3);
    TapOnUntil("header/back");
    Picture("gem-rush");
    EXPECT_EQ(Quizora::User->ItemCount("powerup_fifty_fifty"), halves + 2);
    EXPECT_EQ(Gems(), 488);
}

TEST_F(LadderEventScreenTest, APrizeIsShownEvenIfTheStreakEventEndsDuringTheMatch) {
    Become("veteran", 5h);
    auto const event = EventService::GetActiveDynamicEventOfType(Model::DynamicEvent::Types::GiftBoxStreakEvent);
    // Comes back 10 minutes before the event ends. Moving the clock by 20 during the match puts
    // its end 10 minutes into the past.
    ComeBack(event->UserFacingTimeRemaining() - 10min);
    PlayMatch(true);
    game->PlayOnUntil([&](Sight const&) { return game->CanAnswer(); }, "a question");
    game->Answer(true); // its own time would be up
    game->MoveClock(20min);
    game->PlayOnUntil([](Sight const& sight) { return sight.Shows("GiftBoxStreakRankChangeModal"); }, "the streak");
    TapOnUntil("replay/home");
    game->Wait(3);
    // If the prize had been granted but not shown to its end, the displayed coins would fall short
    // of the owned ones.
    EXPECT_EQ(TopBar::DisplayedAmount("soft_currency"), Quizora::User->ItemCount("soft_currency"));
}

TEST_F(LadderEventScreenTest, AStreakClimbsAndGemsSaveIt) {
    Become("veteran", 5h);
    PlayMatch(true);
    game->PlayOnUntil([](Sight const& sight) { return sight.Shows("GiftBoxStreakRankChangeModal"); }, "the streak");
    EXPECT_EQ(Streak(), 1);
    game->ReachLobby();
    PlayerItemStore::SetQuantity("hard_currency", 100);
    PlayMatch(false);
    game->WaitFor("GiftBoxStreakTryAgainLifelineModal");
    game->Tap("decline");
    game->WaitFor("GiftBoxStreakSaverModal");
    // The loss is recorded before the offer to save the streak is answered, so leaving at this
    // point can't keep the streak for free.
    EXPECT_EQ(Streak(), 0);
    TapTwice("save");
    game->WaitFor("GiftBoxStreakRankChangeModal");
    EXPECT_EQ(Streak(), 1);
    // Saving costs 10 gems, and the double tap must not take them twice: 100 becomes 90.
    EXPECT_EQ(Gems(), 90);
    game->ReachLobby();

    PlayerItemStore::SetQuantity("hard_currency", 400);
    OpenPage("Hot Streak");
    game->Tap("pass");
    TapTwice("content/gems");
    game->Wait(1);
    // 400 less 150 plus 10 makes 260. A second pass bought by the double tap would leave 120.
    EXPECT_EQ(Gems(), 260) << "150 for one pass, which brings 10";
}
