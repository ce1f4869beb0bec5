#include "ui/instantiators/SpriteLookup.h"

#include "engine/assets/Registered.h"

template <> struct Describe<View::SpriteLookup> {
    static constexpr std::string_view name = "SpriteLookup";
    static constexpr FieldList fields{Field{"spriteDictionary", &View::SpriteLookup::spriteDictionary},
                                      Field{"targetImage", &View::SpriteLookup::targetImage}};
};
template struct Registered<View::SpriteLookup>;
