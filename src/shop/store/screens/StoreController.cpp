/*
 * Holds one view of the shop for each placement and keeps one of them visible, to which showing
 * and scrolling are passed on. Initialize must run first, as it builds the views and picks the
 * default. A forced placement outlasts the next opening only; after that the default returns. The
 * notification is computed anew from the daily deals and the item producers each time it is asked
 * for.
 */
#include "shop/store/screens/StoreController.h"

#include "core/flow/keys/ShopKeys.h"
#include "core/texts/Utf8.h"
#include "data/settings/ABTests.h"
#include "shop/deals/DailyDeals.h"
#include "shop/producers/PlayerItemProducerOutputGranter.h"
#include "shop/records/StoreViewInfo.h"
#include "shop/store/screens/StoreViewBase.h"
#include "ui/ScreenKit.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"

template <> struct Describe<StoreController> {
    using Base = LobbyNavigationPanel;
    static constexpr std::string_view name = "StoreController";
    static constexpr FieldList fields{
        Member<&StoreController::viewInstantiator>,
    };
};
template struct Registered<StoreController>;

void StoreController::Initialize() {
    for (auto const& row : StoreViewInfoStore::All()) {
        auto const placement = row->ShopPlacement();
        // Several rows may share a placement; once one has produced a view, the others are passed
        // over.
        if (storeViews.contains(placement)) continue;
        // The table has no view for the mini store.
        auto* const view = viewInstantiator->InstantiateByDictionary<StoreViewBase>(Utf8::ToLower(NameOf(placement)));
        // Leaving it out keeps null out of storeViews, whose entries are used elsewhere without a
        // check.
        if (!view) continue;
        view->Initialize(placement);
        storeViews[placement] = view;
    }
    // The default has to be settled before the first activation, and OnShow falls back on it
    // later.
    if (ABTests::IsActive(ABTests::STREAMLINED_SHOP)) defaultShopPlacement = Model::ShopPlacements::Streamlined;
    SetActiveStore(defaultShopPlacement);
    Listen(EventKeys::PlayerItemProducerLifecycleChanged, [this] { UpdateNotifications(); });
    Listen(EventKeys::StorePurchaseSuccess, [this](auto const&) { UpdateNotifications(); });
    Listen(EventKeys::DailyDealsChanged, [this] { UpdateNotifications(); });
}

void StoreController::SetActiveStore(Model::ShopPlacements placement) {
    if (storeViews.empty()) return;
    // A placement without a view falls back to the first entry of the map, so something is visible
    // whenever there is a view at all.
    activeStoreView = storeViews.contains(placement) ? storeViews[placement] : storeViews.begin()->second;
    for (auto const& entry : storeViews) entry.second->SetVisible(entry.second.Get() == activeStoreView.Get());
}

NotificationStatus StoreController::Notification() const {
    int const gifts = DailyDeals::CountFree();
    // The mark has three causes, but the number counts free deals alone: two free deals give true
    // and 2, while a producer that is ready with no free deal gives true and 0.
    return {gifts > 0 || DailyDeals::AreNew() ||
                std::ranges::any_of(Model::PlayerItemProducerStore::All(),
                                    Model::PlayerItemProducerOutputGranter::CanProduce),
            gifts};
}

void StoreController::OnShow(bool openedFromNavigationBar) {
    LobbyNavigationPanel::OnShow(openedFromNavigationBar);
    // The exchange uses up the override. ForceShopPlacement followed by OnShow keeps the forced
    // view, and the OnShow after that goes back to the default.
    if (!std::exchange(overrideDefault, false)) SetActiveStore(defaultShopPlacement);
    if (activeStoreView) activeStoreView->OnShow(openedFromNavigationBar);
}

void StoreController::ForceShopPlacement(Model::ShopPlacements placement) {
    overrideDefault = true;
    SetActiveStore(placement);
}

void StoreController::ScrollToItem(std::string const& itemName) {
    if (activeStoreView) activeStoreView->ScrollToItem(itemName);
}

void StoreController::DisableAdsBanner() {
    // The hidden views are told too, since any of them may become the active one later.
    for (auto const& entry : storeViews) entry.second->DisableAdsBanner();
}
