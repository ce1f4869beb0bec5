// Reference data: what a game designer writes in `assets/refdata/MODEL.json` and the server may replace at any time.
//
// A record is plain data, and lives with its feature (src/events/giftboxes/records/GiftBox.h):
//
//     #include "data/refdata/Models.h"
//     #include "data/refdata/ReferenceStore.h"
//
//     namespace Model {
//     struct GiftBox {
//         std::string Reference;
//         std::string NameReference;
//         int OpenTime = 0; // minutes
//         std::optional<ItemAmount> Bonus;
//         std::vector<std::string> ItemPool;
//     };
//     }
//
//     template <> struct Describe<Model::GiftBox> {
//         static constexpr std::string_view name = "GiftBox";
//         static constexpr FieldList fields{
//             Member<&Model::GiftBox::Reference>,
//             Field{"name", &Model::GiftBox::NameReference, To<Model::Translation>},
//             Member<&Model::GiftBox::OpenTime>,
//             Member<&Model::GiftBox::Bonus>,
//             Member<&Model::GiftBox::ItemPool, To<Model::GiftBoxItem>>,
//         };
//     };
//
//     struct GiftBoxStore : ReferenceStore<Model::GiftBox> {};
//
// The fields stand in the order of the packed record; the name of a field is its key in the rows and the column that a
// value for some players replaces. Members are text, `int`, `bool`, `float`, `DateTime`, enumerations on `int32_t` with
// their `Names`, records, and vectors of these; `std::optional` where absent and empty differ. Pictures are
// `To<Picture>`.
//
// One source of the feature makes the stores of all its models (src/events/records/Stores.cpp):
//
//     #include "data/refdata/StoreSource.h"
//     #include "events/giftboxes/records/GiftBox.h"
//     template class ReferenceStore<Model::GiftBox>;
//
// and the model's line in src/app/refdata/Stores.cpp makes the store known to the game.
#pragma once
#include "data/refdata/RowStore.h"
#include "engine/values/Describe.h"
#include <optional>

class DateTime;

// The rows of one model, in the order of its depot. Rows are shared: who keeps one still reads it after a reload.
template <class Model> class ReferenceStore {
public:
    using Row = std::shared_ptr<Model const>;

    static void Register(Com::Tarv::RefData::IStoreRegistry& registry) { registry.RegisterStore(Store()); }
    static void Load(bool force = false) { Store().LoadIfNeeded(force); }
    static void Unload() { Store().Unload(); }
    static bool Loaded() { return Store().Loaded(); }
    static void DebugSetModels(std::vector<Row> const&) {} // rows come from depots alone

    // Reading a store that is not loaded fails with an InvalidOperation.
    static bool Contains(std::string_view reference) { return Store().Get(reference) != nullptr; }
    static Row Get(std::string_view reference) {
        auto const* row = Store().Get(reference);
        return row ? Typed(*row) : nullptr;
    }

    template <class Condition> static Row Find(Condition holds) {
        for (auto const& row : Store().Rows())
            if (holds(Read(row))) return Typed(row);
        return nullptr;
    }

    static std::vector<Row> All() {
        return All([](Model const&) { return true; });
    }
    template <class Condition> static std::vector<Row> All(Condition holds) {
        std::vector<Row> found;
        for (auto const& row : Store().Rows())
            if (holds(Read(row))) found.push_back(Typed(row));
        return found;
    }

    static Com::Tarv::RefData::References AllKeys() { return Store().Keys(); }
    static bool HasAllShippedRows() { return Store().HasAllShippedRows(); }
    static int Count() { return static_cast<int>(Store().Rows().size()); }
    static int IndexOf(Model const& entryToFind) { return Store().IndexOf(entryToFind.Reference); } // -1: not there

protected:
    // Completes a row before anybody reads it. A store that has something to add specialises this.
    static void Prepare(Model&) {}

    static Com::Tarv::RefData::RowStore& Store();

private:
    static Model const& Read(std::shared_ptr<void> const& row) { return *static_cast<Model const*>(row.get()); }
    static Row Typed(std::shared_ptr<void> const& row) { return std::static_pointer_cast<Model const>(row); }
};
