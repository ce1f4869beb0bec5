// The stages by taps: their reveal, their gifts and their bets.
#include "core/flow/keys/LobbyKeys.h"
#include "core/time/QzoSystemTime.h"
#include "events/EventService.h"
#include "lobby/features/FeatureManager.h"
#include "lobby/stages/CarouselStageViewHelper.h"
#include "lobby/stages/StageOffer.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "match/IMode.h"
#include "match/Parameters.h"
#include "match/records/BetScale.h"
#include "tests/lobby/LobbyFixture.h"
#include "ui/format/TextFormatter.h"

using namespace std::chrono_literals;

class StageScreenTest : public LobbyFixture {};

TEST_F(StageScreenTest, NewStagesAreRevealedInTurnAndEachGiftComesOnce) {
    // Without the first steps and the question for a rating, which would greet the player, too.
    Start("first-day", {{"ab_test.early_engagement_event", "0"}, {"rating_prompt.min_level", "99"}});
    Look("home-new");
    ReachLevel(6);
    Return();
    game->ReachLobby();
    // The stocks are counted in the lobby, before any celebration, so later differences come from
    // the gifts alone.
    auto const crowds = Owned("powerup_crowd");
    auto const gems = Owned("hard_currency");

    game->Tap("play");
    Await("StageUnlock");
    Look("stage-opens");
    // The game dies while the celebration is on the screen. The gift must already be in stock by
    // then, or it would be lost; going through the reveal again below must not add it a second
    // time.
    game->Kill();
    game->ReachLobby();
    EXPECT_EQ(Owned("powerup_crowd"), crowds + 3);

    game->Tap("play");
    game->Tap("anywhere");
    Await("ItemClaimModal");
    Look("stage-gift");
    game->Tap("Thank you!");
    Await("StageMasteryView");
    game->Wait(2);
    EXPECT_EQ(CarouselStageViewHelper::GetLastUnlockedStage()->Reference, "stage_03");
    EXPECT_EQ(Owned("powerup_crowd"), crowds + 3);
    // The next stage brings gems, not crowds, so both stages were gone through in turn.
    EXPECT_EQ(Owned("hard_currency"), gems + 10);

    game->Tap("experts/legendary");
    Look("stage-experts");
    game->Back();
    // A drag from right to left turns to the next stage, which is still locked and must offer no
    // button to play.
    game->Drag({0.8f, 0.35f}, {0.2f, 0.35f});
    Look("stage-locked");
    EXPECT_FALSE(game->See().Find("lower/play"));
}

TEST_F(StageScreenTest, AStageWhoseLevelCameInTheLobbyCanBePlayedAtOnce) {
    Start("first-day", {{"ab_test.early_engagement_event", "0"}, {"rating_prompt.min_level", "99"}});
    game->ReachLobby();
    ReachLevel(3);
    auto const lastStage = [] { return StageUnlockHelper::GetUserLastUnlockedStage()->Reference; };
    // The level alone doesn't move the note of the last stage while the lobby stays open. The tap
    // on play does it, and the stage can then be played without a return to the lobby.
    ASSERT_EQ(lastStage(), "stage_01");
    game->Tap("play");
    Await("StageUnlock");
    EXPECT_EQ(lastStage(), "stage_02");
    game->Tap("anywhere");
    game->Tap("Thank you!");
    game->WaitFor("lower/play");
    Look("stage-opened");

    // Who was stuck gets there with his next lobby.
    StageUnlockHelper::UpdateLastUnlockedStageToStageReference("stage_01");
    // The level is still 3 while the note was set back to the first stage; entering the lobby
    // brings the two together again.
    Return();
    game->ReachLobby();
    EXPECT_EQ(lastStage(), "stage_02");
}

TEST_F(StageScreenTest, WhoLeavesACelebrationForTheShopIsGreetedOnceHeIsHomeAgain) {
    Start("first-day", {{"ab_test.stage_unlock_rewards", "0"}, {"rating_prompt.min_level", "99"}});
    ReachLevel(3);
    Return();
    Await("StageUnlock");
    game->Tap("gems/store");
    // Three seconds give a waiting greeting the time to open over the shop, which it must not do.
    game->Wait(3);
    EXPECT_TRUE(Shows("StoreController"));
    EXPECT_TRUE(game->See().Dialogs.empty()) << "nothing opens over the shop, and nobody is called back";
    // The introduction of the goals is held back, not used up: it is still due here and happens
    // once the player is on the home panel.
    EXPECT_FALSE(FeatureManager::Introduced(FeatureManager::GOALS));
    EventManager::Trigger(EventKeys::GoToPanel, "Home");
    game->ReachLobby();
    EXPECT_TRUE(FeatureManager::Introduced(FeatureManager::GOALS));
}

TEST_F(StageScreenTest, TheCarouselLeadsThroughEveryOpenStage) {
    Start("veteran", {{"ab_test.stage_unlock_rewards", "0"}});
    ReachLevel(60);
    Return();
    game->ReachLobby();
    game->Tap("play");
    // Playing on goes through whatever celebrations come first, until the page with the button is
    // there.
    game->PlayOnUntil([](Sight const& sight) { return sight.Find("lower/play") != nullptr; }, "the stages");
    int steps = 0;
    // The wait runs before each look, so the carousel has come to rest when the button is
    // searched. The limit of 20 turns a carousel without an end into a failure instead of a hang.
    for (game->Wait(1); game->See().Find("carousel/previous") && steps < 20; ++steps, game->Wait(1)) {
        EXPECT_TRUE(game->See().Find("lower/play")) << steps;
        game->Tap("carousel/previous");
    }
    EXPECT_GE(steps, 9);
    EXPECT_LT(steps, 20);
}

