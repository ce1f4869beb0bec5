// What the frame knows of a class of component: its name, which callbacks it has at all, and its part in layout.
#pragma once
#include <string>
#include <type_traits>
#include <typeinfo>

#include "engine/objects/Component.h"

class ILayoutArranger;
class ILayoutElement;

struct ComponentType {
    std::string name;
    bool updates;
    bool updatesLate;
    // The component as layout sees it; none when it has no such part.
    ILayoutElement* (*layoutElement)(Component&);
    ILayoutArranger* (*layoutArranger)(Component&);

    template <class T> static ComponentType const& Of() {
        static ComponentType const type{
            PlainName(typeid(T)),
            Overrides<T>([](auto* t) -> decltype(&std::remove_pointer_t<decltype(t)>::Update) { return {}; }),
            Overrides<T>([](auto* t) -> decltype(&std::remove_pointer_t<decltype(t)>::LateUpdate) { return {}; }),
            As<ILayoutElement, T>(), As<ILayoutArranger, T>()};
        return type;
    }

    // "Com::Tarv::Shop", as it is written.
    static std::string PlainName(std::type_info const& type);

private:
    template <class Part, class T> static constexpr Part* (*As())(Component&) {
        if constexpr (std::is_base_of_v<Part, T>)
            return [](Component& component) -> Part* { return static_cast<T*>(&component); };
        else
            return nullptr;
    }

    // A class that keeps the callback private has written one, too.
    template <class T, class Callback> static constexpr bool Overrides(Callback) {
        if constexpr (std::is_invocable_v<Callback, T*>)
            return !std::is_same_v<std::invoke_result_t<Callback, T*>, void (Component::*)()>;
        else
            return true;
    }
};
