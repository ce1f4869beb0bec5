/*
 * Turns a finished tap into `Click`, which raises the template's event first and then the
 * listeners, the one action among them.
 */
#include "engine/controls/Button.h"

#include "engine/controls/ControlFields.h"
#include "engine/frame/Time.h"

template <> struct Describe<Button> {
    using Base = Control;
    static constexpr std::string_view name = "Button";
    static constexpr FieldList fields{Member<&Button::onClick>};
    static constexpr FieldList operations{Operation{"Click", &Button::Click}};
};
template struct Registered<Button>;

void Button::SetAction(std::function<void()> to) {
    // The token finds the former action, so other listeners stay.
    clicked.Remove(action);
    action = to ? clicked.Add(std::move(to)) : ListenerToken{};
}

void Button::Click() {
    onClick.Raise();
    clicked.Raise();
}

void Button::RestFor(float seconds) { restsUntil = Time::RealNow() + seconds; }
bool Button::Resting() const { return Time::RealNow() < restsUntil; }

void Button::OnPointerDown(PointerEvent const& event) {
    // Decided when the finger comes down: after `RestFor(0.3f)`, a press at 0.2 seconds stays
    // ignored though it ends at 0.5.
    meant = !Resting();
    if (meant) Control::OnPointerDown(event);
}

void Button::OnPointerClick(PointerEvent const&) {
    if (meant && AnswersTaps()) Click();
}
