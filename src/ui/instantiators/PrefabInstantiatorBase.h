// A place in a screen that knows which template is made there: the one it names, the first of its table, or one below
// assets/templates/ by its path.
#pragma once
#include "engine/assets/AssetTable.h"
#include "engine/assets/Template.h"

namespace Utilities {
using Prefab = std::shared_ptr<Template const>;

class PrefabInstantiatorBase : public Component {
public:
    Prefab const& PrefabToInstantiate() const { return prefabToInstantiate; }
    std::string const& PrefabPath() const { return prefabPath; }
    std::shared_ptr<::PrefabDictionary const> const& PrefabDictionary() const { return prefabDictionary; }

    Prefab GetObjectToInstantiate() const;
    bool SupportsPrefab(std::string_view key) const { return PrefabFor(key) != nullptr; }
    // From the table; none without one.
    Prefab PrefabFor(std::string_view key) const { return prefabDictionary ? prefabDictionary->Get(key) : nullptr; }

    // What it has made, and still lives.
    virtual std::vector<SceneObject*> LivingObjects() const = 0;

protected:
    // Without a template its own; fails when there is none either.
    SceneObject& Make(Prefab prefab, SceneObject& parent) const;

    // The object itself, or its component of that type; none when it lacks one.
    template <class T> static T* GetReturnObject(SceneObject* object) {
        if constexpr (std::is_same_v<T, SceneObject>)
            return object;
        else
            return object ? object->Get<T>() : nullptr;
    }

private:
    friend struct Describe<PrefabInstantiatorBase>;

    Prefab prefabToInstantiate;
    std::string prefabPath;
    std::shared_ptr<::PrefabDictionary const> prefabDictionary;
};

namespace PrefabHelper {
inline void SetParent(SceneObject& child, SceneObject& parent) { child.SetParent(&parent, false); }
void FitChildSize(RectTransform& child, RectTransform const& parent, bool fitHeight, bool fitWidth);
}
}

template <> struct Describe<Utilities::PrefabInstantiatorBase> {
    using Self = Utilities::PrefabInstantiatorBase;
    static constexpr FieldList fields{Field{"template", &Self::prefabToInstantiate}, Field{"path", &Self::prefabPath},
                                      Field{"table", &Self::prefabDictionary}};
};
