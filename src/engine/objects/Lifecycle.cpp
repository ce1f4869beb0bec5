/*
 * Carries components through their life, from waking to being freed. Calls that report a change of
 * activity, parent, enabled flag or size take effect at once on flags and callbacks, or leave
 * entries in the shared Lists, which the frame's methods work off later. Destroying takes two
 * steps: DestroyTree and DestroyComponent run the callbacks and mark the target, and FreeDestroyed
 * releases the memory. Raw component pointers gathered for a round of callbacks rely on that
 * delay, so FreeDestroyed must not run inside such a round.
 */
#include "engine/objects/Lifecycle.h"

#include "engine/frame/Guard.h"
#include "engine/frame/Routine.h"
#include "engine/frame/Time.h"
#include "engine/frame/Waiting.h"
#include "engine/layout/Layout.h"
#include "engine/objects/Scene.h"

namespace {
// Entries that may outlive their target are Refs. The plain pointers in the update lists are
// dropped by FreeDestroyed before it frees anything, and the dead lists are emptied there or by
// Forget.
struct Lists {
    std::vector<Ref<Component>> starts;
    std::vector<Component*> updates;
    std::vector<Component*> lateUpdates;
    std::vector<Ref<SceneObject>> resized;
    // The first entry of `resized` not yet told. It is kept here and not in NoticeSizes so that a
    // nested call goes on where the outer one stands.
    std::size_t nextResized = 0;
    std::vector<SceneObject*> deadObjects;
    std::vector<Component*> deadComponents;
    std::vector<std::pair<Ref<SceneObject>, double>> doomed;
    std::uint32_t hierarchyVersion = 1;
    bool unsorted = true;
};
}

static Lists& All() {
    static auto& lists = *new Lists; // outlives every object
    return lists;
}

template <class Callback> static void Call(Component const& component, std::string_view what, Callback&& callback) {
    // Handed over as a callable, so Call itself never builds the path for a callback.
    auto const origin = [&] {
        return component.Owner().Path() + " " + std::string(component.TypeName()) + "." + std::string(what);
    };
    Guard(origin, std::forward<Callback>(callback));
}

void Lifecycle::Wake(Component& component) {
    if (component.awake || component.Destroyed()) return;
    // Set before the callback, so that an Awake which leads back here does not run twice.
    component.awake = true;
    Call(component, "Awake", [&] { component.Awake(); });
}

// Does not test `awake`: callers wake the component first or check the flag themselves. The other
// conditions are tested here because Awake may just have disabled or destroyed it.
void Lifecycle::Run(Component& component) {
    if (component.running || !component.enabled || component.dying || component.Destroyed()) return;
    if (!component.owner->activeInHierarchy) return;
    component.running = true;
    ++All().hierarchyVersion;
    if (component.type->updates || component.type->updatesLate) All().unsorted = true;
    // A component switched on, off and on again before the next RunStarts is still listed once.
    if (!component.started && !component.startListed) {
        component.startListed = true;
        All().starts.push_back(&component);
    }
    // Comes last, when the state is complete: if OnEnable disables its own component, Pause finds
    // it running and OnDisable follows properly.
    Call(component, "OnEnable", [&] { component.OnEnable(); });
}

// The update lists are not marked unsorted, as RunUpdates and RunLateUpdates skip what is not
// running. Run marks them when the component comes back.
void Lifecycle::Pause(Component& component) {
    if (!component.running) return;
    component.running = false;
    ++All().hierarchyVersion;
    Call(component, "OnDisable", [&] { component.OnDisable(); });
}

// Sets flags only and calls no component, so the whole tree has its new state before the first
// callback sees it. A child that is switched off itself keeps its false flag, and so does all
// below it.
void Lifecycle::FlagActive(SceneObject& object, bool active) {
    object.activeInHierarchy = active;
    // Must follow the assignment, because Resized ignores inactive objects.
    if (active) Resized(object.transform);
    for (auto const& child : object.children)
        if (child->activeSelf && !child->dying && !child->Destroyed()) FlagActive(*child, active);
}

