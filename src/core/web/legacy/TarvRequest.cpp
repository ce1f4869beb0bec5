/*
 * Puts together one request and reads its answer from the TarvWWW attached to it. The constructor
 * lets the CONFIGURE_REQUEST_PARAMETERS hook change the parameters, then builds the address, the
 * query or body, the headers and the signature, each from what the earlier steps left. The answer
 * stays in the transfer, and a text or error set by hand hides it.
 */
#include "core/web/legacy/TarvRequest.h"

#include "core/collections/JSONHelper.h"
#include "core/device/DeviceInformation.h"
#include "core/texts/StringExtensions.h"
#include "core/web/Address.h"
#include "engine/frame/Guard.h"
#include "engine/services/Crypto.h"
#include "engine/services/Log.h"

using namespace Tarv::Library::Web;

namespace {

std::string WithoutSlashes(std::string text) {
    while (text.ends_with('/')) text.pop_back();
    return text;
}

std::string NormalizeBaseHost(std::string_view baseHost) {
    return (Address::IsWhole(baseHost) ? "" : "http://") + WithoutSlashes(std::string(baseHost)) + "/";
}

std::string_view EnsureRelative(std::string_view path) {
    while (path.starts_with('/')) path.remove_prefix(1);
    return path;
}

// Empty parameters add no bare "?". An address that has a query is continued: "/a?x=1" with y as 2
// gives "/a?x=1&y=2".
void AddQueryString(std::string& path, Json const& parameters) {
    if (parameters.IsNull() || parameters.Size() == 0) return;
    path +=
        (path.find('?') == std::string::npos ? "?" : "&") + Address::Query(parameters, Tarv::Core::JSONHelper::TextOf);
}

std::string SignatureDate(DateTime time) {
    // Month() counts from 1, so March, the 3, takes months[2].
    constexpr char const* months[]{"Jan", "Feb", "Mar", "Apr", "May", "Jun", "Jul", "Aug", "Sep", "Oct", "Nov", "Dec"};
    return time.ToString("d ") + months[time.Month() - 1] + time.ToString(" yyyy HH:mm:ss.fff");
}
}

TarvRequest::TarvRequest(std::string_view baseHost, std::string pathOrUrl, TarvRequestType requestType, Json parameters,
                         HttpHeaders const& given, Completion completion, int timeout, Signature const& signature)
    : path(std::move(pathOrUrl))
    , type(requestType)
    , timeoutSeconds(timeout)
    , onComplete(std::move(completion)) {
    // The hook works on the constructor's own copy, so the caller's parameters stay as they were.
    // Path and type are set by now, but address, body and headers are still empty.
    SafeInvoke(CONFIGURE_REQUEST_PARAMETERS, *this, parameters);
    ParseAddressParts(baseHost);
    ParseParameters(parameters);
    ConfigureHeaders(given);
    Sign(signature);
}

void TarvRequest::ParseAddressParts(std::string_view baseHost) {
    Address::Parts const parts =
        Address::Parse(Address::IsWhole(path) ? path : NormalizeBaseHost(baseHost).append(EnsureRelative(path)));
    // Slashes at the end have to go before ParseParameters appends a query behind them.
    url = WithoutSlashes(parts.Whole);
    signedPath = WithoutSlashes(parts.Path);
}

void TarvRequest::ParseParameters(Json const& parameters) {
    if (type != TarvRequestType::GET) {
        postData = parameters.Write();
        return;
    }
    // Both get the same query, since the signature is made over signedPath and not over url.
    AddQueryString(url, parameters);
    AddQueryString(signedPath, parameters);
}

// Needs url to be complete, because whether a bearer token may go along depends on the address.
void TarvRequest::ConfigureHeaders(HttpHeaders const& given) {
    headers = {{"Accept", "application/json"},
               {"Content-Type", "application/json"},
               {"User-Agent", Tarv::Legacy::TarvDevice::UserAgentString()}};
    for (auto const& [name, value] : given) {
        bool const isToken = StringExtensions::EqualIgnoringCase(name, "Authorization") && value.starts_with("Bearer ");
        if (isToken && !Address::KeepsSecrets(url))
            Log::Warning("The player's token was not sent to " + url + ", where others could read it on its way");
        else
            headers.Set(name, value);
    }
}

void TarvRequest::Sign(Signature const& signature) {
    auto const& [keyPoint, userIdentifier, timestamp] = signature;
    // One missing value is enough to leave the request unsigned, with the headers as given.
    if (!keyPoint || !userIdentifier || !timestamp) return;
    std::string const date = SignatureDate(timestamp->ToUniversalTime());
    std::string const digest = Crypto::Sha1(signedPath + date + postData.value_or("") + *userIdentifier + *keyPoint);
    // Set after the given headers, so the signature takes the place of a bearer token. The key
    // point goes into the digest alone, while the user identifier is also sent in the open.
    headers.Set("Authorization", "TRV " + *userIdentifier + ":" + Crypto::ToBase64(digest));
    headers.Set("Date", date);
}

HttpHeaders const& TarvRequest::ResponseHeaders() const {
    // Static, because a reference to it is returned and has to outlive the call.
    static HttpHeaders const none;
    return www ? www->ResponseHeaders() : none;
}

void TarvRequest::RequestComplete(bool success) {
    // Emptying onComplete first makes sure that a completion which calls back into this method is
    // not run twice.
    if (auto const completion = std::exchange(onComplete, {}))
        Guard("the answer from " + path, [&] { completion(success, *this); });
}

// Address, body, headers and any signature with its date are copied, not built again. The copy
// shares the transfer until SetHandler gives it another, and has a completion only if the original
// has not used its own yet.
TarvRequest TarvRequest::Clone() const {
    TarvRequest clone = *this;
    clone.timeoutSeconds = 0;
    clone.text.clear();
    clone.error.clear();
    return clone;
}
