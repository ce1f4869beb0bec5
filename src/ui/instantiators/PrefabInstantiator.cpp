/*
 * Fills a slot with one object, either in Awake or on the first request, as autoInstantiate
 * decides. The two ways end in different hooks, AutoInitialize and Initialize. Fitting to the slot
 * waits for LateUpdate.
 */
#include "ui/instantiators/PrefabInstantiator.h"

#include "engine/assets/Registered.h"

template struct Registered<Utilities::PrefabInstantiator>;

namespace Utilities {
SceneObject* PrefabInstantiator::InstantiateOnce(Prefab const& prefab) {
    if (autoInstantiate) return nullptr;
    // An object that is already there is returned even when another template is asked for.
    if (!instantiatedObject) {
        InstantiateObject(prefab);
        Initialize();
    }
    return InstantiatedObject();
}

void PrefabInstantiator::InstantiateObject(Prefab const& prefab) {
    instantiatedObject = Make(prefab, Owner());
    fitPending = fitHeight || fitWidth;
}

void PrefabInstantiator::DestroyObject() {
    // The slot is emptied first, so code that runs during the destruction no longer finds the
    // object in it.
    if (auto const object = std::exchange(instantiatedObject, nullptr)) Destroy(*object);
}

std::vector<SceneObject*> PrefabInstantiator::LivingObjects() const {
    if (!instantiatedObject) return {};
    return {InstantiatedObject()};
}

void PrefabInstantiator::Awake() {
    if (!autoInstantiate) return;
    InstantiateObject();
    AutoInitialize();
}

void PrefabInstantiator::LateUpdate() {
    // Clearing the flag here makes this fit happen once for each object made.
    if (std::exchange(fitPending, false)) Fit();
}

void PrefabInstantiator::OnRectangleChanged() {
    if (reFitPrefabOnSizeChange) Fit();
}

void PrefabInstantiator::Fit() {
    if (instantiatedObject)
        PrefabHelper::FitChildSize(instantiatedObject->Transform(), Transform(), fitHeight, fitWidth);
}
}
