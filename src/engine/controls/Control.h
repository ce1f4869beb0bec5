// What can be pressed or changed by hand: it answers only while it is interactable and shows by colour, picture or a
// gentle scale what a finger does to it. Base of all controls.
#pragma once
#include <memory>

#include "engine/frame/Routine.h"
#include "engine/input/PointerEvents.h"
#include "engine/objects/Component.h"
#include "engine/values/Color.h"

template <class T> struct Describe;
class Graphic;
struct Sprite;

enum class Transition { None, Color, Sprite, Scale };

class Control : public Component, public IPressListener, public ISelectListener {
public:
    // Its own flag. Taps are ignored while it is off, and it looks disabled unless it keeps its looks.
    bool Interactable() const { return interactable; }
    void SetInteractable(bool on);
    void SetKeepsLooks(bool on);
    // Interactable, active, and no canvas group above says no.
    bool AnswersTaps() const;

    // What changes its looks; the graphic on the same object unless another is given.
    Graphic* TargetGraphic() const;
    void SetTargetGraphic(Graphic* to);
    void SetTransition(Transition to);

    void OnPointerDown(PointerEvent const& event) override;
    void OnPointerUp(PointerEvent const& event) override;
    void OnPointerOver(bool over) override;

    void OnEnable() override;
    void OnDisable() override;
    void FieldsChanged() override;

protected:
    bool Pressed() const { return pressed; }

private:
    friend struct Describe<Control>;
    enum class Look { Normal, Pressed, Disabled };
    Look Wanted() const;
    void ShowLook();
    Routine ScaleTo(float factor);

    bool interactable = true;
    bool keepsLooks = false;
    Transition transition = Transition::Scale;
    Ref<Graphic> targetGraphic;
    Color pressedColor{0.86f, 0.86f, 0.86f, 1};
    Color disabledColor{0.78f, 0.78f, 0.78f, 0.5f};
    std::shared_ptr<Sprite const> pressedSprite;
    std::shared_ptr<Sprite const> disabledSprite;
    float pressedScale = 0.95f;

    bool pressed = false;
    bool over = false;
    Vector2 restingScale{1, 1};
    Vector2 shownScale{1, 1};
    RoutineHandle scaling;
};
