// The bingo card, by taps.
#include "events/bingo/PlayerBingoGoalEventGoalProgressUpdater.h"
#include "events/bingo/PlayerBingoGoalEventProgress.h"
#include "tests/events/EventJourney.h"

using namespace std::chrono_literals;

class BingoScreenTest : public EventJourney {
protected:
    static void Complete(std::initializer_list<Model::BingoGoals::BingoGoalTypes> goals) {
        // Every goal gets 10000 at one stroke, recorded directly instead of played for, so the
        // test needn't know what each goal of the card requires.
        for (auto const goal : goals) PlayerBingoGoalEventGoalProgressUpdater::RecordGoalAction(goal, 10000);
    }
    static int Card() { return PlayerBingoGoalEventProgressStore::LastRecorded()->CurrentCardNumber; }
    static int AdsWatched() {
        auto const goal = PlayerBingoGoalEventGoalProgressStore::GetBingoEventGoalProgressByType(
            Model::BingoGoals::BingoGoalTypes::WatchAd);
        // A null goal, as when no progress is recorded for WatchAd, reads as 0, so the
        // expectations can compare plain numbers.
        return goal ? goal->CurrentGoalProgress : 0;
    }
};

TEST_F(BingoScreenTest, ALineOfGoalsPaysAndBringsTheNextCard) {
    using enum Model::BingoGoals::BingoGoalTypes;
    game.emplace(DriverOptions{.Language = Language(), .Player = "veteran"});
    ComeBack(53h);
    Complete({UseLifelines, FinishGame, WinSilverBox});
    GoTo("Events");
    game->Tap("Bingo Night");
    for (int goal = 0; goal < 3; ++goal) {
        game->WaitFor("Goal completed!");
        game->Tap("Great!");
        game->Wait(1);
    }
    game->WaitFor("Bingo!");
    Picture("bingo");
    // Card 2 is already recorded while the dialog of the first card is still open; the taps that
    // follow only catch up with it.
    EXPECT_EQ(Card(), 2) << "nothing waits for the dialogs";
    game->Tap("Great!");
    TapOnUntil("0 / 2");

    game->Tap("Film fan");
    game->Wait(1);
    Picture("bingo-card");
    game->Tap("ad/button");
    game->Tap("HouseAdPage/continue");
    game->Wait(1);
    EXPECT_EQ(AdsWatched(), 1);

    // By such a clock it is the night before this one, which isn't in the data yet.
    for (int const days : {-42, 0}) {
        game->SetPaused(true);
        game->SetClockError(days * 24h, Driver::ServicesAre::OnTheDevice);
        ComeBack({});
        EXPECT_EQ(std::pair(Card(), AdsWatched()), days ? std::pair(1, 0) : std::pair(2, 1));
    }
}
