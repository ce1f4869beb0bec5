// A slot that owns one object made from a template: an icon, a card, a panel.
//
//     <PrefabInstantiator template="goals/Panel" fitWidth="true"/>
#pragma once
#include "ui/instantiators/PrefabInstantiatorBase.h"

namespace Utilities {
class PrefabInstantiator : public PrefabInstantiatorBase {
public:
    // Makes the object unless it is there already. None for a slot that fills itself: ask `Get`.
    template <class T = SceneObject> T* Instantiate(Prefab const& prefab = nullptr) {
        return GetReturnObject<T>(InstantiateOnce(prefab));
    }
    template <class T = SceneObject> T* InstantiateByDictionary(std::string_view key) {
        Prefab const prefab = PrefabFor(key);
        return prefab ? Instantiate<T>(prefab) : nullptr;
    }
    template <class T = SceneObject> T* Get() const { return GetReturnObject<T>(InstantiatedObject()); }

    void InstantiateObject(Prefab const& prefab = nullptr);
    SceneObject* InstantiatedObject() const { return instantiatedObject.Get(); }
    void SetInstantiatedObject(SceneObject* object) { instantiatedObject = object; }

    void DestroyObject();
    // The caller owns it from now on.
    void ReleaseObject() { instantiatedObject = nullptr; }

    bool FitHeight() const { return fitHeight; }
    bool FitWidth() const { return fitWidth; }
    std::vector<SceneObject*> LivingObjects() const override;

    void Awake() override;
    void LateUpdate() override;
    void OnRectangleChanged() override;

protected:
    virtual void Initialize() {}
    virtual void AutoInitialize() {}

private:
    friend struct Describe<PrefabInstantiator>;

    SceneObject* InstantiateOnce(Prefab const& prefab);
    void Fit();

    bool fitHeight = false;
    bool fitWidth = false;
    bool reFitPrefabOnSizeChange = false;
    bool autoInstantiate = false;

    Ref<SceneObject> instantiatedObject;
    bool fitPending = false; // until layout has given the slot its size
};
}

template <> struct Describe<Utilities::PrefabInstantiator> {
    using Self = Utilities::PrefabInstantiator;
    using Base = Utilities::PrefabInstantiatorBase;
    static constexpr std::string_view name = "PrefabInstantiator";
    static constexpr FieldList fields{Member<&Self::fitHeight>, Member<&Self::fitWidth>,
                                      Member<&Self::reFitPrefabOnSizeChange>, Member<&Self::autoInstantiate>};
};
