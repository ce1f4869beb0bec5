/*
 * Turns a caller's request into one or more attempts and reports only the last of them. Request
 * wraps it in a Sending, which starts at once or through the RequestQueue; Start builds a fresh
 * attempt and sends it, and Hear either plans another Start with RunLater or announces the
 * outcome: first a failure, then the notices in the headers, then the caller's callback. The
 * closures that wait for an answer or a retry share ownership of the Sending, so it must be held
 * by a shared_ptr.
 */
#include "core/web/ApiClient.h"

#include "core/collections/ListExtensions.h"
#include "core/device/DeviceInformation.h"
#include "core/numbers/Numbers.h"
#include "core/texts/Utf8.h"
#include "core/web/Address.h"
#include "core/web/RequestQueue.h"
#include "core/web/WebPage.h"
#include "engine/frame/Time.h"
#include "engine/services/Guid.h"

#include <hb.h>

namespace Com::Tarv::ApiClient {
namespace {

// "https://host:port" of an address.
std::string_view Origin(std::string_view address) { return address.substr(0, address.find_first_of("/?#", 8)); }

std::string Joined(std::string_view base, std::string_view path) {
    while (base.ends_with('/')) base.remove_suffix(1);
    while (path.starts_with('/')) path.remove_prefix(1);
    return std::string(base) + "/" + std::string(path);
}

char32_t WithoutAccent(char32_t letter) {
    hb_codepoint_t base = letter, accent = 0;
    // Each round takes one mark off, until nothing can be split any more: "ệ" becomes "ẹ" and then
    // "e".
    while (hb_unicode_decompose(hb_unicode_funcs_get_default(), base, &base, &accent)) {
    }
    return base;
}

// Headers carry printable ASCII only: letters lose their accents, and everything else is dropped.
std::string SanitizedHeaderValue(std::string_view value) {
    std::string sanitized;
    for (char32_t const character : Utf8::Decode(value)) {
        char32_t const plain = WithoutAccent(character);
        // Line breaks lie below the blank and are dropped too, so a value can't run on into
        // another header line.
        if (plain >= ' ' && plain <= '~' && plain != '\\') sanitized += static_cast<char>(plain);
    }
    return sanitized;
}

// Calls itself for the items of a list, so [1,[2,3]] becomes "1,2,3"; text goes in as it is,
// without JSON quotes.
std::string QueryValue(Json const& value) {
    if (value.IsText()) return value.AsText();
    return value.IsArray() ? ListExtensions::Join(value.Items(), ",", QueryValue) : value.Write();
}

// One request with all its attempts. It lives until the caller has heard of it.
struct Sending : std::enable_shared_from_this<Sending> {
    std::shared_ptr<IApiConfig> config;
    HttpRequest request;
    std::function<void(HttpResponse const&)> done;
    RetrySettings retries;
    // Stays the same over all attempts, while X-Tarv-Retry-Attempt tells them apart.
    std::string id = Guid::New();
    int retryAttempt = 0;

    void Start() {
        HttpRequest attempt = Attempt();
        Http::Send(attempt,
                   [self = shared_from_this(), attempt, begun = Time::RealNow()](HttpResponse const& response) {
                       self->Hear(attempt, WebPage::AsFailure(response), (Time::RealNow() - begun) * 1000);
                   });
    }

private:
    HttpRequest Attempt() const {
        static std::string const userAgent = ServicesPlugin::Device().UserAgent();
        HttpRequest attempt = request;
        auto const base = config->GetBaseUrl();
        if (!Address::IsWhole(attempt.Address)) attempt.Address = Joined(base, attempt.Address);
        attempt.TimeoutSeconds = config->GetTimeoutSeconds();

        attempt.Headers = {{"User-Agent", SanitizedHeaderValue(userAgent)}};
        for (auto const& headers : {config->GetHeaders(), request.Headers})
            for (auto const& line : headers) attempt.Headers.Set(line.Name, SanitizedHeaderValue(line.Value));
        bool const tokenIsSafe = Origin(attempt.Address) == Origin(base) && Address::KeepsSecrets(attempt.Address);
        auto const token = request.Headers.Find("Authorization") ? std::nullopt : config->GetAuthorizationToken();
        if (token && tokenIsSafe) attempt.Headers.Set("Authorization", "Bearer " + *token);
        attempt.Headers.Set("X-Tarv-Request-Id", id);
        if (retryAttempt > 0) attempt.Headers.Set("X-Tarv-Retry-Attempt", NumberText(retryAttempt));
        return attempt;
    }

    void Hear(HttpRequest const& attempt, HttpResponse const& response, double durationMs) {
        if (!response.Succeeded() && RetryIsWorthwhile(response)) {
            // Worked out before the counter goes up, because BackoffMilliseconds reads it: with an
            // initial 500 the waits are 500, 2500 and 4500.
            double const seconds = BackoffMilliseconds() / 1000;
            ++retryAttempt;
            return RunLater(seconds, [self = shared_from_this()] { self->Start(); });
        }
        if (!response.Succeeded())
            SafeInvoke(FailedRequest::OnFailed, FailedRequest{attempt, response, durationMs, retryAttempt});
        ServiceNotices::Heed(response.Headers);
        SafeInvoke(done, response);
    }

    double BackoffMilliseconds() const {
        return retries.InitialBackoffMilliseconds + (retryAttempt == 0 ? 0 : std::exp2(retryAttempt) * 1000);
    }

    // The wait must stay below the longest one: with 5 retries allowed, an initial 500 and a
    // longest of 4500, the waits of 500 and 2500 are taken, but 4500 ends it after three attempts.
    bool RetryIsWorthwhile(HttpResponse const& response) const {
        return retryAttempt < retries.MaxRetries && BackoffMilliseconds() < retries.MaxBackoffMilliseconds &&
               !retries.NoRetryErrorCodes.contains(response.Status);
    }
};

}

HttpRequest RequestWithData(std::string method, std::string path, Json const& data) {
    // Any other method, not just GET and DELETE, gets its data as a query.
    bool const hasBody = method == "POST" || method == "PUT";
    if (!hasBody) {
        std::string const query = Address::Query(data, QueryValue);
        return {.Method = std::move(method), .Address = std::move(path) + (query.empty() ? "" : "?" + query)};
    }
    return {.Method = std::move(method),
            .Address = std::move(path),
            .Headers = {{"Content-Type", "application/json"}},
            .Body = data.Write()};
}

void ServiceNotices::Heed(HttpHeaders const& headers) {
    auto const* mutex = headers.Find("Tarv-Device-Mutex");
    if (mutex && *mutex == "VIOLATION") SafeInvoke(OnDeviceMutexViolation);
    // The mere presence of this header counts, whatever its value, while the mutex header must say
    // VIOLATION.
    if (headers.Find("Tarv-Force-Update")) SafeInvoke(OnForceUpdate);
}

ApiClient::ApiClient(std::unique_ptr<IApiConfig> serviceConfig)
    : config(std::move(serviceConfig)) {}

void ApiClient::Request(HttpRequest request, std::function<void(HttpResponse const&)> done, RetrySettings retries,
                        bool bypassRequestQueueBlock) {
    auto const sending = std::make_shared<Sending>();
    sending->config = config;
    sending->request = std::move(request);
    sending->done = std::move(done);
    sending->retries = std::move(retries);
    // Only the first attempt goes through the queue; retries are started by RunLater.
    if (bypassRequestQueueBlock)
        sending->Start();
    else
        RequestQueue::Instance().AddRequest([sending] { sending->Start(); });
}

}
