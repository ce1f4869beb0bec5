/*
 * Keeps the rows of one type in load order beside an index from reference to position; entry n of
 * the index must stand for `rows[n]`, so both change together. `Load` hands the service a
 * callback, through which the finished rows reach `RegisterModels`. Reads by reference, position
 * or list throw InvalidOperation until that has happened, and again after `Unload`.
 */
#include "data/refdata/RowStore.h"

#include "core/Failures.h"
#include "data/refdata/DepotReferences.h"
#include "data/refdata/RecordType.h"
#include "data/refdata/RefDataService.h"
#include "data/refdata/StoreRegistry.h"

namespace Com::Tarv::RefData {

std::vector<std::string> RowStore::DepotReferences() const {
    if (type.localized) return RefData::DepotReferences::Localized(type.record.name);
    return {RefData::DepotReferences::Plain(type.record.name)};
}

void RowStore::LoadIfNeeded(bool force) {
    if (!loaded || force) RefDataService::Instance().LoadStore(*this);
}

std::vector<std::shared_ptr<void>> RowStore::ShippedRows() const {
    return RefDataService::Instance().ShippedRows(DepotInUse(), type);
}

// Compares references only, not contents. Before loading, `Get` throws here, except when there are
// no shipped rows: then the answer is true.
bool RowStore::HasAllShippedRows() const {
    return std::ranges::all_of(ShippedRows(), [&](auto const& row) { return Get(type.reference(row.get())); });
}

// The game does without a row that can be switched off, and without a text in some language.
bool RowStore::MayBeNamed(std::string_view reference) const { return type.active || type.localized || Get(reference); }

void RowStore::CheckReferences(StoreRegistry const& stores) const {
    for (auto const& row : Rows())
        type.record.VisitReferences(row.get(), [&](std::string_view model, std::string const& reference) {
            // A model without a store is passed over. A target whose `MayBeNamed` falls through to
            // `Get` must be loaded already, or the check ends with InvalidOperation.
            if (IStore const* target = stores.Find(model); target && !target->MayBeNamed(reference))
                throw InvalidFormat(std::string(type.record.name) + " \"" + type.reference(row.get()) +
                                    "\" names the " + std::string(model) + " \"" + reference +
                                    "\", which is not there");
        });
}

std::string RowStore::DepotInUse() const {
    return type.localized ? RefDataService::Instance().LocalizedDepot(type.record.name)
                          : RefData::DepotReferences::Plain(type.record.name);
}

void RowStore::Load() {
    RefDataService::Instance().LoadDepot(DepotInUse(), type,
                                         [this](auto models) { RegisterModels(std::move(models)); });
}

// Everything is built aside: a load that fails leaves the store as it was.
void RowStore::RegisterModels(std::vector<std::shared_ptr<void>> models) {
    // A fresh list for each load, since `Keys` shares the current one with its callers.
    auto references = std::make_shared<std::vector<std::string>>();
    references->reserve(models.size());
    for (auto const& model : models) references->push_back(type.reference(model.get()));

    ReferenceIndex places(std::move(references));
    for (auto const& model : models) type.prepare(model.get());

    rows = std::move(models);
    entries = std::move(places);
    loaded = true;
}

void RowStore::Unload() {
    loaded = false;
    rows.clear();
    entries = ReferenceIndex();
}

// The pointer leads into `rows`: loading, unloading or an append by `Replace` can leave it
// dangling. Copy the shared pointer to keep a row.
std::shared_ptr<void> const* RowStore::Get(std::string_view reference) const {
    ValidateStoreLoaded();
    auto const place = entries.Find(reference);
    return place ? &rows[*place] : nullptr;
}

std::vector<std::shared_ptr<void>> const& RowStore::Rows() const {
    ValidateStoreLoaded();
    return rows;
}

References RowStore::Keys() const {
    ValidateStoreLoaded();
    return References(entries.All());
}

int RowStore::IndexOf(std::string_view reference) const {
    ValidateStoreLoaded();
    auto const place = entries.Find(reference);
    return place ? static_cast<int>(*place) : -1;
}

void RowStore::Replace(std::shared_ptr<void> row) {
    ValidateStoreLoaded();
    std::string const& reference = type.reference(row.get());
    if (auto const place = entries.Find(reference)) return void(rows[*place] = std::move(row));
    // Copied, not extended, because `References` handed out earlier share the old list. With a and
    // b loaded, a new c becomes entry 2 of both the index and `rows`.
    auto references = std::make_shared<std::vector<std::string>>(*entries.All());
    references->push_back(reference);
    entries = ReferenceIndex(std::move(references));
    rows.push_back(std::move(row));
}

void RowStore::ValidateStoreLoaded() const {
    // The flag decides, not the number of rows: a depot without rows counts as loaded.
    if (!loaded)
        throw InvalidOperation(std::string(type.record.name) +
                               "Store: Tried to access store entries before store was loaded");
}

}
