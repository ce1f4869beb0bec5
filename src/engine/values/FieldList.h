// A constant list of things of different types: the fields of a record, or the operations of a component. A std::tuple
// would do, but with twenty members it takes the compiler longer than all the rest of a source.
#pragma once
#include <cstddef>
#include <utility>

template <std::size_t index, class Item> struct FieldListSlot { Item item; };

template <class Indices, class... Items> struct FieldListSlots;
template <std::size_t... index, class... Items> struct FieldListSlots<std::index_sequence<index...>, Items...>
    : FieldListSlot<index, Items>... {
    static constexpr std::size_t size = sizeof...(Items);

    template <class Visit> constexpr void ForEach([[maybe_unused]] Visit&& visit) const {
        (visit(this->FieldListSlot<index, Items>::item), ...);
    }
};

template <class... Items> struct FieldList : FieldListSlots<std::index_sequence_for<Items...>, Items...> {
    constexpr FieldList(Items... items)
        : FieldListSlots<std::index_sequence_for<Items...>, Items...>{{items}...} {}
};

// An item by its place, or the only one of a type.
template <std::size_t index, class Item> constexpr Item const& ItemAt(FieldListSlot<index, Item> const& slot) {
    return slot.item;
}
template <class Item, std::size_t index> constexpr Item const& ItemOf(FieldListSlot<index, Item> const& slot) {
    return slot.item;
}
