#include "services/consent/ConsentManager.h"

#include "core/numbers/Numbers.h"
#include "core/web/BuildSettings.h"
#include "engine/services/Http.h"
#include "engine/services/Log.h"
#include "engine/values/Json.h"
#include "services/consent/DataCollection.h"

namespace ConsentManager {
namespace {

auto const& Vendor() { return Com::Tarv::BuildScripts::BuildSettings::GetActiveEnvironment().consentVendor; }

void Note(std::string const& text) {
    if (Krev::DataCollection::loggingEnabled) Log::Info("[VORLA Consent]\n" + text);
}

// A header is one line.
bool IsUsable(std::string const& id) {
    return !id.empty() && std::ranges::none_of(id, [](unsigned char letter) { return letter < ' ' || letter == 127; });
}

void Ask(std::string const& method, std::string const& path, char const* idHeader, std::string const& id,
         std::optional<std::string> body, std::string const& what, std::function<void()> onSuccess = {}) {
    if (Vendor().host.empty() || Vendor().apiKey.empty() || !IsUsable(id)) return;
    Note(what + " request sent.");
    Http::Send({.Method = method,
                .Address = Vendor().host + "/api/consentmanager/v1/" + path,
                .Headers = {{"Content-Type", "application/json"}, {idHeader, id}, {"APIKey", Vendor().apiKey}},
                .Body = std::move(body),
                .TimeoutSeconds = 30},
               [=](HttpResponse const& response) {
                   if (!response.Succeeded()) return Note(what + " request error: " + response.Error);
                   Note(what + " request received.\n" + NumberText(response.Status));
                   if (onSuccess) onSuccess();
               });
}

Json Element(char const* name, std::string const& value) {
    return Json::Object().Set("name", name).Set("value", value);
}

}

void CreateDataSubject(std::string const& id, std::string const& firstName, std::string const& lastName) {
    Json const elements = Json::Array().Add(Element("FirstName", firstName)).Add(Element("LastName", lastName));
    Ask("POST", "datasubjects/dataelements", "dataSubjectIdentifier", id,
        Json::Object().Set("dataElements", elements).Write(JsonStyle::Ascii), "Consent POST",
        [id] { SetPrefCenterDefaults(id); });
}

void SetPrefCenterDefaults(std::string const& id) {
    Json const purposes = Json::Array()
                              .Add(Json::Object().Set("Id", Vendor().privacyPolicyPurpose))
                              .Add(Json::Object().Set("Id", Vendor().ccpaConsentPurpose));
    Ask("PUT", "preferencecenters/" + Vendor().preferenceCenter + "/datasubjects/preferences", "identifier", id,
        Json::Object().Set("Purposes", purposes).Write(JsonStyle::Ascii), "Consent Pref Center PUT");
}

void GetDataSubject(std::string const& id) {
    Ask("GET", "datasubjects/profiles?properties=linkTokens", "identifier", id, std::nullopt, "Consent GET");
}

}
