/*
 * Remembers in a local dictionary how many of each tier were bought in the current shop event, and
 * how many affordable unique items were seen. Load has to come first, since the other functions
 * work on the record that it fills. InitializeForNewEvent gives tiers an entry of 0, and having an
 * entry is what makes a tier count as tracked later on.
 */
#include "events/eventshop/PlayerShopEventStockStore.h"

#include "core/numbers/Numbers.h"
#include "data/local/Chapter.h"
#include "data/local/PlayerDataDictionary.h"
#include "data/local/Transaction.h"

namespace PlayerShopEventStockStore {
namespace {

constexpr char const* RECORD_REFERENCE = "shop_event_stock_tracker";
constexpr char const* ACTIVE_EVENT_KEY = "active_event_reference";
constexpr char const* NUM_SEEN_UNIQUE_ITEMS_ABLE_TO_AFFORD = "num_seen_unique_items_able_to_afford";
constexpr int MAX_ALLOWED_REWARDS = 48;

std::shared_ptr<PlayerDataDictionary<std::string>> record;

std::optional<int> NumberOf(std::string const& key) {
    auto const* const text = record->TryGetValue(key);
    return text ? ReadNumber<int>(*text) : std::nullopt;
}

std::string KeyOf(Model::ShopEventRewardTier const& tier) { return NumberText(tier.Index); }

void Write(std::string const& key, std::string value) {
    record->Set(key, std::move(value));
    record->Write();
}

}

void Load(bool force) {
    if (!record || force) record = PlayerDataDictionary<std::string>::ReadOrCreate(RECORD_REFERENCE);
}

void Unload() { record = nullptr; }

std::string GetActiveEvent() {
    auto const* const reference = record->TryGetValue(ACTIVE_EVENT_KEY);
    return reference ? *reference : "";
}

void InitializeForNewEvent(std::string const& eventReference, Tiers const& tiers) {
    // When Turn returns true, the record is read again by force and nothing is reset. Otherwise
    // the counts start from 0.
    Chapter const stock("market_stock", {std::string(Describe<PlayerDataDictionary<std::string>>::model) +
                                         PlayerData::MODEL_REFERENCE_SEPARATOR + RECORD_REFERENCE});
    // Who resets the shop wants nothing back.
    if (!eventReference.empty() && stock.Turn(GetActiveEvent(), eventReference)) return Load(true);
    record->Set(ACTIVE_EVENT_KEY, eventReference);
    // Indices 0 to 47 get an entry; purchases of other tiers are not recorded.
    for (auto const& tier : tiers)
        if (tier.Index >= 0 && tier.Index < MAX_ALLOWED_REWARDS) record->Set(KeyOf(tier), "0");
    // This also saves the entries above, as it ends in record->Write().
    UpdateNumSeenUniqueItemsAbleToAfford(0);
}

ShopItemStock GetStock(Model::ShopEventRewardTier const& tier) {
    if (auto const bought = NumberOf(KeyOf(tier))) return {tier.QuantityAvailable < 1, *bought, tier.QuantityAvailable};
    // Without an entry the whole stock counts as bought: a tier of 5 gives 5 of 5.
    return {false, tier.QuantityAvailable, tier.QuantityAvailable};
}

void RecordQuantityBought(Model::ShopEventRewardTier const& tier, int quantity) {
    auto const before = NumberOf(KeyOf(tier));
    if (!before) return;
    // Added in 64 bits, so the sum can't overflow before it is clamped. With 5 available, 4 bought
    // and 3 more, 5 is stored; a tier without a limit would store 7.
    int const bought = Clamped<int>(std::int64_t{*before} + quantity);
    Write(KeyOf(tier), NumberText(tier.QuantityAvailable > 0 ? std::min(bought, tier.QuantityAvailable) : bought));
}

int GetNumSeenUniqueItemsAbleToAfford() { return NumberOf(NUM_SEEN_UNIQUE_ITEMS_ABLE_TO_AFFORD).value_or(0); }

void UpdateNumSeenUniqueItemsAbleToAfford(int number) {
    Write(NUM_SEEN_UNIQUE_ITEMS_ABLE_TO_AFFORD, NumberText(number));
}

}
