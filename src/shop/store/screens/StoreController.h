// The lobby's shop tab. It has a full and a streamlined view, and shows one of them.
#pragma once
#include "lobby/screens/navigation/LobbyNavigationPanel.h"
#include "shop/records/ShopPlacements.h"

#include <map>

class StoreViewBase;
namespace Utilities {
class MultiPrefabInstantiator;
}

class StoreController : public LobbyNavigationPanel {
public:
    void Initialize();
    NotificationStatus Notification() const override;
    void OnShow(bool openedFromNavigationBar) override;

    // Both hold for the next showing.
    void ForceShopPlacement(Model::ShopPlacements placement);
    void ScrollToItem(std::string const& itemName);
    void DisableAdsBanner();

private:
    friend struct Describe<StoreController>;

    void SetActiveStore(Model::ShopPlacements placement);

    Ref<Utilities::MultiPrefabInstantiator> viewInstantiator;
    std::map<Model::ShopPlacements, Ref<StoreViewBase>> storeViews;
    Ref<StoreViewBase> activeStoreView;
    Model::ShopPlacements defaultShopPlacement = Model::ShopPlacements::Full;
    bool overrideDefault = false;
};
