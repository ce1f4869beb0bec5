/*
 * Registers the group's fields by name and answers whether the groups around an object allow it to
 * be used or tapped, by walking up its parents at each question.
 */
#include "engine/graphics/CanvasGroup.h"

#include "engine/assets/Registered.h"
#include "engine/controls/Control.h"
#include "engine/objects/SceneObject.h"

template <> struct Describe<CanvasGroup> {
    static constexpr std::string_view name = "CanvasGroup";
    static constexpr FieldList fields{
        Member<&CanvasGroup::alpha>,
        Member<&CanvasGroup::interactable>,
        Member<&CanvasGroup::blocksTaps>,
        Member<&CanvasGroup::ignoreParentGroups>,
    };
};
template struct Registered<CanvasGroup>;

void CanvasGroup::SetInteractable(bool on) {
    // An unchanged value ends here and spares the walk over all controls below.
    if (on == interactable) return;
    interactable = on;
    for (Control* const control : Owner().GetAllBelow<Control>()) control->RefreshLook();
}

static bool AllGroups(SceneObject const& object, bool (CanvasGroup::*allow)() const) {
    // Starts at the object itself. Disabled groups have no say and don't stop the walk, and
    // without any group the answer is yes.
    for (SceneObject const* at = &object; at; at = at->Parent()) {
        CanvasGroup const* const group = at->Get<CanvasGroup>();
        if (!group || !group->Enabled()) continue;
        // Asked before the break, so a group that ignores its parents still has its own say.
        if (!(group->*allow)()) return false;
        if (group->IgnoresParentGroups()) break;
    }
    return true;
}

bool CanvasGroup::AllowsUseOf(SceneObject const& object) { return AllGroups(object, &CanvasGroup::Interactable); }
bool CanvasGroup::AllowsTapsOn(SceneObject const& object) { return AllGroups(object, &CanvasGroup::BlocksTaps); }
