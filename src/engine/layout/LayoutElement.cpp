/*
 * Lets the sizes an object wants be set by hand, and marks layout dirty when they change.
 */
#include "engine/layout/LayoutElement.h"

#include "engine/assets/Registered.h"
#include "engine/objects/SceneObject.h"

template <> struct Describe<LayoutElement> {
    static constexpr std::string_view name = "LayoutElement";
    static constexpr FieldList fields{
        Member<&LayoutElement::minWidth>,       Member<&LayoutElement::minHeight>,
        Member<&LayoutElement::preferredWidth>, Member<&LayoutElement::preferredHeight>,
        Member<&LayoutElement::flexibleWidth>,  Member<&LayoutElement::flexibleHeight>,
        Member<&LayoutElement::priority>,       Member<&LayoutElement::ignoreLayout>,
    };
};
template struct Registered<LayoutElement>;

void LayoutElement::Set(float& field, float to) {
    // Setting the same value again costs no layout.
    if (field == to) return;
    field = to;
    // The object alone is enough: its group hears of it when the collected sizes differ.
    Layout::MarkDirty(Owner());
}

void LayoutElement::SetIgnoreLayout(bool on) {
    if (on == ignoreLayout) return;
    ignoreLayout = on;
    TellGroup();
}

void LayoutElement::TellGroup() {
    Layout::MarkDirty(Owner());
    // An object that ignores layout has no group to report to, so the parent is marked directly
    // and closes or opens the gap.
    if (SceneObject* const parent = Owner().Parent()) Layout::MarkDirty(*parent);
}
