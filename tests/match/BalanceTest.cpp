// The shipped world, played by simulated players. `simulate` prints the whole tables; docs/economy.md has the rules.
#include "rewards/PlayerItemStore.h"
#include "services/ads/records/AdPlacement.h"
#include "shop/ads/AdTracker.h"
#include "support/InTimeZone.h"
#include "tests/data/LoadedGame.h"
#include "tools/workshop/EconomyRun.h"

#include <gmock/gmock.h>

using testing::IsEmpty;
using Ads = RegularPlayer::Ads;

// Some discounts are drawn from the local clock.
static InTimeZone const greenwich("UTC");

TEST(BalanceTest, TheSamePlayerHasTheSameDayAgain) {
    std::set<std::pair<std::int64_t, std::int64_t>> purses;
    for (int time = 0; time < 2; ++time) {
        LoadedGame game;
        EconomyRun run({}, 1, [&](TimeSpan span) { game.Pass(span); });
        auto const day = run.PlayDay();
        purses.emplace(day.Coins, day.Gems);
    }
    EXPECT_EQ(purses.size(), 1u);
}

TEST(BalanceTest, OpponentsHoldPlayersOfAnySkillAtTheStagesTarget) {
    for (float const knowledge : {SimulatedPlayer::weak, SimulatedPlayer::strong}) {
        LoadedGame game;
        SimulatedPlayer player(knowledge, 1);
        Simulation simulation(player);
        auto const stages = StageStore::CampaignStages();
        auto const stage = knowledge == SimulatedPlayer::weak ? stages.front() : stages.back();
        auto const tally = simulation.PlayStage(stage, 200);
        EXPECT_NEAR(tally.MeanScore(), stage->WinRate, 0.07) << stage->Reference;
        // On the last stage even a strong player has to live on more than his matches.
        if (stage == stages.back()) EXPECT_LT(tally.Won, 1.2 * static_cast<double>(tally.FullPrice));
        EXPECT_THAT(simulation.Faults(), IsEmpty());
    }
}

TEST(BalanceTest, WhoAnswersEverythingRightStillWins) {
    LoadedGame game;
    SimulatedPlayer player(SimulatedPlayer::flawless, 1);
    Simulation simulation(player);
    EXPECT_GE(simulation.PlayStage(StageStore::Get("stage_06"), 60).Wins, 10);
}

// Worse than any luck: held at the first level, robbed after every match, and with all other ads of the day used up.
TEST(BalanceTest, WhoLosesEverythingPlaysAgainWithinTheHour) {
    LoadedGame game;
    RegularPlayer player(RegularPlayer::hopeless, Ads::OnlyWhenBroke, 1);
    auto const allAds = Model::AdPlacement::GlobalPlacement();
    while (!allAds->HasReachedMaxAds()) Model::AdTracker::RecordAdWatched(*allAds);
    DateTime lastMatch = game.now;
    for (DateTime const end = game.now + 11h; game.now < end; game.Pass(5min)) {
        for (auto const* item : {ItemStore::SOFT_CURRENCY, ItemStore::HARD_CURRENCY, ItemStore::XP})
            PlayerItemStore::SetQuantity(item, 0);
        game.Player().UpdateCurrentLevel(0);
        if (player.PlayNext()) lastMatch = game.now;
        ASSERT_LE(game.now - lastMatch, 1h);
    }
}

// The first days, when there is least to spend on. This world has no events, and so less that is new; `simulate days`
// plays the whole of it.
TEST(BalanceTest, TheRichestAndThePoorestPlayerHaveFairDays) {
    for (auto const& [habits, days] : {std::pair{EconomyRun::Habits{SimulatedPlayer::strong, 12, Ads::All}, 3},
                                       {{RegularPlayer::hopeless, 3, Ads::OnlyWhenBroke}, 7}}) {
        LoadedGame game;
        EconomyRun run(habits, 1, [&](TimeSpan span) { game.Pass(span); });
        for (int number = 1; number <= days; ++number) {
            auto const day = run.PlayDay();
            EXPECT_THAT(EconomyRun::Unfairness(day), testing::Each(testing::EndsWith("nothing new")));
            EXPECT_EQ(day.Played.Matches, 3 * habits.MatchesAVisit) << "day " << number;
        }
        EXPECT_THAT(run.Faults(), IsEmpty());
    }
}
