// A loaded game with an empty canvas, on which a test puts the widgets that it tries.
#pragma once
#include "engine/Engine.h"
#include "engine/assets/Template.h"
#include "engine/input/Input.h"
#include "engine/layout/Canvas.h"
#include "engine/objects/Scene.h"
#include "engine/text/Text.h"
#include "tests/data/LoadedGame.h"

// A derived or local instance starts the whole engine, so two of them must not overlap. The engine
// is stopped in the destructor's body, while the canvas and the game still exist.
class KitScreen {
public:
    static constexpr double frameSeconds = 1. / 60;

    explicit KitScreen(std::string_view rows = "{}")
        : game(rows) {
        Engine::Start({.width = 640, .height = 1136, .screen = false});
        Scenes::Load("Test");
        canvas = SceneObject::Create("canvas");
        canvas->Add<Canvas>();
    }
    ~KitScreen() { Engine::Stop(); }

    SceneObject& Put(std::string_view templateName) { return Template::Get(templateName)->Instantiate(canvas.Get()); }
    SceneObject& PutXml(std::string xml) { return Template::Parse("test", std::move(xml))->Instantiate(canvas.Get()); }

    // Runs whole frames until the time has passed. A wait above zero therefore has at least one
    // frame, and may last up to a frame longer than asked.
    static void Wait(double seconds) {
        for (double passed = 0; passed < seconds; passed += frameSeconds) Engine::Frame(frameSeconds);
    }
    // The named object must exist below the given one and hold a text, as neither is checked.
    static std::string TextOf(SceneObject const& object, std::string_view name) {
        return object.FindBelow(name)->GetBelow<Text>(true)->Content();
    }

    LoadedGame game;
    Ref<SceneObject> canvas;
};
