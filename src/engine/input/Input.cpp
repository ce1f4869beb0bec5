#include "engine/input/Input.h"

#include "engine/controls/Control.h"
#include "engine/input/HitTest.h"
#include "engine/input/PointerEvents.h"
#include "engine/layout/CanvasScaler.h"
#include "engine/layout/Screen.h"
#include "engine/objects/SceneObject.h"
#include "engine/objects/SceneQueue.h"

// How far a finger moves, in canvas units, before a tap becomes a drag.
static constexpr float dragThreshold = 12;

namespace {
struct Finger {
    bool down = false;
    bool dragging = false;
    bool over = true;
    PointerEvent event;
    Ref<SceneObject> clickable; // gets the tap if the finger is let go there
    Vector2 clickableScale;     // how large both were when it came down
    Vector2 pressedScale;
};
}
static Finger finger;
static bool enabled = true;
static Ref<SceneObject> selected;

// Calls all components of an object that listen; one of them may destroy it meanwhile.
template <class Listener, class Call> static void Tell(Ref<SceneObject> const& object, Call&& call) {
    if (!object) return;
    for (std::size_t i = 0; object && i < object->Components().size(); ++i) {
        Component& component = *object->Components()[i];
        auto* const listener = component.ActiveAndEnabled() ? dynamic_cast<Listener*>(&component) : nullptr;
        if (!listener || component.Destroyed()) continue;
        auto const origin = [&] {
            return "a tap on " + component.Owner().Path() + " " + std::string(component.TypeName());
        };
        Guard(origin, [&] { call(*listener); });
    }
}

// The nearest object, from this one up, that listens.
template <class Listener> static SceneObject* Hearing(SceneObject* object) {
    for (; object; object = object->Parent())
        for (Listener* const listener : object->GetAll<Listener>())
            if (dynamic_cast<Component*>(listener)->ActiveAndEnabled()) return object;
    return nullptr;
}

// In a wide window, what lies beside the screen is hidden there.
static bool IsOnScreen(Vector2 pixel) { return Rect{0, 0, Screen::Size().x, Screen::Size().y}.Contains(pixel); }

static Vector2 ScaleOf(SceneObject const* object) {
    if (!object) return {};
    Affine const& toWorld = object->Transform().ToWorld();
    return {std::hypot(toWorld.a, toWorld.b), std::hypot(toWorld.c, toWorld.d)};
}

// The place on an object that has shrunk where the finger would be, had the object kept its size.
static Vector2 InFullSize(Vector2 pixel, SceneObject const& object, Vector2 fullScale) {
    Vector2 const scale = ScaleOf(&object);
    if (scale.x <= 0 || scale.y <= 0) return pixel;
    Vector2 const shrunk{std::min(scale.x / fullScale.x, 1.f), std::min(scale.y / fullScale.y, 1.f)};
    RectTransform const& place = object.Transform();
    return Screen::FromWorld(place.ToWorld()(place.FromWorld(Screen::ToWorld(pixel)) * shrunk));
}

// Whether the finger is on what it came down on. Buttons shrink under it, and answer in their full size all the same.
template <class Listener> static bool IsOver(SceneObject* object, Vector2 fullScale, Vector2 pixel) {
    auto const isThere = [&](Vector2 place) { return Hearing<Listener>(HitTest::ObjectForFinger(place)) == object; };
    return object && (isThere(pixel) || isThere(InFullSize(pixel, *object, fullScale)));
}

void Input::Press(Vector2 pixel) {
    // A tap that waited while a scene was built would reach it before it has started, and was not meant for it.
    if (!enabled || finger.down || !IsOnScreen(pixel) || SceneQueue::HasJustLoaded()) return;
    Pressed().Raise();
    SceneObject* const touched = HitTest::ObjectForFinger(pixel);
    finger = {};
    finger.down = true;
    finger.event.position = finger.event.pressPosition = pixel;
    finger.clickable = Hearing<IClickListener>(touched);
    finger.event.pressed = Hearing<IPressListener>(touched);
    finger.event.dragged = Hearing<IDragListener>(touched);
    finger.clickableScale = ScaleOf(finger.clickable.Get());
    finger.pressedScale = ScaleOf(finger.event.pressed.Get());
    Ref<SceneObject> const selectable = Hearing<ISelectListener>(touched);
    Tell<IPressListener>(finger.event.pressed, [](auto& listener) { listener.OnPointerDown(finger.event); });
    Select(selectable.Get());
    for (SceneObject* object = finger.event.dragged.Get(); object; object = object->Parent())
        Tell<IDragListener>(object, [](auto& listener) { listener.OnTouch(finger.event); });
}

// The nearest object that such a drag is for; when it is for nobody, it is lost on the nearest.
static SceneObject* DraggedBy(Vector2 direction) {
    for (SceneObject* object = finger.event.dragged.Get(); object; object = Hearing<IDragListener>(object->Parent()))
        for (IDragListener* const listener : object->GetAll<IDragListener>())
            if (listener->TakesDrag(direction)) return object;
    return finger.event.dragged.Get();
}

