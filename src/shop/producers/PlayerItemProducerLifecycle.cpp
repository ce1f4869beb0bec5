/*
 * Turns changes in the inventory into changes in the producer records, and settles at the start
 * which producers still run. With server time, Initialize() first retires the expired ones, then
 * brings back those put aside that have time left; without it, neither is done. Retire() puts a
 * producer's dates and count aside before it deletes the record, so that it can go on later from
 * where it stood.
 */
#include "shop/producers/PlayerItemProducerLifecycle.h"

#include "app/Quizora.h"
#include "core/flow/keys/RewardKeys.h"
#include "core/time/DateTimeJson.h"
#include "core/time/QzoSystemTime.h"
#include "data/local/Chapter.h"
#include "data/local/StoredDate.h"
#include "data/local/Transaction.h"
#include "player/User.h"
#include "rewards/PlayerItemStore.h"
#include "shop/producers/PlayerItemProducerOutputGranter.h"
#include "shop/producers/PlayerItemProducerStore.h"

namespace Model {
namespace {

// A clock that ran ahead may have ended them.
Chapter const endedProducers("item_producer", {});
constexpr char const *obtainedKey = "obtained", *producedKey = "times_produced", *lastKey = "last_production";

void PutAside(PlayerItemProducer const& owned) {
    endedProducers.PutAside(owned.ItemProducer->Reference, {{obtainedKey, ToJson(owned.ObtainedDate)},
                                                            {producedKey, owned.TimesProduced},
                                                            {lastKey, ToJson(owned.LastProductionDate)}});
}

void GoOnWithWhatStillRuns() {
    for (auto const& producer : ItemProducerStore::All()) {
        auto const ended = endedProducers.Read(producer->Reference);
        // A producer that the player has again keeps its present record; the old one stays put
        // aside.
        if (!ended || PlayerItemProducerStore::GetPlayerItemProducer(*producer)) continue;
        PlayerItemProducer const owned{producer, FromJson<DateTime>(ended->at(obtainedKey)),
                                       FromJson<std::uint32_t>(ended->at(producedKey)),
                                       PastOrNever(FromJson<DateTime>(ended->at(lastKey)))};
        DateTime const now = QzoSystemTime::Now();
        // The reverse of isLast in Produce(): a turn of the day must still come before the end.
        // With the turn at 5:00 and now Monday noon, one that ends on Tuesday at 4:00 stays put
        // aside, and one that ends on Tuesday at noon comes back.
        bool const runs =
            owned.ObtainedDate <= now && PlayerItemProducerOutputGranter::NextRefreshTime(now) < owned.ExpirationDate();
        if (!runs) continue;
        Com::Tarv::Sqlite::Transaction transaction;
        endedProducers.Take(producer->Reference);
        PlayerItemStore::SetQuantity(producer->Reference, 1);
        PlayerItemProducerStore::Write(owned);
        transaction.Commit();
    }
}

}

void PlayerItemProducerLifecycle::Initialize() {
    // What was paid for doesn't end by the device's clock.
    if (QzoSystemTime::HasServerTime()) {
        // All() returns a copy, so Retire() may delete from the registry during the loop.
        for (auto const& owned : PlayerItemProducerStore::All())
            if (owned.IsExpired()) Retire(*owned.ItemProducer);
        GoOnWithWhatStillRuns();
    }
    Listen(EventKeys::InventoryChanged, CreateOrKillItemProducers);
}

void PlayerItemProducerLifecycle::Retire(ItemProducer const& producer) {
    TransactionData const reason("drip_expire", producer.Reference);
    Com::Tarv::Sqlite::Transaction transaction;
    // Has to come before the deletion, after which the record couldn't be found.
    if (auto const owned = PlayerItemProducerStore::GetPlayerItemProducer(producer)) PutAside(*owned);
    PlayerItemProducerStore::Delete(producer);
    if (auto const items = Quizora::User->ItemCount(producer.Reference); items > 0)
        Quizora::User->Consume(producer.Reference, &reason, items);
    transaction.Commit();
}

void PlayerItemProducerLifecycle::CreateOrKillItemProducers(InventoryChangedData const& change) {
    auto const producer = ItemProducerStore::Get(change.ItemReference);
    if (!producer) return;
    // Each gain starts the producer afresh, even over a running one. Going from 2 to 1 changes
    // nothing; going from 1 to 0 deletes the record.
    if (change.QuantityAfter > change.QuantityBefore)
        PlayerItemProducerStore::Write({producer, BeginningOfPurchase()});
    else if (change.QuantityAfter <= 0)
        PlayerItemProducerStore::Delete(*producer);
}

}
