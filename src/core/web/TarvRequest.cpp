/*
 * Turns a host, a path or whole address, parameters and headers into a request that is ready to
 * send, and later brings the answer to whoever asked. The constructor's steps build on each other:
 * the address comes first, parameters extend it or fill the body, headers are checked against it,
 * and the signature covers the result. SetResponse has to run before RequestComplete, because the
 * completion reads the answer from the request itself.
 */
#include "core/web/TarvRequest.h"

#include "core/device/DeviceInformation.h"
#include "core/texts/StringExtensions.h"
#include "core/web/Address.h"
#include "engine/frame/Guard.h"
#include "engine/services/Crypto.h"
#include "engine/services/Log.h"

using namespace Tarv::Library::Web;

namespace {

// A text goes in bare, since Write would put JSON quotes around it. Booleans are spelled "True"
// and "False".
std::string TextOf(Json const& value) {
    if (value.IsText()) return value.AsText();
    if (value.Type() == Json::Kind::Bool) return value.AsBool() ? "True" : "False";
    return value.Write();
}

// The separator depends on what has been written so far, not on the position, so a null at the
// start leaves no stray "&": {"a": null, "b": true, "c": "x"} gives "b=True&c=x".
std::string QueryString(Json const& parameters) {
    std::string query;
    for (auto const& [name, value] : parameters.Members())
        if (!value.IsNull())
            query +=
                (query.empty() ? "" : "&") + Address::FormEncoded(name) + "=" + Address::FormEncoded(TextOf(value));
    return query;
}

void AddQuery(std::string& address, std::string const& query) {
    address += (address.find('?') == std::string::npos ? "?" : "&") + query;
}

std::string WithoutSlashes(std::string text) {
    while (text.ends_with('/')) text.pop_back();
    return text;
}

std::string SignatureDate(DateTime time) {
    constexpr char const* months[]{"Jan", "Feb", "Mar", "Apr", "May", "Jun", "Jul", "Aug", "Sep", "Oct", "Nov", "Dec"};
    return time.ToString("d ") + months[time.Month() - 1] + time.ToString(" yyyy HH:mm:ss.fff");
}
}

TarvRequest::TarvRequest(std::string_view baseHost, std::string pathOrUrl, TarvRequestType requestType,
                         Json const& parameters, HttpHeaders const& given, Completion completion, int timeout,
                         Signature const& signature)
    : path(std::move(pathOrUrl))
    , type(requestType)
    , timeoutSeconds(timeout)
    , onComplete(std::move(completion)) {
    ParseAddressParts(baseHost);
    ParseParameters(parameters);
    ConfigureHeaders(given);
    Sign(signature);
}

void TarvRequest::ParseAddressParts(std::string_view baseHost) {
    std::string address = path;
    if (path.find("://") == std::string::npos) {
        std::string host(baseHost);
        if (host.find("://") == std::string::npos) host.insert(0, "http://");
        std::string_view relative = path;
        while (relative.starts_with('/')) relative.remove_prefix(1);
        address = WithoutSlashes(std::move(host)) + "/" + std::string(relative);
    }
    Address::Parts const parts = Address::Parse(address);
    url = WithoutSlashes(parts.Whole);
    signedPath = WithoutSlashes(parts.Path);
}

void TarvRequest::ParseParameters(Json const& parameters) {
    // Whatever is not a GET gets a body, a DELETE too, and the controller picks the HTTP method by
    // whether there is one.
    if (type != TarvRequestType::GET) {
        postData = parameters.Write();
    } else if (!parameters.IsNull() && parameters.Size() > 0) {
        std::string const query = QueryString(parameters);
        AddQuery(url, query);
        // The signature has to cover the same query that is sent, so both strings get it.
        AddQuery(signedPath, query);
    }
}

void TarvRequest::ConfigureHeaders(HttpHeaders const& given) {
    headers = {{"Accept", "application/json"},
               {"Content-Type", "application/json"},
               {"User-Agent", Tarv::Legacy::TarvDevice::UserAgentString()}};
    for (auto const& [name, value] : given) {
        // Another scheme under the same header name passes. Where the token is held back, the
        // request still goes out without it.
        bool const isToken = StringExtensions::EqualIgnoringCase(name, "Authorization") && value.starts_with("Bearer ");
        if (isToken && !Address::KeepsSecrets(url))
            Log::Warning("The player's token was not sent to " + url + ", where others could read it on its way");
        else
            headers.Set(name, value);
    }
}

void TarvRequest::Sign(Signature const& signature) {
    auto const& [keyPoint, userIdentifier, timestamp] = signature;
    if (!keyPoint || !userIdentifier || !timestamp) return;
    std::string const date = SignatureDate(timestamp->ToUniversalTime());
    // The parts are joined in this order with nothing between them. The date must be the very
    // string sent in the Date header, or the digest cannot be worked out again from the request.
    std::string const digest = Crypto::Sha1(signedPath + date + postData.value_or("") + *userIdentifier + *keyPoint);
    headers.Set("Authorization", "TRV " + *userIdentifier + ":" + Crypto::ToBase64(digest));
    headers.Set("Date", date);
}

void TarvRequest::SetResponse(HttpResponse const& response) {
    text = response.Body.value_or("");
    error = response.Error;
    responseHeaders = response.Headers;
}

void TarvRequest::RequestComplete(bool success) {
    // The completion is taken out before it runs, so a second call, even from inside it, does
    // nothing.
    if (auto const completion = std::exchange(onComplete, {}))
        Guard("the answer from " + path, [&] { completion(success, *this); });
}
