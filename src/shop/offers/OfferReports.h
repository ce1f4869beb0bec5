// What is reported of limited-time offers and step-up offers: when they come up, are seen, and are tapped.
#pragma once
#include "shop/offers/ChainedOfferManager.h"

namespace Model {
struct StepUpOffer;
}

namespace QuizoraLogger {

void OfferStarted(Model::PlayerOffer const& offer,
                  std::optional<ChainedOfferManager::ChainedOfferData> const& chained = {});
void ChainedLTOModalAppear(Model::Offer const& offer, ChainedOfferManager::ChainedOfferData const& chained);

// How often and how long ago the player saw it belongs to these.
void RegularLTOModalAppear(Model::PlayerOffer const& offer, std::string const& source);
void LTOModalClick(Model::PlayerOffer const& offer, std::string const& purchaseReference, std::string const& source);

void StepUpModalTriggered(Model::StepUpOffer const& offer, std::string const& location);

}
