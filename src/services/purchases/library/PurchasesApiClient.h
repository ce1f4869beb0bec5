// The four calls of the purchase service. Each ends in exactly one of its callbacks, whatever the service answers.
#pragma once
#include "core/web/ApiClient.h"

namespace tarv::iap {
// Declares the client that fetches, registers, claims and cancels purchases. The message types are
// only named here, so that users of the header needn't include the generated protobuf headers; a
// source that reads or fills a message includes them itself.
class Consumable;
class ErrorResponse;
class PurchaseRegistrationRequest;
class PurchasesResponse;
}

namespace Com::Tarv::Iap {

namespace Models = ::tarv::iap;

class PurchasesApiClient : public ApiClient::ApiClient {
public:
    using OnFailure = std::function<void(Models::ErrorResponse const&)>;
    using ApiClient::ApiClient;

    void FetchUserPurchases(std::function<void(Models::PurchasesResponse const&)> successCallback,
                            OnFailure failureCallback);
    void RegisterPurchase(Models::PurchaseRegistrationRequest const& request, Callback successCallback,
                          OnFailure failureCallback);
    void MarkPurchaseClaimed(std::string const& purchaseId, Callback successCallback, OnFailure failureCallback);
    void MarkPurchaseCancelled(std::string const& purchaseId, Callback successCallback, OnFailure failureCallback);

private:
    // Shared by the three calls that change a purchase; maxRetries is the one request setting in
    // which they differ.
    void Post(std::string const& path, std::string body, int maxRetries, Callback successCallback,
              OnFailure failureCallback);
};

}
