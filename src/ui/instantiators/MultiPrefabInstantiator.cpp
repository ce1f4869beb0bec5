/*
 * Makes objects singly or in batches and remembers each, so that all can be destroyed together.
 * MakeOne is the only place that adds to the list, for lazy loads too. A lazy load notes the
 * generation it began in, and DestroyAllObjects raises that number to stop it.
 */
#include "ui/instantiators/MultiPrefabInstantiator.h"

#include "engine/assets/Registered.h"
#include "engine/layout/Layout.h"
#include "ui/instantiators/LazyBatches.h"

template struct Registered<Utilities::MultiPrefabInstantiator>;

namespace Utilities {
SceneObject& MultiPrefabInstantiator::MakeOne(Prefab const& prefab, std::optional<int> siblingIndex,
                                              SceneObject* parent) {
    SceneObject& made = Make(prefab, parent ? *parent : Owner());
    if (siblingIndex) {
        made.SetSiblingIndex(static_cast<std::size_t>(std::max(*siblingIndex, 0)));
        Layout::RebuildNow(Owner());
    }
    instantiatedObjects.emplace_back(made);
    return made;
}

void MultiPrefabInstantiator::PerformLazyLoad(int count, std::function<void(SceneObject&, int)> init,
                                              int initialBatchSize, int batchSize, Prefab prefab,
                                              Ref<SceneObject> parent, Callback onComplete) {
    auto const make = [=, this, begunIn = generation](int begin, int end) {
        // Checked before every object, not once a batch, because `init` may itself destroy
        // everything.
        for (int index = begin; index < end && generation == begunIn; ++index) {
            SceneObject& made = MakeOne(prefab, {}, parent.Get());
            if (init) init(made, index);
        }
    };
    // Only `make` is tied to the life of this component. `onComplete` is passed on as it is and
    // must not count on the component.
    LazyBatches::Run(count, initialBatchSize, batchSize, WhileAlive(*this, make), std::move(onComplete));
}

std::vector<SceneObject*> MultiPrefabInstantiator::LivingObjects() const {
    std::vector<SceneObject*> living;
    for (auto const& object : instantiatedObjects)
        if (object) living.push_back(object.Get());
    return living;
}

void MultiPrefabInstantiator::DestroyObject(SceneObject& object) {
    // References to objects that have died meanwhile are dropped along with this one.
    std::erase_if(instantiatedObjects, [&](auto const& made) { return !made || made.Get() == &object; });
    Destroy(object);
}

void MultiPrefabInstantiator::DestroyAllObjects() {
    ++generation;
    // The list is emptied before anything is destroyed, so code that runs during the destruction
    // can't disturb the loop.
    for (auto const& object : std::exchange(instantiatedObjects, {}))
        if (object) Destroy(*object);
}
}
