/*
 * Picks the entry for the player's language and region from a list, and applies it to a picture or
 * uses it to create an object. Both components search through EntryForPlayer, but the sprite is
 * set once in Awake, while the instantiator is looked up again on each Instantiate and remembered
 * for DestroyObject. When nothing matches, the picture is left as it is and no object is made.
 */
#include "ui/texts/LangSpecific.h"

#include "core/scene/ImageElementExtensions.h"
#include "engine/assets/Registered.h"
#include "services/language/LocaleManager.h"

template <> struct Describe<LangSpecificSprite::LangSpriteEntry> {
    using Entry = LangSpecificSprite::LangSpriteEntry;
    static constexpr std::string_view name = "LangSpriteEntry";
    static constexpr FieldList fields{Member<&Entry::sprite>, Member<&Entry::langKey>,
                                      Member<&Entry::optionalSpecificRegion>};
};
template <> struct Describe<LangSpecificSprite> {
    static constexpr std::string_view name = "LangSpecificSprite";
    static constexpr FieldList fields{Member<&LangSpecificSprite::spritesByLangKey>};
};
template struct Registered<LangSpecificSprite>;

template <> struct Describe<LangSpecificPrefabInstantiator::InstantiatorForLang> {
    using Entry = LangSpecificPrefabInstantiator::InstantiatorForLang;
    static constexpr std::string_view name = "InstantiatorForLang";
    static constexpr FieldList fields{Member<&Entry::instantiator>, Member<&Entry::langKey>,
                                      Member<&Entry::optionalSpecificRegion>};
};
template <> struct Describe<LangSpecificPrefabInstantiator> {
    static constexpr std::string_view name = "LangSpecificPrefabInstantiator";
    static constexpr FieldList fields{Member<&LangSpecificPrefabInstantiator::instantiatorsByLangKey>,
                                      Member<&LangSpecificPrefabInstantiator::autoInstantiate>};
};
template struct Registered<LangSpecificPrefabInstantiator>;

namespace {
// One for the player's own region goes before one for all regions.
template <class Entry> Entry const* EntryForPlayer(std::vector<Entry> const& entries) {
    // The outer loop is over regions so that list order cannot put the general entry first: for
    // language "de" and region "CH", the list {de, none}, {de, CH} gives the second. The result
    // points into the list, so it must not be kept past a change to it.
    for (std::string const& region : {LocaleManager::RegionKey(), std::string()})
        for (Entry const& entry : entries)
            if (entry.langKey == LocaleManager::LangKey() && entry.optionalSpecificRegion == region) return &entry;
    return nullptr;
}
}

void LangSpecificSprite::Awake() {
    Image* const image = Owner().Get<Image>();
    if (auto const* entry = EntryForPlayer(spritesByLangKey); entry && image)
        ImageExtensions::SetSpriteHideIfNull(*image, entry->sprite);
}

void LangSpecificPrefabInstantiator::ChooseInstantiator() {
    auto const* entry = EntryForPlayer(instantiatorsByLangKey);
    usedInstantiator = entry ? entry->instantiator.Get() : nullptr;
}

void LangSpecificPrefabInstantiator::DestroyObject() {
    // Goes to the instantiator of the latest Instantiate; before the first one there is nothing to
    // destroy.
    if (usedInstantiator) usedInstantiator->DestroyObject();
}

void LangSpecificPrefabInstantiator::Start() {
    if (autoInstantiate) Instantiate();
}
