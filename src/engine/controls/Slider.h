// A value between a minimum and a maximum: moved by hand, or as a progress bar only by code.
//
//     <Slider fill="#fill" handle="#knob" max="10" value="3"/>
#pragma once
#include "engine/controls/Control.h"
#include "engine/frame/Event.h"

// Where the value grows to.
enum class SliderDirection { Right, Left, Up, Down };

class Slider : public Control, public IDragListener {
public:
    Slider();

    float Value() const { return value; }
    // Kept within the limits; tells the listeners of a change.
    void SetValue(float to);
    void SetValueQuietly(float to);
    float Min() const { return min; }
    float Max() const { return max; }
    void SetMin(float to);
    void SetMax(float to);
    void SetWholeNumbers(bool on);
    SliderDirection Direction() const { return direction; }
    void SetDirection(SliderDirection to);
    // From 0 to 1.
    float NormalizedValue() const { return max > min ? (value - min) / (max - min) : 0; }
    void SetNormalizedValue(float to) { SetValue(min + (max - min) * to); }
    Event<float>& Changed() { return changed; }

    void OnPointerDown(PointerEvent const& event) override;
    bool TakesDrag(Vector2 direction) const override;
    void OnDrag(PointerEvent const& event) override;
    void OnEnable() override;
    void FieldsChanged() override;

private:
    friend struct Describe<Slider>;
    bool Sideways() const { return direction == SliderDirection::Right || direction == SliderDirection::Left; }
    bool Reversed() const { return direction == SliderDirection::Left || direction == SliderDirection::Down; }
    float Limited(float to) const;
    void Follow(PointerEvent const& event);
    void Show();

    Ref<SceneObject> fill;   // stretched from the start to the value; a filled picture shows so much of itself
    Ref<SceneObject> handle; // sits at the value
    SliderDirection direction = SliderDirection::Right;
    float min = 0;
    float max = 1;
    bool wholeNumbers = false;
    float value = 0;
    Event<float> changed;
};
