/*
 * Lets an address through only when libcurl can parse it and finds http or https in front; others
 * are logged and refused. The page then goes to the opener that was set, or else to SDL.
 */
#include "engine/services/Browser.h"

#include "engine/services/Log.h"

#include <SDL2/SDL_misc.h>

#include <curl/urlapi.h>

namespace {

std::function<bool(std::string const&)>& Opener() {
    static std::function<bool(std::string const&)> opener;
    return opener;
}

bool IsWebAddress(std::string const& address) {
    std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> const parts(curl_url(), curl_url_cleanup);
    char* scheme = nullptr;
    // Without flags libcurl guesses no scheme, so "example.org" alone fails here.
    if (curl_url_set(parts.get(), CURLUPART_URL, address.c_str(), 0) != CURLUE_OK) return false;
    if (curl_url_get(parts.get(), CURLUPART_SCHEME, &scheme, 0) != CURLUE_OK) return false;
    std::string const kind = scheme;
    // libcurl allocated the text, so it is copied first and given back to libcurl.
    curl_free(scheme);
    return kind == "http" || kind == "https";
}

}

bool Browser::Open(std::string const& address) {
    if (!IsWebAddress(address)) {
        Log::Warning("This is no page to open in a browser: " + address);
        return false;
    }
    return Opener() ? Opener()(address) : SDL_OpenURL(address.c_str()) == 0;
}

void Browser::SetOpener(std::function<bool(std::string const& address)> opener) { Opener() = std::move(opener); }
