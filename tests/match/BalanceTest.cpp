// The shipped world, played by simulated players. `simulate` prints the whole tables.
#include "tests/data/LoadedGame.h"
#include "tools/workshop/Simulation.h"

#include <gmock/gmock.h>

using testing::IsEmpty;

TEST(BalanceTest, OpponentsHoldPlayersOfAnySkillAtTheStagesTarget) {
    for (float const knowledge : {SimulatedPlayer::weak, SimulatedPlayer::strong}) {
        LoadedGame game;
        Simulation simulation(knowledge, 1, {});
        auto const stages = StageStore::CampaignStages();
        auto const stage = knowledge == SimulatedPlayer::weak ? stages.front() : stages.back();
        EXPECT_NEAR(simulation.PlayStage(stage, 400).MeanScore(), stage->WinRate, 0.05) << stage->Reference;
        EXPECT_THAT(simulation.Faults(), IsEmpty());
    }
}

TEST(BalanceTest, InTheFirstMonthNobodyRunsDryOrDrownsInCoins) {
    LoadedGame game;
    Simulation simulation(SimulatedPlayer::average, 1, [&](TimeSpan span) { game.Pass(span); });
    for (int number = 1; number <= 30; ++number) {
        auto const day = simulation.PlayDay(3);
        EXPECT_EQ(day.Played.Matches, day.MatchesWanted) << "day " << number;
        EXPECT_LT(day.Coins, 60 * day.Stage->BaseCost.Amount) << "day " << number;
    }
    EXPECT_THAT(simulation.Faults(), IsEmpty());
}

TEST(BalanceTest, AWeakPlayerWhoPlaysALotIsCarriedByAds) {
    LoadedGame game;
    Simulation simulation(SimulatedPlayer::weak, 1, [&](TimeSpan span) { game.Pass(span); });
    int ads = 0;
    for (int number = 1; number <= 10; ++number) {
        auto const day = simulation.PlayDay(12);
        EXPECT_LE(day.LongestWait, 1h) << "day " << number;
        ads += day.Ads;
    }
    EXPECT_GT(ads, 0);
    EXPECT_THAT(simulation.Faults(), IsEmpty());
}
