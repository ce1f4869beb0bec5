/*
 * Reads one alternative value from msgpack and writes it into a row if its filter selects the
 * player. The constructor tries the value on a spare row, so a misfit fails there, while the real
 * row is untouched. `TryApplyToModel` tests the filter, applies the value and logs what is thrown
 * instead of passing it on.
 */
#include "data/refdata/depots/AltValue.h"

#include "data/refdata/Log.h"
#include "data/refdata/RecordType.h"
#include "data/refdata/depots/PackedDocument.h"
#include "engine/objects/ComponentType.h"

#include <msgpack/object.hpp>

namespace Com::Tarv::RefData {

AltValue::AltValue(msgpack::object const& packed, RecordType const& rowModel, void* trial)
    : model(rowModel) {
    ForEachEntry(packed, [&](std::string_view key, msgpack::object const& entry) {
        if (key == "args") Read(entry, args);
        if (key == "trigger") Read(entry, trigger);
        if (key == "attribute") Read(entry, attribute);
        if (key != "value") return;
        // The type of the value is that of the column named so far.
        auto const* column = model.Find(attribute.value_or(""));
        // So "attribute" has to precede "value" in the packed map; otherwise the column is sought
        // under an empty name.
        if (!column) throw KeyNotFound("There is no column " + std::string(model.name) + "." + attribute.value_or(""));
        column->read(entry, trial);
        // A shallow copy: longer texts and lists still lie in the packed bytes.
        value = entry;
        valueType = column->type->exactType;
    });
}

void AltValue::TryApplyToModel(void* row, UserFilters::Criteria const& filterCriteria) const {
    try {
        if (UserFilters::Test(trigger, args, filterCriteria)) ApplyToModel(row);
    } catch (std::exception const& failure) {
        Log::Exception(Failure("Apply AltValue failed for model: " + std::string(model.name) +
                               " & attribute: " + attribute.value_or("") + " b/c:\n" +
                               ComponentType::PlainName(typeid(failure)) + ": " + failure.what()));
    }
}

void AltValue::ApplyToModel(void* row) const {
    auto const* column = model.Find(attribute.value_or(""));
    if (!column)
        throw KeyNotFound("Failed to find member w/ json key '" + attribute.value_or("") + "' in model " +
                          std::string(model.name));
    // Without a "value" key `valueType` is null, the test is skipped and nil is read into the
    // column.
    if (valueType && *valueType != *column->type->exactType)
        throw InvalidArgument("The value was read for a column of another type");
    column->read(value, row);
}

}
