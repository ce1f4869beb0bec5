#include "core/chance/DataStructureTools.h"

#include <benchmark/benchmark.h>

// A gift box draws from some dozens of rewards, each time the player opens one.
static void ChooseByWeight(benchmark::State& state) {
    OrderedMap<std::string, float> weights;
    for (int item = 0; item < state.range(0); ++item)
        weights["reward_" + std::to_string(item)] = static_cast<float>(item % 7 + 1);
    Random random(1);
    for (auto _ : state) benchmark::DoNotOptimize(DataStructureTools::ChooseByWeight(weights, random));
}
BENCHMARK(ChooseByWeight)->Arg(8)->Arg(64)->Arg(512);
