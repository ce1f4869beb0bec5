#include <benchmark/benchmark.h>

#include "engine/Engine.h"
#include "engine/layout/ContentSizeFitter.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LineGroup.h"
#include "engine/objects/Scene.h"
#include "engine/objects/SceneObject.h"

// A list as screens have it: rows with an icon, a name that takes what room there is, and a number.
static SceneObject& List(int rows) {
    Scenes::Load("List");
    SceneObject& list = SceneObject::Create("list");
    list.Transform().SetSize({600, 100});
    list.Add<VerticalGroup>().SetSpacing(8);
    list.Add<ContentSizeFitter>().SetFit(Fit::None, Fit::Preferred);
    for (int i = 0; i < rows; ++i) {
        SceneObject& row = SceneObject::Create("row", &list);
        row.Add<HorizontalGroup>().SetSpacing(10);
        for (float const width : {64.f, 200.f, 80.f}) {
            auto& part = SceneObject::Create("part", &row).Add<LayoutElement>();
            part.SetPreferredWidth(width);
            part.SetPreferredHeight(64);
            part.SetFlexibleWidth(width == 200 ? 1 : 0);
        }
    }
    return list;
}

static void LayOutWholeList(benchmark::State& state) {
    for (auto _ : state) {
        state.PauseTiming();
        SceneObject& list = List(static_cast<int>(state.range(0)));
        state.ResumeTiming();
        Layout::RebuildNow(list);
    }
}
BENCHMARK(LayOutWholeList)->Arg(1)->Arg(1000)->Unit(benchmark::kMicrosecond);

// The number in one row gets wider; the row stays as high as it was.
static void ChangeOneRow(benchmark::State& state) {
    SceneObject& list = List(static_cast<int>(state.range(0)));
    Layout::RebuildNow(list);
    auto& number = *list.Child(list.ChildCount() / 2).Child(2).Get<LayoutElement>();
    float width = 80;
    for (auto _ : state) {
        number.SetPreferredWidth(width = 160 - width + 1);
        Layout::RebuildNow(number.Owner());
    }
}
BENCHMARK(ChangeOneRow)->Arg(1)->Arg(1000)->Unit(benchmark::kMicrosecond);

// A row in the middle opens: all below it move.
static void OpenOneRow(benchmark::State& state) {
    SceneObject& list = List(static_cast<int>(state.range(0)));
    Layout::RebuildNow(list);
    auto& name = *list.Child(list.ChildCount() / 2).Child(1).Get<LayoutElement>();
    float height = 64;
    for (auto _ : state) {
        name.SetPreferredHeight(height = height > 64 ? 64 : 200);
        Layout::RebuildNow(name.Owner());
    }
}
BENCHMARK(OpenOneRow)->Arg(1)->Arg(1000)->Unit(benchmark::kMicrosecond);

// The finger pulls the list a little further.
static void ScrollList(benchmark::State& state) {
    SceneObject& list = List(static_cast<int>(state.range(0)));
    Layout::RebuildNow(list);
    float at = 0;
    for (auto _ : state) {
        list.Transform().SetAnchoredPosition({0, ++at});
        Layout::Settle();
    }
}
BENCHMARK(ScrollList)->Arg(1)->Arg(1000)->Unit(benchmark::kMicrosecond);
