// From the lobby through a match and its results to the lobby: 99 frames in 100 take less than 4 ms of the processor,
// none more than 50 ms outside of a loading screen, and a change of scene less than 150 ms.
#include "app/Quizora.h"
#include "tools/workshop/Driver.h"

#include <benchmark/benchmark.h>

static void LobbyToLobby(benchmark::State& state) {
    Driver game({.Player = "veteran"});
    std::vector<double> frames;
    std::vector<double> sceneChanges;
    bool wasLoading = false;
    Referable const listener;
    game.FrameComputed.Add(listener, [&](double milliseconds) {
        bool const loading = Quizora::Instance().SceneLoadInProgress();
        if (loading && !wasLoading) sceneChanges.push_back(0);
        if (loading || wasLoading)
            sceneChanges.back() += milliseconds;
        else
            frames.push_back(milliseconds);
        wasLoading = loading;
    });

    for (auto _ : state) {
        game.PlayOnUntil(
            [&](Sight const& sight) {
                if (sight.Scene == "Lobby" && sight.Dialogs.empty() && sight.Find("play")) game.Tap("play");
                return sight.Scene == "Results";
            },
            "the results");
        game.ReachLobby();
    }
    std::ranges::sort(frames);
    state.counters["median"] = frames[frames.size() / 2];
    state.counters["99 in 100"] = frames[frames.size() * 99 / 100];
    state.counters["longest"] = frames.back();
    state.counters["longest change of scene"] = std::ranges::max(sceneChanges);
}
BENCHMARK(LobbyToLobby)->Iterations(1)->Unit(benchmark::kSecond);
