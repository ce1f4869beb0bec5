// The base of every client of a game service: it knows where the service is and who is asking.
#pragma once
#include "engine/services/Http.h"

namespace Com::Tarv::ApiClient {

class IApiConfig {
public:
    virtual ~IApiConfig() = default;

    virtual std::string GetBaseUrl() = 0;
    virtual std::optional<std::string> GetAuthorizationToken() = 0; // asked anew for every request
    virtual int GetTimeoutSeconds() = 0;
    virtual HttpHeaders GetHeaders() { return {}; }
};

class ApiClient {
public:
    explicit ApiClient(std::unique_ptr<IApiConfig> config);
    // Nobody is called back any more.
    ~ApiClient();
    ApiClient(ApiClient const&) = delete;
    ApiClient& operator=(ApiClient const&) = delete;

protected:
    // The address is a path of the service, or a whole address elsewhere. The player's token goes to no other host.
    void Request(HttpRequest request, std::function<void(HttpResponse const&)> done);

private:
    std::unique_ptr<IApiConfig> config;
    std::vector<HttpCall> calls;
};

}
