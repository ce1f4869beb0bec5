#include "engine/controls/Toggle.h"

#include "engine/controls/ControlFields.h"

template <> struct Describe<Toggle> {
    using Base = Control;
    static constexpr std::string_view name = "Toggle";
    static constexpr FieldList fields{
        Member<&Toggle::on>,
        Member<&Toggle::mark, Optional>,
        Member<&Toggle::group, Optional>,
    };
};
template <> struct Describe<ToggleGroup> {
    static constexpr std::string_view name = "ToggleGroup";
    static constexpr FieldList fields{Member<&ToggleGroup::mayBeOff>};
};
template struct Registered<Toggle>;
template struct Registered<ToggleGroup>;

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
    // A copy: one that hears it is off may hide, and so leave the group.
    if (on && group)
        for (Ref<Toggle> const& other : std::vector(group->toggles))
            if (other && other.Get() != this) other->SetOn(false);
    changed.Raise(on);
}

void Toggle::SetGroup(ToggleGroup* to) {
    if (group) std::erase_if(group->toggles, [&](auto& member) { return member.Get() == this; });
    group = to;
    if (group && ActiveAndEnabled()) group->toggles.push_back(this);
}

void Toggle::OnPointerClick(PointerEvent const&) {
    bool const mustStayOn = on && group && !group->mayBeOff;
    if (AnswersTaps() && !mustStayOn) SetOn(!on);
}

void Toggle::OnEnable() {
    Control::OnEnable();
    SetGroup(group.Get());
    Show();
}
void Toggle::OnDisable() {
    if (group) std::erase_if(group->toggles, [&](auto& member) { return member.Get() == this; });
    Control::OnDisable();
}
void Toggle::FieldsChanged() {
    Control::FieldsChanged();
    Show();
}

Toggle* ToggleGroup::Selected() const {
    for (Ref<Toggle> const& member : toggles)
        if (member && member->on) return member.Get();
    return nullptr;
}
