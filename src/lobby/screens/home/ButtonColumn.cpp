/*
 * Scales a vertical group down when its children need more height than it has.
 */
#include "lobby/screens/home/ButtonColumn.h"

#include "ui/ScreenKit.h"

template <> struct Describe<ButtonColumn> {
    static constexpr std::string_view name = "ButtonColumn";
    static constexpr FieldList<> fields{};
};
template struct Registered<ButtonColumn>;

void ButtonColumn::ArrangeChildren(Axis axis) {
    VerticalGroup::ArrangeChildren(axis);
    if (axis == Axis::Horizontal) return;
    // Height 300 for a preferred 400 gives 0.75; the 1 avoids dividing by zero.
    float const fits = Transform().Size().y / std::max(PreferredHeight(), 1.f);
    float const scale = std::clamp(fits, 0.1f, 1.f);
    Transform().SetScale({scale, scale});
}
