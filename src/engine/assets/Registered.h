// A component that templates may name. One line in its source file, beside its Describe, is all it takes:
//
//     template struct Registered<Tooltip>;
#pragma once
#include <map>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/assets/TemplateFields.h"

struct ComponentEntry {
    std::string_view name;
    ComponentType const* type;
    std::unique_ptr<Component> (*make)();
    std::vector<FieldAccess> const& (*fields)();
    std::vector<OperationAccess> const& (*operations)();

    FieldAccess const* Field(std::string_view field) const;
    OperationAccess const* Operation(std::string_view operation) const;
};

namespace ComponentRegistry {
void Add(ComponentEntry const& entry);
ComponentEntry const* Find(std::string_view name);
// The entry of a component that stands somewhere; none for a class that never registered.
ComponentEntry const* Of(Component const& component);
std::map<std::string_view, ComponentEntry> const& All();
}

template <class T> struct Registered {
private:
    static std::unique_ptr<Component> Make() { return std::make_unique<T>(); }
    static bool Add() {
        ComponentRegistry::Add({Describe<T>::name, &ComponentType::Of<T>(), &Make, &FieldsOf<T>, &OperationsOf<T>});
        return true;
    }
    static inline bool const added = Add();
};
