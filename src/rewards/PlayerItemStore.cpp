#include "rewards/PlayerItemStore.h"

#include "core/collections/OrderedMap.h"
#include "rewards/records/Item.h"

namespace PlayerItemStore {
namespace {

OrderedMap<std::string, std::shared_ptr<Model::PlayerItem>> items;
bool loaded = false;
int timesLoaded = 0;
}

void Load(bool force) {
    if (loaded && !force) return;
    loaded = true;
    ItemStore::Load(force);
    ++timesLoaded;
    items.clear();
    // What the catalogue no longer knows stays in the table and out of sight.
    for (auto const& record : PlayerData::ReadAllFromDB<Model::PlayerItem>()) {
        // There are no debts: one would swallow whatever the player wins or buys.
        record->Quantity = std::max<std::int64_t>(record->Quantity, 0);
        if (ItemStore::Contains(record->Reference)) items.insert_or_assign(record->Reference, record);
    }
}

int TimesLoaded() { return timesLoaded; }

void Unload() { loaded = false; }
bool Loaded() { return loaded; }

bool OwnsAnything() {
    return std::ranges::any_of(items, [](auto const& entry) { return entry.second->Quantity > 0; });
}

std::int64_t GetQuantity(std::string_view itemReference) {
    auto const* item = items.get_if(itemReference);
    return item ? (*item)->Quantity : 0;
}

void SetQuantity(std::string const& itemReference, std::int64_t quantity) {
    auto& item = items[itemReference];
    if (!item) item = std::make_shared<Model::PlayerItem>(itemReference);
    item->Quantity = quantity;
    item->Write();
}

}
