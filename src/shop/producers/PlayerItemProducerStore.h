// The producers that the player owns. Every change raises PlayerItemProducerLifecycleChanged.
#pragma once
#include "core/time/DateTime.h"
#include "shop/records/ItemProducer.h"

namespace Model {

struct PlayerItemProducer {
    ItemProducerStore::Row ItemProducer;
    DateTime ObtainedDate;
    std::uint32_t TimesProduced = 0;
    DateTime LastProductionDate{};

    DateTime ExpirationDate() const { return ObtainedDate + std::chrono::hours(ItemProducer->ExpirationInHours); }
    TimeSpan TimeRemainingUntilExpiration() const;
    bool IsExpired() const { return TimeRemainingUntilExpiration() == TimeSpan(); }
};

namespace PlayerItemProducerStore {

void Load(bool force = false);
void Unload();

std::vector<PlayerItemProducer> All();
// Also one that has expired and is not cleared away yet.
std::optional<PlayerItemProducer> GetPlayerItemProducer(ItemProducer const& producer);
inline bool HasValidPlayerItemProducer(ItemProducer const& producer) {
    return GetPlayerItemProducer(producer).has_value();
}

void Write(PlayerItemProducer const& owned);
void Delete(ItemProducer const& producer);

}
}
