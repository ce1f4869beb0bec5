// A duel by taps: a prize is chosen, an opponent comes, matches count, and the end is settled once.
#include "core/time/QzoSystemTime.h"
#include "events/rivals/PlayerRivalEventProgress.h"
#include "events/rivals/RivalEventHelper.h"
#include "tests/events/EventJourney.h"
#include "tools/workshop/FirstWeek.h"

using namespace std::chrono_literals;

// Drives the duel screens by taps and checks them against the progress record and the wallet
// behind them. The constructor brings back a player with 60,000 coins, and BeginDuel goes through
// choice and confirmation until a rivalry runs. The tests then change scores in the shared record
// and move the clock, so that the outcome is known before the dialog tells it.
class RivalScreenTest : public EventJourney {
protected:
    RivalScreenTest() {
        game.emplace(DriverOptions{.Language = Language(), .Player = "veteran"});
        ComeBack(15 * 24h + 5h);
        PlayerItemStore::SetQuantity("soft_currency", 60'000);
    }
    void OpenDuels() {
        GoTo("Events");
        game->Tap(Duels().Name());
        game->Wait(1);
    }
    static LiveDynamicEvent& Duels() {
        return *EventService::GetActiveDynamicEventOfType(Model::DynamicEvent::Types::Rivals);
    }
    static std::int64_t Coins() { return Quizora::User->ItemCount("soft_currency"); }
    static Model::PlayerRivalEventProgress& Record() { return *Model::PlayerRivalEventProgress::Instance(); }
    // Returns once a rivalry is in progress, so the stake has left the wallet by then and callers
    // can read their coins straight away.
    void BeginDuel() {
        OpenDuels();
        game->Tap("select");
        game->Tap("confirm");
        game->WaitUntil([&] { return RivalEventHelper::ActiveRivalryInProgress(Duels()); }, "the duel", 30);
    }
};

TEST_F(RivalScreenTest, MatchesCountUntilTimeIsUpAndTheWinnerIsPaidOnce) {
    OpenDuels();
    Picture("duel-prizes");
    GoTo("Home");
    BeginDuel();
    Picture("duel");
    auto const stake = 60'000 - Coins();
    EXPECT_GE(stake, 1'000);

    game->Tap("go");
    game->Tap("lower/play");
    game->PlayOnUntil([](Sight const& sight) { return sight.Scene == "Results"; }, "the results");
    EXPECT_GT(Record().PlayerScore, 0);
    game->ReachLobby();

    // Any score above 0 now wins, so the outcome does not hang on how the match went.
    Record().TargetScore = 0;
    OpenDuels();
    // Coins and reward are read while the duel still runs, because the settlement that follows the
    // clock changes the wallet and ends the rivalry.
    auto const before = Coins();
    auto const reward = RivalEventHelper::GetActiveRivalry(Duels())->GeneratedBounty.Reward.Amount();
    game->MoveClock(3h);
    game->WaitFor("RivalEventRewardsModal");
    Picture("duel-won");
    game->Tap("claim");
    game->Wait(0.5);
    // Covering the dialog after the claim gives a second payment its chance; the exact sum below
    // would show it.
    CoverDialogForAWhile();
    game->Wait(6);
    EXPECT_EQ(Coins(), before + reward);
    EXPECT_FALSE(game->See().Shows("RivalEventRewardsModal"));
    EXPECT_EQ(Record().EventState(), RivalEventHelper::State::BountySelect);
    EXPECT_TRUE(game->See().Find("select")) << "the next one can begin";
}

TEST_F(RivalScreenTest, WhoComesBackAfterTheEventHearsHowItWent) {
    BeginDuel();
    for (bool const won : {true, false}) {
        if (!won) {
            // The second round needs a duel of its own, since the first has been settled.
            ComeBack(36 * 24h);
            BeginDuel();
        }
        // 10 points beat a target of 0 and lose to 5000. Write is needed because the restart below
        // drops what is only in memory.
        Record().TargetScore = won ? 0 : 5000;
        Record().PlayerScore = 10;
        Record().Write();
        auto const reward = RivalEventHelper::GetActiveRivalry(Duels())->GeneratedBounty.Reward.Amount();
        auto const before = Coins();
        game->MoveClock(6 * 24h);
        game->Restart();
        game->PlayOnUntil([](Sight const& sight) { return sight.Shows("RivalEventRewardsModal"); }, "the outcome");
        // The coins are compared before the button is tapped: the dialog reports a payment and
        // does not make it.
        EXPECT_EQ(Coins(), before + (won ? reward : 0)) << "it is settled already";
        Picture(won ? "duel-won-late" : "duel-lost-late");
        game->Tap(won ? "claim" : "content/go");
        game->Wait(6);
        EXPECT_EQ(TopBar::DisplayedAmount("soft_currency"), Coins());
        EXPECT_FALSE(game->See().Shows("RivalEventRewardsModal"));
    }
}

TEST_F(RivalScreenTest, WhoComesBackAfterTheEventAndPlaysOnHearsHowItWentOnce) {
    BeginDuel();
    Record().TargetScore = 0;
    Record().PlayerScore = 10;
    Record().Write();
    ComeBack(5 * 24h);
    EventManager::Trigger(EventKeys::ShowStageView);
    game->MoveClock(21h); // when the next event begins
    // The settlement is awaited before play is tapped, so the match starts with the reward in the
    // wallet but its dialog still unseen.
    game->WaitUntil([] { return Record().EventState() == RivalEventHelper::State::BountySelect; }, "its settlement");
    game->Tap("lower/play");
    game->WaitFor("Game");
    EXPECT_EQ(TopBar::DisplayedAmount("soft_currency"), Coins()) << "he may spend it in the match";
    game->PlayOnUntil([](Sight const& sight) { return sight.Shows("RivalEventRewardsModal"); }, "the outcome");
    // While the dialog is open the top bar holds the reward back, and it catches up with the
    // wallet after the claim.
    EXPECT_LT(TopBar::DisplayedAmount("soft_currency"), Coins());
    game->Tap("claim");
    game->Wait(6);
    EXPECT_EQ(TopBar::DisplayedAmount("soft_currency"), Coins());
    // The lobby is reached once in the same run and once after a restart, as the outcome could
    // come back from memory or from storage.
    for (bool const again : {false, true}) {
        if (again) game->Restart();
        game->ReachLobby([](Sight const& sight) { EXPECT_FALSE(sight.Shows("RivalEventRewardsModal")); });
    }
}

TEST_F(RivalScreenTest, WhoLeavesWhileAnOpponentIsSoughtPaysNothing) {
    OpenDuels();
    game->Tap("select");
    game->Tap("confirm");
    game->Wait(0.5);
    game->Tap("header/back");
    game->WaitFor("No duel yet");
    game->Tap("OK");
    // Leaves time for an opponent who was already on his way; the stake must stay untouched even
    // then.
    game->Wait(15);
    EXPECT_EQ(Coins(), 60'000);

    OpenDuels();
    // 10 coins are below the lowest stake of 1,000, so confirming leads to the currency dialog and
    // no duel is recorded.
    PlayerItemStore::SetQuantity("soft_currency", 10);
    game->Tap("select");
    game->Tap("confirm");
    game->WaitFor("OutOfCurrencyModal");
    EXPECT_EQ(Record().EventState(), RivalEventHelper::State::BountySelect);
}

TEST_F(RivalScreenTest, WhoMinimisesWhileAnOpponentIsSoughtFindsTheDuelAtItsBeginning) {
    OpenDuels();
    game->Tap("select");
    game->Tap("confirm");
    game->Wait(0.5);
    game->SetPaused(true);
    game->Wait(15);
    game->MoveClock(2h);
    EXPECT_EQ(Coins(), 60'000);
    game->SetPaused(false);
    game->WaitUntil([&] { return RivalEventHelper::ActiveRivalryInProgress(Duels()); }, "the duel");
    EXPECT_LT(Coins(), 60'000);
    // The duel has to count from the return, not from the confirmation. With a duration of 180
    // minutes more than 179 must be left, while a start before the pause would leave about 60.
    EXPECT_GT(Record().RivalryEndTime() - QzoSystemTime::Now(), Duels().Row().RivalEventData->MatchDuration() - 1min);
}
