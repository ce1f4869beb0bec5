// Offers that follow upon a purchase of another one. One waits until the player enters the lobby; its record stays
// while it runs, so that the reports can tell it from others.
#pragma once
#include "core/time/DateTime.h"
#include "shop/offers/PlayerOffer.h"

namespace ChainedOfferManager {

struct ChainedOfferData {
    std::shared_ptr<Model::Offer const> ChainedOffer;
    std::string SourceLoggingLocation; // the purchase that it follows
    bool CurrentlyQueued = false;
    int RuntimeInSeconds = 0; // negative: as long as the offer says itself
    DateTime TimeQueued;
};

void LoadData();
void Unload();

// The newest first.
std::vector<ChainedOfferData> QueuedOffers();
bool HasQueuedOffers();
bool IsOfferChainOffer(Model::Offer const& offer);
// Empty for one that isn't.
ChainedOfferData GetDataForChainedOffer(Model::Offer const& offer);

// Without those whose group runs or waits already.
std::vector<Model::ChainedOfferPool> FilterEligiblePools(std::vector<Model::PlayerOffer> const& activeOffers,
                                                         std::vector<Model::ChainedOfferPool> pools);
void QueueOffer(Model::Offer const& offer, Model::Offer const& triggeringOffer,
                std::string const& originatingPurchaseReference, Model::ChainedOfferPool const& pool);
// They have all started.
void ClearQueue();
// Deletes the records of what neither waits nor stands among the player's offers.
void PurgePastOffers();

// The next one comes whatever its chance.
void ForceTriggerChainedOfferWhenAble();
bool ShouldForceChainedOffer();

}
