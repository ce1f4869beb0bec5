/*
 * Keeps the loaded scenes, the one that survives loading, and the queue of scenes to load later.
 * Each scene owns a top object under which its roots hang, and loading or unloading works on that
 * tree through Lifecycle. SceneQueue::Step takes the first queued load one stage further per call
 * and ends in Scenes::Load. Unloaded scenes move to `leaving`, so that references to them hold
 * until the next Step or Clear.
 */
#include "engine/objects/Scene.h"

#include "engine/frame/Guard.h"
#include "engine/objects/Lifecycle.h"
#include "engine/objects/SceneQueue.h"

#include <deque>

Scene::Scene(std::string sceneName)
    : name(std::move(sceneName))
    , top(SceneObject::Detached(name)) {
    // Must be set before ActivityChanged, which takes an object with neither parent nor scene as
    // inactive.
    top->scene = this;
    // With no size, the anchors of the roots all fall on one point.
    top->transform.SetSizeDelta({0, 0});
    Lifecycle::ActivityChanged(*top);
}
Scene::~Scene() = default;

std::span<std::unique_ptr<SceneObject> const> Scene::Roots() const { return top->Children(); }
SceneObject& Scene::Adopt(std::unique_ptr<SceneObject> tree) { return top->Adopt(std::move(tree)); }

namespace {
struct World {
    std::vector<std::unique_ptr<Scene>> loaded;
    std::vector<std::unique_ptr<Scene>> leaving; // freed when the frame ends
    std::unique_ptr<Scene> surviving = std::make_unique<Scene>("Surviving");
    Scene* running = nullptr;
    Scenes::Builder builder;
};
}

// Scenes stay until the process ends, like everything they may still name then.
static World& Everything() {
    static World& world = *new World;
    return world;
}

Event<Scene&>& Scenes::Leaving() {
    static Event<Scene&> event;
    return event;
}
Event<Scene&>& Scenes::Entered() {
    static Event<Scene&> event;
    return event;
}

void Scenes::SetBuilder(Builder builder) { Everything().builder = std::move(builder); }

// Never comes back empty-handed: without a running scene it adds an empty one, for which Entered
// is not raised.
Scene& Scenes::Running() {
    World& world = Everything();
    if (!world.running) {
        world.loaded.push_back(std::make_unique<Scene>("Empty"));
        world.running = world.loaded.back().get();
    }
    return *world.running;
}
std::span<std::unique_ptr<Scene> const> Scenes::Loaded() { return Everything().loaded; }
Scene& Scenes::Surviving() { return *Everything().surviving; }

Scene* Scenes::Find(std::string_view name) {
    for (auto const& scene : Everything().loaded)
        if (scene->Name() == name) return scene.get();
    return nullptr;
}

// Whatever hears of it may load and unload scenes itself, this one included. What is still hung there goes with it.
void Scenes::Unload(Scene& scene) {
    World& world = Everything();
    // Looked up anew after the callbacks, because they may have changed the vector or unloaded
    // this very scene.
    auto const place = [&] {
        return std::find_if(world.loaded.begin(), world.loaded.end(), [&](auto& s) { return s.get() == &scene; });
    };
    if (place() == world.loaded.end()) return;
    Leaving().Raise(scene);
    Destroy(scene.Top());
    auto const now = place();
    if (now == world.loaded.end()) return;
    // The top has no parent, so FreeDestroyed does not free it; it goes when `leaving` is cleared.
    world.leaving.push_back(std::move(*now));
    world.loaded.erase(now);
    // The scene loaded last of those remaining takes over.
    if (world.running == &scene) world.running = world.loaded.empty() ? nullptr : world.loaded.back().get();
}

