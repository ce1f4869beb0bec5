/*
 * Picks a set of deals by weighted chance. Individual rules thin out the candidates once, then
 * PickRecursively draws one deal per level and lets the combination rules narrow the pool for the
 * next level. If that gives no set, the candidates are picked from without the combination rules.
 */
#include "shop/deals/HighlightedPurchasePicker.h"

#include "core/chance/DataStructureTools.h"

namespace Model {

HighlightedPurchaseList HighlightedPurchasePicker::Pick(int count, HighlightedPurchaseList const& collectionToPickFrom,
                                                        HighlightedPurchaseList const& givenAlreadyPicked) const {
    if (count <= 0) return {};
    auto const candidates = ListExtensions::Filter(collectionToPickFrom, [this](auto const& deal) {
        return std::ranges::all_of(individualRules, [&](auto const& rule) { return rule(*deal); });
    });
    // Shared by reference across all levels, so it bounds the whole search. A straight run for 3
    // deals uses 2 of it, as the last pick returns before the countdown.
    int pickLimit = MaxPickLimit;
    if (auto const picked = PickRecursively(count, candidates, givenAlreadyPicked, pickLimit)) return *picked;
    return DataStructureTools::ConcatLists(givenAlreadyPicked, ListExtensions::Pick(candidates, count));
}

std::optional<HighlightedPurchaseList> HighlightedPurchasePicker::PickRecursively(int count,
                                                                                  HighlightedPurchaseList const& pool,
                                                                                  HighlightedPurchaseList combination,
                                                                                  int& pickLimit) const {
    OrderedMap<HighlightedPurchaseStore::Row, float> weights;
    for (auto const& deal : pool) weights.try_emplace(deal, static_cast<float>(deal->FeatureLikelihoodWeight));
    while (!weights.empty()) {
        auto const chosen = DataStructureTools::ChooseByWeight(weights);
        combination.push_back(chosen);
        if (count == 1) return combination;

        auto next = ListExtensions::Map(weights, [](auto const& entry) { return entry.first; });
        // The rules run on each other's results and already see the chosen deal, with one pick
        // fewer to go. An empty answer is passed over and the pool stays as it was.
        for (auto const& rule : combinationRules)
            if (auto allowed = rule(next, combination, count - 1); !allowed.empty()) next = std::move(allowed);
        if (--pickLimit <= 0) break;
        if (auto found = PickRecursively(count - 1, next, combination, pickLimit)) return found;
        if (pickLimit <= 0) break;
        combination.pop_back();
        weights.erase(chosen);
    }
    return std::nullopt;
}

}
