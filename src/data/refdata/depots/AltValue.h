// Another value for one column of a row, for the players whom a filter selects: "in group b of the test vip, the gem
// pack costs 80". The server publishes them beside the row.
#pragma once
#include "data/targeting/UserFilters.h"

#include <msgpack/object.hpp>

namespace Com::Tarv::RefData {

struct RecordType;

class AltValue {
public:
    // Fails when the value doesn't fit the column; `trial` is a row of the model to try it on. The packed value must
    // stay alive.
    AltValue(msgpack::object const& packed, RecordType const& model, void* trial);

    // Reports what goes wrong and leaves the column as it was.
    void TryApplyToModel(void* row, UserFilters::Criteria const& filterCriteria) const;

private:
    void ApplyToModel(void* row) const;

    using Text = std::optional<std::string>;
    RecordType const& model;
    Text args;
    Text trigger;
    Text attribute;
    msgpack::object value; // nil when there is none
    std::type_info const* valueType = nullptr;
};

}
