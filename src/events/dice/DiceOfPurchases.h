// While a dice event runs, many purchases bring dice.
#pragma once
struct PurchaseGrant;

namespace DiceOfPurchases {

// They come with the goods. The buyer's screen rolls them afterwards; where it can't, they wait in the mailbox.
void OnPurchase(PurchaseGrant& grant);

}
