/*
 * Keeps the mark's visibility in step with one flag; taps go through SetOn, which leaves the
 * change to SetOnQuietly and then raises the event.
 */
#include "engine/controls/Toggle.h"

#include "engine/controls/ControlFields.h"

template <> struct Describe<Toggle> {
    using Base = Control;
    static constexpr std::string_view name = "Toggle";
    static constexpr FieldList fields{
        Member<&Toggle::on>,
        Member<&Toggle::mark, Optional>,
    };
};
template struct Registered<Toggle>;

void Toggle::Show() {
    if (mark) mark->SetActive(on);
}

void Toggle::SetOnQuietly(bool to) {
    if (to == on) return;
    on = to;
    Show();
}

void Toggle::SetOn(bool to) {
    if (to == on) return;
    SetOnQuietly(to);
    changed.Raise(on);
}

void Toggle::OnPointerClick(PointerEvent const&) {
    if (AnswersTaps()) SetOn(!on);
}

void Toggle::OnEnable() {
    Control::OnEnable();
    // The flag may come from the fields, without SetOnQuietly having shown it.
    Show();
}
void Toggle::FieldsChanged() {
    Control::FieldsChanged();
    Show();
}
