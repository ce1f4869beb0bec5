/*
 * Writes the anchored position for both directions: enabling passes the new one, disabling the one
 * cached in Awake. Awake therefore has to run before the first change.
 */
#include "ui/layout/AnchoredPositionSetter.h"

#include "engine/assets/Registered.h"

template <> struct Describe<AnchoredPositionSetter> {
    static constexpr std::string_view name = "AnchoredPositionSetter";
    static constexpr FieldList fields{Member<&AnchoredPositionSetter::rectTransform>,
                                      Member<&AnchoredPositionSetter::newAnchoredPosition>};
};
template struct Registered<AnchoredPositionSetter>;

void AnchoredPositionSetter::SetAnchoredPostion(Vector2 position) {
    if (rectTransform) rectTransform->Transform().SetAnchoredPosition(position);
}
