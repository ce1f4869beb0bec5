/*
 * Leaves the taking apart of addresses to libcurl's URL parser and puts queries together from
 * escaped pieces. Parse, HostOf and KeepsSecrets each open the address anew and read single parts
 * of it; for a text that is no address Parse raises an error, while HostOf answers with empty text
 * and KeepsSecrets with false.
 */
#include "core/web/Address.h"

#include "core/texts/StringExtensions.h"
#include "engine/values/Json.h"

#include <curl/curl.h>

namespace {

using Url = std::unique_ptr<CURLU, decltype(&curl_url_cleanup)>;
using CurlText = std::unique_ptr<char, decltype(&curl_free)>;

// None when it is no address.
Url Opened(std::string const& address) {
    Url url(curl_url(), curl_url_cleanup);
    if (curl_url_set(url.get(), CURLUPART_URL, address.c_str(), CURLU_URLENCODE) != CURLUE_OK) url.reset();
    return url;
}

// A part that the address lacks leaves the pointer null and comes back as empty text.
std::string Part(Url const& url, CURLUPart part, unsigned flags = 0) {
    char* text = nullptr;
    curl_url_get(url.get(), part, &text, flags);
    CurlText const owned(text, curl_free);
    return text ? text : "";
}
}

bool Address::IsWhole(std::string_view address) {
    auto const scheme = address.find("://");
    return scheme != address.npos && address.find_first_of("/?") > scheme;
}

Address::Parts Address::Parse(std::string const& address) {
    Url const url = Opened(address);
    if (!url) throw InvalidFormat("\"" + address + "\" is no address.");
    return {Part(url, CURLUPART_URL), Part(url, CURLUPART_HOST), Part(url, CURLUPART_PATH, CURLU_URLDECODE)};
}

std::string Address::HostOf(std::string const& address) {
    Url const url = Opened(address);
    if (!url) return "";
    std::string const port = Part(url, CURLUPART_PORT);
    return Part(url, CURLUPART_HOST) + (port.empty() ? "" : ":" + port);
}

std::string Address::FormEncoded(std::string_view text) {
    CurlText const escaped(curl_easy_escape(nullptr, text.data(), static_cast<int>(text.size())), curl_free);
    std::string encoded = escaped.get();
    // A plus in the text is already "%2B" here, so the new ones can only mean blanks: "a b+c"
    // becomes "a+b%2Bc".
    StringExtensions::ReplaceAll(encoded, "%20", "+");
    return encoded;
}

std::string Address::Query(Json const& members, std::string (*textOf)(Json const& value)) {
    std::string query;
    for (auto const& [name, value] : members.Members())
        if (!value.IsNull()) query += (query.empty() ? "" : "&") + FormEncoded(name) + "=" + FormEncoded(textOf(value));
    return query;
}

bool Address::KeepsSecrets(std::string const& address) {
    Url const url = Opened(address);
    if (!url) return false;
    // Hosts are compared whole, so without https a name like "localhost.example" does not count.
    std::string const host = Part(url, CURLUPART_HOST);
    return Part(url, CURLUPART_SCHEME) == "https" || host == "localhost" || host == "127.0.0.1" || host == "[::1]";
}
