// The player's offers, one for each group at most. Records of ended ones stay, for the count and the pause between two.
#pragma once
#include "core/collections/OrderedMap.h"
#include "shop/offers/PlayerOffer.h"

namespace PlayerOfferStore {

void Load(bool force = false);
void Unload();

// By group reference.
OrderedMap<std::string, Model::PlayerOffer> const& All();
std::optional<Model::PlayerOffer> Get(std::string_view groupReference);
// The running offer that sells it.
std::optional<Model::PlayerOffer> GetForPurchase(Model::Purchase const& purchase);

// How a record is stored.
std::string Serialize(Model::PlayerOffer const& record);
// In the place of the group's former record. An offer without a group has no place.
void Write(Model::PlayerOffer const& record);
// The same, after a look for records that nobody needs any more.
void Add(Model::PlayerOffer const& record);
void PurgePastOffers();
void RemoveOffersByKey(std::vector<std::string> const& groupReferences);
void Reset();

}
