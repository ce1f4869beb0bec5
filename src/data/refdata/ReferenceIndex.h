// Finds the place of a reference in the list of a store. Settings are read inside loops, so this is one flat table: a
// look-up touches a slot and the text itself, and nothing in between.
#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Com::Tarv::RefData {

class ReferenceIndex {
public:
    using List = std::shared_ptr<std::vector<std::string> const>;

    // A reference that is there twice fails with an InvalidArgument.
    explicit ReferenceIndex(List references = std::make_shared<std::vector<std::string>>());

    std::optional<std::size_t> Find(std::string_view reference) const;
    List const& All() const { return list; }

private:
    static constexpr std::size_t nowhere = -1;
    struct Slot {
        std::size_t hash = 0;
        std::size_t place = nowhere;
    };

    // The slot that holds the reference, or the free one where it belongs.
    std::size_t SlotOf(std::string_view reference, std::size_t hash) const;

    List list;
    std::vector<Slot> slots; // a power of two, at least half of them free
};

}
