// A list of 1,000 rows opens without a frame over 16 ms and is full within a second, which is 60 frames. No frame of a
// reward reveal takes 4 ms. Both without the drawing.
#include "tests/rewards/RewardScreen.h"
#include "ui/lists/ScrollList.h"
#include "ui/sound/SoundManager.h"

#include <benchmark/benchmark.h>

// The database and the mixer have threads of their own, which hold up no frame.
static double ThreadMilliseconds() {
    timespec used{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &used);
    return static_cast<double>(used.tv_sec) * 1e3 + static_cast<double>(used.tv_nsec) / 1e6;
}

// Runs frames until `done`, and reports how many they were and how much processor time the longest took.
static void MeasureFrames(benchmark::State& state, Callback const& begin, std::function<bool()> const& done) {
    double longest = 0;
    int frames = 0;
    for (; frames == 0 || !done(); ++frames) {
        double const start = ThreadMilliseconds();
        if (frames == 0) begin();
        Engine::Frame(KitScreen::frameSeconds);
        longest = std::max(longest, ThreadMilliseconds() - start);
    }
    state.counters["frames"] = frames;
    state.counters["longest_ms"] = longest;
}

static void OpenAThousandRows(benchmark::State& state) {
    KitScreen screen;
    auto& list = *screen.Put("lists/List").Get<ScrollList>();
    auto const row = Template::Parse("row", R"(<object size="560 90"><Image sprite="panels/row" type="Sliced"/>
        <object name="face" anchors="left" size="80 80"><Image sprite="icons/coin"/></object>
        <object name="name" size="200 40"><Text style="body"/></object>
        <use template="buttons/LeafSmall" anchors="right" label.text="@claim"/></object>)");
    auto const fill = [](SceneObject& made, int, int index) {
        made.GetBelow<Text>()->SetText("Player " + std::to_string(index));
    };
    auto const open = [&] { list.AddItemsAndInitLazy<SceneObject>(std::vector<int>(1000), fill, 20, 20, true, row); };
    // A running game has its fonts and pictures already.
    row->Instantiate(screen.canvas.Get());
    screen.Wait(0.1);
    for (auto _ : state) MeasureFrames(state, open, [&] { return list.ItemCount() == 1000; });
}
BENCHMARK(OpenAThousandRows)->Iterations(1)->Unit(benchmark::kMillisecond);

static void RevealRewards(benchmark::State& state) {
    RewardScreen screen;
    // A running scene has prepared the view, and has opened the sound device.
    screen.view.Initialize();
    SoundManager::PlaySound("GenericButton");
    screen.Wait(0.1);
    auto const reveal = [&] {
        screen.Reveal({{"soft_currency", 1500}, {"powerup_crowd", 3}, {"expert_mirel_tavisk", 4}});
    };
    for (auto _ : state) MeasureFrames(state, reveal, [&] { return !screen.view.IsActive(); });
}
BENCHMARK(RevealRewards)->Iterations(1)->Unit(benchmark::kMillisecond);
