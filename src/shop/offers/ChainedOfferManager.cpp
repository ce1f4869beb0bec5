/*
 * Keeps offers that were queued because of another offer, with their source, running time and the
 * moment of queueing. FilterEligiblePools narrows the choice to groups that are still free,
 * QueueOffer records the chosen offer, and QueuedOffers lists what is waiting. All of them work on
 * one shared list of records that mirrors the player's rows, so LoadData has to run first. A
 * record that is no longer queued stays as long as one of the player's offers refers to it, which
 * keeps its source and running time within reach.
 */
#include "shop/offers/ChainedOfferManager.h"

#include "core/collections/ListExtensions.h"
#include "core/time/QzoSystemTime.h"
#include "data/local/RecordList.h"
#include "data/local/StoredDate.h"
#include "data/settings/ABTests.h"
#include "shop/offers/PlayerOfferStore.h"
#include "shop/records/Offer.h"

namespace {

// QueueOffer uses the offer's reference as the record's own too, so there is one row for an offer,
// however often it is queued.
struct PlayerChainedOffer : PlayerRecord<PlayerChainedOffer> {
    using PlayerRecord::PlayerRecord;

    std::string ChainedOfferReference;
    int RuntimeInSeconds = 0;
    // Turning this off does not remove the record; PurgePastOffers decides that.
    bool CurrentlyQueued = false;
    std::string TimeQueuedString;
    std::string SourceLoggingLocation;
};

// Lives in the run's state only and is not stored with the player.
struct ForcedChain {
    bool On = false;
};

using Records = RecordList<PlayerChainedOffer>;

}

template <> struct Describe<PlayerChainedOffer> {
    static constexpr std::string_view model = "player_chained_offer";
    static constexpr FieldList fields{
        Member<&PlayerChainedOffer::ChainedOfferReference>, Member<&PlayerChainedOffer::RuntimeInSeconds>,
        Member<&PlayerChainedOffer::CurrentlyQueued>,       Field{"time_queued", &PlayerChainedOffer::TimeQueuedString},
        Member<&PlayerChainedOffer::SourceLoggingLocation>,
    };
};

