// A canvas of 640 × 1136 units on a screen of as many pixels, for tests that tap.
#pragma once
#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/graphics/Graphic.h"
#include "engine/input/Input.h"
#include "engine/layout/Canvas.h"
#include "engine/layout/Screen.h"
#include "engine/objects/Scene.h"

class OnScreen : public testing::Test {
protected:
    void SetUp() override {
        Engine::Start({.width = 640, .height = 1136, .screen = false});
        Input::SetEnabled(true);
        Scenes::Load("Test");
        canvas = &SceneObject::Create("canvas").Add<Canvas>();
    }
    void TearDown() override { Input::CancelPress(); }

    // A tappable rectangle, placed by its lower left corner in canvas units.
    SceneObject& Box(std::string name, Rect place, SceneObject* parent = nullptr) {
        SceneObject& box = SceneObject::Create(std::move(name), parent ? parent : &canvas->Owner());
        RectTransform& at = box.Transform();
        at.SetAnchors({0, 0}, {0, 0});
        at.SetPivot({0, 0});
        at.SetSize(place.Size());
        at.SetAnchoredPosition(place.Min());
        box.Add<Graphic>();
        return box;
    }
    static void Frame(double seconds = 0.01) { Engine::Frame(seconds); }
    static void Frames(int count) {
        for (int i = 0; i < count; ++i) Frame();
    }
    // In steps, as a finger moves, a frame each.
    static void Drag(Vector2 from, Vector2 to, int steps = 5) {
        Input::Press(from);
        for (int i = 1; i <= steps; ++i) {
            Input::Move(Lerp(from, to, static_cast<float>(i) / static_cast<float>(steps)));
            Frame();
        }
    }

    Canvas* canvas = nullptr;
};
