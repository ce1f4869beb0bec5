/*
 * Sets the sides of its object to the minimum or preferred size that Layout works out from the
 * object's elements. Changes only mark the object dirty; the size is written in ArrangeSelf, width
 * and height in separate passes.
 */
#include "engine/layout/ContentSizeFitter.h"

#include "engine/assets/Registered.h"
#include "engine/layout/Layout.h"
#include "engine/objects/SceneObject.h"

template <> struct Names<Fit> {
    static constexpr std::pair<Fit, std::string_view> entries[]{
        {Fit::None, "None"}, {Fit::Min, "Min"}, {Fit::Preferred, "Preferred"}};
};
template <> struct Describe<ContentSizeFitter> {
    static constexpr std::string_view name = "ContentSizeFitter";
    static constexpr FieldList fields{
        Member<&ContentSizeFitter::width>,
        Member<&ContentSizeFitter::height>,
    };
};
template struct Registered<ContentSizeFitter>;

void ContentSizeFitter::OnEnable() { Layout::MarkDirty(Owner()); }

void ContentSizeFitter::SetFit(Fit toWidth, Fit toHeight) {
    width = toWidth;
    height = toHeight;
    Layout::MarkDirty(Owner());
}

void ContentSizeFitter::ArrangeSelf(Axis axis) {
    // A group that sizes its children has the last word; otherwise both would write the same side
    // in turn.
    if (FitOf(axis) == Fit::None || Layout::SizedByGroup(Owner(), axis)) return;
    // For the height this asks with the width just settled, so a wrapped text answers for its real
    // lines.
    LayoutSizes const sizes = Layout::SizesOf(Owner(), axis);
    float const size = FitOf(axis) == Fit::Min ? sizes.min : sizes.preferred;
    if (axis == Axis::Horizontal)
        Transform().SetWidth(size);
    else
        Transform().SetHeight(size);
}
