/*
 * Moves the content by its anchored position: a drag places it from the grip, the wheel in steps,
 * and after release LateUpdate lets it run on or pulls it back. WayBack supplies the correction at
 * the ends for all three, measured in the window's space. While a grip is held, LateUpdate derives
 * the velocity from how far the content went since the last update, and Glide later spends it. The
 * listeners are told from LateUpdate, so several moves between two updates reach them as one.
 */
#include "engine/controls/ScrollView.h"

#include "engine/assets/Registered.h"
#include "engine/frame/Time.h"
#include "engine/layout/Layout.h"
#include "engine/layout/Screen.h"
#include "engine/objects/SceneObject.h"

template <> struct Names<ScrollEnds> {
    static constexpr std::pair<ScrollEnds, std::string_view> entries[]{
        {ScrollEnds::Elastic, "Elastic"}, {ScrollEnds::Hard, "Hard"}, {ScrollEnds::None, "None"}};
};
template <> struct Describe<ScrollView> {
    static constexpr std::string_view name = "ScrollView";
    static constexpr FieldList fields{
        Member<&ScrollView::content>,    Member<&ScrollView::window, Optional>,
        Member<&ScrollView::horizontal>, Member<&ScrollView::vertical>,
        Member<&ScrollView::ends>,       Member<&ScrollView::inertia>,
        Member<&ScrollView::elasticity>, Member<&ScrollView::deceleration>,
    };
    static constexpr FieldList operations{
        Operation{"ScrollToStart", &ScrollView::ScrollToStart},
        Operation{"StopMovement", &ScrollView::StopMovement},
    };
};
template struct Registered<ScrollView>;

// Canvas units for one turn of the wheel.
static constexpr float wheelStep = 60;

RectTransform& ScrollView::Window() const { return window ? window->Transform() : Transform(); }

// Needs the content to be set; the handlers test for it before they come here.
Vector2 ScrollView::ContentOffset() const { return content->Transform().AnchoredPosition(); }
void ScrollView::SetContentOffset(Vector2 to) {
    // A jump ends the glide, which would otherwise carry on from the new place. MoveTo leaves the
    // velocity alone, so drags and glides use that instead.
    StopMovement();
    content->Transform().SetAnchoredPosition(to);
}

// Content that is smaller than the window counts as large as that: it stays where its pivot holds it.
Rect ScrollView::ContentInWindow() const {
    RectTransform const& place = content->Transform();
    Rect const own = place.Rectangle();
    Vector2 min = place.To(Window(), own.Min());
    Vector2 max = place.To(Window(), own.Max());
    // Content 300 high in a window of 500 lacks 200. With a pivot of y = 1 all of it is added
    // below, so the upper edge keeps its place.
    Vector2 const missing = Window().Size() - (max - min);
    Vector2 const grown{std::max(missing.x, 0.f), std::max(missing.y, 0.f)};
    min -= grown * place.Pivot();
    max += grown * (Vector2{1, 1} - place.Pivot());
    return Rect::FromCorners(min, max);
}

// The signed way that closes a gap at either end, or 0. With a window from 0 to 100 and content
// from 10 to 210, low is -10: the content must go back by 10. Differences up to 0.001 count as
// rounding, and the flag settles which end wins if both show a gap.
static float WayBackAlong(float min, float max, float windowMin, float windowMax, bool upperEndFirst) {
    float const low = windowMin - min;
    float const high = windowMax - max;
    if (upperEndFirst) return high > 0.001f ? high : low < -0.001f ? low : 0;
    return low < -0.001f ? low : high > 0.001f ? high : 0;
}

Vector2 ScrollView::WayBack(Vector2 moved) const {
    if (ends == ScrollEnds::None) return {};
    Rect const bounds = ContentInWindow();
    Rect const room = Window().Rectangle();
    Vector2 const min = bounds.Min() + moved, max = bounds.Max() + moved;
    return {horizontal ? WayBackAlong(min.x, max.x, room.x, room.Max().x, false) : 0,
            vertical ? WayBackAlong(min.y, max.y, room.y, room.Max().y, true) : 0};
}

// With 300 of content in a window of 100, 200 are hidden; content whose lower edge lies at -200
// gives 200 / 200 = 1, the top. An axis with nothing hidden reports its start, and content pulled
// beyond an end gives values outside 0 to 1.
Vector2 ScrollView::NormalizedPosition() const {
    if (!content) return {0, 1};
    Rect const bounds = ContentInWindow();
    Rect const room = Window().Rectangle();
    Vector2 const hidden = bounds.Size() - room.Size();
    return {hidden.x > 0.01f ? (room.x - bounds.x) / hidden.x : 0,
            hidden.y > 0.01f ? (room.y - bounds.y) / hidden.y : 1};
}

void ScrollView::SetNormalizedPosition(Vector2 to) {
    if (!content) return;
    // The sizes are read right below, so the layout has to be up to date first.
    Layout::RebuildNow(*content);
    Rect const bounds = ContentInWindow();
    Rect const room = Window().Rectangle();
    Vector2 const hidden = bounds.Size() - room.Size();
    Vector2 const now = NormalizedPosition();
    // From y = 1 to 0.5 with 200 hidden, the content rises by 100. An axis that hides nothing is
    // left where it is.
    Vector2 const moved = (now - to) * hidden;
    SetContentOffset(ContentOffset() + Vector2{hidden.x > 0.01f ? moved.x : 0, hidden.y > 0.01f ? moved.y : 0});
}

void ScrollView::ScrollToStart() { SetNormalizedPosition({0, 1}); }

// What goes the other way belongs to the list around this one.
bool ScrollView::TakesDrag(Vector2 direction) const {
    if (horizontal && vertical) return true;
    // An exact diagonal counts as vertical.
    bool const sideways = std::abs(direction.x) > std::abs(direction.y);
    return sideways ? horizontal : vertical;
}

