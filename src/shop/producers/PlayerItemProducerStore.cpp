/*
 * Keeps the player's producers in memory, under the producer's reference, and in the local
 * database. Load() fills the registry from the database and corrects or drops rows on the way.
 * Reads go to memory alone, so it must run before them. Write() and Delete() change both places
 * and trigger their event last, so that listeners find the new state.
 */
#include "shop/producers/PlayerItemProducerStore.h"

#include "core/flow/EventManager.h"
#include "core/flow/keys/ShopKeys.h"
#include "core/time/TimeTools.h"
#include "data/local/PlayerData.h"
#include "data/local/StoredDate.h"
#include "engine/frame/RunState.h"

namespace {

struct PlayerItemProducerRawData : PlayerRecord<PlayerItemProducerRawData> {
    using PlayerRecord::PlayerRecord;

    std::string ItemProducerReference;
    std::string ObtainedDate;
    std::uint32_t TimesProduced = 0;
    std::string LastProductionDate;
};

struct OwnedProducers {
    bool Loaded = false;
    std::map<std::string, Model::PlayerItemProducer> Registry;
};

}

template <> struct Describe<PlayerItemProducerRawData> {
    using Record = PlayerItemProducerRawData;
    static constexpr std::string_view model = "player_item_producer";
    static constexpr FieldList fields{
        Member<&Record::ItemProducerReference>,
        Member<&Record::ObtainedDate>,
        Member<&Record::TimesProduced>,
        Member<&Record::LastProductionDate>,
    };
};

TimeSpan Model::PlayerItemProducer::TimeRemainingUntilExpiration() const {
    return std::max(TimeSpan(), TimeTools::TimeUntil(ExpirationDate()));
}

namespace Model::PlayerItemProducerStore {

static auto& Registry() { return RunState<OwnedProducers>().Registry; }

void Load(bool force) {
    if (RunState<OwnedProducers>().Loaded && !force) return;
    // Cleared first, so that a forced load also drops what the database no longer holds.
    RunState<OwnedProducers>() = {true, {}};
    auto const date = [](std::string const& text) { return ReadStoredDate("PlayerItemProducerStore", text); };
    for (auto const& record : PlayerData::ReadAllFromDB<PlayerItemProducerRawData>()) {
        auto const producer = ItemProducerStore::Get(record->ItemProducerReference);
        // An empty depot is one that failed to load; it must not take away what was paid for.
        if (!producer && ItemProducerStore::Count() > 0) record->Delete();
        DateTime const written = date(record->ObtainedDate), obtained = BeginningOfPurchase(written);
        // A row without a known producer or a usable start stays out of the registry. If only the
        // start is missing, the row itself is kept.
        if (!producer || obtained == DateTime()) continue;
        Registry()[producer->Reference] = {producer, obtained, record->TimesProduced,
                                           PastOrNever(date(record->LastProductionDate))};
        // A corrected start is written back, so that the database agrees with the registry. This
        // is the row's own Write(), not the one below, so the event isn't triggered here.
        if (obtained == written) continue;
        record->ObtainedDate = TimeTools::StringFromDate(obtained);
        record->Write();
    }
}

void Unload() { RunState<OwnedProducers>() = {}; }

std::vector<PlayerItemProducer> All() {
    std::vector<PlayerItemProducer> owned;
    for (auto const& entry : Registry()) owned.push_back(entry.second);
    return owned;
}

// The result is a copy: a change to it counts only once it goes through Write().
std::optional<PlayerItemProducer> GetPlayerItemProducer(ItemProducer const& producer) {
    auto const found = Registry().find(producer.Reference);
    return found == Registry().end() ? std::nullopt : std::optional(found->second);
}

void Write(PlayerItemProducer const& owned) {
    PlayerItemProducerRawData record(owned.ItemProducer->Reference);
    // The producer's reference is also the row's key, so a producer has one entry at most, and a
    // second write replaces the first.
    record.ItemProducerReference = record.Reference;
    record.ObtainedDate = TimeTools::StringFromDate(owned.ObtainedDate);
    record.TimesProduced = owned.TimesProduced;
    record.LastProductionDate = TimeTools::StringFromDate(owned.LastProductionDate);
    record.Write();
    Registry()[record.Reference] = owned;
    EventManager::Trigger(EventKeys::PlayerItemProducerLifecycleChanged);
}

void Delete(ItemProducer const& producer) {
    PlayerItemProducerRawData const record(producer.Reference);
    // With nothing in the registry there is no deletion and no event. So a repeated call does no
    // harm, such as one that follows when Retire() consumes the items after deleting the record.
    if (Registry().erase(record.Reference) == 0) return;
    record.Delete();
    EventManager::Trigger(EventKeys::PlayerItemProducerLifecycleChanged);
}

}
