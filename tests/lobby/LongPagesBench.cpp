// The lobby's longest pages open without a frame over 16 ms: the tab with every expert owned, all achievements, a
// capsule machine with the odds of all that is in it, a streak of thirty wins, and the fifty players of the league and
// of a guest's ranking.
#include "backend/LocalServer.h"
#include "backend/refdata/LiveRefData.h"
#include "lobby/experts/records/Expert.h"
#include "tests/lobby/LobbyPlayer.h"

#include <benchmark/benchmark.h>

namespace {

// The listener is added after a second of rest, so the frames of the lobby's own start do not
// count. Whatever a benchmark taps before calling this stays out of the result as well.
void MeasureLongestFrame(benchmark::State& state, Driver& game, std::string const& button, std::string const& page) {
    game.Wait(1);
    // Refers to the counter itself, so each longer frame goes straight into the reported result.
    // The listener stays for good, so the driver must not compute frames after the state is gone.
    double& longest = state.counters["longest_ms"].value;
    game.FrameComputed.AddForGood([&longest](double frame) { longest = std::max(longest, frame); });
    // The page is not closed again, so the loop suits a single pass only: a second one would tap
    // with the page already open. Hence Iterations(1) at each registration.
    for (auto _ : state) {
        game.Tap(button);
        game.Wait(1);
    }
    // Proves that the right page was opened. It stands outside the timed loop, but frames computed
    // while it waits still count for the longest.
    game.WaitFor(page);
}

void OpenTheTabOfAllExperts(benchmark::State& state) {
    Driver game({.Player = "first-day"});
    // The text awaited below contains the number of experts, so it has to change whenever one is
    // added or removed.
    for (auto const& expert : ExpertStore::All()) LobbyPlayer::Give(expert->Reference, 2);
    MeasureLongestFrame(state, game, "Experts", "97/97");
}

void OpenAllAchievements(benchmark::State& state) {
    Driver game({.Player = "third-day"});
    MeasureLongestFrame(state, game, "goals/button", "keep them for good");
}

void OpenTheLeague(benchmark::State& state) {
    Driver game({.Player = "veteran"});
    MeasureLongestFrame(state, game, "leagues/button", "Prizes from here up");
}

void OpenTheStageOfAMachine(benchmark::State& state) {
    Driver game({.Player = "veteran"});
    MeasureLongestFrame(state, game, "play", "collected");
}

void OpenACapsuleMachine(benchmark::State& state) {
    Driver game({.Player = "veteran"});
    game.Tap("play");
    MeasureLongestFrame(state, game, "entrance", "Collect them all");
}

void OpenTheOddsOfAMachine(benchmark::State& state) {
    Driver game({.Player = "veteran"});
    game.Tap("play");
    game.Tap("entrance");
    MeasureLongestFrame(state, game, "page/info", "Capsules collected");
}

// Of thirty wins in a row.
void OpenALongStreak(benchmark::State& state) {
    Driver game({.Player = "veteran"});
    // Set before the restart, so that the lobby comes up with the longer streak.
    game.Services().Get<LiveRefData>().Set("gift_box_streak_event_segment", "streak_steady", "tier_count", 31);
    game.MoveClock(std::chrono::hours(5));
    game.Restart();
    game.ReachLobby();
    game.Tap("Events");
    MeasureLongestFrame(state, game, "Hot Streak", "Streak pass");
}

void OpenTheRankingOfAGuest(benchmark::State& state) {
    Driver game({.Player = "veteran"});
    // Nine days and 13 hours, 229 hours in all, pass before the restart, so the lobby starts at
    // the later time.
    game.MoveClock(std::chrono::hours(9 * 24 + 13));
    game.Restart();
    game.ReachLobby();
    game.Tap("Events");
    MeasureLongestFrame(state, game, "Clue Hunt", "Rewards: 0 of 12");
}

BENCHMARK(OpenALongStreak)->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK(OpenTheStageOfAMachine)->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK(OpenACapsuleMachine)->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK(OpenTheOddsOfAMachine)->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK(OpenTheTabOfAllExperts)->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK(OpenTheRankingOfAGuest)->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK(OpenAllAchievements)->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK(OpenTheLeague)->Iterations(1)->Unit(benchmark::kMillisecond);

}