Vector2 ScrollView::FingerIn(PointerEvent const& event) const {
    return Window().FromWorld(Screen::ToWorld(event.position));
}

void ScrollView::OnBeginDrag(PointerEvent const& event) {
    // OnDrag works from this start each time instead of adding up steps, so what is held back
    // beyond an end is given back exactly when the finger returns.
    if (content) grip = Grip{FingerIn(event), ContentOffset()};
}

// Beyond an end the content follows more and more slowly and never leaves the window.
static float Stretched(float beyond, float room) {
    if (room <= 0) return 0;
    // Pulled 100 beyond the end of a window of 500, the content shows about 50; however far the
    // pull, the result stays below the room.
    float const drawn = (1 - 1 / (std::abs(beyond) * 0.55f / room + 1)) * room;
    return std::copysign(drawn, beyond);
}

void ScrollView::OnDrag(PointerEvent const& event) {
    if (!grip || !content) return;
    Vector2 target = grip->offset + FingerIn(event) - grip->finger;
    // WayBack measures from where the content is now, so it gets the difference, not the target
    // itself. The answer points against the overrun.
    Vector2 const back = WayBack(target - ContentOffset());
    target += back;
    if (ends == ScrollEnds::Elastic) {
        Vector2 const room = Window().Size();
        // The target lies on the edge by now. For a pull of 100 too far, back is -100, and
        // subtracting its stretched value puts about 50 of the overrun back.
        target -= {Stretched(back.x, room.x), Stretched(back.y, room.y)};
    }
    MoveTo(target);
}

void ScrollView::OnScroll(PointerEvent const& event) {
    if (!content) return;
    Vector2 turns = event.scroll;
    // A wheel that turns only up and down still scrolls a list that goes sideways.
    if (horizontal && !vertical && turns.x == 0) turns.x = turns.y;
    Vector2 const moved{-turns.x * wheelStep, -turns.y * wheelStep};
    MoveTo(ContentOffset() + moved);
    // The wheel stops at the ends at once, even where they are elastic; with None there is no way
    // back and this changes nothing.
    MoveTo(ContentOffset() + WayBack());
}

// An axis that is switched off stays.
void ScrollView::MoveTo(Vector2 offset) {
    Vector2 const now = ContentOffset();
    content->Transform().SetAnchoredPosition({horizontal ? offset.x : now.x, vertical ? offset.y : now.y});
}

// A spring that comes to rest at the target without swinging; `time` is about how long it takes.
static float Spring(float from, float to, float& speed, float time, float seconds) {
    // The lower bound keeps an elasticity of 0 from dividing by zero.
    float const pull = 2 / std::max(time, 0.0001f);
    float const step = pull * seconds;
    // Approximates e to the power of -step, and stays between 0 and 1 however long the frame was.
    float const fading = 1 / (1 + step + 0.48f * step * step + 0.235f * step * step * step);
    float const away = from - to;
    float const push = (speed + pull * away) * seconds;
    speed = (speed - pull * push) * fading;
    float const next = to + (away + push) * fading;
    // True while the target is not yet passed. Going from 0 to 10, a next of 10.2 fails the test,
    // so the spring snaps to 10 and loses its speed.
    if ((to > from) != (next > to)) return next;
    speed = 0;
    return to;
}

void ScrollView::Glide(float seconds) {
    Vector2 const back = WayBack();
    Vector2 offset = ContentOffset();
    for (Axis const axis : {Axis::Horizontal, Axis::Vertical}) {
        float& speed = Along(axis, velocity);
        float& at = Along(axis, offset);
        float const beyond = Along(axis, back);
        // The spring takes over the speed of the throw, so the content may run further out before
        // it turns back.
        if (beyond != 0 && ends == ScrollEnds::Elastic) {
            at = Spring(at, at + beyond, speed, elasticity, seconds);
            if (std::abs(speed) < 1 && std::abs(beyond) < 0.1f) speed = 0;
        } else if (inertia) {
            // Raising to the power of the time makes the loss independent of the frame rate: at
            // 0.13, a speed of 1000 is 130 after a second, in however many frames.
            speed *= std::pow(deceleration, seconds);
            if (std::abs(speed) < 1) speed = 0;
            at += speed * seconds;
        } else {
            speed = 0;
        }
    }
    MoveTo(offset);
    if (ends == ScrollEnds::Hard) MoveTo(ContentOffset() + WayBack());
}

void ScrollView::LateUpdate() {
    if (!content) return;
    // A long hitch counts as a tenth of a second at most, so the content doesn't leap.
    float const seconds = std::min(Time::RealDelta(), 0.1f);
    if (grip && seconds > 0) {
        Vector2 const speed = (ContentOffset() - lastOffset) / seconds;
        // Moves a part of the way to the measured speed, a sixth at 60 frames a second, so one
        // uneven frame hardly changes the throw.
        velocity = inertia ? Lerp(velocity, speed, std::min(seconds * 10, 1.f)) : Vector2{};
    } else if (!grip && (velocity != Vector2{} || WayBack() != Vector2{})) {
        Glide(seconds);
    }
    // Taken after the glide, so that a new grip doesn't measure older movement as its own speed.
    lastOffset = ContentOffset();
    TellOfChange();
}

void ScrollView::TellOfChange() {
    Vector2 const position = NormalizedPosition();
    if (toldPosition == position) return;
    // The first position is only noted, since nothing has changed yet.
    bool const first = !toldPosition;
    toldPosition = position;
    if (!first) changed.Raise(position);
}

void ScrollView::OnDisable() {
    // Neither a drag that was cut short nor a glide goes on when the view is enabled again.
    grip.reset();
    StopMovement();
}
