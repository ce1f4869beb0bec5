// So many of an item: the plain form of prices and of what was granted.
#pragma once
#include "data/refdata/Models.h"
#include "engine/values/Describe.h"

#include <string>

namespace Model {

struct ItemAmount {
    std::string ItemReference;
    int Amount = 0;

    bool operator==(ItemAmount const&) const = default;
    // Halves go to the even neighbour.
    ItemAmount operator*(float multiplier) const;

    bool IsCurrency() const;
    // What a reward card counts: power-ups, experts and cosmetics by the piece, everything else as one heap.
    int CardDisplayAmount() const;
};

}

template <> struct Describe<Model::ItemAmount> {
    static constexpr std::string_view name = "ItemAmount";
    static constexpr FieldList fields{
        Field{"item", &Model::ItemAmount::ItemReference, To<Model::Item>},
        Member<&Model::ItemAmount::Amount>,
    };
};
