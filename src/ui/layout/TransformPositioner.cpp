/*
 * Finds a placement by name or by index and applies it to `positionable`.
 */
#include "ui/layout/TransformPositioner.h"

#include "engine/assets/Registered.h"

template <> struct Describe<TransformPositioner> {
    static constexpr std::string_view name = "TransformPositioner";
    static constexpr FieldList fields{Member<&TransformPositioner::positions>,
                                      Member<&TransformPositioner::positionable>};
};
template struct Registered<TransformPositioner>;

void TransformPositioner::SetPosition(std::string_view name) {
    // For an unknown name `find` returns the end, whose distance equals the list's size, and the
    // range check in the other overload rejects that. Of two equal names the first wins.
    SetPosition(static_cast<int>(std::ranges::find(positions, name, &UIPosition::name) - positions.begin()));
}

void TransformPositioner::SetPosition(int index) {
    if (index >= 0 && index < std::ssize(positions))
        LayoutRectExtensions::SetPosition(positionable->Transform(), positions[std::size_t(index)]);
}
