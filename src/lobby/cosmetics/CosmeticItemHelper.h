// Buys a hat, a frame or a stamp. Wearing it is another matter.
#pragma once
#include "lobby/experts/records/EquippableItem.h"
#include "rewards/GrantedRewards.h"

namespace CosmeticItemHelper {

// Nothing is spent or granted for an item that the player has already or can't pay.
GrantedRewards MakePurchase(Model::EquippableItem const& item);

}