// Callbacks may change the tree while it wakes, sleeps or is destroyed, so they are called from a list made before.
template <class Wanted> static void List(SceneObject const& object, Wanted wanted, std::vector<Component*>& into) {
    for (auto const& component : object.Components())
        if (wanted(*component)) into.push_back(component.get());
    // Own components come before those of the children, so a parent wakes before what hangs below
    // it.
    for (auto const& child : object.Children()) List(*child, wanted, into);
}
template <class Wanted> static std::vector<Component*> Listed(SceneObject const& object, Wanted wanted) {
    std::vector<Component*> components;
    List(object, wanted, components);
    return components;
}

void Lifecycle::WakeTree(SceneObject& object) {
    for (Component* const component : Listed(object, [](Component const& c) { return c.owner->activeInHierarchy; })) {
        // An earlier callback in this round may have switched the object off again.
        if (!component->owner->activeInHierarchy) continue;
        Wake(*component);
        Run(*component);
    }
}

void Lifecycle::SleepTree(SceneObject& object) {
    for (Component* const component : Listed(object, [](Component const& c) { return c.awake; })) {
        if (component->owner->activeInHierarchy) continue;
        Pause(*component);
        // Also reached for a disabled component, where Pause does nothing: its routines and waits
        // end with the object's activity, while disabling alone leaves them going.
        Routines::StopAllOf(*component);
        Waiting::EndAllOf(*component);
    }
}

void Lifecycle::ActivityChanged(SceneObject& object) {
    // An object without a parent is active only as the top of a scene, so a detached tree stays
    // asleep until it is hung into one.
    bool const above = object.parent ? object.parent->activeInHierarchy : object.scene != nullptr;
    bool const active = above && object.activeSelf && !object.dying && !object.Destroyed();
    // Moving between two active parents ends here and wakes nothing anew.
    if (active == object.activeInHierarchy) return;
    FlagActive(object, active);
    if (active)
        WakeTree(object);
    else
        SleepTree(object);
}

// A component that has not woken yet is left alone when enabled; WakeTree or Added wakes and runs
// it once its object is active.
void Lifecycle::EnabledChanged(Component& component) {
    if (!component.enabled)
        Pause(component);
    else if (component.awake)
        Run(component);
}

void Lifecycle::Added(Component& component) {
    if (!component.owner->activeInHierarchy) return;
    Wake(component);
    Run(component);
}

std::uint32_t Lifecycle::HierarchyVersion() { return All().hierarchyVersion; }

// Each of them may add and destroy others.
void Lifecycle::Tell(SceneObject& object, std::string_view what, void (Component::*notice)()) {
    // Goes by index and reads the size anew, since a callback may add components and make the
    // vector move its storage. Disabled components are told too, as only `awake` counts.
    for (std::size_t i = 0; i < object.components.size(); ++i)
        if (Component& component = *object.components[i]; component.awake && !component.Destroyed())
            Call(component, what, [&] { (component.*notice)(); });
}

void Lifecycle::ChildrenChanged(SceneObject* parent) {
    All().unsorted = true;
    ++All().hierarchyVersion;
    if (!parent || parent->Destroyed()) return;
    Tell(*parent, "OnChildrenChanged", &Component::OnChildrenChanged);
}

void Lifecycle::ParentChanged(SceneObject& object) {
    Tell(object, "OnParentChanged", &Component::OnParentChanged);
    for (std::size_t i = 0; i < object.children.size(); ++i) ParentChanged(*object.children[i]);
}

