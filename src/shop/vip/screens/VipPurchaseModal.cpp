/*
 * Carries a sale from the tap on the buy button to the callback for success or failure.
 * AwaitPurchase has to run first, since it stores both callbacks and starts listening. A product
 * with a Purchase then waits for the store's event, while one without is redeemed on the spot.
 */
#include "shop/vip/screens/VipPurchaseModal.h"

#include "shop/store/StorePurchaseData.h"
#include "shop/vip/VIPHelper.h"
#include "ui/ScreenKit.h"
#include "ui/dialogs/ConfirmationModalData.h"

void VipPurchaseModal::AwaitPurchase(Callback onSuccess, Callback onFailure) {
    onPurchaseSuccess = std::move(onSuccess);
    onPurchaseFailure = std::move(onFailure);
    Listen(EventKeys::StorePurchaseSuccess, [this](auto const& success) { OnStorePurchaseSuccess(success); });
    // Also while it hides below the message that the player is offline.
    Listen(EventKeys::StorePurchaseFailure, [this] {
        if (DisplayState() != ModalDisplayState::Inactive) Dismiss(onPurchaseFailure);
    });
}

void VipPurchaseModal::BuyButtonClick(VIPPurchaseData const& sold, std::string loggingLocation,
                                      std::shared_ptr<VipRetroactiveBonus const> bonus) {
    if (sold.Purchase) {
        selectedPurchaseReference = sold.Purchase->Reference;
        return VIPHelper::BeginVipIapPurchaseFlow(sold.Purchase, std::move(loggingLocation), std::move(bonus));
    }
    VIPHelper::RedeemVipProduct(*sold.VipProduct) ? DismissAndWelcome() : Dismiss(onPurchaseFailure);
}

void VipPurchaseModal::OnStorePurchaseSuccess(StorePurchaseSuccessData const& success) {
    // A success counts only while this dialog is active, for the reference noted at the tap, and
    // if the granted rewards hold the VIP product.
    if (!ActiveAndEnabled() || success.Purchase->Reference != selectedPurchaseReference ||
        !success.GrantedRewards.AllItemsGranted().contains(ItemStore::VIP_PRODUCT))
        return;
    selectedPurchaseReference.clear();
    // The capture copies the old callback before the assignment replaces it, so ShowWhatFollows
    // gets it as its next step.
    onPurchaseSuccess = [success, next = onPurchaseSuccess] { success.ShowWhatFollows(next); };
    DismissAndWelcome();
}

void VipPurchaseModal::DismissAndWelcome() {
    Callback const onClose = [onSuccess = onPurchaseSuccess] { SafeInvoke(onSuccess); };
    Dismiss(EventManager::Action(EventKeys::ShowConfirmationModal,
                                 ConfirmationModalData::Saying("vip.purchase_success_message", onClose)));
}
