#include "services/consent/DataCollection.h"

#include "core/device/Android.h"
#include "core/numbers/Numbers.h"
#include "core/scheduling/SingletonBehaviour.h"
#include "core/texts/Utf8.h"
#include "core/time/DeviceClock.h"
#include "core/time/TimeTools.h"
#include "core/web/BuildSettings.h"
#include "engine/frame/RunState.h"
#include "engine/frame/Waiting.h"
#include "engine/services/Crypto.h"
#include "engine/services/Device.h"
#include "engine/services/Guid.h"
#include "engine/services/Log.h"
#include "engine/services/Preferences.h"
#include "services/consent/ConsentManager.h"
#include "services/consent/CoppaGdprCompliance.h"
#include "services/consent/EventStore.h"
#include "services/language/LocaleManager.h"

namespace Krev::DataCollection {
namespace {

constexpr std::string_view sdkVersion = "4.7";
constexpr char const* prefsKeyInstall = "KREVDATA_ATTRIBUTION";
constexpr char const* prefsKeyFbConnected = "KREVDATA_FBCONNECTED";
constexpr char const* prefsKeyIsMinor = "KREVDATA_ISMINOR";
constexpr char const* prefsKeyFTUE = "KREVDATA_FTUE";

struct Collector {
    std::string playerId, appName, appVersion;
    EventStore events{"VORLA_PII_EVENT_STORE", "[Krev Data]\nRequest"};
    EventStore sweepsEntries{"VORLA_SWEEPS", "[VORLA Sweeps]\nSweepstakes entry request"};
};

Collector& Current() { return RunState<Collector>(); }

// Sends what waits, at once and again and again.
struct Monitor : SingletonBehaviour<Monitor> {
    void Awake() override {
        constexpr double batchSendDelaySeconds = 30;
        Waiting::Every(
            *this, batchSendDelaySeconds, [] { Current().events.TransmitAll(); }, true);
    }
};

auto const& Licensor() { return Com::Tarv::BuildScripts::BuildSettings::GetActiveEnvironment().licensor; }

void Note(std::string const& text) {
    if (loggingEnabled) Log::Info("[Krev Data]\n" + text);
}

void SetIfKnown(Json& payload, std::string_view field, std::string const& value) {
    if (!value.empty()) payload.Set(field, value);
}

// False when there is nobody to tell of.
bool AddStandardPayload(Json& payload, std::string_view eventName) {
    Collector const& collector = Current();
    if (collector.playerId.empty() || collector.appName.empty() || collector.appVersion.empty()) {
        Log::Error("[Krev Data]\nRequired parameter(s) null or empty. Please assign values with Init() before calling "
                   "other functions.");
        return false;
    }
    using namespace Tarv::Platform;
    std::string id = Guid::New();
    std::erase(id, '-');
    auto const country = GetCountry();
    DateTime const now = DeviceClock::UtcNow();
    auto const hoursAhead = std::chrono::duration_cast<std::chrono::hours>(now.ToLocalTime() - now);
    payload.Set("eventUUID", id)
        .Set("timestamp", NumberText(DateTimeExtensions::SecondsSinceEpoch(now)))
        .Set("userID", collector.playerId)
        .Set("appName", collector.appName)
        .Set("appVersion", collector.appVersion)
        .Set("eventName", eventName)
        .Set("country", country ? Json(*country) : Json())
        .Set("timezoneOffset", NumberText(hoursAhead.count()))
        .Set("deviceModel", Android::DeviceModel());
    auto const system = GetDeviceOSInfo(Device::SystemName() + " " + Device::SystemVersion());
    SetIfKnown(payload, "deviceOS", system.Name);
    SetIfKnown(payload, "deviceOSVersion", system.Version);
    SetIfKnown(payload, "android_adid", Android::GetAdvertisingId().value_or(""));
    SetIfKnown(payload, "android_deviceid", Android::AndroidId());
    return true;
}

// The vector in front is new for each event.
std::string EncryptData(std::string const& text) {
    std::string const vector = Crypto::RandomBytes(16);
    return Crypto::ToBase64(vector) + ":" + Crypto::ToBase64(Crypto::Encrypt(text, Licensor().key, vector));
}

std::string Envelope(Json const& payload) {
    Collector const& collector = Current();
    std::string text = R"({"sdk":")";
    text.append(sdkVersion).append(R"(","app":")").append(collector.appName);
    text.append(R"(","version":")").append(collector.appVersion);
    return text.append(R"(","data":")").append(EncryptData(payload.Write(JsonStyle::Ascii))).append("\"}");
}

// False when the event could not be built. Its own fields come after the standard ones.
bool Track(std::string_view eventName, Json const& fields = Json::Object(),
           EventStore Collector::*store = &Collector::events) {
    Json payload = Json::Object();
    if (!Enabled() || !AddStandardPayload(payload, eventName)) return false;
    for (auto const& [field, value] : fields.Members()) payload.Set(field, value);
    (Current().*store).Add(Envelope(payload));
    return true;
}

Json WithPerson(Json fields, std::string const& email, std::string const& firstName, std::string const& lastName) {
    SetIfKnown(fields, "email", email);
    SetIfKnown(fields, "firstName", firstName);
    SetIfKnown(fields, "lastName", lastName);
    return fields;
}

}

bool Enabled() { return !Licensor().host.empty() && Licensor().key.size() == 16; }

