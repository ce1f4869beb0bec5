/*
 * Wraps a screen's action so that the pop, the click event and the sound come first, and registers
 * it as a listener on the Button of the same object. The tokens in `actions` let RemoveActions
 * take off just the listeners that were added through this class. Pop and pulse both work from
 * originalScale, which Awake reads from the transform, and SetInteractable keeps the label's tint
 * in step with the button.
 */
#include "ui/buttons/JButton.h"

#include "services/analytics/QuizoraLogger.h"
#include "ui/ScreenKit.h"
#include "ui/sound/SoundManager.h"

template <> struct Describe<JButton> {
    static constexpr std::string_view name = "JButton";
    static constexpr FieldList fields{
        Member<&JButton::label, Optional>,
        Member<&JButton::icon, Optional>,
        Member<&JButton::itemAmountLabel, Optional>,
        Member<&JButton::animates>,
        Member<&JButton::objectToAnimate, Optional>,
        Member<&JButton::uiEventName>,
        Member<&JButton::soundClip>,
        Member<&JButton::pulse>,
        Member<&JButton::takesEarlyTaps>,
        Member<&JButton::disabledLabelColor>,
    };
};
template struct Registered<JButton>;

void JButton::SetAction(Callback action) {
    RemoveActions();
    // The wrapper itself is never empty, so a button given an empty action still pops, logs and
    // plays its sound.
    Callback const wrapped = [this, action = std::move(action)] {
        Pop();
        LogClick();
        SoundManager::PlaySound(soundClip);
        if (action) action();
    };
    // Only the first action since the last reset is kept. After SetAction(A), SetAction(B) and
    // ResetAction(), A is back; it is stored already wrapped, which is why ResetAction can hand it
    // straight to AddToAction.
    if (!originalAction) originalAction = wrapped;
    AddToAction(wrapped);
}

void JButton::AddToAction(Callback action) {
    if (action) actions.push_back(ButtonComponent().AddListener(*this, std::move(action)));
}

void JButton::RemoveActions() {
    // The exchange empties the member before the first listener goes, so HasAction is already
    // false during the loop.
    for (ListenerToken const action : std::exchange(actions, {})) ButtonComponent().RemoveListener(action);
}

void JButton::ResetAction() {
    RemoveActions();
    // Taking the action out lets the next SetAction define a new first one. AddToAction ignores an
    // empty callback, so a reset with nothing stored leaves the button without actions.
    AddToAction(std::exchange(originalAction, {}));
}

void JButton::ExpectNewTaps() {
    if (!takesEarlyTaps) ButtonComponent().RestFor(SECONDS_TO_NOTICE);
}

void JButton::SetInteractable(bool on) {
    ButtonComponent().SetInteractable(on);
    if (!label || !disabledLabelColor) return;
    // The enabled colour is read once, before this method has tinted the label for the first time;
    // read later, it could be the disabled colour.
    if (!enabledLabelColor) enabledLabelColor = label->Tint();
    label->SetTint(on ? *enabledLabelColor : *disabledLabelColor);
}

void JButton::SetActive(bool on) { Owner().SetActive(on); }
void JButton::SetLabel(std::string_view text) {
    // Only a text that differs starts the rest, so a screen may set the same label again and again
    // without blocking taps.
    if (label->Content() != text) ExpectNewTaps();
    label->SetText(text);
}
void JButton::SetIcon(std::shared_ptr<Sprite const> sprite) { icon->SetSprite(std::move(sprite)); }

void JButton::SetPulse(bool on) {
    pulse = on;
    if (on && !pulseTween) {
        pulseTween = Tweens::Scale(Owner(), originalScale * PULSE_SCALE, PULSE_TIME);
        pulseTween->SetEase(Ease::InOutQuad).PingPong(-1);
    } else if (!on && pulseTween) {
        Tweens::Cancel(pulseTween->Id());
        Transform().SetScale(originalScale);
    }
}

Button& JButton::ButtonComponent() const { return Owner().GetOrAdd<Button>(); }

// A button that is about to grow from nothing has its full size when it is tapped.
void JButton::Awake() {
    if (Transform().Scale() != Vector2{}) originalScale = Transform().Scale();
}

void JButton::Pop() {
    if (!animates) return;
    SceneObject& popped = objectToAnimate ? *objectToAnimate : Owner();
    auto const scale = [&popped, rest = originalScale](float factor) { popped.Transform().SetScale(rest * factor); };
    // The scale goes from 1 to 0.925 of the rest scale and back, 0.125 seconds each way, which
    // makes the 0.25 seconds that PopDuration answers.
    Tweens::Value(popped, 1.f, POP_SCALE, POP_ANIMATION_DURATION, scale)->SetEase(Ease::InOutQuad).PingPong();
}

void JButton::LogClick() const {
    if (!uiEventName.empty()) QuizoraLogger::UIEvent(uiEventName);
}
