// Which purchases may come up as a player's daily deals, and which go together.
#pragma once
#include "shop/deals/HighlightedPurchasePicker.h"

namespace Model::DealRules {

std::vector<HighlightedPurchaseIndividualRule> GetHighlightedPurchasePurchaseDependantRules();
std::vector<HighlightedPurchaseCombinationRule> GetHighlightedPurchaseCombinationDependantRules();

// At least so many deals of a set have to match, 0 or less for none, and at most so many may, less than 0 for all.
HighlightedPurchaseCombinationRule LimitMatches(int minAffectedSlots, int maxAffectedSlots,
                                                HighlightedPurchaseIndividualRule matches);

// How long a set lasts.
TimeSpan RefreshPeriod();

}
