// The shop of an event: what it sells for the event's points, at which prices, and what happens when something is
// bought.
#pragma once
#include "events/collection/LiveCollectionEvent.h"
#include "events/eventshop/PlayerShopEventStockStore.h"

// One thing in the shop as it was when somebody looked.
struct ShopItem {
    std::shared_ptr<LiveCollectionEvent const> AssociatedEvent;
    Model::ShopEventRewardTier RewardTier;
    Model::ItemAmountWithData Reward; // something else where the player can't have more of it
    ShopItemStock Stock;
    int Cost = 0;

    // The stage that has to open before its expert is sold; none for what is sold at once.
    std::shared_ptr<Model::Stage const> LockedUntil() const;
    bool IsLevelLocked() const { return LockedUntil() != nullptr; }
};

class ShopEventHelper {
public:
    // The item that stands for the points of any such event.
    static constexpr char const* POINT_ITEM_REFERENCE = "shop_event_item";

    // None for an event that sells nothing, and for one that doesn't run while the shelves are another one's. The first
    // look at a new event fills them.
    static std::optional<ShopEventHelper> GetInstance(LiveCollectionEvent const& event);

    // The next look at a running event fills the shelves, whatever was bought. For testers.
    static void DebugResetState() { PlayerShopEventStockStore::InitializeForNewEvent("", {}); }

    int GetAvailablePoints() const { return event->Progress()->Progress; }
    // By their place in the shop.
    std::vector<ShopItem> GetShopItems() const;
    bool CanAfford(ShopItem const& item) const { return GetAvailablePoints() >= item.Cost; }

    // The badge comes when the player can afford more different things than at his last visit.
    bool ShouldShowNotification() const;
    void UpdateStateUponShopPanelOpened() const;

    // None when it is locked, sold out or too dear; nothing has changed then.
    std::optional<GrantedRewards> MakePurchase(Model::User& user, ShopItem const& item, bool logging) const;

private:
    explicit ShopEventHelper(std::shared_ptr<LiveCollectionEvent const> event)
        : event(std::move(event)) {}

    int GetNumUniqueItemsAbleToAfford() const;

    std::shared_ptr<LiveCollectionEvent const> event;
};
