/*
 * Maps each model name to its store and each depot to its model, where the first to register keeps
 * the name. Clashes are logged, not thrown, so one bad store doesn't stop the others from
 * registering.
 */
#include "data/refdata/StoreRegistry.h"

#include "data/refdata/Log.h"
#include "data/refdata/RecordType.h"

namespace Com::Tarv::RefData {

void StoreRegistry::RegisterStore(IStore& store) {
    std::string const model(store.Model().name);
    if (!storesByModel.try_emplace(model, &store).second) {
        Log::Exception(
            InvalidOperation("RefData: can't register a store for model '" + model + "' more than once. ignoring."));
        return;
    }
    // A depot already taken is skipped by itself: the store stays registered, and its other depots
    // are still entered.
    for (auto const& depot : store.DepotReferences())
        if (!modelsByDepot.try_emplace(depot, model).second)
            Log::Exception(InvalidOperation("RefData: can't register a model for depot '" + depot +
                                            "' more than once. ignoring."));
}

// Compares addresses: a second store that was refused for the same model isn't contained.
bool StoreRegistry::Contains(IStore const& store) const { return Find(store.Model().name) == &store; }

IStore const* StoreRegistry::Find(std::string_view model) const {
    auto const* known = storesByModel.get_if(model);
    return known ? *known : nullptr;
}

std::vector<IStore*> StoreRegistry::Stores() const {
    std::vector<IStore*> stores;
    for (auto const& [model, store] : storesByModel) stores.push_back(store);
    return stores;
}

std::vector<std::string> StoreRegistry::DepotReferences() const {
    std::vector<std::string> references;
    for (auto const& [depot, model] : modelsByDepot) references.push_back(depot);
    return references;
}

}
