// A component that templates may name. One line in its source file, beside its Describe, is all it takes:
//
//     static Registered<Tooltip> const registered;
#pragma once
#include <map>
#include <memory>
#include <string_view>

#include "engine/objects/ComponentType.h"
#include "engine/values/Describe.h"

struct ComponentEntry {
    std::string_view name;
    ComponentType const* type;
    std::unique_ptr<Component> (*make)();
};

namespace ComponentRegistry {
void Add(ComponentEntry const& entry);
ComponentEntry const* Find(std::string_view name);
std::map<std::string_view, ComponentEntry> const& All();
}

template <class T> struct Registered {
    Registered() {
        ComponentRegistry::Add({Describe<T>::name, &ComponentType::Of<T>(),
                                []() -> std::unique_ptr<Component> { return std::make_unique<T>(); }});
    }
};
