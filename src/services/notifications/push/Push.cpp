/*
 * Subscribes the device to topics as soon as its token is known. SubscribeToTopics leaves the
 * request waiting in the shared TokenFetch; a token, known or freshly fetched, then arrives
 * through the main thread and sets it off. Only one request can wait, so a newer one takes its
 * place.
 */
#include "services/notifications/push/Push.h"

#include "engine/services/MainThread.h"
#include "engine/values/JsonRecords.h"
#include "services/notifications/push/PushEventLogger.h"
#include "services/notifications/push/PushMessaging.h"

namespace Com::Tarv::Push {

// Who waits for the device's token hears of the one that is known already, or else of the next answer.
struct Push::TokenFetch {
    std::optional<std::string> known;
    std::function<void(std::optional<std::string> const& token)> waiting;

    void Deliver(std::optional<std::string> const& token) {
        // A fetch without a result does not erase an earlier token, and the waiting request then
        // gets that one. The slot is emptied before the call, so a second delivery does not send
        // the request again.
        if (token) known = token;
        SafeInvoke(std::exchange(waiting, {}), known);
    }
};

Push::Push(std::unique_ptr<Tarv::ApiClient::IApiConfig> config, BuildScripts::PushProject const& project)
    : ApiClient(std::move(config))
    , fetch(std::make_shared<TokenFetch>()) {
    PushMessaging::Get().Initialize(project);
    PushEventLogger::Instance();
}

void Push::SubscribeToTopics(bool createUserTopic, std::vector<std::string> topics, OnDone onComplete) {
    if (!requestedPermission) return void(SafeInvoke(onComplete, false));
    fetch->waiting = [=, this](std::optional<std::string> const& token) {
        if (!token) return void(SafeInvoke(onComplete, false));
        SubscribeToTopicsRequest const request{"android", *token, createUserTopic, topics};
        Request(Tarv::ApiClient::RequestWithData("POST", "/api/tokens", ToJson(request)),
                [onComplete](HttpResponse const& response) { SafeInvoke(onComplete, response.Succeeded()); });
    };
    // The waiting request uses this Push, but an answer may come after it is gone. The weak
    // pointer, checked only on the main thread, then lets the answer lapse.
    auto const deliver = [fetch = std::weak_ptr(fetch)](std::optional<std::string> const& token) {
        MainThread::Post([=] {
            if (auto const alive = fetch.lock()) alive->Deliver(token);
        });
    };
    // The fetch runs even when a token is known, so that a changed one is noticed. Whichever
    // delivery comes first serves the waiting request, and the other can only update the known
    // token.
    if (fetch->known) deliver(fetch->known);
    PushMessaging::Get().FetchToken(deliver);
}

}
