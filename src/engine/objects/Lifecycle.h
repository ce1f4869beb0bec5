// What the frame does to scene objects: waking and starting them, calling their updates in hierarchy order, telling
// them of new sizes, and freeing what was destroyed.
#pragma once
#include <string_view>

#include "engine/objects/SceneObject.h"

class Lifecycle {
public:
    static void RunStarts();
    static void RunUpdates();
    static void RunLateUpdates();
    // True when no more is to be told.
    static bool NoticeSizes();
    static void FreeDestroyed();

    // Counts up when an object comes, goes, moves in the tree or changes its active flag, and when a component begins
    // or ends to run: whoever keeps an order compares.
    static std::uint32_t HierarchyVersion();

    // The active flag of this object or of one above it has changed, or it hangs somewhere else.
    static void ActivityChanged(SceneObject& object);
    static void ChildrenChanged(SceneObject* parent);
    static void ParentChanged(SceneObject& object);
    static void EnabledChanged(Component& component);
    static void Added(Component& component);
    static void Resized(RectTransform& transform);

    static void DestroyTree(SceneObject& object);
    static void DestroyComponent(Component& component);
    // It is being freed.
    static void Forget(SceneObject const& object);

private:
    static void FlagActive(SceneObject& object, bool active);
    static void WakeTree(SceneObject& object);
    static void SleepTree(SceneObject& object);
    static void Wake(Component& component);
    static void Run(Component& component);
    static void Pause(Component& component);
    static void Tell(SceneObject& object, std::string_view what, void (Component::*notice)());
    static void RunDestroyCallbacks(SceneObject& object);
    static void MarkTree(SceneObject& object);
    static bool GoesWithAnother(SceneObject const& object);
    static void CollectUpdates(SceneObject& object);
    static void SortUpdates();
};
