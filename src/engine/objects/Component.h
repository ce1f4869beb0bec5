// What a scene object can do: every behaviour, picture, text and control is a component.
//
// Life: constructor, fields filled from the template, Awake (once, when first active in a scene), OnEnable, Start
// before its first frame, Update and LateUpdate each frame, OnDisable, OnDestroy (only if it woke). Operations may be
// called on a component that never woke, so it is usable from its constructor on.
#pragma once
#include <string_view>

#include "engine/objects/Ref.h"

class RectTransform;
class Routine;
class RoutineHandle;
class SceneObject;
struct ComponentType;

class Component : public Referable {
public:
    SceneObject& Owner() const;
    RectTransform& Transform() const;

    bool Enabled() const { return enabled; }
    void SetEnabled(bool on);
    // Enabled itself, and its object active up to the scene.
    bool ActiveAndEnabled() const;

    // Runs the routine's first step at once; it ends when this component is destroyed or its object deactivated.
    RoutineHandle StartRoutine(Routine routine);
    void StopRoutine(RoutineHandle const& routine);
    void StopAllRoutines();

    virtual void Awake() {}
    virtual void OnEnable() {}
    virtual void Start() {}
    virtual void Update() {}
    virtual void LateUpdate() {}
    virtual void OnDisable() {}
    virtual void OnDestroy() {}

    // A template or a keyframe has written fields.
    virtual void FieldsChanged() {}
    // The rectangle of the object has another size or pivot than at the last notice.
    virtual void OnRectangleChanged() {}
    // The object, or one above it, has another parent.
    virtual void OnParentChanged() {}
    // A child came, went, changed its place among its siblings or its active flag.
    virtual void OnChildrenChanged() {}

    // The name of the class, for reports.
    std::string_view TypeName() const;
    ComponentType const& Type() const { return *type; }

protected:
    Component() = default;

private:
    friend class Lifecycle;
    friend class SceneObject;

    SceneObject* owner = nullptr;
    ComponentType const* type = nullptr;
    bool enabled = true;
    bool awake = false;
    bool running = false; // between OnEnable and OnDisable
    bool started = false;
    bool startListed = false;
    bool dying = false; // OnDisable and OnDestroy are running
};

// Runs OnDisable and OnDestroy now; the component is freed when the frame ends.
void Destroy(Component& component);
