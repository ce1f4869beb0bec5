/*
 * Keeps a stored table from a cosmetic to the source it came from, and uses it to tell what a
 * claimed reward turned into. Load must come first: the table sits in an optional of the run
 * state, and reading or writing it before Load or after Unload throws.
 */
#include "lobby/cosmetics/CosmeticItemSources.h"

#include "data/local/PagedCollections.h"
#include "engine/frame/RunState.h"
#include "rewards/AltRewardHelper.h"

namespace Model::CosmeticItemSources {
namespace {

struct KnownSources {
    std::optional<PlayerDataRollingKVPCollection> byItem;
};

auto& SourcesByItem() { return RunState<KnownSources>().byItem; }

}

void Load(bool force) {
    if (!Loaded() || force) SourcesByItem().emplace("cosmetic_item_sources");
}

void Unload() { SourcesByItem().reset(); }
bool Loaded() { return SourcesByItem().has_value(); }

void RememberSource(GrantedItems const& granted, std::string const& source) {
    for (auto const& item : granted.GetCosmeticItems()) SetSource(item, source);
}

void SetSource(std::string const& itemReference, std::string const& source) {
    SourcesByItem().value().Add(itemReference, source);
}

bool IsItemFromSource(std::string const& itemReference, std::string const& source) {
    auto const& sources = SourcesByItem().value();
    return sources.ContainsKey(itemReference) && sources.Get(itemReference) == source;
}

// A hat that came from another source is swapped for its alternate when no more of it can be
// earned, so a claim can show coins; a hat recorded under this source is returned as it is.
ItemAmount GrantedItemFromSource(ItemAmountWithData reward, std::string const& source) {
    // Alternates that name each other must not be followed for ever.
    for (int depth = 0; depth < AltRewardHelper::MAX_DEPTH; ++depth) {
        auto const item = reward.ItemReference;
        if (ItemStore::TypeOf(item) != Item::Types::Cosmetic || IsItemFromSource(item, source)) break;
        reward = reward.ReplaceWithAltIfCannotEarnMore();
        if (reward.ItemReference == item) break;
    }
    return reward.ItemAmount();
}

}
