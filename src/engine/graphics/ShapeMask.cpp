/*
 * Gives the component the name and the one field it is described by, and instantiates its
 * registration.
 */
#include "engine/graphics/ShapeMask.h"

#include "engine/assets/Registered.h"

template <> struct Describe<ShapeMask> {
    static constexpr std::string_view name = "ShapeMask";
    static constexpr FieldList fields{Member<&ShapeMask::showGraphic>};
};
template struct Registered<ShapeMask>;
