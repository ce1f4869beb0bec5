// The pass that opens a limited-time stage at once: its part of the purchase.
#pragma once

struct PurchaseGrant;

namespace Model::LockedStagePass {

void OnPurchase(PurchaseGrant& grant);

}
