#include <benchmark/benchmark.h>
#include <ctime>

#include "engine/Engine.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Window.h"
#include "engine/objects/Scene.h"

// From the start of the program to the first picture on the screen, and what takes how long of the processor, in
// milliseconds. Without a graphics card much of it is the driver's, which then compiles and draws by itself. Only the
// first time counts, so it runs once.
static void StartToFirstFrame(benchmark::State& state) {
    std::clock_t last = 0;
    auto const note = [&](char const* step) {
        std::clock_t const now = std::clock();
        state.counters[step] = static_cast<double>(now - last) * 1000 / CLOCKS_PER_SEC;
        last = now;
    };
    note("0 program");
    for (auto _ : state) {
        Engine::Start({.hidden = true});
        note("1 window");
        Scenes::Load("Gallery");
        note("2 scene");
        Engine::Frame(0);
        note("3 frame");
        benchmark::DoNotOptimize(Window::Screenshot());
        note("4 drawing");
    }
}
BENCHMARK(StartToFirstFrame)->Iterations(1)->Unit(benchmark::kMillisecond);
