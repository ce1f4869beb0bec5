/*
 * Keeps the player's offer records in the run state, twice over: as saved text and as parsed
 * records, both under the group reference. Load fills both and weeds out what can no longer be
 * read or resolved. After that, writes and removals change the two together, and readers see only
 * the parsed side. Add first purges ended records whose group is gone or outside its window, then
 * writes.
 */
#include "shop/offers/PlayerOfferStore.h"

#include "core/collections/JsonPayload.h"
#include "core/time/QzoSystemTime.h"
#include "data/local/PagedCollections.h"
#include "data/local/StoredDate.h"
#include "data/local/Transaction.h"
#include "engine/frame/RunState.h"
#include "shop/records/Offer.h"
#include "shop/records/Purchase.h"

namespace {

struct StoredPlayerOffer {
    std::string Offer;
    std::string ExpiresAt;
    int TimesActivated = 0;
    std::string Trigger;
    bool HasBeenSeen = false;
};

// Serialized stays empty until Load has run, so whatever writes through it has to load first.
struct HeldOffers {
    bool Loaded = false;
    std::optional<PlayerDataVariableKeyDictionary> Serialized;
    OrderedMap<std::string, Model::PlayerOffer> ByGroup;
};

}

// Saved records carry these short keys; a changed letter would no longer find the field in them.
template <> struct Describe<StoredPlayerOffer> {
    static constexpr FieldList fields{
        Field{"o", &StoredPlayerOffer::Offer},          Field{"e", &StoredPlayerOffer::ExpiresAt},
        Field{"a", &StoredPlayerOffer::TimesActivated}, Field{"t", &StoredPlayerOffer::Trigger},
        Field{"s", &StoredPlayerOffer::HasBeenSeen},
    };
};

namespace PlayerOfferStore {

static Model::PlayerOffer Read(StoredPlayerOffer const& stored) {
    Model::PlayerOffer record;
    record.OfferReference = stored.Offer;
    record.ExpiresAt = ReadStoredDate("PlayerOfferStore", stored.ExpiresAt);
    record.TimesActivated = stored.TimesActivated;
    record.Trigger = stored.Trigger;
    record.HasBeenSeen = stored.HasBeenSeen;
    return record;
}

void Load(bool force) {
    auto& held = RunState<HeldOffers>();
    if (held.Loaded && !force) return;
    // Replaces everything held, so a forced load also drops parsed records that the saved text
    // does not contain.
    held = {true, PlayerDataVariableKeyDictionary("player_offers"), {}};
    // Collected first and removed after the loop, because removal changes the dictionary being
    // walked. If the removal is skipped, the texts stay saved and a later forced load can still
    // pick them up.
    std::vector<std::string> stale;
    for (auto const& [group, text] : *held.Serialized) {
        auto const stored = JsonPayload::Parse<StoredPlayerOffer>(text);
        if (stored && OfferStore::Contains(stored->Offer))
            held.ByGroup.try_emplace(group, Read(*stored));
        else
            stale.push_back(group);
    }
    // An empty depot is one that failed to load.
    if (OfferStore::Count() > 0) RemoveOffersByKey(stale);
}

void Unload() { RunState<HeldOffers>() = {}; }

OrderedMap<std::string, Model::PlayerOffer> const& All() { return RunState<HeldOffers>().ByGroup; }

// Hands out a copy; changes to it count only once they go through Write.
std::optional<Model::PlayerOffer> Get(std::string_view groupReference) {
    auto const* const record = All().get_if(std::string(groupReference));
    return record ? std::optional(*record) : std::nullopt;
}

std::optional<Model::PlayerOffer> GetForPurchase(Model::Purchase const& purchase) {
    for (auto const& [group, record] : All())
        if (auto const offer = record.Offer();
            offer && record.Active() && offer->HasPurchaseReference(purchase.Reference))
            return record;
    return std::nullopt;
}

std::string Serialize(Model::PlayerOffer const& record) {
    // Filled by position: the order must follow the fields of StoredPlayerOffer, several of which
    // are strings and would swap without a compile error.
    return JsonSerializable::Serialize(StoredPlayerOffer{record.OfferReference,
                                                         TimeTools::StringFromDate(record.ExpiresAt),
                                                         record.TimesActivated, record.Trigger, record.HasBeenSeen});
}

void Write(Model::PlayerOffer const& record) {
    auto const offer = record.Offer();
    if (!offer) return;
    auto& held = RunState<HeldOffers>();
    // Without this, Serialized could still be empty below. The reference taken before stays good,
    // since Load assigns into the same object.
    Load();
    held.ByGroup.insert_or_assign(offer->GroupReference, record);
    held.Serialized->Add(offer->GroupReference, Serialize(record));
}

void Add(Model::PlayerOffer const& record) {
    PurgePastOffers();
    Write(record);
}

// A running offer outlives the window of its group.
void PurgePastOffers() {
    // Without server time the end of an offer cannot be judged reliably, and with no groups loaded
    // every ended record would look orphaned and lose its count.
    if (!QzoSystemTime::HasServerTime() || OfferGroupStore::Count() == 0) return;
    std::vector<std::string> past;
    for (auto const& [reference, record] : All()) {
        auto const group = OfferGroupStore::Get(reference);
        // With a window that closes at 18:00 and an offer that runs until 19:00, the record stays
        // at 18:30 and goes from 19:00 on. Ended records inside the window stay.
        if (record.Expired() && !(group && group->WithinActiveTime())) past.push_back(reference);
    }
    RemoveOffersByKey(past);
}

// An empty list never touches Serialized, so a purge before the first load does nothing.
void RemoveOffersByKey(std::vector<std::string> const& groupReferences) {
    auto& held = RunState<HeldOffers>();
    for (auto const& group : groupReferences) {
        held.ByGroup.erase(group);
        held.Serialized->Remove(group);
    }
}

void Reset() {
    // Loads first, so that there is a saved dictionary to clear.
    Load();
    RunState<HeldOffers>().ByGroup.clear();
    RunState<HeldOffers>().Serialized->Clear();
}

}