void Lifecycle::RunStarts() {
    auto& starts = All().starts;
    // The size is read on each pass, so what begins to run inside a Start gets its own Start in
    // the same round.
    for (std::size_t i = 0; i < starts.size(); ++i) {
        // A copy, because the vector may move its entries while Start runs.
        Ref<Component> const component = starts[i];
        if (!component) continue;
        // Cleared even if the component is paused now, so that Run can list it again later.
        component->startListed = false;
        if (!component->running) continue;
        component->started = true;
        Call(*component, "Start", [&] { component->Start(); });
    }
    starts.clear();
}

// Depth first, an object's components before its children's; this is the order in which updates
// are called.
void Lifecycle::CollectUpdates(SceneObject& object) {
    if (!object.activeInHierarchy) return;
    for (auto const& component : object.components) {
        if (!component->running) continue;
        if (component->type->updates) All().updates.push_back(component.get());
        if (component->type->updatesLate) All().lateUpdates.push_back(component.get());
    }
    for (auto const& child : object.children) CollectUpdates(*child);
}

void Lifecycle::SortUpdates() {
    if (!All().unsorted) return;
    All().unsorted = false;
    All().updates.clear();
    All().lateUpdates.clear();
    for (auto const& scene : Scenes::Loaded()) CollectUpdates(scene->Top());
    // Surviving objects update after those of all loaded scenes.
    CollectUpdates(Scenes::Surviving().Top());
}

// What is destroyed meanwhile stays allocated until the frame ends; what is added waits for the next round.
void Lifecycle::RunUpdates() {
    SortUpdates();
    // A component that began to run after the last RunStarts has not had its Start, and is passed
    // over until it has.
    for (Component* const component : All().updates)
        if (component->running && component->started) Call(*component, "Update", [&] { component->Update(); });
}

void Lifecycle::RunLateUpdates() {
    SortUpdates();
    for (Component* const component : All().lateUpdates)
        if (component->running && component->started) Call(*component, "LateUpdate", [&] { component->LateUpdate(); });
}

void Lifecycle::Resized(RectTransform& transform) {
    // Inactive objects are not listed; FlagActive lists them when they become active.
    if (transform.listed || !transform.owner.activeInHierarchy) return;
    transform.listed = true;
    All().resized.push_back(&transform.owner);
}

// A component that hears of its new size may have everything laid out at once: then that call goes on with the rest.
// What is resized meanwhile waits for the next one.
bool Lifecycle::NoticeSizes() {
    auto& resized = All().resized;
    std::size_t& next = All().nextResized;
    // The end is fixed on entry, but a nested call may finish and clear the list. With three
    // entries and a callback at the first, the nested call tells the other two and resets `next`
    // to 0; back here min(3, 0) is 0 and the loop ends.
    for (std::size_t const end = resized.size(); next < std::min(end, resized.size());) {
        Ref<SceneObject> const object = std::move(resized[next++]);
        if (!object) continue;
        RectTransform& transform = object->transform;
        // Cleared before the callbacks, so a size changed by one of them is listed again.
        transform.listed = false;
        // Reading it also clears the stale flags; while the rectangle is stale, Invalidate reports
        // no further resize.
        Rect const rectangle = transform.Rectangle();
        // A size changed and set back before this call is told to nobody.
        if (!object->activeInHierarchy || rectangle == transform.noticed) continue;
        transform.noticed = rectangle;
        Layout::SizeChanged(*object);
        Tell(*object, "OnRectangleChanged", &Component::OnRectangleChanged);
    }
    if (next < resized.size()) return false;
    resized.clear();
    next = 0;
    return true;
}

// Also to what callbacks still hang there meanwhile, but not to what they save from it.
void Lifecycle::RunDestroyCallbacks(SceneObject& object) {
    auto const leaving = [&](Component const& c) { return c.awake && !c.Destroyed(); };
    // Listed again until nothing awake is left, since a callback may hang another woken tree in
    // here. Each component called loses its `awake` flag, so it is not listed twice.
    for (auto list = Listed(object, leaving); !list.empty(); list = Listed(object, leaving))
        for (Component* const component : list) {
            // A callback may have moved this one out of the tree, and then it is spared.
            if (component->owner != &object && !component->owner->IsBelow(object)) continue;
            if (!std::exchange(component->awake, false) || component->Destroyed()) continue;
            Call(*component, "OnDestroy", [&] { component->OnDestroy(); });
        }
}

