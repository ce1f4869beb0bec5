/*
 * Lays out an event's shop as items on shelves, with the player's points beside them. Initialize
 * draws the page and records what the player can afford as seen; after that, each successful
 * purchase refreshes the items and the wallet. The helper is fetched again for each refresh, so
 * prices and stock come from the store as it is then.
 */
#include "events/eventshop/screens/ShopEventPanel.h"

#include "core/flow/keys/ShopKeys.h"
#include "events/eventshop/ShopEventHelper.h"
#include "events/eventshop/screens/ShopEventItem.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "ui/ScreenKit.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"

template <> struct Describe<ShopEventPanel> {
    using Base = BasicEventPanel;
    using Self = ShopEventPanel;
    static constexpr std::string_view name = "ShopEventPanel";
    static constexpr FieldList fields{Member<&Self::shopItemInstantiator>, Member<&Self::shelfInstantiator>,
                                      Member<&Self::shopItemLayoutColumns>, Member<&Self::collectionPointWallet>};
};
template struct Registered<ShopEventPanel>;

void ShopEventPanel::Initialize(std::shared_ptr<IEvent> const& evnt, EventView&, JButton& infoButton, bool,
                                Callback onIntroComplete) {
    // This has to be set before UpdateShop and the listener below, as both work on the stored
    // event.
    event = evnt->AsCollectionEvent();
    UpdateShop();
    if (auto const shop = ShopEventHelper::GetInstance(*event)) {
        collectionPointWallet->Initialize(
            Model::ItemAmount{ShopEventHelper::POINT_ITEM_REFERENCE, shop->GetAvailablePoints()});
        shop->UpdateStateUponShopPanelOpened();
    }
    Listen(EventKeys::ShopEventPurchaseSuccess, [this] {
        UpdateShop();
        UpdateCollectionPointWallet();
    });
    SetupInfo(infoButton, evnt);
    SafeInvoke(onIntroComplete);
}

void ShopEventPanel::UpdateShop() {
    auto const shop = ShopEventHelper::GetInstance(*event);
    auto const items = shop ? shop->GetShopItems() : std::vector<ShopItem>();
    // Objects are rebuilt only when the number of items differs; after a purchase the same ones
    // are filled again. Without a shop the list is empty, which clears the shelves.
    if (shopItemInstantiator->GetObjectCount() != std::ssize(items)) Stock(static_cast<int>(items.size()));
    for (std::size_t i = 0; i < items.size(); ++i)
        shopItemInstantiator->InstantiatedObjects()[i]->Get<View::ShopEventItem>()->Initialize(items[i]);
}

void ShopEventPanel::Stock(int items) {
    shelfInstantiator->DestroyAllObjects();
    // Rounds up, so a last shelf may be partly filled: 7 items in 3 columns give (7 + 2) / 3 = 3
    // shelves, and no items give none. The number of columns must be at least 1.
    shelfInstantiator->InstantiateMany((items + shopItemLayoutColumns - 1) / shopItemLayoutColumns);
    shopItemInstantiator->DestroyAllObjects();
    shopItemInstantiator->InstantiateMany(items);
}

void ShopEventPanel::UpdateCollectionPointWallet() {
    if (auto const shop = ShopEventHelper::GetInstance(*event))
        collectionPointWallet->UpdateAmount(shop->GetAvailablePoints(), true, TIME_TO_COUNT);
}
