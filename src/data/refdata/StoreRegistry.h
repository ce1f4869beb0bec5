// The stores of the game, in the order in which they were announced.
#pragma once
#include "core/collections/OrderedMap.h"
#include "data/refdata/IStore.h"

namespace Com::Tarv::RefData {

class StoreRegistry final : public IStoreRegistry {
public:
    // A model or a depot that is there already is reported and passed over.
    void RegisterStore(IStore& store) override;

    bool Contains(IStore const& store) const;
    // None for a name that is no model's, such as "Picture".
    IStore const* Find(std::string_view model) const;
    std::vector<IStore*> Stores() const;
    std::vector<std::string> DepotReferences() const;

private:
    OrderedMap<std::string, std::string> modelsByDepot;
    OrderedMap<std::string, IStore*> storesByModel;
};

}
