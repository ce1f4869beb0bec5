/*
 * Turns the packed bytes of a depot into rows: each entity is made by the row type, filled from
 * its "document", then given the alternative values whose filters select the player. Missing
 * documents and nil alternative values are counted and reported in one warning. An alternative
 * value that doesn't fit its column throws and ends the whole read, even if its filter doesn't
 * select the player.
 */
#include "data/refdata/depots/Depot.h"

#include "core/numbers/Numbers.h"
#include "data/refdata/Log.h"
#include "data/refdata/RecordType.h"
#include "data/refdata/depots/AltValue.h"
#include "data/refdata/depots/PackedDocument.h"

#include <msgpack/object.hpp>

namespace Com::Tarv::RefData {
namespace {

class DepotReader {
public:
    DepotReader(RowType const& rowType, UserFilters::Criteria const& altValueCriteria)
        : type(rowType)
        , criteria(altValueCriteria) {}

    std::vector<std::shared_ptr<void>> Rows(msgpack::object const& depot) {
        msgpack::object entities;
        ForEachEntry(depot, [&](std::string_view key, msgpack::object const& value) {
            if (key == "entities") entities = value;
        });
        if (IsAbsent(entities)) throw InvalidFormat("The depot has no \"entities\"");

        std::vector<std::shared_ptr<void>> rows;
        for (auto const& entity : ReadList(entities)) {
            auto row = Row(entity);
            // `active` is asked after the alternative values are in, so one of them can switch a
            // row on or off for this player.
            if (row && (!type.active || type.active(row.get()))) rows.push_back(std::move(row));
        }
        if (absent > 0)
            Log::Warning("Left out " + NumberText(absent) + " empty entries of " + std::string(type.record.name));
        return rows;
    }

private:
    std::shared_ptr<void> Row(msgpack::object const& entity) {
        // Both are collected first, because the keys may come in either order.
        msgpack::object document, altValues;
        if (!IsAbsent(entity))
            ForEachEntry(entity, [&](std::string_view key, msgpack::object const& value) {
                if (key == "document") document = value;
                if (key == "alt_values") altValues = value;
            });
        if (IsAbsent(document)) return ++absent, nullptr;

        auto row = type.make();
        ReadRecord(document, type.record, row.get());
        Apply(ReadList(altValues), row.get());
        return row;
    }

    void Apply(std::span<msgpack::object const> altValues, void* row) {
        // Made at the first need and shared by the whole depot. What earlier values left in it
        // doesn't matter, as it never enters the result.
        if (!altValues.empty() && !trial) trial = type.make();
        for (auto const& altValue : altValues) {
            if (IsAbsent(altValue))
                ++absent;
            else
                AltValue(altValue, type.record, trial.get()).TryApplyToModel(row, criteria);
        }
    }

    RowType const& type;
    UserFilters::Criteria const& criteria;
    std::shared_ptr<void> trial; // a row that only shows whether values fit
    int absent = 0;
};
}

std::vector<std::shared_ptr<void>> ReadDepot(std::string bytes, RowType const& type,
                                             UserFilters::Criteria const& altValueCriteria) {
    // Has to outlive the call below, which reads the packed objects of this document.
    PackedDocument const document(std::move(bytes));
    return DepotReader(type, altValueCriteria).Rows(document.Root());
}

}
