// Runs the limited-time offers. Where the player goes, he triggers the groups that wait there; at most one offer for
// each free slot starts, the best first. What runs stands in the player's offers, and nowhere else.
#pragma once
#include "shop/offers/PlayerOffer.h"
#include "shop/store/OfferTriggerData.h"

namespace OfferManager {

using Offers = std::vector<std::shared_ptr<Model::Offer const>>;
using Groups = std::vector<std::shared_ptr<Model::OfferGroup const>>;
using PlayerOffers = std::vector<Model::PlayerOffer>;

void Load(bool force = false);
void Unload();

// Starts offers, and answers with those that began, in their order.
PlayerOffers Trigger(OfferTriggerData const& place);
// Of those that run. A new one must reach it.
int GetTopGroupPriority();
bool CheckIfReadyForNewOffer();
int ConcurrentOfferLimit();
bool AtConcurrentOfferLimit();

// By the priority of their groups, then by what ends first.
PlayerOffers CurrentlyActiveOffers();
PlayerOffers CurrentlyActiveOffersShowableInMiniStore();
PlayerOffers CurrentlyUnseenActiveOffers();
PlayerOffers CurrentlyActiveOffersWithExpiredReminderTimer();
// Cheap enough for every frame.
bool HasActiveOffer();
bool HasActiveOfferShowableInMiniStore();
std::optional<Model::PlayerOffer> NextExpiringOffer();

// Nothing happens to one that does not run.
void EndOffer(Model::PlayerOffer const& offer);
// A tile of a set puzzle, which shows there alone.
Model::PlayerOffer ProvideSetLtoOffer(Model::Offer const& offer, DateTime expiresAt);
// After a purchase of the offer: another one may wait for the player's next visit to the lobby.
void QueueChainedLtoOfferIfAble(Model::Offer const& offer, std::string const& originatingPurchaseReference);

// The steps of a trigger.
Groups GetTriggeredGroups(OfferTriggerData const& place);
Offers GetTopOffersInGroups(Groups const& groups, int freeSlots);
Offers GetOffersThatHaveItemAssetsReady(Offers offers);
Offers GetOffersThatRespectsContentRestrictions(Offers offers);
Model::PlayerOffer ProvideRegularOffer(Model::Offer const& offer, Model::OfferGroup::Trigger trigger);
void ProvideChainedOffers();

}