TEST_F(StageScreenTest, WithoutGiftsTheLobbyItselfCelebratesTheStage) {
    Start("first-day", {{"ab_test.stage_unlock_rewards", "0"}, {"ab_test.stage_mastery", "0"}});
    ReachLevel(3);
    auto const crowds = Owned("powerup_crowd");
    Return();
    game->Tap("anywhere");
    game->ReachLobby();
    // With the gifts switched off the celebration must change nothing in the stock, yet the
    // greetings behind it still have their turn.
    EXPECT_EQ(Owned("powerup_crowd"), crowds);
    EXPECT_TRUE(FeatureManager::Introduced(FeatureManager::GOALS)) << "the greetings went on";
}

TEST_F(StageScreenTest, ThePriceOnTheButtonIsPaidAndFollowsTheDay) {
    Start("veteran");
    // Asks for the price afresh at each call, because it changes with the clock.
    auto const price = [] {
        return StageOffer{StageUnlockHelper::GetUserLastUnlockedStage()}.GetStageCost().TotalCost.Amount(
            "soft_currency");
    };
    // Finds the discount that ends soonest but more than an hour from now, and stops half an hour
    // before its end. At 10:00 an end at 10:40 is passed over and one at 12:00 is taken, so the
    // clock moves to 11:30. The hour keeps that move forward in time, and without such an event
    // value() throws and the test fails.
    auto const comeJustBeforeTheDiscountEnds = [&] {
        std::optional<DateTime> end;
        for (auto const& event : EventService::GetAllEvents())
            if (event->Reference().starts_with("discount_days") && event->EndTime() > QzoSystemTime::Now() + 1h &&
                (!end || event->EndTime() < *end))
                end = event->EndTime();
        game->MoveClock(end.value() - QzoSystemTime::Now() - 30min);
        Return();
        game->ReachLobby();
        game->Tap("play");
        game->PlayOnUntil([](Sight const& sight) { return sight.Find("lower/play") != nullptr; }, "the stages");
    };
    comeJustBeforeTheDiscountEnds();
    int const cheap = price();
    EXPECT_TRUE(game->See().Shows(TextFormatter::CashInFull(cheap)));
    // One hour leads to half an hour after the discount. The page stays open and has to show the
    // full price by itself.
    game->MoveClock(1h);
    game->Wait(2);
    int const full = price();
    ASSERT_GT(full, cheap);
    EXPECT_TRUE(game->See().Shows(TextFormatter::CashInFull(full)));

    // The first discount is over by now, so this arrives at the next one.
    comeJustBeforeTheDiscountEnds();
    auto const coins = Owned("soft_currency");
    game->Tap("lower/play");
    Await("Game");
    // The discount ends between the tap and the charge. What was shown on the button is what must
    // be taken.
    game->MoveClock(1h);
    game->WaitUntil([&] { return Owned("soft_currency") != coins; }, "the charge");
    EXPECT_EQ(Owned("soft_currency"), coins - cheap);
}

TEST_F(StageScreenTest, AGemBetIsPaidInGemsAndNobodyPlaysOnCredit) {
    Start("veteran");
    game->Tap("play");
    game->Tap("gemBets/more");
    Look("stage-bet");
    // Events seem to end while the game is out of sight, and to begin anew. The bet stays.
    game->SetPaused(true);
    game->Wait(5);
    game->SetPaused(false);
    game->Wait(3);
    EXPECT_TRUE(game->See().Find("gemBets/less"));
    // Without gems the tap must start no match. Whether a dialog answers it is left open, and one
    // that does is closed so that the next tap reaches the button.
    PlayerItemStore::SetQuantity("hard_currency", 0);
    game->Tap("lower/play");
    game->Wait(1);
    EXPECT_EQ(game->See().Scene, "Lobby");
    if (!game->See().Dialogs.empty()) game->Back();

    PlayerItemStore::SetQuantity("hard_currency", 500);
    auto const coins = Owned("soft_currency");
    game->Tap("lower/play");
    // The charge follows some time after the tap. It has to be waited for before the coins are
    // compared.
    game->WaitUntil([] { return Owned("hard_currency") < 500; }, "the charge");
    EXPECT_EQ(Owned("soft_currency"), coins);
}

TEST_F(StageScreenTest, WithCoinBetsThePriceFollowsTheSelector) {
    Start("third-day", {{"ab_test.bet_scaling", "1"}, {"ab_test.gem_bet_scaling", "0"}});
    game->Tap("play");
    game->Tap("coinBets/less");
    Look("stage-coin-bet");
    auto const coins = Owned("soft_currency");
    game->Tap("lower/play");
    game->WaitUntil([&] { return Owned("soft_currency") < coins; }, "the charge");
    // One step down leads to the lowest bet, and the coins taken must equal the entry price that
    // the running mode reports.
    EXPECT_EQ(Quizora::Instance().GameParameters()->Mode->SoftCurrencyBet()->BetIndex, 0);
    EXPECT_EQ(coins - Owned("soft_currency"),
              Quizora::Instance().GameParameters()->Mode->EntryPrice().Amount("soft_currency"));
}
