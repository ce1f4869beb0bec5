// What a finger does to the object it touches. A component that wants to hear of it derives from the interfaces of what
// it answers to; the nearest object that answers gets the event, with all its components that do.
//
// One finger counts at a time. A drag begins when the finger has moved a little; a press that turns into the drag of
// another object is over: it gets its "up" and no tap.
#pragma once
#include "engine/objects/Ref.h"
#include "engine/values/Geometry.h"

class SceneObject;

struct PointerEvent {
    Vector2 position; // in pixels from the lower left corner of the screen
    Vector2 delta;    // since the last event
    Vector2 pressPosition;
    Vector2 scroll; // turns of the wheel
    Ref<SceneObject> pressed;
    Ref<SceneObject> dragged;
};

class IPressListener {
public:
    virtual ~IPressListener() = default;
    virtual void OnPointerDown(PointerEvent const&) {}
    virtual void OnPointerUp(PointerEvent const&) {}
    // The finger that presses has slid off the object, or back onto it.
    virtual void OnPointerOver(bool) {}
};

class IClickListener {
public:
    virtual ~IClickListener() = default;
    virtual void OnPointerClick(PointerEvent const& event) = 0;
};

class IDragListener {
public:
    virtual ~IDragListener() = default;
    // A finger went down that may drag it: what still moves stops.
    virtual void OnTouch(PointerEvent const&) {}
    // Whether a drag that begins this way is for it, or for whoever is around it.
    virtual bool TakesDrag(Vector2) const { return true; }
    virtual void OnBeginDrag(PointerEvent const&) {}
    virtual void OnDrag(PointerEvent const& event) = 0;
    // After the "up" of the same finger.
    virtual void OnEndDrag(PointerEvent const&) {}
};

class IScrollListener {
public:
    virtual ~IScrollListener() = default;
    virtual void OnScroll(PointerEvent const& event) = 0;
};

// The one object that text goes to, and that was tapped last.
class ISelectListener {
public:
    virtual ~ISelectListener() = default;
    virtual void OnSelect() {}
    virtual void OnDeselect() {}
};
