// Pictures and templates that differ from language to language, or in one region only. They are chosen once: a change
// of language ends in a new scene.
#pragma once
#include "ui/instantiators/PrefabInstantiator.h"

struct Sprite;

struct LangSpecificEntry {
    std::string langKey;
    std::string optionalSpecificRegion;
};

// Gives the picture beside it the sprite of the player's language; without one it keeps its own.
class LangSpecificSprite : public Component {
public:
    struct LangSpriteEntry : LangSpecificEntry {
        std::shared_ptr<Sprite const> sprite;
    };
    void Awake() override;

private:
    friend struct Describe<LangSpecificSprite>;
    std::vector<LangSpriteEntry> spritesByLangKey;
};

class LangSpecificPrefabInstantiator : public Component {
public:
    struct InstantiatorForLang : LangSpecificEntry {
        Ref<Utilities::PrefabInstantiator> instantiator;
    };

    // None when no entry is for the player's language.
    template <class T = SceneObject> T* Instantiate() {
        ChooseInstantiator();
        return usedInstantiator ? usedInstantiator->Instantiate<T>() : nullptr;
    }
    void DestroyObject();
    void Start() override;

private:
    friend struct Describe<LangSpecificPrefabInstantiator>;
    void ChooseInstantiator();

    std::vector<InstantiatorForLang> instantiatorsByLangKey;
    bool autoInstantiate = false;
    Ref<Utilities::PrefabInstantiator> usedInstantiator;
};
