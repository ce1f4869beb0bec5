// What the dialogs of a special shop event are opened with.
#pragma once
#include "core/flow/keys/ShopKeys.h"
#include "shop/store/StorePurchaseData.h"

struct SpecialShopEventInfoModalData {
    bool ShowGoButton = false; // false where the player is in the shop already
    Callback GoButtonAction{};
};

// The player has the bonus; the dialog reveals it.
struct PurchaseBonusModalData {
    PurchaseBonus Bonus;
    Callback OnComplete;
};
