/*
 * Registers the component under its name and lists the table and the target image as the fields
 * that can be set from outside.
 */
#include "ui/instantiators/SpriteLookup.h"

#include "engine/assets/Registered.h"

template <> struct Describe<View::SpriteLookup> {
    static constexpr std::string_view name = "SpriteLookup";
    static constexpr FieldList fields{Member<&View::SpriteLookup::spriteDictionary>,
                                      Member<&View::SpriteLookup::targetImage>};
};
template struct Registered<View::SpriteLookup>;
