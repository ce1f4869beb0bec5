#include "rewards/PlayerItemStore.h"

#include "core/collections/OrderedMap.h"
#include "rewards/records/Item.h"

namespace PlayerItemStore {
namespace {

struct Store {
    OrderedMap<std::string, std::shared_ptr<Model::PlayerItem>> items;
    bool loaded = false;
};

Store& Here() {
    static Store store;
    return store;
}

// What the catalogue no longer knows stays in the table and out of sight.
void Replace(std::vector<std::shared_ptr<Model::PlayerItem>> const& records) {
    Here().items.clear();
    for (auto const& record : records)
        if (ItemStore::Contains(record->Reference)) Here().items.insert_or_assign(record->Reference, record);
}

}

void Load(bool force) {
    if (Here().loaded && !force) return;
    Here().loaded = true;
    ItemStore::Load(force);
    Replace(PlayerData::ReadAllFromDB<Model::PlayerItem>());
}

void Unload() { Here().loaded = false; }

std::int64_t GetQuantity(std::string_view itemReference) {
    auto const* item = Here().items.get_if(itemReference);
    return item ? (*item)->Quantity : 0;
}

void SetQuantity(std::string const& itemReference, std::int64_t quantity) {
    auto& item = Here().items[itemReference];
    if (!item) item = std::make_shared<Model::PlayerItem>(itemReference);
    item->Quantity = quantity;
    item->Write();
}

}