void Lifecycle::MarkTree(SceneObject& object) {
    for (auto const& component : object.components) component->MarkDestroyed();
    for (auto const& child : object.children) MarkTree(*child);
    object.MarkDestroyed();
}

// The order matters: `dying` stops callbacks from destroying the tree again, OnDisable comes
// before OnDestroy, and marking comes last so that Refs into the tree still test as living during
// OnDestroy. Only the top is listed as dead, because the rest is freed with it.
void Lifecycle::DestroyTree(SceneObject& object) {
    if (object.Destroyed() || object.dying) return;
    object.dying = true;
    if (object.activeInHierarchy) {
        FlagActive(object, false);
        SleepTree(object);
    }
    RunDestroyCallbacks(object);
    MarkTree(object);
    All().deadObjects.push_back(&object);
    ChildrenChanged(object.parent);
}

void Lifecycle::DestroyComponent(Component& component) {
    if (component.Destroyed() || component.dying) return;
    component.dying = true;
    Pause(component);
    Routines::StopAllOf(component);
    Waiting::EndAllOf(component);
    // What never woke gets no OnDestroy.
    if (component.awake) Call(component, "OnDestroy", [&] { component.OnDestroy(); });
    component.MarkDestroyed();
    All().deadComponents.push_back(&component);
    All().unsorted = true;
}

bool Lifecycle::GoesWithAnother(SceneObject const& object) {
    for (SceneObject const* above = object.parent; above; above = above->parent)
        if (above->Destroyed()) return true;
    return false;
}

void Lifecycle::FreeDestroyed() {
    auto& doomed = All().doomed;
    // By index, because the callbacks run by Destroy may add entries. One added at time 10 with a
    // delay of 0.5 is due in the first call at 10.5 or later.
    for (std::size_t i = 0; i < doomed.size(); ++i)
        if (doomed[i].first && doomed[i].second <= Time::Now()) Destroy(*doomed[i].first);
    std::erase_if(doomed, [](auto& entry) { return !entry.first; });

    auto& components = All().deadComponents;
    auto& objects = All().deadObjects;
    if (components.empty() && objects.empty()) return;
    // These hold plain pointers that would dangle after the freeing below.
    All().updates.clear();
    All().lateUpdates.clear();
    All().unsorted = true;
    // Destructors may destroy more, so each is taken out of its list first.
    while (!components.empty()) {
        Component* const dead = components.back();
        components.pop_back();
        std::erase_if(dead->owner->components, [&](auto& component) { return component.get() == dead; });
    }
    while (!objects.empty()) {
        std::vector<SceneObject*> dead = std::exchange(objects, {});
        // If a child and then its parent were destroyed, both are listed. The child is dropped
        // here, before anything is freed, since freeing the parent takes it along and would leave
        // its pointer dangling.
        std::erase_if(dead, [](SceneObject const* object) { return GoesWithAnother(*object); });
        for (SceneObject* const object : dead)
            if (object->parent)
                std::erase_if(object->parent->children, [&](auto& child) { return child.get() == object; });
    }
}

// A tree that hangs in no scene is freed by whoever made it, maybe before the frame ends.
void Lifecycle::Forget(SceneObject const& object) {
    std::erase(All().deadObjects, &object);
    std::erase_if(All().deadComponents, [&](Component const* dead) { return dead->owner == &object; });
}

void Destroy(SceneObject& object) { Lifecycle::DestroyTree(object); }
void Destroy(SceneObject& object, float afterSeconds) {
    All().doomed.emplace_back(&object, Time::Now() + static_cast<double>(afterSeconds));
}
void Destroy(Component& component) { Lifecycle::DestroyComponent(component); }
