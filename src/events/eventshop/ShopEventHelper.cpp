/*
 * Prices what an event sells for its points and carries out the purchase. GetInstance yields a
 * helper only if the stock store holds this event's shelves or can be filled for it, and the other
 * methods work through that helper. Stock and points are read anew on each call, so a ShopItem is
 * a snapshot that grows old with the next purchase. MakePurchase therefore looks at both again
 * before it changes anything.
 */
#include "events/eventshop/ShopEventHelper.h"

#include "app/Quizora.h"
#include "core/collections/ListExtensions.h"
#include "data/local/Transaction.h"
#include "data/settings/SettingsStore.h"
#include "events/collection/CollectionEventRewardSegmentHelper.h"
#include "lobby/experts/records/Expert.h"
#include "lobby/stages/records/Stage.h"
#include "player/User.h"
#include "services/analytics/QuizoraLogger.h"

namespace Stocks = PlayerShopEventStockStore;

static int GetScaledCost(Model::ShopEventRewardTier const& tier, int bought) {
    if (tier.ScaleCost <= 0 || !SettingsStore::GetBool(Model::Settings::SHOP_EVENT_ENABLE_COST_SCALER))
        return tier.Cost;
    // With a cost of 100, a ScaleCost of 20 and 3 already bought, the next one costs 160. The
    // product is formed in 64 bits, so it can't overflow an int before the sum is narrowed.
    return Clamped<int>(tier.Cost + std::int64_t{bought} * tier.ScaleCost);
}

std::shared_ptr<Model::Stage const> ShopItem::LockedUntil() const {
    if (!SettingsStore::GetBool(Model::Settings::SHOP_EVENT_LEVEL_LOCK_EXPERT)) return nullptr;
    // A reward that is no expert finds nothing here and so is never locked.
    auto const expert = ExpertStore::Get(RewardTier.Reward.ItemReference);
    auto const stage = expert ? expert->UnlockStage() : nullptr;
    // The level itself is enough: for an UnlockLevel of 20, a player at 19 is locked out and one
    // at 20 is not.
    return stage && Quizora::User->Level < stage->UnlockLevel ? stage : nullptr;
}

std::optional<ShopEventHelper> ShopEventHelper::GetInstance(LiveCollectionEvent const& event) {
    auto const& tiers = event.Row().ShopEventRewardTiers;
    if (tiers.empty()) return std::nullopt;
    // An event that has ended can still be looked at while the shelves are its own. Only the
    // change to another event needs that one to be running, because filling the shelves replaces
    // the old record.
    if (Stocks::GetActiveEvent() != event.Reference()) {
        if (!event.IsActive()) return std::nullopt;
        Stocks::InitializeForNewEvent(event.Reference(), tiers);
    }
    // The helper and its items share ownership of the event, which must already be held by a
    // shared_ptr for this to work.
    return ShopEventHelper(std::static_pointer_cast<LiveCollectionEvent const>(event.shared_from_this()));
}

std::vector<ShopItem> ShopEventHelper::GetShopItems() const {
    std::vector<ShopItem> items;
    for (auto const& tier :
         ListExtensions::OrderedBy(event->Row().ShopEventRewardTiers, &Model::ShopEventRewardTier::Index)) {
        auto const stock = Stocks::GetStock(tier);
        // What is sold out keeps the looks it was sold with.
        auto const reward = stock.SoldOut() ? tier.Reward : tier.Reward.ReplaceWithAltIfCannotEarnMore();
        items.push_back({event, tier, reward, stock, GetScaledCost(tier, stock.AmountBought)});
    }
    return items;
}

int ShopEventHelper::GetNumUniqueItemsAbleToAfford() const {
    return ListExtensions::CountWhere(GetShopItems(), [this](auto const& item) { return CanAfford(item); });
}

bool ShopEventHelper::ShouldShowNotification() const {
    return Stocks::GetNumSeenUniqueItemsAbleToAfford() < GetNumUniqueItemsAbleToAfford();
}

void ShopEventHelper::UpdateStateUponShopPanelOpened() const {
    Stocks::UpdateNumSeenUniqueItemsAbleToAfford(GetNumUniqueItemsAbleToAfford());
}

std::optional<GrantedRewards> ShopEventHelper::MakePurchase(Model::User& user, ShopItem const& item,
                                                            bool logging) const {
    auto const stock = Stocks::GetStock(item.RewardTier); // as it is by now
    int const points = GetAvailablePoints();
    if (points < item.Cost || stock.SoldOut() || item.IsLevelLocked()) return std::nullopt;

    auto const segment = CollectionEventRewardSegmentHelper::GetEventRewardSegmentForCurrentPlayerSegment(*event);
    // These figures are taken before the purchase, so the rank is the stock including the one
    // being bought, and 0 stands for no limit.
    auto facts = EventData()
                     .SetStock(item.RewardTier.Reference)
                     .SetRank(stock.IsInfinite ? 0 : stock.RemainingStock())
                     .SetAmountBeforeEvent(points);
    if (logging && segment) facts.SetSegment(segment->Reference);
    TransactionData const spend("collection_point_spend", event->GetLoggingReference(), facts);
    TransactionData claim("event_shop_reward_claim", event->GetLoggingReference(),
                          facts.SetPointsEarned(item.Cost).SetEventClass("shop_event"));

    // The counter, the points and the goods are changed before the one commit, so they are stored
    // together. The counter belongs to the tier, while the player gets item.Reward, which may be
    // the replacement.
    Com::Tarv::Sqlite::Transaction transaction;
    Stocks::RecordQuantityBought(item.RewardTier, 1);
    event->Progress()->AddProgress(-item.Cost);
    auto const granted = user.Grant(item.Reward, claim, true);
    transaction.Commit();
    if (logging) QuizoraLogger::Transaction(POINT_ITEM_REFERENCE, -item.Cost, points, spend);
    return granted;
}
