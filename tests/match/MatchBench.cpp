// The questions of a match are picked in less than 25 ms from a bank of 50,000, and in no more than three times what it
// takes from 3,000. A thousand matches with their storage take less than 30 s.
#include "match/questions/QuestionPicker.h"
#include "match/questions/QuestionStore.h"
#include "player/PlayerStats.h"
#include "tests/data/LoadedGame.h"
#include "tools/workshop/Simulation.h"

#include <benchmark/benchmark.h>

namespace {

void PickQuestions(benchmark::State& state) {
    LoadedGame game;
    QuestionStore::ForceAllQuestionsAsNonGlobal();
    Factory::Pack pack{.Reference = "large", .Locale = "en", .Global = true, .Categories = {{}}};
    for (int number = 0; number < state.range(0); ++number)
        pack.Categories[0].Questions.push_back({.Reference = "large" + std::to_string(number),
                                                .Text = "Which planet has the tallest volcano in the Solar System?",
                                                .Subject = "Science",
                                                .Grade = std::to_string(number % 15 + 1),
                                                .Order = number % 15 + 1,
                                                .Answers = {{"Mars", true}, {"Venus"}, {"Earth"}, {"Jupiter"}}});
    QuestionStore::StorePack(pack);
    QuestionStore::IsPackReady("large"); // waits until it is stored
    for (auto _ : state) benchmark::DoNotOptimize(QuestionPicker(15, false, false).Pick());
}

void PlayAThousandMatches(benchmark::State& state) {
    LoadedGame game;
    SimulatedPlayer player(SimulatedPlayer::average, 1);
    Simulation simulation(player);
    for (auto _ : state) simulation.PlayStage(StageStore::GetStageAtIndex(3), 1000);
}

BENCHMARK(PickQuestions)->Arg(3000)->Arg(50'000)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(PlayAThousandMatches)->Unit(benchmark::kSecond)->UseRealTime()->Iterations(1);

}
