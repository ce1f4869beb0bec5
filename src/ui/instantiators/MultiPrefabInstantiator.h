// A place that owns many objects made from templates: rows, dots, cards.
//
//     <MultiPrefabInstantiator template="goals/Row"/>
#pragma once
#include "core/Callback.h"
#include "ui/instantiators/PrefabInstantiatorBase.h"

namespace Utilities {
// Gives callers typed ways to make objects at once, by key or spread over frames, and to look
// through or destroy what was made. Each way leads to MakeOne, which uses the place's own template
// when none is passed and the owner as parent when none is named. A typed result is null if the
// object lacks that component, but the object exists and is remembered all the same.
class MultiPrefabInstantiator : public PrefabInstantiatorBase {
public:
    // Passing a sibling index also rebuilds the owner's layout at once, so it costs more in a long
    // loop than appending does.
    template <class T = SceneObject> T* InstantiateOneOfMany(Prefab const& prefab = nullptr,
                                                             std::optional<int> siblingIndex = {},
                                                             SceneObject* parent = nullptr) {
        return GetReturnObject<T>(&MakeOne(prefab, siblingIndex, parent));
    }
    // Null can mean that the table has no such key, and then nothing was made, or that the object
    // lacks a T.
    template <class T = SceneObject> T* InstantiateByDictionary(std::string_view key) {
        Prefab const prefab = PrefabFor(key);
        return prefab ? InstantiateOneOfMany<T>(prefab) : nullptr;
    }
    template <class T = SceneObject>
    std::vector<T*> InstantiateMany(int count, Prefab const& prefab = nullptr, SceneObject* parent = nullptr) {
        // Has one entry for each object made, null for those without a T, and is empty for a count
        // of 0 or less.
        std::vector<T*> made;
        for (int i = 0; i < count; ++i) made.push_back(InstantiateOneOfMany<T>(prefab, {}, parent));
        return made;
    }

    // A batch a frame. Batches that are still due when everything is destroyed make nothing; `onComplete` still runs.
    void InstantiateManyLazy(int count, int initialBatchSize, int batchSize, Prefab const& prefab = nullptr,
                             SceneObject* parent = nullptr, Callback onComplete = {}) {
        PerformLazyLoad(count, {}, initialBatchSize, batchSize, prefab, parent, std::move(onComplete));
    }
    // `init` takes the new component, its element of the data and the index.
    template <class T, class Data, class Init>
    void InstantiateAndInitManyLazy(std::vector<Data> data, Init init, int initialBatchSize, int batchSize,
                                    Prefab const& prefab = nullptr, SceneObject* parent = nullptr,
                                    Callback onComplete = {}) {
        // Must be read before the data moves into the lambda below.
        auto const count = static_cast<int>(data.size());
        // Later batches run after this call has returned, so the lambda owns the data and `init`.
        // It ends up in a std::function, so both must be copyable, and `init` must be callable as
        // const.
        auto initOne = [data = std::move(data), init = std::move(init)](SceneObject& made, int index) {
            // The index stays below the count, which is the size of the data, so there is always
            // an element for it.
            init(*Ref(GetReturnObject<T>(&made)), data[static_cast<std::size_t>(index)], index);
        };
        PerformLazyLoad(count, std::move(initOne), initialBatchSize, batchSize, prefab, parent, std::move(onComplete));
    }

    std::vector<Ref<SceneObject>> const& InstantiatedObjects() const { return instantiatedObjects; }
    std::vector<SceneObject*> LivingObjects() const override;
    // Counts objects that have died elsewhere, too: of three made with one gone since, this says 3
    // while LivingObjects returns 2.
    int GetObjectCount() const { return static_cast<int>(instantiatedObjects.size()); }

    void DestroyObject(SceneObject& object);
    void DestroyAllObjects();

private:
    SceneObject& MakeOne(Prefab const& prefab, std::optional<int> siblingIndex, SceneObject* parent);
    // The template and parent are held by value and by Ref, as they are used again in later
    // frames.
    void PerformLazyLoad(int count, std::function<void(SceneObject&, int)> init, int initialBatchSize, int batchSize,
                         Prefab prefab, Ref<SceneObject> parent, Callback onComplete);

    // In the order of making, which needn't be the order among siblings.
    std::vector<Ref<SceneObject>> instantiatedObjects;
    int generation = 0; // counts how often everything was destroyed
};
}

// Adds nothing to the fields of the base, which bring the template, path and table.
template <> struct Describe<Utilities::MultiPrefabInstantiator> {
    using Base = Utilities::PrefabInstantiatorBase;
    static constexpr std::string_view name = "MultiPrefabInstantiator";
    static constexpr FieldList<> fields{};
};
