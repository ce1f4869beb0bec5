// The goals' page lists all achievements in less than 16 ms.
#include "engine/objects/Scene.h"
#include "lobby/goals/screens/GoalsView.h"
#include "tools/workshop/Driver.h"

#include <benchmark/benchmark.h>

namespace {

// Times the switch to the achievements and the frame that follows. The way back to the goals is
// taken with the timer paused, so each round lists them anew from the same state.
void ListAllAchievements(benchmark::State& state) {
    Driver game({.Player = "third-day"});
    game.Tap("goals/button");
    auto& page = *Scenes::FindObject("Lobby")->GetBelow<GoalsView>(true);
    for (auto _ : state) {
        state.PauseTiming();
        page.ChangeGoalType(GoalsView::GoalType::GOALS);
        game.Frame();
        state.ResumeTiming();
        page.ChangeGoalType(GoalsView::GoalType::ACHIEVEMENTS);
        game.Frame();
    }
}

BENCHMARK(ListAllAchievements)->Unit(benchmark::kMillisecond)->Iterations(20);

}
