// One request of the older services: inventory, leagues, support tickets. Parameters go into the address of a GET and
// into a JSON body otherwise.
#pragma once
#include "core/time/DateTime.h"
#include "core/web/legacy/TarvWWW.h"
#include "engine/values/Json.h"

namespace Tarv::Library::Web {

// A DELETE goes out as a POST; the service tells them apart by the path.
enum class TarvRequestType { GET, POST, DELETE };

// What a feature asks, and what it hears.
struct WebResponse {
    bool Success = false;
    std::string ResponseText; // what went wrong, after a failure
};
struct WebRequest {
    using Completion = std::function<void(WebResponse const&, WebRequest const&)>;

    std::string endpointUrl; // a path of the service, or a whole address
    Completion OnComplete{};
    TarvRequestType sendType = TarvRequestType::POST;
    int timeoutSeconds = 0; // 0 leaves it to the controller
    HttpHeaders m_headers{};
    Json m_parameters = Json::Object();
};

// Signs requests, for services that want it: all three are needed.
struct Signature {
    std::optional<std::string> KeyPoint;
    std::optional<std::string> UserIdentifier;
    std::optional<DateTime> Timestamp;
};

class TarvRequest {
public:
    using Completion = std::function<void(bool success, TarvRequest const&)>;

    // May change the parameters of every request before it is put together.
    static inline std::function<void(TarvRequest&, Json& parameters)> CONFIGURE_REQUEST_PARAMETERS;

    // Raises InvalidFormat for an address that is none.
    TarvRequest(std::string_view baseHost, std::string pathOrUrl, TarvRequestType type, Json parameters,
                HttpHeaders const& headers, Completion onComplete, int timeoutSeconds = 0,
                Signature const& signature = {});

    std::string const& Path() const { return path; }
    std::string const& Url() const { return url; }
    std::optional<std::string> const& PostData() const { return postData; }
    HttpHeaders const& Headers() const { return headers; }
    int TimeoutSeconds() const { return timeoutSeconds; }

    // The transfer that brings the answer, once it has started.
    void SetHandler(std::shared_ptr<TarvWWW> customWWW) { www = std::move(customWWW); }
    std::shared_ptr<TarvWWW> const& GetHandler() const { return www; }

    // The answer, unless other words were put in its place.
    std::string const& Text() const { return text.empty() && www ? www->Text() : text; }
    std::string const& Error() const { return error.empty() && www ? www->Error() : error; }
    HttpHeaders const& ResponseHeaders() const;
    // Also before anything was sent.
    bool HasError() const { return !www || !www->Error().empty(); }
    void OverrideResponse(std::string newText) { text = std::move(newText); }
    void SetError(std::string message) { error = std::move(message); }

    // Tells whoever sent the request, once. What that one throws is reported.
    void RequestComplete(bool success);

    // The same again, with the controller's time-out and without what was put in the answer's place.
    TarvRequest Clone() const;

private:
    void ParseAddressParts(std::string_view baseHost);
    void ParseParameters(Json const& parameters);
    void ConfigureHeaders(HttpHeaders const& given);
    void Sign(Signature const& signature);

    std::string path;
    std::string url;
    TarvRequestType type;
    std::optional<std::string> postData;
    HttpHeaders headers;
    int timeoutSeconds;
    Completion onComplete;
    std::string signedPath;

    std::shared_ptr<TarvWWW> www;
    std::string text;
    std::string error;
};
}
