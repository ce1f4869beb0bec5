// The lobby's share in cosmetics: it sells them and keeps the wardrobe up to date.
#include "lobby/screens/LobbyController.h"

#include "app/Quizora.h"
#include "core/flow/keys/LobbyKeys.h"
#include "lobby/cosmetics/CosmeticItemHelper.h"
#include "lobby/cosmetics/ShowCosmeticItemReceivedModal.h"
#include "lobby/cosmetics/screens/wardrobe/CustomizationView.h"
#include "lobby/experts/records/EquippableItem.h"
#include "lobby/screens/home/HomeView.h"
#include "lobby/screens/navigation/LobbyPanelController.h"
#include "player/User.h"
#include "services/analytics/reports/LobbyReports.h"
#include "shop/store/OutOfCurrencyModalData.h"
#include "shop/store/PurchaseConfirmationModalData.h"
#include "ui/ScreenKit.h"

// Asks for confirmation and buys nothing by itself: MakePurchase runs from the dialog's button,
// with its own copy of the row. Whether the player can afford the item is settled while the dialog
// is being built, not when the button is pressed, and the out-of-currency data is prepared along
// with it.
static void CosmeticItemBeginPurchaseFlow(EquippableItemStore::Row const& item) {
    // The same type and cost appear again below in the amount given to the builder. Change both
    // together, or the price shown and the price checked will differ.
    Model::ItemAmount const price{item->PurchaseType, item->PurchaseCost};
    auto const outOfCurrency = OutOfCurrencyModalData::GetDataForCurrencyCost(
        item->PurchaseType, OutOfCurrencyContext::CosmeticItemPurchase, item->Reference);
    EventManager::Trigger(
        EventKeys::ShowPurchaseConfirmationModal,
        PurchaseConfirmationModalData::Builder::BuilderForGenericContext(
            Model::ItemAmountWithData(item->PurchaseType, item->PurchaseCost),
            Model::ItemAmountWithData(item->Reference, 1))
            .SetPurchaseButtonActionForGenericContext(Quizora::User->CanAfford(price), outOfCurrency,
                                                      [item] { return CosmeticItemHelper::MakePurchase(*item); })
            .Build());
}

void LobbyController::ListenForCosmetics() {
    // The panel is looked up once and shared by the two listeners below, so lobbyPanels must be
    // set before this runs.
    Ref const wardrobe(lobbyPanels->GetPanel<CustomizationView>());
    Listen(EventKeys::NewEquippapleItemRecieved,
           [wardrobe](auto const& item) { wardrobe->UpdatePanelForNewItem(item); });
    Listen(EventKeys::NewItemEquiped, [wardrobe] { wardrobe->UpdateNotifications(); });
    Listen(EventKeys::CosmeticItemBeginPurchaseFlow, CosmeticItemBeginPurchaseFlow);
    Listen(EventKeys::ShowPlayerProfileView, [this](auto const& player) { Home().ShowPlayerProfileView(player); });
}

CosmeticItemReceivedData LobbyController::GetCosmeticItemRecievedModalData(GrantedRewards const& granted) {
    auto data = BaseController::GetCosmeticItemRecievedModalData(granted);
    // One item keeps the action that the base class chose. From two items on, the button leads to
    // the wardrobe instead, as there is no single item to equip. The action reaches into
    // lobbyPanels, hence the tie to this lobby through WhileAlive.
    if (data.ItemReferences.size() >= 2)
        data.EquipAction = WhileAlive(*this, [this] {
            lobbyPanels->SelectLobbyPanel("Customization");
            QuizoraLogger::CustomizeMenuAppear("item_unlocked_modal");
        });
    return data;
}
