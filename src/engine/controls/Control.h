// What can be pressed or changed by hand. A control answers only while it is interactable, and shows by a gentle scale,
// another picture or another colour what the finger does to it. Base of all controls.
#pragma once
#include <memory>
#include <span>

#include "engine/frame/Routine.h"
#include "engine/input/PointerEvents.h"
#include "engine/objects/Component.h"
#include "engine/values/Color.h"

template <class T> struct Describe;
class Graphic;
struct Sprite;

class Control : public Component, public IPressListener, public ISelectListener {
public:
    // Its own flag. While it is off, taps are ignored, and the control looks disabled unless it keeps its looks.
    bool Interactable() const { return interactable; }
    void SetInteractable(bool on);
    void SetKeepsLooks(bool on);
    // Interactable and active, and no canvas group around it says no.
    bool AnswersTaps() const;
    // To be called when a canvas group around it has changed its mind.
    void RefreshLook();

    // What changes its looks: the graphic on the same object unless another is given.
    Graphic* TargetGraphic() const;
    void SetTargetGraphic(Graphic* to);
    // How large it is under the finger; 1 leaves the object's scale alone.
    void SetPressedScale(float to) { pressedScale = to; }

    // All that are active on screen.
    static std::span<Control* const> Shown();

    void OnPointerDown(PointerEvent const& event) override;
    void OnPointerUp(PointerEvent const& event) override;
    void OnPointerOver(bool over) override;

    void OnEnable() override;
    void OnDisable() override;
    void OnParentChanged() override { RefreshLook(); }
    void FieldsChanged() override { RefreshLook(); }

protected:
    // How it looks under the finger and while it doesn't answer. Colours are multiplied with the graphic's own.
    float pressedScale = 0.95f;
    Color pressedColor;
    Color disabledColor{0.6f, 0.58f, 0.68f, 1};
    std::shared_ptr<Sprite const> pressedSprite;
    std::shared_ptr<Sprite const> disabledSprite;

private:
    friend struct Describe<Control>;
    bool LooksPressed() const { return pressed && under && AnswersTaps(); }
    void ShowColor(Color const& shade);
    void ShowSprite(std::shared_ptr<Sprite const> sprite);
    void ShowScale(float factor);
    Routine ScaleTo(float factor);
    bool WriteScale(float factor);

    bool interactable = true;
    bool keepsLooks = false;
    Ref<Graphic> targetGraphic;

    bool pressed = false;
    bool under = false; // the finger is still over it

    // What the graphic's own colour and the object's own scale are, and what was made of them. Whoever else writes one
    // meanwhile has the last word.
    Color ownColor;
    Color shownColor;
    bool shaded = false;
    Vector2 ownScale{1, 1};
    Vector2 shownScale{1, 1};
    float scaleFactor = 1;
    float scaleAim = 1;
    RoutineHandle scaling;
};