Scene& Scenes::Load(std::string const& name, SceneMode mode) {
    World& world = Everything();
    // Built before anything is unloaded, so if the builder throws, the old scenes are still in
    // place.
    std::unique_ptr<SceneObject> tree = world.builder ? world.builder(name) : nullptr;
    if (mode == SceneMode::Single)
        while (!world.loaded.empty()) Unload(*world.loaded.back());
    Scene& scene = *world.loaded.emplace_back(std::make_unique<Scene>(name));
    // Set before the tree is adopted, so Running already names the new scene by then.
    if (mode == SceneMode::Single || !world.running) world.running = &scene;
    if (tree) scene.Adopt(std::move(tree));
    Entered().Raise(scene);
    return scene;
}

void Scenes::KeepForever(SceneObject& root) { root.SetParent(&Surviving().Top()); }

SceneObject* Scenes::FindObject(std::string_view pathOrName) {
    bool const byPath = pathOrName.starts_with('/');
    auto const search = [&](Scene const& scene) {
        // A leading slash means a path from the top: "/A/B" looks for "A/B" in each scene, and the
        // first match in loading order wins, with the surviving scene last.
        return byPath ? scene.Top().Find(pathOrName.substr(1)) : scene.Top().FindBelow(pathOrName);
    };
    for (auto const& scene : Everything().loaded)
        if (SceneObject* const found = search(*scene)) return found;
    return search(Surviving());
}

static void CollectTagged(SceneObject& object, std::string_view tag, std::vector<SceneObject*>& found) {
    // Cuts off the whole branch, so tagged objects below an inactive one are not found.
    if (!object.ActiveInHierarchy()) return;
    if (object.Tag() == tag) found.push_back(&object);
    for (auto const& child : object.Children()) CollectTagged(*child, tag, found);
}

std::vector<SceneObject*> Scenes::WithTag(std::string_view tag) {
    World& world = Everything();
    std::vector<SceneObject*> found;
    for (auto const& scene : world.loaded) CollectTagged(scene->Top(), tag, found);
    CollectTagged(Surviving().Top(), tag, found);
    return found;
}

namespace {
struct Pending {
    std::string name;
    SceneMode mode;
    std::unique_ptr<SceneLoad> load;
};
}
// A deque: whoever hears of a new scene may ask for the next one, while the name of this one is still read.
static std::deque<Pending>& Queue() {
    static auto& queue = *new std::deque<Pending>;
    return queue;
}

// The queue owns the load. The Ref tests as none once Step has taken the entry out, and following
// it after that throws MissingReference.
Ref<SceneLoad> Scenes::LoadLater(std::string const& name, SceneMode mode) {
    Queue().push_back({name, mode, std::make_unique<SceneLoad>()});
    return Queue().back().load.get();
}

// One step a frame: announced, ready, in place, gone from the queue.
void SceneQueue::Step() {
    Everything().leaving.clear();
    if (Queue().empty()) return;
    SceneLoad& load = *Queue().front().load;
    // A finished load stays in front until the next Step, which gives HasJustLoaded its moment to
    // answer true.
    if (load.done) {
        Queue().pop_front();
    } else if (load.progress < 0.9f) {
        // A load that is held back waits at this value.
        load.progress = 0.9f;
    } else if (!load.heldBack) {
        Guard("loading scene " + Queue().front().name,
              [&] { Scenes::Load(Queue().front().name, Queue().front().mode); });
        load.progress = 1;
        // Set before `completed` is called, so the callback finds the load done.
        load.done = true;
        if (load.completed) Guard("scene loaded", load.completed);
    }
}

bool SceneQueue::HasJustLoaded() { return !Queue().empty() && Queue().front().load->done; }

void SceneQueue::Clear() {
    World& world = Everything();
    // What is destroyed may make something new.
    while (!world.loaded.empty() || !world.surviving->Roots().empty()) {
        while (!world.loaded.empty()) Scenes::Unload(*world.loaded.back());
        // Destroyed roots stay in the list until FreeDestroyed removes them, so the index stays
        // right.
        for (std::size_t i = 0; i < world.surviving->Roots().size(); ++i) Destroy(*world.surviving->Roots()[i]);
        // Goes before the scenes are freed, since its dead lists may still point at their objects.
        Lifecycle::FreeDestroyed();
        world.leaving.clear();
    }
    Queue().clear();
}
