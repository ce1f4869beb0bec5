// The rows behind one static store, whatever their type. Features read them through `ReferenceStore`.
#pragma once
#include "data/refdata/IStore.h"
#include "data/refdata/ReferenceIndex.h"

namespace Com::Tarv::RefData {

// References in load order; a list once taken keeps its content when the store loads again.
class References {
public:
    using value_type = std::string;
    using const_iterator = std::vector<std::string>::const_iterator;

    explicit References(std::shared_ptr<std::vector<std::string> const> references)
        : list(std::move(references)) {}

    const_iterator begin() const { return list->begin(); }
    const_iterator end() const { return list->end(); }
    std::size_t size() const { return list->size(); }
    std::string const& operator[](std::size_t index) const { return (*list)[index]; }

private:
    std::shared_ptr<std::vector<std::string> const> list;
};

// What the loading needs to know of the type of its rows.
struct RowType {
    RecordType const& record;
    bool localized;
    std::shared_ptr<void> (*make)();
    std::string const& (*reference)(void const* row);
    bool (*active)(void const* row); // none: every row stays
    void (*prepare)(void* row);
};

class RowStore final : public IStore {
public:
    explicit RowStore(RowType rowType)
        : type(rowType) {}

    RecordType const& Model() const override { return type.record; }
    std::vector<std::string> DepotReferences() const override;
    void Load() override;
    void Unload() override;
    bool MayBeNamed(std::string_view reference) const override;
    void CheckReferences(StoreRegistry const& stores) const override;

    bool Loaded() const { return loaded; }
    void LoadIfNeeded(bool force);
    // All of them fail until the store is loaded.
    std::shared_ptr<void> const* Get(std::string_view reference) const;
    std::vector<std::shared_ptr<void>> const& Rows() const;
    References Keys() const;
    int IndexOf(std::string_view reference) const;

    // Puts a row in the place of the one with its reference, or behind all others.
    void Replace(std::shared_ptr<void> row);
    // Read from the game's own depot, whatever the server has sent.
    std::vector<std::shared_ptr<void>> ShippedRows() const;
    bool HasAllShippedRows() const;

private:
    std::string DepotInUse() const;
    void RegisterModels(std::vector<std::shared_ptr<void>> models);
    void ValidateStoreLoaded() const;

    RowType type;
    bool loaded = false;
    std::vector<std::shared_ptr<void>> rows;
    ReferenceIndex entries;
};

}
