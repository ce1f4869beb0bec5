// What the frame knows of a class of component: its name, and which callbacks it has at all.
#pragma once
#include <string>
#include <type_traits>
#include <typeinfo>

#include "engine/objects/Component.h"

struct ComponentType {
    std::string name;
    bool updates;
    bool updatesLate;

    template <class T> static ComponentType const& Of() {
        static ComponentType const type{
            PlainName(typeid(T)),
            Overrides<T>([](auto* t) -> decltype(&std::remove_pointer_t<decltype(t)>::Update) { return {}; }),
            Overrides<T>([](auto* t) -> decltype(&std::remove_pointer_t<decltype(t)>::LateUpdate) { return {}; })};
        return type;
    }

private:
    static std::string PlainName(std::type_info const& type);

    // A class that keeps the callback private has written one, too.
    template <class T, class Callback> static constexpr bool Overrides(Callback) {
        if constexpr (std::is_invocable_v<Callback, T*>)
            return !std::is_same_v<std::invoke_result_t<Callback, T*>, void (Component::*)()>;
        else
            return true;
    }
};
