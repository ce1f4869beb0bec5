/*
 * Measures what a row of a long list costs in three ways: made from a template that was read
 * before, read and made each time, and put together by code. The two that fill a list empty it
 * whenever it has a thousand rows, with the clock stopped, so neither memory nor the list grows
 * without end.
 */
#include <benchmark/benchmark.h>

#include "engine/Engine.h"
#include "engine/assets/Sprites.h"
#include "engine/assets/Template.h"
#include "engine/controls/Button.h"
#include "engine/graphics/Image.h"
#include "engine/layout/LineGroup.h"
#include "engine/objects/Scene.h"
#include "engine/text/Text.h"

// A row as long lists have it: ten objects with pictures, texts and a button.
static constexpr char const* row = R"(
    <object name="row" size="560 90">
      <HorizontalGroup spacing="10"/>
      <object name="frame" size="80 80"><Image sprite="panels/row" type="Sliced"/>
        <object name="face" anchors="stretch" inset="6"><Image sprite="icons/coin"/></object>
      </object>
      <object name="name" size="200 40"><Text style="small" text="Ada Lovelace"/></object>
      <object name="level" size="60 40"><Text style="small" text="12"/></object>
      <object name="prize" size="60 60"><Image sprite="icons/coin"/>
        <object name="count" anchors="bottom" size="60 20"><Text style="small" text="250"/></object>
      </object>
      <object name="collect" size="120 60"><Image sprite="buttons/sunny" type="Sliced"/><Button/>
        <object name="label" anchors="stretch"><Text style="small" text="Collect"/></object>
        <object name="glow" anchors="stretch" active="false"><Image sprite="buttons/sunny"/></object>
      </object>
    </object>)";

// Returns the object that takes the rows. The engine and a scene are needed even where a benchmark
// has no use for that object.
static SceneObject& Screen() {
    Engine::Start({.screen = false});
    Scenes::Load("List");
    return SceneObject::Create("list");
}

static void MakeRowFromTemplate(benchmark::State& state) {
    SceneObject& list = Screen();
    // Read once outside the loop, so only the making of the objects is measured.
    auto const made = Template::Parse("Row", row);
    for (auto _ : state) {
        made->Instantiate(&list);
        if (list.ChildCount() < 1000) continue;
        state.PauseTiming();
        for (auto const& child : list.Children()) Destroy(*child);
        // A frame of no length, run while the clock stands, so what the engine does about the
        // destroyed rows isn't counted.
        Engine::Frame(0);
        state.ResumeTiming();
    }
}
BENCHMARK(MakeRowFromTemplate)->Unit(benchmark::kMicrosecond);

static void ReadTemplateAndMakeRow(benchmark::State& state) {
    Screen();
    // Nothing keeps the built row, so its destruction falls into the measured time as well.
    for (auto _ : state) benchmark::DoNotOptimize(Template::Parse("Row", row)->Build());
}
BENCHMARK(ReadTemplateAndMakeRow)->Unit(benchmark::kMicrosecond);

// The bare objects and components of the same row, made by code.
static void MakeRowByHand(benchmark::State& state) {
    SceneObject& list = Screen();
    auto const picture = Sprites::Find("icons/coin");
    for (auto _ : state) {
        auto made = SceneObject::Detached("row");
        // Nine parts and the row itself make the ten objects of the template. Odd numbers become
        // the four texts, even ones the five pictures. The button and the group that sets the
        // parts in line are left out.
        for (int i = 0; i < 9; ++i) {
            SceneObject& part = made->Adopt(SceneObject::Detached("part"));
            if (i % 2)
                part.Add<Text>().SetText("Ada Lovelace");
            else
                part.Add<Image>().SetSprite(picture);
        }
        // The row joins the list only when it is complete; until then its parts are added outside
        // the scene.
        list.Adopt(std::move(made));
        if (list.ChildCount() < 1000) continue;
        state.PauseTiming();
        for (auto const& child : list.Children()) Destroy(*child);
        Engine::Frame(0);
        state.ResumeTiming();
    }
}
BENCHMARK(MakeRowByHand)->Unit(benchmark::kMicrosecond);
