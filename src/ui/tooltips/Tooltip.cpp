/*
 * Shows a text bubble for a fixed time and, once given a world x, keeps it over that point. The x
 * is turned into the parent's space once and clamped to the screen again on every LateUpdate, so a
 * resized window moves the bubble but not the point. Show starts the wait that ends in Hide, and
 * disabling the object hides it too.
 */
#include "ui/tooltips/Tooltip.h"

#include "core/scene/LayoutExtensions.h"
#include "engine/layout/Canvas.h"
#include "ui/ScreenKit.h"

template <> struct Describe<Tooltip> {
    static constexpr std::string_view name = "Tooltip";
    static constexpr FieldList fields{Member<&Tooltip::tooltipText>};
};
template struct Registered<Tooltip>;

void Tooltip::SetText(std::string_view text) { tooltipText->SetText(text); }

void Tooltip::SetWorldXPositionToFollow(float x) {
    if (Owner().Parent()) xToFollow = Owner().Parent()->Transform().FromWorld({x, 0}).x;
    FollowPosition();
}

void Tooltip::Show() {
    if (showing) return;
    showing = true;
    Owner().SetActive(true);
    Waiting::After(*this, DURATION, [this] { Hide(); });
}

void Tooltip::Hide() {
    showing = false;
    Owner().SetActive(false);
}

void Tooltip::FollowPosition() {
    Canvas* const canvas = Canvas::Of(Owner());
    if (!xToFollow || !Owner().ActiveInHierarchy() || !canvas || !Owner().Parent()) return;
    RectTransform const& screen = canvas->Root().Transform();
    RectTransform const& parent = Owner().Parent()->Transform();
    float const margin = Transform().Size().x / 2 + MIN_DISTANCE_TO_SCREEN_EDGE_WHEN_FOLLOWING_X_POS;
    float const left = screen.To(parent, {-screen.Size().x / 2, 0}).x + margin;
    float const right = screen.To(parent, {screen.Size().x / 2, 0}).x - margin;
    // With a bubble 40 wide and a screen from -100 to 100 in the parent's space, the margin is 24
    // and an x of 90 becomes 76. A bubble too wide for the screen leaves no such range and is
    // centred.
    float const x = left <= right ? std::clamp(*xToFollow, left, right) : (left + right) / 2;
    TransformExtensions::SetLocalPositionX(Transform(), x);
}
