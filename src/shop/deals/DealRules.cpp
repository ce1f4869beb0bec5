/*
 * Builds the two rule lists for choosing daily deals from stored rule rows. Individual rules judge
 * one deal by itself, while combination rules get the remaining pool, the deals picked so far and
 * the number of picks left, and return the pool for the next pick. The rules are closures that
 * hold what they need: intervals and the last expired deals are taken when the lists are built,
 * but what the player owns and the player's level are read when a rule runs.
 */
#include "shop/deals/DealRules.h"

#include "app/Quizora.h"
#include "core/collections/ListExtensions.h"
#include "core/time/QzoSystemTime.h"
#include "data/settings/SettingsStore.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "player/User.h"
#include "rewards/records/Item.h"
#include "shop/deals/PlayerHighlightedPurchaseStore.h"
#include "shop/records/HighlightedPurchaseRules.h"
#include "shop/records/Purchase.h"

namespace Model::DealRules {
namespace {

// A deal without a purchase, or with an output missing from the item store, fails whatever is
// asked. A purchase with no outputs passes.
bool EachOutput(HighlightedPurchase const& deal, std::function<bool(Item const&)> const& holds) {
    auto const purchase = deal.PurchaseModel();
    return purchase && std::ranges::all_of(purchase->Output, [&](auto const& entry) {
               auto const item = ItemStore::Get(entry.ItemReference);
               return item && holds(*item);
           });
}

// Restricts one item type and lets the others through: for the type Cosmetic, a deal of a Cosmetic
// and a PowerUp is judged by its Cosmetic alone.
HighlightedPurchaseIndividualRule EachOutputOfType(Item::Types type, bool (*holds)(std::string const& reference)) {
    return [=](HighlightedPurchase const& deal) {
        return EachOutput(deal, [&](Item const& item) { return item.Type != type || holds(item.Reference); });
    };
}

bool IsNewToThePlayer(std::string const& cosmetic) { return Quizora::User->ItemCount(cosmetic) == 0; }

// An expert the player doesn't own yet passes too; keeping those out is up to the
// EarnedExpertsOnly rule.
bool CanEarnMoreExperts(std::string const& expert) {
    auto const owned = PlayerExpertStore::Get(expert);
    return !owned || !owned->IsMaxLevel();
}

HighlightedPurchaseIndividualRule NoneOf(HighlightedPurchaseList const& exceptions) {
    return [exceptions](HighlightedPurchase const& deal) {
        return std::ranges::none_of(exceptions,
                                    [&](auto const& exception) { return exception->Reference == deal.Reference; });
    };
}

bool PlayerHasTheLevel(HighlightedPurchase const& deal) { return Quizora::User->Level >= deal.MinLevelFeatureCriteria; }

HighlightedPurchaseList WithoutRepeats(HighlightedPurchaseList const& pool, HighlightedPurchaseList const& soFar, int) {
    return ListExtensions::Filter(pool, [&](auto const& deal) { return !ListExtensions::Contains(soFar, deal); });
}

bool Matches(HighlightedPurchaseInputTypeRule const& rule, HighlightedPurchase const& deal) {
    auto const purchase = deal.PurchaseModel();
    if (!purchase) return false;
    return rule.MustContainInputTypeString == "free" ? purchase->GetInputQuantity() == 0
                                                     : purchase->InputItem == rule.MustContainInputTypeString;
}

// The word None leaves its side open, so None as the type with a set rarity asks for the rarity
// alone. Every output has to fit, not just one.
bool Matches(HighlightedPurchaseItemTypeAndRarityRule const& rule, HighlightedPurchase const& deal) {
    auto const fits = [](std::string_view wanted, std::string_view name) { return wanted == "None" || wanted == name; };
    return EachOutput(deal, [&](Item const& item) {
        return fits(rule.MustContainOutputsOfItemTypeString, NameOf(item.Type)) &&
               fits(rule.MustContainOutputsOfItemRarityString, NameOf(item.Rarity));
    });
}

// Counted from the player's first look at the deals, whenever a set begins.
int PeriodsSince(DateTime startingTime) {
    // The first period is 1, not 0: with a period of 24 hours, 50 hours after the start give 2 + 1
    // = 3.
    return Clamped<int>((QzoSystemTime::Now() - startingTime) / RefreshPeriod() + 1);
}

// The rule holds in some periods only.
template <class Row> HighlightedPurchaseCombinationRule Periodic(std::shared_ptr<Row const> const& row) {
    auto const rule = LimitMatches(row->MinAffectedSlots, row->MaxAffectedSlots,
                                   [row](HighlightedPurchase const& deal) { return Matches(*row, deal); });
    auto const interval = row->HighlightedPurchaseFeatureIntervalRule;
    if (!interval) return rule;
    // An initial interval of 2 and a repeat of 3 make the rule hold in periods 2, 5 and 8; before
    // period 2 the value is negative. A repeat of 0 or less counts as 1, which keeps the remainder
    // below from dividing by zero.
    int const since =
        PeriodsSince(PlayerHighlightedPurchaseStore::StoreFirstViewedDate()) - interval->InitialFeatureInterval;
    if (since >= 0 && since % std::max(interval->RepeatFeatureInterval, 1) == 0) return rule;
    // Outside its periods the row still yields a rule, which hands the pool on unchanged.
    return [](auto const& pool, auto const&, int) { return pool; };
}

std::vector<HighlightedPurchaseSimpleRulesStore::Row> EnabledSimpleRules() {
    return HighlightedPurchaseSimpleRulesStore::All([](auto const& row) { return row.Enabled; });
}

}

TimeSpan RefreshPeriod() {
    // At least one hour, as PeriodsSince divides by it.
    return std::chrono::hours(std::max(SettingsStore::GetInt(Settings::DAILY_DEALS_REFRESH_PERIOD_HOURS), 1));
}

// The minimum is looked at first: with a minimum of 2, one match so far and one pick left, only
// matching deals remain, and with no match so far it is out of reach and the list is empty. Once
// the maximum is met, only deals that don't match are left; a negative maximum sets no limit.
HighlightedPurchaseCombinationRule LimitMatches(int minAffectedSlots, int maxAffectedSlots,
                                                HighlightedPurchaseIndividualRule matches) {
    return [=](HighlightedPurchaseList const& pool, HighlightedPurchaseList const& soFar,
               int remainingPicks) -> HighlightedPurchaseList {
        auto const matching = [&](auto const& deal) { return matches(*deal); };
        int const affected = ListExtensions::CountWhere(soFar, matching);
        if (minAffectedSlots > 0) {
            int const needed = minAffectedSlots - affected;
            if (needed > remainingPicks) return {};
            if (needed == remainingPicks) return ListExtensions::Filter(pool, matching);
        }
        if (maxAffectedSlots < 0 || affected < maxAffectedSlots) return pool;
        if (affected > maxAffectedSlots) return {};
        return ListExtensions::Filter(pool, std::not_fn(matching));
    };
}

std::vector<HighlightedPurchaseIndividualRule> GetHighlightedPurchasePurchaseDependantRules() {
    using enum HighlightedPurchaseSimpleRules::Definition;
    std::vector<HighlightedPurchaseIndividualRule> rules;
    for (auto const& row : EnabledSimpleRules()) {
        if (row->CriteriaClass == NoOwnedCosmetics)
            rules.push_back(EachOutputOfType(Item::Types::Cosmetic, IsNewToThePlayer));
        if (row->CriteriaClass == EarnedExpertsOnly)
            rules.push_back(EachOutputOfType(Item::Types::Expert, PlayerExpertStore::IsExpertOwned));
        if (row->CriteriaClass == NoMaxedExperts)
            rules.push_back(EachOutputOfType(Item::Types::Expert, CanEarnMoreExperts));
        if (row->CriteriaClass == DifferentFromLastFeature)
            rules.push_back(NoneOf(PlayerHighlightedPurchaseStore::LastRecordedExpiredHighlightedPurchases()));
    }
    // Added whatever simple rules are enabled.
    rules.emplace_back(PlayerHasTheLevel);
    return rules;
}

std::vector<HighlightedPurchaseCombinationRule> GetHighlightedPurchaseCombinationDependantRules() {
    std::vector<HighlightedPurchaseCombinationRule> rules;
    for (auto const& row : EnabledSimpleRules())
        if (row->CriteriaClass == HighlightedPurchaseSimpleRules::Definition::NoDuplicatesWithinFeature)
            rules.emplace_back(WithoutRepeats);
    for (auto const& row : HighlightedPurchaseItemTypeAndRarityRuleStore::All()) rules.push_back(Periodic(row));
    for (auto const& row : HighlightedPurchaseInputTypeRuleStore::All()) rules.push_back(Periodic(row));
    return rules;
}

}
