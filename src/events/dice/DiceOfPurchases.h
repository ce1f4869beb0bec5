// While a dice event runs, many purchases bring dice.
#pragma once
struct PurchaseGrant;
namespace Model {
struct Purchase;
}

namespace DiceOfPurchases {

// None while no event runs, or at the end of its path.
int CountFor(Model::Purchase const& purchase);
// They come with the goods. The buyer's screen rolls them afterwards; where it can't, they wait in the mailbox.
void OnPurchase(PurchaseGrant& grant);

}
