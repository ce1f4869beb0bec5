// Whether an offer suits the player. Beside what is stored of him it knows what has just happened: which lifeline ran
// out, what he would have liked to hurry, which event has begun. None of that outlives the game.
#pragma once
#include "shop/records/OfferGroup.h"

class IEvent;

namespace Model {
struct OfferCriteria;
}

namespace OfferCriteriaHelper {

// From the start of the game, so that nothing is missed.
void MakeListener();
void RegisterNewEvent(IEvent const& event);

// For developers: the log says of each criterion that is checked whether it holds.
inline bool VerboseLogging = false;
bool IsOfferCriteriaMet(Model::Offer const& offer);
// A value that makes no sense is reported, and does not hold.
bool IsCriterionMet(Model::OfferCriteria const& criterion);

// What happened is used up by the offers that answer it. The offer manager calls these, in this order.
void UpdateValuesBeforeCheckingOffers();
void UpdateValuesAfterCheckingOffers(Model::OfferGroup::Trigger trigger);
void UpdateValuesBasedOnTriggeredOffer(Model::Offer const& offer);
void Reset();

}
