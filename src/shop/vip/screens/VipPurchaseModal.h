// The base of dialogs that sell the membership: it buys or redeems, waits for the store, closes, and welcomes the
// member.
#pragma once
#include "shop/vip/VIPPurchaseData.h"
#include "ui/dialogs/GenericModal.h"

struct StorePurchaseSuccessData;
struct VipRetroactiveBonus;

class VipPurchaseModal : public GenericModal {
protected:
    // One of the two runs after the dialog has gone.
    void AwaitPurchase(Callback onPurchaseSuccess, Callback onPurchaseFailure);
    void BuyButtonClick(VIPPurchaseData const& sold, std::string loggingLocation,
                        std::shared_ptr<VipRetroactiveBonus const> bonus = {});

private:
    void OnStorePurchaseSuccess(StorePurchaseSuccessData const& success);
    void DismissAndWelcome();

    std::string selectedPurchaseReference;
    Callback onPurchaseSuccess;
    Callback onPurchaseFailure;
};
