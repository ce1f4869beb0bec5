/*
 * Makes the component known by name, with the sprite table and the image its Awake uses.
 */
#include "ui/widgets/PlatformIcon.h"

#include "engine/assets/Registered.h"

template <> struct Describe<PlatformIcon> {
    static constexpr std::string_view name = "PlatformIcon";
    static constexpr FieldList fields{Member<&PlatformIcon::icons>, Member<&PlatformIcon::image>};
};
template struct Registered<PlatformIcon>;