namespace ChainedOfferManager {

// The offer is looked up at each read and may be missing, so callers have to allow for null unless
// they go through QueuedOffers.
static ChainedOfferData Read(PlayerChainedOffer const& record) {
    return {OfferStore::Get(record.ChainedOfferReference), record.SourceLoggingLocation, record.CurrentlyQueued,
            record.RuntimeInSeconds, ReadStoredDate("ChainedOfferManager", record.TimeQueuedString)};
}

// Removes matching records from the rows and from the list in one pass, so the two stay in step.
// The row goes first, while the record is still there to delete it.
template <class Condition> static void DeleteWhere(Condition isPast) {
    std::erase_if(Records::All(), [&](auto const& record) {
        bool const past = isPast(*record);
        if (past) record->Delete();
        return past;
    });
}

void LoadData() {
    // Further calls do nothing until Unload, so changes made in memory are not read over.
    if (Records::Loaded()) return;
    Records::Load();
    // An empty depot is one that failed to load.
    if (OfferStore::Count() == 0) return;
    // Drops records whose offer no longer exists; the purge then removes those that are neither
    // queued nor offered.
    DeleteWhere([](PlayerChainedOffer const& record) { return !OfferStore::Contains(record.ChainedOfferReference); });
    PurgePastOffers();
}

void Unload() {
    // Only memory is emptied. The rows stay and can be loaded again.
    Records::All().clear();
    Records::Unload();
}

std::vector<ChainedOfferData> QueuedOffers() {
    std::vector<ChainedOfferData> queue;
    for (auto const& record : Records::All())
        if (record->CurrentlyQueued) queue.push_back(Read(*record));
    // Entries without an offer or a group are dropped here, which is why callers may use the offer
    // without a test.
    std::erase_if(queue, [](auto const& entry) { return !entry.ChainedOffer || !entry.ChainedOffer->Group(); });
    // The latest comes first: an offer queued at 12:00 stands before one from 10:00. Equal times
    // keep the order of the list.
    std::ranges::stable_sort(queue, std::greater(), &ChainedOfferData::TimeQueued);
    return queue;
}

// QueuedOffers does not ask for the test itself, so the queue can hold entries while this says no.
bool HasQueuedOffers() { return ABTests::IsActive(ABTests::CHAINED_LTOS) && !QueuedOffers().empty(); }

static std::shared_ptr<PlayerChainedOffer> RecordOf(std::string const& offerReference) {
    auto const found = std::ranges::find(Records::All(), offerReference, &PlayerChainedOffer::ChainedOfferReference);
    return found == Records::All().end() ? nullptr : *found;
}

// Also true for an offer that has left the queue, as long as its record is kept.
bool IsOfferChainOffer(Model::Offer const& offer) {
    return ABTests::IsActive(ABTests::CHAINED_LTOS) && RecordOf(offer.Reference);
}

ChainedOfferData GetDataForChainedOffer(Model::Offer const& offer) {
    auto const record = RecordOf(offer.Reference);
    // Without a record the caller gets default data instead of an error.
    return record ? Read(*record) : ChainedOfferData();
}

// A group may have only one offer running or waiting. With group A active and group B queued,
// pools for A, B and C leave only C. The pools come by value, so the caller's list is not changed.
std::vector<Model::ChainedOfferPool> FilterEligiblePools(std::vector<Model::PlayerOffer> const& activeOffers,
                                                         std::vector<Model::ChainedOfferPool> pools) {
    std::vector<std::string> taken;
    for (auto const& active : activeOffers) taken.push_back(active.Offer()->GroupReference);
    for (auto const& queued : QueuedOffers()) taken.push_back(queued.ChainedOffer->GroupReference);
    std::erase_if(pools, [&](auto const& pool) { return ListExtensions::Contains(taken, pool.OfferGroupReference); });
    return pools;
}

void QueueOffer(Model::Offer const& offer, Model::Offer const& triggeringOffer,
                std::string const& originatingPurchaseReference, Model::ChainedOfferPool const& pool) {
    // An earlier record of this offer leaves the list, or a search would find the old one first.
    // Its row needs no delete, because the new record is written under the same reference.
    std::erase_if(Records::All(), [&](auto const& record) { return record->ChainedOfferReference == offer.Reference; });
    auto const record = std::make_shared<PlayerChainedOffer>(offer.Reference);
    record->ChainedOfferReference = offer.Reference;
    record->RuntimeInSeconds = pool.DurationSeconds;
    record->CurrentlyQueued = true;
    record->TimeQueuedString = TimeTools::StringFromDate(QzoSystemTime::Now());
    // Worked out now and kept as text, so that the source can still be named when the triggering
    // offer is gone.
    record->SourceLoggingLocation = triggeringOffer.GetLoggingReference(originatingPurchaseReference);
    record->Write();
    Records::All().push_back(record);
    // Forcing holds for a single offer: once one is queued, the request counts as met.
    RunState<ForcedChain>().On = false;
}

void ClearQueue() {
    // Only records that were queued are written; the others have not changed.
    for (auto const& record : Records::All())
        if (std::exchange(record->CurrentlyQueued, false)) record->Write();
    // Has to follow the loop, since the purge spares whatever is still marked as queued.
    PurgePastOffers();
}

// A record goes only when it is neither queued nor offered. One that has left the queue but is
// among the player's offers stays, and so does one that is waiting and not yet offered.
void PurgePastOffers() {
    auto const isOffered = [](std::string const& offerReference) {
        return std::ranges::any_of(PlayerOfferStore::All(),
                                   [&](auto const& entry) { return entry.second.OfferReference == offerReference; });
    };
    DeleteWhere([&](PlayerChainedOffer const& record) {
        return !record.CurrentlyQueued && !isOffered(record.ChainedOfferReference);
    });
}

// Stays on until QueueOffer turns it off; asking for it does not use it up.
void ForceTriggerChainedOfferWhenAble() { RunState<ForcedChain>().On = true; }
bool ShouldForceChainedOffer() { return RunState<ForcedChain>().On; }

}
