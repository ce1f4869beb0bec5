/*
 * Turns a number into the places of a fill and a handle, and a finger's place back into a number.
 * Every setter of the value ends in SetValueQuietly, which limits it and calls Show; SetValue adds
 * the event. Touches and drags go through Follow and from there to SetValue, so the listeners hear
 * them like a change by code.
 */
#include "engine/controls/Slider.h"

#include "engine/controls/ControlFields.h"
#include "engine/graphics/Image.h"
#include "engine/layout/Screen.h"

template <> struct Names<SliderDirection> {
    static constexpr std::pair<SliderDirection, std::string_view> entries[]{{SliderDirection::Right, "Right"},
                                                                            {SliderDirection::Left, "Left"},
                                                                            {SliderDirection::Up, "Up"},
                                                                            {SliderDirection::Down, "Down"}};
};
template <> struct Describe<Slider> {
    using Base = Control;
    static constexpr std::string_view name = "Slider";
    static constexpr FieldList fields{
        Member<&Slider::fill, Optional>,
        Member<&Slider::handle, Optional>,
        Member<&Slider::direction>,
        Member<&Slider::min>,
        Member<&Slider::max>,
        Member<&Slider::wholeNumbers>,
        Member<&Slider::value>,
    };
};
template struct Registered<Slider>;

// A progress bar is not interactable and looks as ever.
Slider::Slider() {
    pressedScale = 1;
    disabledColor = {};
}

float Slider::Limited(float to) const {
    // std::clamp needs its lower bound not to exceed the upper one. With min 5 and max 3, the
    // value becomes 5.
    float const within = std::clamp(to, min, std::max(min, max));
    return wholeNumbers ? std::round(within) : within;
}

void Slider::SetValueQuietly(float to) {
    value = Limited(to);
    Show();
}
void Slider::SetValue(float to) {
    float const before = value;
    SetValueQuietly(to);
    // Compares what was kept, not what was asked for: 12 on a slider that stands at its max of 10
    // tells nobody.
    if (value != before) changed.Raise(value);
}
void Slider::SetMin(float to) {
    min = to;
    SetValue(value);
}
void Slider::SetMax(float to) {
    max = to;
    // Even an unchanged value must be shown again, as its share differs: 3 of 10 fills 0.3, 3 of 6
    // fills 0.5. The listeners hear only if the new limit moved the value.
    SetValue(value);
}
void Slider::SetWholeNumbers(bool on) {
    wholeNumbers = on;
    SetValue(value);
}
void Slider::SetDirection(SliderDirection to) {
    direction = to;
    Show();
}

void Slider::Show() {
    float const part = NormalizedValue();
    // At a share of 0.3 the fill spans 0 to 0.3, or 0.7 to 1 when reversed.
    float const from = Reversed() ? 1 - part : 0;
    float const to = Reversed() ? 1 : part;
    auto const along = [&](float place, float across) {
        return Sideways() ? Vector2{place, across} : Vector2{across, place};
    };
    if (fill) {
        auto* const image = fill->Get<Image>();
        // The rounded ends of a fill would leave a sliver in an empty bar.
        if (image) image->SetEnabled(part > 0);
        // A filled picture keeps its rectangle and cuts itself; any other fill is stretched by its
        // anchors.
        if (image && image->Type() == ImageType::Filled)
            image->SetFillAmount(part);
        else
            fill->Transform().SetAnchors(along(from, 0), along(to, 1));
    }
    // The end that moves with the value: the lower one when reversed.
    float const end = Reversed() ? from : to;
    if (handle) handle->Transform().SetAnchors(along(end, 0), along(end, 1));
}

// The handle's middle goes where the finger is; its way is the rectangle that it moves in.
void Slider::Follow(PointerEvent const& event) {
    if (!AnswersTaps()) return;
    // Without a handle, or a parent of it, the slider's own rectangle is the way.
    SceneObject const* const way = handle && handle->Parent() ? handle->Parent() : &Owner();
    Rect const room = way->Transform().Rectangle();
    Vector2 const finger = way->Transform().FromWorld(Screen::ToWorld(event.position)) - room.Min();
    float const length = Sideways() ? room.width : room.height;
    // A way without length has no share to compute, and the division below would fail.
    if (length <= 0) return;
    float const part = std::clamp((Sideways() ? finger.x : finger.y) / length, 0.f, 1.f);
    // On a slider to the left, a finger at a quarter of the way means 0.75.
    SetNormalizedValue(Reversed() ? 1 - part : part);
}

void Slider::OnPointerDown(PointerEvent const& event) {
    Control::OnPointerDown(event);
    // The value jumps to the finger on the touch itself, before any drag.
    Follow(event);
}
// A list can be scrolled by the progress bars in it.
bool Slider::TakesDrag(Vector2 direction) const {
    bool const sideways = std::abs(direction.x) > std::abs(direction.y);
    return AnswersTaps() && sideways == Sideways();
}
void Slider::OnDrag(PointerEvent const& event) { Follow(event); }

void Slider::OnEnable() {
    Control::OnEnable();
    SetValueQuietly(value);
}
void Slider::FieldsChanged() {
    Control::FieldsChanged();
    // Fields that were set directly have bypassed the limits, so they are applied here, without
    // telling the listeners.
    SetValueQuietly(value);
}
