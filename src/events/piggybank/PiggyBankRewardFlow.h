// Money breaks the piggy bank, and its points become gems.
#pragma once
#include "events/piggybank/PiggyBankPlayerDataStore.h"
#include "rewards/records/ItemAmountWithData.h"

struct PurchaseGrant;

namespace PiggyBankRewardFlow {

// What the bank holds now, the gems first, and then what its purchase brings besides.
std::vector<Model::ItemAmountWithData> GetItemsToBeGranted(Model::PiggyBank const& bank);

// The row in the table of what follows from a purchase. The buyer sees the pig burst after the reveal, and then his
// next one. A payment that comes when there is nothing to break waits for a bank that can be opened.
void BreakPiggyBank(PurchaseGrant& grant);

}
