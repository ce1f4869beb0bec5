// The newest purchases for real money that the player has got. Store and service both deliver until they hear that it
// is done; this is what keeps a payment from being granted twice.
#pragma once
#include "services/purchases/library/Purchase.h"

namespace GrantedPurchases {

// In the transaction of its grant.
void Add(Com::Tarv::Iap::Purchase const& purchase);
// By either of its ids. It asks the table, and so waits until every write has reached the disk or failed.
bool Contains(Com::Tarv::Iap::Purchase const& purchase);
// The server has confirmed the upload of what it granted.
bool IsUploaded(Com::Tarv::Iap::Purchase const& purchase);

}
