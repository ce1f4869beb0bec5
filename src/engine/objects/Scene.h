// The trees of objects that are on screen together. One scene is the running one: new objects go there. Objects that
// survive scene changes live in a scene of their own.
#pragma once
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <string_view>

#include "engine/frame/Event.h"
#include "engine/objects/Ref.h"

class SceneObject;

class Scene : public Referable {
public:
    explicit Scene(std::string sceneName);
    ~Scene() override;

    std::string const& Name() const { return name; }
    std::span<std::unique_ptr<SceneObject> const> Roots() const;
    SceneObject& Adopt(std::unique_ptr<SceneObject> tree);

    // What the roots hang on: a point in the middle of the screen, and no root's parent to anybody who asks.
    SceneObject& Top() const { return *top; }

private:
    std::string name;
    std::unique_ptr<SceneObject> top;
};

// A scene on its way in. It finishes when the loading is done and nobody holds it back.
class SceneLoad : public Referable {
public:
    // From 0 to 1; 0.9 means ready and held back.
    float Progress() const { return progress; }
    bool Done() const { return done; }
    void HoldBack(bool on) { heldBack = on; }

    std::function<void()> completed;

private:
    friend struct SceneQueue;
    float progress = 0;
    bool done = false;
    bool heldBack = false;
};

enum class SceneMode { Single, Additive };

namespace Scenes {
// What a scene of that name holds: the template scenes/NAME unless a program says otherwise.
using Builder = std::function<std::unique_ptr<SceneObject>(std::string const& name)>;
void SetBuilder(Builder builder);

Scene& Running();
std::span<std::unique_ptr<Scene> const> Loaded();
Scene* Find(std::string_view name);

// Replaces all loaded scenes, or joins them. The objects wake inside this call.
Scene& Load(std::string const& name, SceneMode mode = SceneMode::Single);
// The same in the frames to come.
Ref<SceneLoad> LoadLater(std::string const& name, SceneMode mode = SceneMode::Single);
void Unload(Scene& scene);

// Moves a tree to the scene that survives changes.
void KeepForever(SceneObject& root);
Scene& Surviving();

// A scene is about to go, its objects are still there; and a scene has come, its objects are awake.
Event<Scene&>& Leaving();
Event<Scene&>& Entered();

// "/Root/Panel/Label", or an object's exact name.
SceneObject* FindObject(std::string_view pathOrName);
// All active objects with that tag.
std::vector<SceneObject*> WithTag(std::string_view tag);
}
