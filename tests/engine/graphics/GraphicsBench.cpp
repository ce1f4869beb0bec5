/*
 * Times a frame over one crowded canvas: at rest, with one part moving, with the whole canvas
 * moving, with all texts changing, and with the pixels read back. The scene is built once and
 * shared, so a benchmark finds the parts where the one before it left them. The last one starts
 * the engine, which the others do without.
 */
#include <benchmark/benchmark.h>

#include "engine/Engine.h"
#include "engine/assets/Sprites.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Window.h"
#include "engine/layout/Canvas.h"
#include "engine/objects/Scene.h"
#include "engine/text/Text.h"

// Only ever grows; a figure is the difference between two readings.
static std::size_t allocations = 0;
// The memory comes from malloc, so both deletes below must give it to free.
[[gnu::noinline]] void* operator new(std::size_t size) {
    ++allocations;
    if (void* const memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
[[gnu::noinline]] void operator delete(void* memory) noexcept { std::free(memory); }
[[gnu::noinline]] void operator delete(void* memory, std::size_t) noexcept { std::free(memory); }

// A crowded screen: 700 pictures and 300 texts of some 20 letters, all visible.
static std::vector<Text*> const& CrowdedScreen() {
    static std::vector<Text*> texts;
    // Several benchmarks ask for the scene, and the library may run each of them more than once;
    // only the first call builds it.
    if (!texts.empty()) return texts;
    SceneObject& canvas = SceneObject::Create("canvas");
    canvas.Add<Canvas>();
    auto const frame = Sprites::Find("buttons/sunny"), icon = Sprites::Find("icons/coin");
    for (int i = 0; i < 1000; ++i) {
        SceneObject& part = SceneObject::Create("part", &canvas);
        part.Transform().SetSizeDelta({60, 30});
        // Ten columns 60 apart and a hundred rows 10 apart, from (-270, -500) for part 0 to (270,
        // 490) for part 999. Parts are 30 high, so neighbouring rows overlap.
        part.Transform().SetAnchoredPosition(
            {static_cast<float>(i % 10 * 60 - 270), static_cast<float>(i / 10 * 10 - 500)});
        if (i % 10 < 3) {
            texts.push_back(&part.Add<Text>());
            texts.back()->SetFontSize(5);
            texts.back()->SetText("Twenty letters, " + std::to_string(1000 + i));
            continue;
        }
        Image& image = part.Add<Image>();
        image.SetSprite(i % 2 ? frame : icon);
        image.SetType(i % 2 ? ImageType::Sliced : ImageType::Simple);
    }
    return texts;
}

// Everything but the driver's own work.
static void Frame() {
    Engine::Frame(0.016);
    Renderer::Compose();
}

static void StillFrame(benchmark::State& state) {
    CrowdedScreen();
    // Drawn before the count is read, so that what only a first frame allocates stays out of it.
    Frame();
    std::size_t const before = allocations;
    for (auto _ : state) Frame();
    // The sum over all iterations, not a figure for one frame.
    state.counters["allocations"] = static_cast<double>(allocations - before);
    state.counters["calls"] = static_cast<double>(Renderer::LastDrawing().calls);
    state.counters["graphics"] = static_cast<double>(Renderer::LastDrawing().graphics);
}
BENCHMARK(StillFrame)->Unit(benchmark::kMicrosecond);

static void OneMovingPicture(benchmark::State& state) {
    SceneObject& canvas = CrowdedScreen().front()->Owner().Root();
    float x = 0;
    for (auto _ : state) {
        canvas.Child(500).Transform().SetAnchoredPosition({x += 0.01f, 0});
        Frame();
    }
}
BENCHMARK(OneMovingPicture)->Unit(benchmark::kMicrosecond);

static void EverythingMoves(benchmark::State& state) {
    SceneObject& canvas = CrowdedScreen().front()->Owner().Root();
    float x = 0;
    for (auto _ : state) {
        canvas.Transform().SetAnchoredPosition({x += 0.001f, 0});
        Frame();
    }
}
BENCHMARK(EverythingMoves)->Unit(benchmark::kMicrosecond);

static void AllTextsChange(benchmark::State& state) {
    auto const& texts = CrowdedScreen();
    int number = 1000;
    for (auto _ : state) {
        // Stays between 1000 and 9999, so the text keeps its length while its last letters change
        // every frame.
        number = number == 9999 ? 1000 : number + 1;
        for (Text* const text : texts) text->SetText("Twenty letters, " + std::to_string(number));
        Frame();
    }
}
BENCHMARK(AllTextsChange)->Unit(benchmark::kMicrosecond);

// With the driver: on a machine without a graphics card this is the time the processor takes to colour the pixels.
static void SeenOnScreen(benchmark::State& state) {
    CrowdedScreen();
    Engine::Start({.hidden = true});
    Engine::Frame(0.016);
    for (auto _ : state) {
        Engine::Frame(0.016);
        // A screenshot needs finished pixels, so the drawing is inside the measured time.
        benchmark::DoNotOptimize(Window::Screenshot());
    }
}
BENCHMARK(SeenOnScreen)->Unit(benchmark::kMicrosecond);
