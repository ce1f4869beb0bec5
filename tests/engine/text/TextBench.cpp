/*
 * Measures a frame with 300 texts that all change, a frame in which none does, and the bare
 * HarfBuzz shaping of the same number of lines. The first two share one screen, which is built on
 * first use and then kept. Their difference is the cost of changing the texts, and the third tells
 * how much of that is shaping.
 */
#include <benchmark/benchmark.h>
#include <hb.h>

#include "engine/Engine.h"
#include "engine/layout/Canvas.h"
#include "engine/objects/SceneObject.h"
#include "engine/text/Font.h"
#include "engine/text/Text.h"

static constexpr int count = 300;

// Some 20 letters each, new ones every time.
static std::string Line(long frame, int text) {
    // Frame 0 and text 0 give "Ana wins 10000000 x0", 20 letters. The frame changes the number and
    // the suffix tells the texts of one frame apart, so no line can be reused from the frame
    // before.
    return "Ana wins " + std::to_string(frame * 7919 + text * 104729 + 10'000'000) + " x" + std::to_string(text);
}

static std::vector<Text*>& Screen() {
    // Runs once, however often the benchmarks are called. The scene owns the texts; the vector
    // only points to them.
    static std::vector<Text*> texts = [] {
        Engine::Start({.hidden = true});
        SceneObject& canvas = SceneObject::Create("canvas");
        canvas.Add<Canvas>();
        std::vector<Text*> all;
        for (int i = 0; i < count; ++i) {
            SceneObject& object = SceneObject::Create("text", &canvas);
            object.Transform().SetSizeDelta({200, 30});
            // Three columns at -200, 0 and 200 and a hundred rows 11 apart. Text 299 stands in
            // column 2 and row 99, at 200 and 549.
            object.Transform().SetAnchoredPosition(
                {static_cast<float>(i % 3 * 200 - 200), static_cast<float>(i / 3 * 11 - 540)});
            all.push_back(&object.Add<Text>());
            all.back()->SetStyle("small");
            all.back()->SetText(Line(0, i));
        }
        return all;
    }();
    return texts;
}

static void TextsChangeEachFrame(benchmark::State& state) {
    auto const& texts = Screen();
    long frame = 0;
    for (auto _ : state) {
        // Counts from 1, as the screen was built with the lines of frame 0.
        ++frame;
        for (int i = 0; i < count; ++i) texts[static_cast<std::size_t>(i)]->SetText(Line(frame, i));
        Engine::Frame(0.016);
    }
}
BENCHMARK(TextsChangeEachFrame)->Unit(benchmark::kMillisecond);

static void TextsStandStill(benchmark::State& state) {
    // Called only to have the screen built before the measuring begins.
    Screen();
    for (auto _ : state) Engine::Frame(0.016);
}
BENCHMARK(TextsStandStill)->Unit(benchmark::kMillisecond);

// What the shaping library takes for the same letters by itself.
static void BareShaping(benchmark::State& state) {
    // Belongs to the Font, so only the buffer is destroyed at the end.
    hb_font_t* const font = Font::Named("Open Sans Bold").Shaper();
    hb_buffer_t* const buffer = hb_buffer_create();
    long frame = 0;
    for (auto _ : state) {
        ++frame;
        for (int i = 0; i < count; ++i) {
            std::string const line = Line(frame, i);
            // Keeps the buffer's memory, so that allocating is not measured for each line.
            hb_buffer_clear_contents(buffer);
            hb_buffer_add_utf8(buffer, line.data(), static_cast<int>(line.size()), 0, -1);
            // Clearing also forgot script and direction, and hb_shape needs a direction.
            hb_buffer_guess_segment_properties(buffer);
            hb_shape(font, buffer, nullptr, 0);
        }
    }
    hb_buffer_destroy(buffer);
}
BENCHMARK(BareShaping)->Unit(benchmark::kMillisecond);
