/*
 * Derives what the results screen shows from the rewards and points that were filled in. Totals
 * join the match's own rewards with side grants, while the base and bonus fields are a snapshot
 * that must be taken again if PlayerRewards changes. Extra actions are kept grouped by priority
 * until the screen asks for them in playing order.
 */
#include "match/results/ResultsData.h"

#include "core/numbers/Numbers.h"
#include "data/settings/SettingsStore.h"
#include "events/collection/LiveCollectionEvent.h"
#include "events/giftboxes/GiftBoxCellStore.h"

namespace {

int MatchAndSideAmount(ResultsData const& results, std::string_view item) {
    // Added in 64 bits and then clamped, so two large amounts cannot wrap: 2,000,000,000 +
    // 500,000,000 ends at the largest int.
    return Clamped<int>(std::int64_t{results.PlayerRewards.Amounts.GetTotalAmount(item)} +
                        results.AuxillaryGrantedRewardsNotYetAnimated.AllItemsGranted().Amount(item));
}

}

// A cell marked JustRewarded counts as room, or a box that has just taken the last slot would be
// reported as lost. Without a gift box the answer is false.
bool ResultsData::BoxLacksSlot() const {
    return PlayerRewards.ContainsGiftBox() && std::ranges::none_of(GiftBoxCellStore::All(), [](auto const& cell) {
               return cell->IsEmpty() || cell->JustRewarded;
           });
}

// Assigns rather than adds, so it may be called again. The ad bonuses are computed from these four
// fields.
void ResultsData::CalculateBaseAndBonusCurrencyAndXP() {
    using enum Model::BonusItemReason;
    auto const& amounts = PlayerRewards.Amounts;
    BaseSoftCurrencyReward = amounts.GetBaseAmount(ItemStore::SOFT_CURRENCY);
    BonusSoftCurrencyReward =
        amounts.GetTotalAmountOfItemDueToBonus(ItemStore::SOFT_CURRENCY, DynamicEventBonusSoftCurrency);
    BaseXpReward = amounts.GetBaseAmount(ItemStore::XP);
    BonusXpReward = amounts.GetTotalAmountOfItemDueToBonus(ItemStore::XP, DynamicEventBonusXp);
}

int ResultsData::TotalSoftCurrency() const { return MatchAndSideAmount(*this, ItemStore::SOFT_CURRENCY); }

int ResultsData::TotalHardCurrency() const {
    int const forLevel = JustLevelled ? SettingsStore::GetInt(Model::Settings::LEVEL_UP_REWARD_HARD_CURRENCY) : 0;
    return forLevel + AuxillaryGrantedRewardsNotYetAnimated.AllItemsGranted().Amount(ItemStore::HARD_CURRENCY);
}

int ResultsData::TotalXP() const { return MatchAndSideAmount(*this, ItemStore::XP); }

ResultsData::EventPoints ResultsData::GetNonZeroCollectionPointRewards() const {
    EventPoints earned;
    for (auto const& [event, points] : CollectionEventPoints)
        if (points > 0) earned[event] = points;
    return earned;
}

std::vector<std::pair<std::shared_ptr<LiveCollectionEvent>, int>> ResultsData::EventsWithPoints() const {
    std::vector<std::pair<std::shared_ptr<LiveCollectionEvent>, int>> earned;
    for (auto const& [reference, points] : GetNonZeroCollectionPointRewards())
        for (auto const& event : AffectingCollectionEvents)
            if (event->Reference() == reference) earned.emplace_back(event, points);
    return earned;
}

void ResultsData::EnqueueAdditionalAction(std::shared_ptr<IResultsAction> action) {
    // The priority is read once, before the action is moved away; a later change of it would not
    // reorder the queue.
    auto& ofItsPriority = additionalActions[action->Priority()];
    ofItsPriority.push_back(std::move(action));
}

std::vector<std::shared_ptr<IResultsAction>> ResultsData::GetAdditionalActionsSortedByPriority() const {
    std::vector<std::shared_ptr<IResultsAction>> sorted;
    // The map sorts by std::greater, so actions queued with priorities 5, 10, 5 come out as 10,
    // first 5, second 5. They also stay in the queue.
    for (auto const& [priority, actions] : additionalActions)
        sorted.insert(sorted.end(), actions.begin(), actions.end());
    return sorted;
}
