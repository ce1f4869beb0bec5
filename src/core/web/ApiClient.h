// The base of every client of a game service: it knows where the service is, who is asking, and how often it is worth
// trying again. Whoever asks hears exactly once, on the main thread.
#pragma once
#include "core/Callback.h"
#include "engine/services/Http.h"
#include "engine/values/Json.h"

#include <limits>
#include <set>

namespace Com::Tarv::ApiClient {

class IApiConfig {
public:
    virtual ~IApiConfig() = default;

    // All are asked anew for every attempt.
    virtual std::string GetBaseUrl() = 0;
    virtual std::optional<std::string> GetAuthorizationToken() = 0;
    virtual int GetTimeoutSeconds() = 0;
    virtual HttpHeaders GetHeaders() { return {}; }
};

// The first retry comes after the initial back-off, the next ones 2, 4, 8... seconds later than that; a wait that
// reaches the longest one is not waited for any more.
struct RetrySettings {
    int MaxRetries = 0;
    int InitialBackoffMilliseconds = 0;
    int MaxBackoffMilliseconds = std::numeric_limits<int>::max();
    std::set<long> NoRetryErrorCodes{};
};

// A GET or DELETE with the members of an object as its query, or a POST or PUT with them as its JSON body. Lists in a
// query are joined by commas, and what is null is left out.
HttpRequest RequestWithData(std::string method, std::string path, Json const& data = Json::Object());

// What a caller hears, with status 0, of an answer that can't be read.
inline constexpr char const* UNREADABLE_ANSWER =
    "API Client Library: The server returned a byte array but we were unable to convert it to a UTF-8 string. Error: "
    "the answer is not the JSON that was expected";

// What every service may say in the headers of an answer, whatever was asked. Set by the application when it starts.
struct ServiceNotices {
    static inline Callback OnDeviceMutexViolation; // another device has taken over the account
    static inline Callback OnForceUpdate;          // this version of the game is too old
    static void Heed(HttpHeaders const& headers);
};

// A request that came to nothing in the end, for the analytics.
struct FailedRequest {
    HttpRequest const& Request;
    HttpResponse const& Response;
    double DurationMs; // of the last attempt
    int RetryAttempt;

    static inline std::function<void(FailedRequest const&)> OnFailed;
};

class ApiClient {
public:
    explicit ApiClient(std::unique_ptr<IApiConfig> config);

protected:
    // The address is a path of the service, or a whole address elsewhere. The player's token goes to no other host, and
    // not with a request that has an authorization of its own, even an empty one.
    // Requests that repair the sign-in bypass the queue, which waits for them.
    void Request(HttpRequest request, std::function<void(HttpResponse const&)> done, RetrySettings retries = {},
                 bool bypassRequestQueueBlock = false);

private:
    std::shared_ptr<IApiConfig> config;
};

}
