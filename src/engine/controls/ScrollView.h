// A window onto something larger, moved by the finger: it runs on when it is let go, and its ends give a little. One
// inside another gets the drags along its own axis and leaves the rest to the outer one.
//
//     <ScrollView content="#rows"/>
#pragma once
#include <optional>

#include "engine/frame/Event.h"
#include "engine/input/PointerEvents.h"
#include "engine/objects/Component.h"

template <class T> struct Describe;

// What happens at the ends.
enum class ScrollEnds { Elastic, Hard, None };

class ScrollView : public Component, public IDragListener, public IScrollListener {
public:
    // Both axes can be switched while it runs.
    bool Horizontal() const { return horizontal; }
    bool Vertical() const { return vertical; }
    void SetHorizontal(bool on) { horizontal = on; }
    void SetVertical(bool on) { vertical = on; }

    // From (0, 0) at the lower left end to (1, 1) at the upper right: a list at its top has y = 1.
    Vector2 NormalizedPosition() const;
    void SetNormalizedPosition(Vector2 to);
    void SetVerticalPosition(float to) { SetNormalizedPosition({NormalizedPosition().x, to}); }
    // Back to the left and to the top, at rest.
    void ScrollToStart();

    // The content's anchored position: for a list that hangs at the top, y is how far it was scrolled down.
    Vector2 ContentOffset() const;
    void SetContentOffset(Vector2 to);

    // In canvas units a second.
    Vector2 Velocity() const { return velocity; }
    void StopMovement() { velocity = {}; }

    // Hears the normalised position whenever it has changed.
    Event<Vector2>& Changed() { return changed; }

    SceneObject* Content() const { return content.Get(); }
    void SetContent(SceneObject* to) { content = to; }
    // The rectangle that the content is seen in: its own unless the template names another.
    RectTransform& Window() const;

    void OnTouch(PointerEvent const&) override { StopMovement(); }
    bool TakesDrag(Vector2 direction) const override;
    void OnBeginDrag(PointerEvent const& event) override;
    void OnDrag(PointerEvent const& event) override;
    void OnEndDrag(PointerEvent const&) override { grip.reset(); }
    void OnScroll(PointerEvent const& event) override;
    void LateUpdate() override;
    void OnDisable() override;

private:
    friend struct Describe<ScrollView>;
    struct Grip {
        Vector2 finger; // in the window's space
        Vector2 offset;
    };
    Vector2 FingerIn(PointerEvent const& event) const;
    Rect ContentInWindow() const;
    // How far the content must move to lie right again after it has moved by so much.
    Vector2 WayBack(Vector2 moved = {}) const;
    void MoveTo(Vector2 offset);
    void Glide(float seconds);
    void TellOfChange();

    Ref<SceneObject> content;
    Ref<SceneObject> window;
    bool horizontal = false;
    bool vertical = true;
    ScrollEnds ends = ScrollEnds::Elastic;
    bool inertia = true;
    float elasticity = 0.1f;    // seconds to come back from beyond an end
    float deceleration = 0.13f; // what a second leaves of the speed

    std::optional<Grip> grip;
    Vector2 velocity;
    Vector2 lastOffset;
    std::optional<Vector2> toldPosition;
    Event<Vector2> changed;
};
