// The views of the shop, and the badges that its tiles may wear.
#pragma once
#include "engine/values/Describe.h"

#include <cstdint>

namespace Model {
// Plain successive numbers from 0 to 4 and no bit flags: All is 4 and does not contain Full, which
// is 1. Code that asks whether a view matches has to treat All as a case of its own.
enum class ShopPlacements : std::int32_t { None, Full, Streamlined, Mini, All };
}
enum class StoreBadgeType : std::int32_t { None, Value, Popular, Hot };

template <> struct Names<Model::ShopPlacements> {
    using enum Model::ShopPlacements;
    // Filled in by hand: a new enumerator gets no text until it has a pair here.
    static constexpr std::pair<Model::ShopPlacements, std::string_view> entries[]{
        {None, "None"}, {Full, "Full"}, {Streamlined, "Streamlined"}, {Mini, "Mini"}, {All, "All"}};
};

template <> struct Names<StoreBadgeType> {
    using enum StoreBadgeType;
    static constexpr std::pair<StoreBadgeType, std::string_view> entries[]{
        {None, "None"}, {Value, "Value"}, {Popular, "Popular"}, {Hot, "Hot"}};
};
