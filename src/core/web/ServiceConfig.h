// One service of the game's backend: `ServiceConfig("/refds")` is that path on the host this build talks to, asked with
// the player's token.
#pragma once
#include "core/web/ApiClient.h"

class ServiceConfig : public Com::Tarv::ApiClient::IApiConfig {
public:
    explicit ServiceConfig(std::string_view servicePath, int timeout = 60)
        : path(servicePath)
        , timeoutSeconds(timeout) {}

    // Set by the application when it starts, before the first request.
    struct Backend {
        std::string Host;
        std::function<std::string()> AccessToken; // empty while nobody is signed in
    };
    static void Connect(Backend backend);

    std::string GetBaseUrl() override;
    std::optional<std::string> GetAuthorizationToken() override;
    int GetTimeoutSeconds() override { return timeoutSeconds; }

private:
    std::string path;
    int timeoutSeconds;
};
