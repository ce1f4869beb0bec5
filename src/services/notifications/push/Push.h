// The push library: it gives the device's token to the push service, which then can write to everybody who speaks a
// language, and to this player alone.
#pragma once
#include "core/web/ApiClient.h"
#include "core/web/BuildSettings.h"
#include "engine/values/Describe.h"

namespace Com::Tarv::Push {

struct SubscribeToTopicsRequest {
    std::string platform;
    std::string token;
    bool createUserTopic = false;
    std::vector<std::string> topics;
};

class Push : Tarv::ApiClient::ApiClient {
public:
    using OnDone = std::function<void(bool success)>;

    Push(std::unique_ptr<Tarv::ApiClient::IApiConfig> config, BuildScripts::PushProject const& project);

    void RequestPermission() { requestedPermission = true; }
    // Fails at once before the permission was requested. A subscription takes the place of one that still waits for the
    // token, which then is never heard of again.
    void SubscribeToTopics(bool createUserTopic, std::vector<std::string> topics, OnDone onComplete);

private:
    struct TokenFetch;

    bool requestedPermission = false;
    std::shared_ptr<TokenFetch> fetch;
};

}

template <> struct Describe<Com::Tarv::Push::SubscribeToTopicsRequest> {
    using Request = Com::Tarv::Push::SubscribeToTopicsRequest;
    static constexpr FieldList fields{Member<&Request::platform>, Member<&Request::token>,
                                      Member<&Request::createUserTopic>, Member<&Request::topics>};
};
