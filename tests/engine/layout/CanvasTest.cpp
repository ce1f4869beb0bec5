/*
 * Checks two things about canvases: how their size and scale follow the screen, and in which order
 * they are drawn as layers. The first test walks through screen sizes and reads the canvas back in
 * its own units, the second reorders a small tree and compares the list of layers after each step.
 */
#include "engine/layout/Canvas.h"

#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/layout/CanvasScaler.h"
#include "engine/layout/Screen.h"
#include "engine/objects/Scene.h"
#include "engine/objects/SceneObject.h"

static void ExpectNear(Vector2 is, Vector2 expected) {
    EXPECT_NEAR(is.x, expected.x, 0.01f);
    EXPECT_NEAR(is.y, expected.y, 0.01f);
}

TEST(CanvasTest, FillsEveryScreen) {
    Scenes::Load("Canvas");
    Canvas& canvas = SceneObject::Create("canvas").Add<Canvas>();
    auto& scaler = canvas.Owner().Add<CanvasScaler>();
    struct Case {
        Vector2 screen;
        float match;
        Vector2 size;
        float pixelsPerUnit;
    };
    // A match of 0 fits the width of 640, a match of 1 the height of 1136. For 1080 × 2340 that is
    // 1080 / 640 = 1.6875 and a height of 2340 / 1.6875 = 1386.67, or 2340 / 1136 = 2.06 and a
    // width of 524.31.
    for (Case const& c : {Case{{640, 1136}, 1, {640, 1136}, 1}, Case{{1280, 2272}, 0, {640, 1136}, 2},
                          Case{{1080, 2340}, 0, {640, 1386.67f}, 1.6875f},
                          Case{{1080, 2340}, 1, {524.31f, 1136}, 2.06f}, Case{{1536, 2048}, 1, {852, 1136}, 1.8028f}}) {
        Screen::SetSize(c.screen);
        scaler.SetMatchWidthOrHeight(c.match);
        ExpectNear(canvas.Transform().Size(), c.size);
        EXPECT_NEAR(canvas.ScaleFactor(), c.pixelsPerUnit, 0.001f);

        ExpectNear(canvas.Transform().FromWorld(Screen::ToWorld({0, 0})), -c.size / 2);
        ExpectNear(canvas.Transform().ToWorld({0, c.size.y / 2}), {0, Screen::worldHeight / 2});
    }
    // The screen size is shared by all tests, so it does not stay at the last case.
    Screen::SetSize({540, 960});
}

TEST(CanvasTest, LayersFollowOrderThenHierarchy) {
    Scenes::Load("Canvas");
    Canvas& overlay = SceneObject::Create("overlay").Add<Canvas>();
    overlay.SetSortingOrder(10);
    Canvas& first = SceneObject::Create("first").Add<Canvas>();
    Canvas& second = SceneObject::Create("second").Add<Canvas>();
    Canvas& nested = SceneObject::Create("nested", &first.Owner()).Add<Canvas>();
    using Layers = std::vector<Canvas*>;
    EXPECT_EQ(Canvas::Layers(), (Layers{&first, &second, &overlay}));

    nested.SetSortingOrder(20);
    EXPECT_EQ(Canvas::Layers(), (Layers{&first, &second, &overlay})) << "it needs to override the order above it";
    nested.SetOverrideSorting(true);
    EXPECT_EQ(Canvas::Layers(), (Layers{&first, &second, &overlay, &nested}));
    second.Owner().SetAsFirstSibling();
    nested.SetSortingOrder(0);
    // With equal orders the tree decides: nested comes right after its parent, and the overlay
    // with 10 stays on top.
    EXPECT_EQ(Canvas::Layers(), (Layers{&second, &first, &nested, &overlay}));
    first.Owner().SetActive(false);
    EXPECT_EQ(Canvas::Layers(), (Layers{&second, &overlay}));
    EXPECT_EQ(&nested.Root(), &first);
}
