/*
 * Times one hit test over a large tree: the scene is built once outside the loop, and each pass
 * asks again for the object under the same pixel.
 */
#include <benchmark/benchmark.h>

#include "engine/controls/Button.h"
#include "engine/graphics/Graphic.h"
#include "engine/input/HitTest.h"
#include "engine/layout/Canvas.h"
#include "engine/objects/Scene.h"

// A finger on a long list: 1,000 rows with a button and three pictures each.
static void FindWhatIsTouched(benchmark::State& state) {
    Scenes::Load("List");
    SceneObject& canvas = SceneObject::Create("canvas");
    canvas.Add<Canvas>();
    for (int i = 0; i < 1000; ++i) {
        SceneObject& row = SceneObject::Create("row", &canvas);
        // The rows run from 500 down to 500 - 100 × 999 = -99,400.
        row.Transform().SetAnchoredPosition({0, 500 - 100 * static_cast<float>(i)});
        row.Add<Graphic>();
        row.Add<Button>();
        for (int part = 0; part < 3; ++part) SceneObject::Create("part", &row).Add<Graphic>();
    }
    for (auto _ : state) benchmark::DoNotOptimize(HitTest::ObjectForFinger({270, 480}));
}
BENCHMARK(FindWhatIsTouched)->Unit(benchmark::kMicrosecond);
