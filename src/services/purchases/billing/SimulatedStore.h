// A store in which no money moves. It asks the player on a sheet that says so, writes the payment down before the game
// hears of it, and tells the purchase service until that has heard.
#pragma once
#include "core/web/ApiClient.h"
#include "services/purchases/billing/Billing.h"
#include "services/purchases/billing/PaymentLedger.h"

#include <map>

class SceneObject;

namespace Com::Tarv::Iap {

class SimulatedStore : public IStoreBilling, public Referable, private ApiClient::ApiClient {
public:
    struct Listing {
        std::string Title;
        int Cents = 0;
    };
    enum class Outcome { Bought, Cancelled, Declined, Deferred };
    // For tests and tools: `RunState<SimulatedStore::Script>().Answer = Outcome::Deferred`.
    struct Script {
        std::optional<Outcome> Answer; // in place of the player's
        double DelaySeconds = 0;
        bool FailsToStart = false;
        std::set<std::string> UnlistedProducts;
    };

    SimulatedStore(std::string player, std::map<std::string, Listing> listings);
    ~SimulatedStore() override;

    void Initialize(IStoreListener& listener, std::vector<InitializationProduct> const& products) override;
    void DeliverOpenPayments() override;
    std::optional<StoreProductWrapper> Product(std::string const& productId) const override;
    void InitiatePurchase(std::string const& productId) override;
    void ConfirmPendingPurchase(std::string const& productId) override;

    // Whoever had to approve the deferred payments says yes.
    void ApproveDeferredPayments();

private:
    // Supplied by shop/purchases/screens.
    static SceneObject& OpenSheet(StoreProductWrapper const& product, std::function<void(bool paid)> onAnswer);

    void Start();
    void Conclude(std::string const& productId, Outcome outcome);
    void Fail(std::string const& productId, BillingFailure const& failure);
    void Report(Payment const& payment);
    void Later(double seconds, Callback action);

    std::string player;
    std::map<std::string, Listing> listings;
    std::map<std::string, ProductType> declared;
    std::optional<PaymentLedger> ledger;
    Ref<IStoreListener> listener;
    Ref<SceneObject> sheet;
};

}
