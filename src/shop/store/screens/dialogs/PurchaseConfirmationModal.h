// The last look before the player pays: what goes, what comes, and what comes on top. It stays open while the purchase
// runs, and reveals the goods.
#pragma once
#include "shop/store/PurchaseConfirmationModalData.h"
#include "ui/dialogs/GenericModal.h"

class PurchaseConfirmationView;

class PurchaseConfirmationModal : public GenericModal {
public:
    using Data = PurchaseConfirmationModalData;

    void Initialize(Data const& data);

private:
    friend struct Describe<PurchaseConfirmationModal>;

    void Buy(Data::StoreAction const& action);
    void Buy(Data::GenericAction const& action);
    void Buy(std::monostate) {}
    void OnStorePurchaseSuccess(StorePurchaseSuccessData const& success);

    Ref<PurchaseConfirmationView> view;
    Ref<JButton> purchaseButton;
    bool awaitsAnswer = false;
};
