// The game's side of purchases for real money: it loads the library for the signed-in player, starts purchases, knows
// their prices, and tells the scene and the analytics how they end.
#pragma once
#include "core/BasicSingleton.h"
#include "core/flow/EventListeningBehaviour.h"
#include "services/purchases/IapCallbackHandler.h"

namespace Model {
struct Purchase;
}

namespace Services::Iap {

struct QzoProductMetaData {
    std::string LocalizedPriceString;
    double LocalizedPrice = 0;
};

class QzoIapService : public BasicSingleton<QzoIapService> {
public:
    using IapPurchase = Com::Tarv::Iap::Purchase;

    // Only the first call does anything.
    void Setup();
    bool IsSetup() const { return isSetup; }
    // Cheap once it has succeeded.
    void Load(Callback onLoadSuccess = {}, Callback onLoadFailure = {});
    // For when the player's data is about to be given up. What he has paid stays open until his next load.
    void Unload();
    bool IAPManagerInitialized() const;
    IapCallbackHandler& CallbackService() { return callbackHandler; }
    // For a scene that has begun to listen: what was paid or has failed while none did.
    void DeliverPendingPurchases();

    // Exactly one outcome for it reaches the scene.
    void BeginPurchase(Model::Purchase const& purchase, std::optional<std::string> loggingName,
                       std::optional<std::string> loggingLocation);
    bool PurchaseInProgress() const { return runningPurchaseId.has_value(); }
    void OverridePurchaseInProgress(bool inProgress);

    static std::string BuildProductId(Model::Purchase const& purchase);
    static bool ValidateIapPurchase(IapPurchase const* iapPurchase);
    // The catalogue's, in dollars, while the store has not named one.
    QzoProductMetaData GetProductMetaData(Model::Purchase const& purchase) const;
    std::string GetLocalizedPrice(Model::Purchase const& purchase) const;

private:
    friend class BasicSingleton<QzoIapService>;
    QzoIapService() = default;

    void ListenToOutcomes();
    void ReportOutcomes();
    void OnPurchaseSuccess(IapPurchase const& iapPurchase);
    void OnPurchaseFailed(IapCallbackHandler::FailureType failureType, IapPurchase const* iapPurchase);
    bool EndIfRunning(IapPurchase const* iapPurchase);
    void ForgetFormerPlayer();

    IapCallbackHandler callbackHandler{ValidateIapPurchase};
    HiddenListener accountListener{"QzoIapService"};
    bool isSetup = false;
    std::string player;                           // whose library is loaded
    std::optional<std::string> runningPurchaseId; // empty until the library has chosen it
    std::optional<IapCallbackHandler::FailureType> failureBetweenScenes;
    bool deliveryIsRepeated = false;
};

}

using Services::Iap::QzoIapService;
