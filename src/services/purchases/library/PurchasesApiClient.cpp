/*
 * Builds the HTTP requests of the purchase service and turns each answer into one callback. The
 * fetch parses a list of purchases from the body, while the other three calls go through Post and
 * care only for success or failure. Every failure reaches the caller as an ErrorResponse, even
 * where the service sent none.
 */
#include "services/purchases/library/PurchasesApiClient.h"

#include "core/texts/Utf8.h"
#include "services/iap/proto/error_response.pb.h"
#include "services/iap/proto/purchase_registration_request.pb.h"
#include "services/iap/proto/purchases_response.pb.h"

namespace Com::Tarv::Iap {
namespace {

HttpRequest ProtobufRequest(std::string method, std::string const& path, std::optional<std::string> body = {}) {
    return {.Method = std::move(method),
            .Address = "/api/purchases" + path,
            .Headers = {{"Accept", "application/x-protobuf"}, {"Content-Type", "application/x-protobuf"}},
            .Body = std::move(body)};
}

Models::ErrorResponse ErrorWith(long status, std::string const& message) {
    Models::ErrorResponse error;
    error.set_status(static_cast<int>(status));
    error.set_message(message);
    return error;
}

// For an answer that succeeded but has no usable body. Its own status would read as success, so
// 422 stands in.
Models::ErrorResponse CannotParseErrorResponse(std::string const& message) { return ErrorWith(422, message); }

// Without a body the error gets a fixed text. A body that doesn't parse becomes the message
// itself, so a plain-text 503 keeps its words.
Models::ErrorResponse ProcessFailure(HttpResponse const& response) {
    if (!response.Body)
        return ErrorWith(response.Status, "Client Error Message: The server returned an empty byte array.");
    Models::ErrorResponse error;
    if (!error.ParseFromString(*response.Body))
        return ErrorWith(response.Status, Utf8::Encode(Utf8::Decode(*response.Body)));
    // Set after parsing, which would overwrite it: the status of the HTTP answer wins over the one
    // in the message.
    error.set_status(static_cast<int>(response.Status));
    return error;
}

}

void PurchasesApiClient::FetchUserPurchases(std::function<void(Models::PurchasesResponse const&)> successCallback,
                                            OnFailure failureCallback) {
    // Captures by copy, as the answer arrives after this method has returned.
    auto const hear = [=](HttpResponse const& response) {
        if (!response.Succeeded()) return failureCallback(ProcessFailure(response));
        // Only a missing body fails here. An empty one parses as a message without purchases.
        if (!response.Body) return failureCallback(CannotParseErrorResponse("Returned byte array was null."));
        Models::PurchasesResponse purchases;
        if (!purchases.ParseFromString(*response.Body))
            return failureCallback(CannotParseErrorResponse("Failed to parse byte array: malformed message"));
        successCallback(purchases);
    };
    Request(ProtobufRequest("GET", ""), hear, {.MaxRetries = 1});
}

void PurchasesApiClient::RegisterPurchase(Models::PurchaseRegistrationRequest const& request, Callback successCallback,
                                          OnFailure failureCallback) {
    Post("/register", request.SerializeAsString(), 1, std::move(successCallback), std::move(failureCallback));
}

void PurchasesApiClient::MarkPurchaseClaimed(std::string const& purchaseId, Callback successCallback,
                                             OnFailure failureCallback) {
    // Five retries where the other calls have one. A claim that still fails stays in the claim
    // queue for a later load.
    Post("/" + purchaseId + "/claim", "\n", 5, std::move(successCallback), std::move(failureCallback));
}

void PurchasesApiClient::MarkPurchaseCancelled(std::string const& purchaseId, Callback successCallback,
                                               OnFailure failureCallback) {
    Post("/" + purchaseId + "/cancel", "\n", 1, std::move(successCallback), std::move(failureCallback));
}

void PurchasesApiClient::Post(std::string const& path, std::string body, int maxRetries, Callback successCallback,
                              OnFailure failureCallback) {
    auto const hear = [=](HttpResponse const& response) {
        // The body of a successful answer is ignored.
        response.Succeeded() ? successCallback() : failureCallback(ProcessFailure(response));
    };
    Request(ProtobufRequest("POST", path, std::move(body)), hear, {.MaxRetries = maxRetries});
}

}
