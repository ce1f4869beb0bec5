/*
 * Settles which template a place uses and makes objects from it, with a helper that sizes a child
 * to its parent.
 */
#include "ui/instantiators/PrefabInstantiatorBase.h"

namespace Utilities {
Prefab PrefabInstantiatorBase::GetObjectToInstantiate() const {
    if (prefabToInstantiate) return prefabToInstantiate;
    // A table takes precedence over the path, even when its first entry turns out to be null.
    if (prefabDictionary) return prefabDictionary->First();
    return prefabPath.empty() ? nullptr : Template::Get(prefabPath);
}

SceneObject& PrefabInstantiatorBase::Make(Prefab prefab, SceneObject& parent) const {
    if (!prefab) prefab = GetObjectToInstantiate();
    // The owner's path in the error tells which place in the screen lacks its template.
    if (!prefab) throw TemplateError(Owner().Path() + " has no template to make");
    return prefab->Instantiate(&parent);
}

void PrefabHelper::FitChildSize(RectTransform& child, RectTransform const& parent, bool fitHeight, bool fitWidth) {
    if (fitWidth) child.SetWidth(parent.Size().x);
    if (fitHeight) child.SetHeight(parent.Size().y);
}
}
