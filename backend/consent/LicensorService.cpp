/*
 * Takes in events and consents, holds the newest of both in memory, and hands out the consent
 * texts. An event passes through Accept, which decodes and decrypts it before anything is stored;
 * a consent is stored with the person its header names. Handlers and accessors share both lists
 * and the texts under one mutex. The handlers capture this, so the service must outlive the
 * server's use of them.
 */
#include "backend/consent/LicensorService.h"

#include "core/web/BuildSettings.h"
#include "engine/services/Crypto.h"

#include <httplib.h>

static constexpr std::size_t largestConsent = 64 << 10;
// Both lists are trimmed right after a push: the 201st entry drives out the oldest.
static constexpr std::size_t mostKept = 200;

void LicensorService::Serve(httplib::Server& server) {
    using Request = httplib::Request;
    using Response = httplib::Response;
    server.Post("/licensor/prod/([a-z-]+)", [this](Request const& request, Response& response) {
        response.status = Accept(request.matches[1], request.body);
    });
    server.Get("/licensor/prod/getconsenttranslations", [this](Request const&, Response& response) {
        std::lock_guard const lock(mutex);
        // The 204 stands in the JSON body alone; the HTTP status stays that of a normal answer
        // with content.
        Json const answer = consentTexts.empty() ? Json::Object().Set("statusCode", 204)
                                                 : Json::Object().Set("statusCode", 200).Set("body", consentTexts);
        response.set_content(answer.Write(), "application/json");
    });
    // Makes the handler for both consent routes, which differ only in the header that names the
    // person. It keeps the bare pointer, so pass string literals.
    auto const keep = [this](char const* personHeader) {
        return [this, personHeader](Request const& request, Response& response) {
            if (request.body.size() > largestConsent) return void(response.status = 413);
            std::lock_guard const lock(mutex);
            consents.push_back({request.get_header_value(personHeader), Json::Parse(request.body)});
            if (consents.size() > mostKept) consents.pop_front();
            response.set_content("{}", "application/json");
        };
    };
    server.Post("/consent/api/consentmanager/v1/datasubjects/dataelements", keep("dataSubjectIdentifier"));
    server.Put("/consent/api/consentmanager/v1/preferencecenters/([^/]*)/datasubjects/preferences", keep("identifier"));
}

int LicensorService::Accept(std::string const& path, std::string const& envelope) try {
    std::string const data = Json::Parse(envelope)["data"].AsText();
    // The text is "vector:ciphertext", each half in Base64 by itself.
    auto const colon = data.find(':');
    auto const vector = Crypto::FromBase64(data.substr(0, colon));
    auto const encrypted = Crypto::FromBase64(data.substr(colon + 1));
    if (!vector || !encrypted) return 400;
    auto const key = Com::Tarv::BuildScripts::BuildSettings::GetActiveEnvironment().licensor.key;
    auto const event = Crypto::Decrypt(*encrypted, key, *vector);
    if (!event) return 403;
    std::lock_guard const lock(mutex);
    // The event is parsed before the push, so one that fails to parse leaves the list as it was.
    events.push_back(Json::Parse(*event).Set("path", path));
    if (events.size() > mostKept) events.pop_front();
    return 200;
} catch (std::exception const&) {
    return 400;
}

std::vector<Json> LicensorService::Events() const {
    std::lock_guard const lock(mutex);
    return {events.begin(), events.end()};
}

std::vector<LicensorService::Consent> LicensorService::Consents() const {
    std::lock_guard const lock(mutex);
    return {consents.begin(), consents.end()};
}

void LicensorService::SetConsentTexts(std::string texts) {
    std::lock_guard const lock(mutex);
    consentTexts = std::move(texts);
}
