// With every expert owned, their tab opens without a frame over 16 ms, the drawing aside.
#include "core/flow/EventManager.h"
#include "core/flow/keys/LobbyKeys.h"
#include "lobby/experts/records/Expert.h"
#include "tests/lobby/LobbyPlayer.h"

#include <benchmark/benchmark.h>

// Gives the player every expert, opens their tab and reports the longest of thirty frames. Time is
// the processor time of this thread, so waiting and the work of other threads do not count.
static double ThreadMilliseconds() {
    timespec now{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return 1e3 * double(now.tv_sec) + 1e-6 * double(now.tv_nsec);
}

static void OpenTheTabOfAllExperts(benchmark::State& state) {
    Driver game;
    LobbyPlayer::EnterLobby(game);
    for (auto const& expert : ExpertStore::All()) LobbyPlayer::Give(expert->Reference, 2);
    game.Wait(1);
    double longest = 0;
    for (auto _ : state)
        for (int frame = 0; frame < 30; ++frame) {
            double const start = ThreadMilliseconds();
            // Triggered inside the first timed frame, so that the work of opening counts.
            if (frame == 0) EventManager::Trigger(EventKeys::GoToPanel, std::string("Experts"));
            game.Frame();
            longest = std::max(longest, ThreadMilliseconds() - start);
        }
    state.counters["longest_ms"] = longest;
}
// One iteration, because a second would find the tab already open.
BENCHMARK(OpenTheTabOfAllExperts)->Iterations(1)->Unit(benchmark::kMillisecond);
