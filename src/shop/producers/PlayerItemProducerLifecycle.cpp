#include "shop/producers/PlayerItemProducerLifecycle.h"

#include "app/Quizora.h"
#include "core/flow/keys/RewardKeys.h"
#include "core/time/QzoSystemTime.h"
#include "data/local/StoredDate.h"
#include "data/local/Transaction.h"
#include "player/User.h"
#include "shop/producers/PlayerItemProducerStore.h"

namespace Model {

void PlayerItemProducerLifecycle::Initialize() {
    // What was paid for doesn't end by the device's clock.
    if (QzoSystemTime::HasServerTime())
        for (auto const& owned : PlayerItemProducerStore::All())
            if (owned.IsExpired()) Retire(*owned.ItemProducer);
    Listen(EventKeys::InventoryChanged, CreateOrKillItemProducers);
}

void PlayerItemProducerLifecycle::Retire(ItemProducer const& producer) {
    TransactionData const reason("drip_expire", producer.Reference);
    Com::Tarv::Sqlite::Transaction transaction;
    PlayerItemProducerStore::Delete(producer);
    if (auto const items = Quizora::User->ItemCount(producer.Reference); items > 0)
        Quizora::User->Consume(producer.Reference, &reason, items);
    transaction.Commit();
}

void PlayerItemProducerLifecycle::CreateOrKillItemProducers(InventoryChangedData const& change) {
    auto const producer = ItemProducerStore::Get(change.ItemReference);
    if (!producer) return;
    if (change.QuantityAfter > change.QuantityBefore)
        PlayerItemProducerStore::Write({producer, BeginningOfPurchase()});
    else if (change.QuantityAfter <= 0)
        PlayerItemProducerStore::Delete(*producer);
}

}