void Init(std::string const& playerId, std::string const& appName, std::string const& appVersion, Stage stage) {
    if (!Enabled()) return;
    constexpr std::array paths{"/prod/cryptoverify", "/prod/userdb-test", "/prod/userdb"};
    Collector& collector = Current();
    if (playerId.empty() || appName.empty() || appVersion.empty())
        Log::Error("[Krev Data]\nRequired parameter(s) for Init() are null or empty. Please assign values.");
    std::tie(collector.playerId, collector.appName, collector.appVersion) = std::tie(playerId, appName, appVersion);
    collector.events.SetEndpoint(Licensor().host + paths.at(static_cast<std::size_t>(stage)));
    Note("Initializing for " + appName + " " + appVersion);
    Monitor::Instance();
    TrackSessionStart();
}

void TrackSessionStart() { Track("sessionStart"); }

void TrackAppInstall(std::string const& attribution) {
    if (Preferences::GetText(prefsKeyInstall) == attribution)
        return Note("Attempted to collect install information when already previously collected.");
    if (Track("attribution", Json::Object().Set("installAttribution", attribution)))
        Preferences::SetText(prefsKeyInstall, attribution);
}

void TrackFacebookConnected(std::string const& email, std::string const& firstName, std::string const& lastName) {
    if (Preferences::GetInt(prefsKeyIsMinor) == 1) return Note("Preventing PII data collection from minor.");
    if (FacebookConnectionTracked())
        Note("FB Connected information has already been tracked. Please do not call this function again unless "
             "additional parameters are being supplied.");
    if (!Track("facebookConnected", WithPerson(Json::Object(), email, firstName, lastName))) return;
    Preferences::SetInt(prefsKeyFbConnected, 1);
    ConsentManager::CreateDataSubject(email, firstName, lastName);
}

bool FacebookConnectionTracked() { return Preferences::Has(prefsKeyFbConnected); }

void TrackUserAge(int age) { TrackUserAge(CoppaGdprCompliance::IsMinor(age, GetCountry())); }

void TrackUserAge(bool isMinor) {
    if (Preferences::Has(prefsKeyIsMinor))
        Note("Age information already tracked, please do not call this function multiple times unless age is known to "
             "have changed.");
    if (Track("userInfo", Json::Object().Set("isMinor", isMinor ? "True" : "False")))
        Preferences::SetInt(prefsKeyIsMinor, isMinor);
}

void TrackMarketingOptIn(bool optInStatus, std::string const& email, std::string const& firstName,
                         std::string const& lastName) {
    auto const choice = Json::Object().Set("optInMarketing", optInStatus ? "True" : "False");
    Track("userInfo", WithPerson(choice, email, firstName, lastName));
}

void TrackCustomPayload(Json fields) {
    if (Enabled() && AddStandardPayload(fields, "userInfo")) Current().events.Add(Envelope(fields));
}

void TrackInAppPurchase(std::string const& productId, float productPriceLocal, std::string const& currencyCode) {
    if (!Enabled()) return;
    if (currencyCode.size() != 3)
        Log::Warning("[Krev Data]\nSupplied currencyCode '" + currencyCode + "' must be a 3-letter code.");
    Track("purchase", Json::Object()
                          .Set("productID", productId)
                          .Set("productPrice", NumberText(productPriceLocal))
                          .Set("productCurrency", currencyCode));
}

void TrackFtueProgress(int stepNumber) {
    std::string const step = NumberText(stepNumber);
    if (Preferences::Has(prefsKeyFTUE + step)) return;
    if (Track("ftue", Json::Object().Set("ftueStep", step))) Preferences::SetInt(prefsKeyFTUE + step, 1);
}

void TrackSweepstakesEntry(std::string const& email, std::string const& sweepstakesId, int quantity,
                           std::string const& firstName, std::string const& lastName) {
    Json fields =
        Json::Object().Set("sweepsEventID", sweepstakesId).Set("email", email).Set("quantity", NumberText(quantity));
    SetIfKnown(fields, "firstName", firstName);
    SetIfKnown(fields, "lastName", lastName);
    if (Track("sweepstakes", fields, &Collector::sweepsEntries)) Current().sweepsEntries.TransmitAll();
}

void StartSweepstakes(bool isSandboxEnvironment) {
    if (!Enabled()) return;
    Current().sweepsEntries.SetEndpoint(Licensor().host +
                                        (isSandboxEnvironment ? "/prod/sweepstakes-test" : "/prod/sweepstakes"));
    Current().sweepsEntries.TransmitAll();
}

void ForgetWaitingEvents() {
    Current().events.Clear();
    Current().sweepsEntries.Clear();
}

std::optional<std::string> GetCountry() {
    std::string const country = LocaleManager::GetRegionKeyFromLocale(LocaleManager::DeviceLocale(), "");
    return country.empty() ? std::nullopt : std::optional(country);
}

OperatingSystem GetDeviceOSInfo(std::string_view description) {
    constexpr std::string_view knownOS[]{"ANDROID", "IOS", "IPHONE", "MAC", "OSX", "WINDOWS", "PC", "FIREOS", "LINUX"};
    std::string const text = Utf8::ToUpper(description);
    auto const known = std::ranges::find_if(knownOS, [&](auto name) { return text.find(name) != text.npos; });
    if (known == std::end(knownOS)) return {std::string(description), ""};
    OperatingSystem system{std::string(*known == "IPHONE" ? "IOS" : *known), ""};

    auto const textAfter = [](std::string_view whole, std::string_view mark) {
        auto const found = whole.find(mark);
        return std::string(found == whole.npos ? "" : whole.substr(found + mark.size()));
    };
    if (system.Name == "IOS") system.Version = textAfter(text, "S ");
    if (system.Name != "ANDROID") return system;
    auto const slash = text.find('/');
    std::string_view const name =
        std::string_view(text).substr(0, slash == text.npos || slash == 0 ? slash : slash - 1);
    system.Version = textAfter(name, "S ");
    if (system.Version.empty()) system.Version = textAfter(name, "D ");
    return system;
}

}
