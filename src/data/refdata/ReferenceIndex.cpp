/*
 * A hash table with open addressing over a shared list: slots keep hash and place, the texts stay
 * in the list. Building and finding both rely on SlotOf.
 */
#include "data/refdata/ReferenceIndex.h"

#include "core/Failures.h"

#include <bit>

namespace Com::Tarv::RefData {
namespace {
std::size_t Hash(std::string_view reference) { return std::hash<std::string_view>()(reference); }
}

// Three references get 8 slots and none get 1, so a free slot always ends the search.
ReferenceIndex::ReferenceIndex(List references)
    : list(std::move(references))
    , slots(std::bit_ceil(2 * list->size() + 1)) {
    for (std::size_t place = 0; place < list->size(); ++place) {
        auto const& reference = (*list)[place];
        auto const hash = Hash(reference);
        auto& slot = slots[SlotOf(reference, hash)];
        if (slot.place != nowhere)
            throw InvalidArgument("An item with the same key has already been added. Key: " + reference);
        slot = {hash, place};
    }
}

std::optional<std::size_t> ReferenceIndex::Find(std::string_view reference) const {
    auto const place = slots[SlotOf(reference, Hash(reference))].place;
    return place == nowhere ? std::nullopt : std::optional(place);
}

std::size_t ReferenceIndex::SlotOf(std::string_view reference, std::size_t hash) const {
    auto const last = slots.size() - 1;
    // The mask works as a remainder: among 8 slots, hash 13 starts at 5, and 7 is followed by 0.
    auto slot = hash & last;
    while (slots[slot].place != nowhere && (slots[slot].hash != hash || (*list)[slots[slot].place] != reference))
        slot = (slot + 1) & last;
    return slot;
}

}
