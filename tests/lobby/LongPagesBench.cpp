// The lobby's longest pages open without a frame over 16 ms: the tab with every expert owned, and all achievements.
#include "lobby/experts/records/Expert.h"
#include "tests/lobby/LobbyPlayer.h"

#include <benchmark/benchmark.h>

namespace {

void MeasureLongestFrame(benchmark::State& state, Driver& game, std::string const& button, std::string const& page) {
    game.Wait(1);
    double& longest = state.counters["longest_ms"].value;
    game.FrameComputed.AddForGood([&longest](double frame) { longest = std::max(longest, frame); });
    for (auto _ : state) {
        game.Tap(button);
        game.Wait(1);
    }
    game.WaitFor(page);
}

void OpenTheTabOfAllExperts(benchmark::State& state) {
    Driver game({.Player = "first-day"});
    for (auto const& expert : ExpertStore::All()) LobbyPlayer::Give(expert->Reference, 2);
    MeasureLongestFrame(state, game, "Experts", "97/97");
}

void OpenAllAchievements(benchmark::State& state) {
    Driver game({.Player = "third-day"});
    MeasureLongestFrame(state, game, "goals/button", "keep them for good");
}

BENCHMARK(OpenTheTabOfAllExperts)->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK(OpenAllAchievements)->Iterations(1)->Unit(benchmark::kMillisecond);

}