static void EndPress() {
    Ref<SceneObject> const pressed = std::exchange(finger.event.pressed, nullptr);
    Tell<IPressListener>(pressed, [](auto& listener) { listener.OnPointerUp(finger.event); });
}

static void BeginDrag() {
    finger.dragging = true;
    finger.clickable = nullptr;
    finger.event.dragged = DraggedBy(finger.event.position - finger.event.pressPosition);
    if (finger.event.pressed.Get() != finger.event.dragged.Get()) EndPress();
    Tell<IDragListener>(finger.event.dragged, [](auto& listener) { listener.OnBeginDrag(finger.event); });
}

// Whoever is pressed shows whether letting go now would count.
static void FollowPressed(Vector2 pixel) {
    if (!finger.event.pressed) return;
    bool const over = IsOver<IPressListener>(finger.event.pressed.Get(), finger.pressedScale, pixel);
    if (std::exchange(finger.over, over) == over) return;
    Tell<IPressListener>(finger.event.pressed, [&](auto& listener) { listener.OnPointerOver(over); });
}

void Input::Move(Vector2 pixel) {
    if (!finger.down || pixel == finger.event.position) return;
    finger.event.delta = pixel - finger.event.position;
    finger.event.position = pixel;
    float const unit = Screen::Size().y / CanvasScaler::reference.y;
    float const moved = (pixel - finger.event.pressPosition).Length() / unit;
    if (!finger.dragging && finger.event.dragged && moved >= dragThreshold) BeginDrag();
    if (finger.dragging)
        Tell<IDragListener>(finger.event.dragged, [](auto& listener) { listener.OnDrag(finger.event); });
    else
        FollowPressed(pixel);
}

static void LiftFinger(bool mayTap) {
    if (!finger.down) return;
    finger.event.delta = {};
    Ref<SceneObject> const clickable = finger.clickable;
    bool const tapped = mayTap && IsOver<IClickListener>(clickable.Get(), finger.clickableScale, finger.event.position);
    EndPress();
    if (tapped) Tell<IClickListener>(clickable, [](auto& listener) { listener.OnPointerClick(finger.event); });
    if (std::exchange(finger.dragging, false))
        Tell<IDragListener>(finger.event.dragged, [](auto& listener) { listener.OnEndDrag(finger.event); });
    finger = {};
}

void Input::Release() { LiftFinger(true); }
void Input::CancelPress() { LiftFinger(false); }
void Input::Tap(Vector2 pixel) {
    Press(pixel);
    Release();
}

void Input::Scroll(Vector2 pixel, Vector2 turns) {
    if (!enabled || !IsOnScreen(pixel)) return;
    PointerEvent event;
    event.position = event.pressPosition = pixel;
    event.scroll = turns;
    Tell<IScrollListener>(Hearing<IScrollListener>(HitTest::ObjectAt(pixel)),
                          [&](auto& listener) { listener.OnScroll(event); });
}

Input::Pointer Input::PointerAt(Vector2 pixel) {
    bool const touches = enabled && IsOnScreen(pixel);
    SceneObject* const object = touches ? Hearing<Control>(HitTest::ObjectForFinger(pixel)) : nullptr;
    if (!object || !object->Get<Control>()->AnswersTaps()) return Pointer::Arrow;
    return object->Get<ITextListener>() ? Pointer::Caret : Pointer::Hand;
}

Vector2 Input::On(SceneObject const& object) {
    return Screen::FromWorld(object.Transform().ToWorld(object.Transform().Rectangle().Center()));
}

bool Input::Enabled() { return enabled; }
void Input::SetEnabled(bool on) {
    enabled = on;
    if (!on) CancelPress();
}

Event<>& Input::Pressed() {
    static Event<> event;
    return event;
}
Event<>& Input::BackKey() {
    static Event<> event;
    return event;
}

SceneObject* Input::Selected() { return selected.Get(); }
void Input::Select(SceneObject* object) {
    if (object == selected.Get()) return;
    Ref<SceneObject> const before = std::exchange(selected, object);
    Tell<ISelectListener>(before, [](auto& listener) { listener.OnDeselect(); });
    Tell<ISelectListener>(selected, [](auto& listener) { listener.OnSelect(); });
}
void Input::Type(std::string_view text) {
    Tell<ITextListener>(selected, [&](auto& listener) { listener.OnText(text); });
}
void Input::PressKey(Key key, bool extend) {
    Tell<ITextListener>(selected, [&](auto& listener) { listener.OnKey(key, extend); });
}
std::string Input::MarkedText() {
    std::string marked;
    Tell<ITextListener>(selected, [&](auto& listener) { marked = listener.MarkedText(); });
    return marked;
}
