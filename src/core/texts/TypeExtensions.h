// The fields of a record by name, for the debug console.
#pragma once
#include "engine/values/Describe.h"

#include <vector>

namespace TypeExtensions {

// Inherited ones first.
template <Described T> std::vector<std::string_view> GetAllFields() {
    std::vector<std::string_view> names;
    ForEachField<T>([&](auto const& field) { names.push_back(field.name); });
    return names;
}
}
