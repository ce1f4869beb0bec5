// Draws daily deals by their weights, from those that every rule for a single deal lets through. The rules for what
// goes together narrow the choice after each draw.
#pragma once
#include "shop/deals/PlayerHighlightedPurchases.h"

namespace Model {

using HighlightedPurchaseIndividualRule = std::function<bool(HighlightedPurchase const&)>;
// Gets what can be drawn next, the set so far, and how many are still to be drawn. A rule that leaves nothing is
// passed over.
using HighlightedPurchaseCombinationRule =
    std::function<HighlightedPurchaseList(HighlightedPurchaseList const& collectionToFilter,
                                          HighlightedPurchaseList const& combinationSoFar, int remainingPicks)>;

class HighlightedPurchasePicker {
public:
    static constexpr int MaxPickLimit = 10000;

    HighlightedPurchasePicker(std::vector<HighlightedPurchaseIndividualRule> individual,
                              std::vector<HighlightedPurchaseCombinationRule> combination)
        : individualRules(std::move(individual))
        , combinationRules(std::move(combination)) {}

    // Those given, then as many new ones. One may come twice when there are too few.
    HighlightedPurchaseList Pick(int count, HighlightedPurchaseList const& collectionToPickFrom,
                                 HighlightedPurchaseList const& givenAlreadyPicked = {}) const;

private:
    std::optional<HighlightedPurchaseList> PickRecursively(int count, HighlightedPurchaseList const& pool,
                                                           HighlightedPurchaseList combination, int& pickLimit) const;

    std::vector<HighlightedPurchaseIndividualRule> individualRules;
    std::vector<HighlightedPurchaseCombinationRule> combinationRules;
};

}
