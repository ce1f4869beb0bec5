// A producer pays once a day. Its day turns at an hour that the settings name, by the server's clock.
#pragma once
#include "rewards/GrantedRewards.h"
#include "shop/producers/PlayerItemProducerStore.h"

namespace Model::PlayerItemProducerOutputGranter {

// The first turn of the day at or after that time, and the one before it.
DateTime NextRefreshTime(DateTime time);
DateTime LastRefreshTime(DateTime time);

bool CanProduce(PlayerItemProducer const& owned);
// Zero once its next payout is due.
TimeSpan TimeUntilNextRefresh(PlayerItemProducer const& owned);
// None when there is nothing to collect. The last collection ends the producer.
std::optional<GrantedRewards> Produce(ItemProducer const& producer);

}
