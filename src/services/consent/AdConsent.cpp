#include "services/consent/AdConsent.h"

#include "core/flow/EventManager.h"
#include "core/numbers/Numbers.h"
#include "core/time/DeviceClock.h"
#include "core/time/TimeTools.h"
#include "core/web/Address.h"
#include "core/web/BuildSettings.h"
#include "core/web/WebPage.h"
#include "engine/assets/Packaged.h"
#include "engine/services/DataFolder.h"
#include "engine/services/Log.h"
#include "engine/services/Preferences.h"
#include "engine/services/SafeFile.h"
#include "engine/values/JsonRecords.h"
#include "services/consent/CoppaGdprCompliance.h"
#include "services/consent/DataCollection.h"
#include "services/language/LocaleManager.h"

template <> struct Describe<Krev::AdConsent::Localization> {
    using Row = Krev::AdConsent::Localization;
    static constexpr FieldList fields{
        Member<&Row::language>,      Member<&Row::header>,        Member<&Row::body>,
        Member<&Row::learnMoreText>, Member<&Row::learnMoreLink>, Member<&Row::confirmText>,
        Member<&Row::optInText>,     Member<&Row::optOutText>,    Member<&Row::optOutDetails>,
    };
};

template <> struct Describe<Krev::AdConsent::ConsentText> {
    using Texts = Krev::AdConsent::ConsentText;
    static constexpr FieldList fields{Member<&Texts::lastUpdated>, Member<&Texts::texts>};
};

namespace Krev::AdConsent {
namespace {

constexpr char const* grantedKey = "ADS_CONSENT_GRANTED";
constexpr char const* lastCheckKey = "ADS_CONSENT_LAST_UPDATE_CHECK";
constexpr char const* fileName = "AdConsentTranslations.json";

// A JsonError for what the dialog could not show.
ConsentText Parse(std::string const& text) {
    auto const texts = FromJson<ConsentText>(Json::Parse(text));
    if (!ReadNumber<int>(texts.lastUpdated) || texts.texts.empty()) throw JsonError("These are no texts of the dialog");
    return texts;
}

int EpochTime() { return static_cast<int>(DateTimeExtensions::SecondsSinceEpoch(DeviceClock::UtcNow())); }

// The texts are JSON within JSON.
bool StoreNewTexts(std::string const& answer) try {
    Json const news = Json::Parse(answer);
    if (news["statusCode"] == Json(204)) return false;
    std::string const& texts = news["body"].AsText();
    Parse(texts);
    SafeFile::Write(DataFolder::Place(fileName), texts);
    return true;
} catch (std::exception const& error) {
    Log::Warning(std::string("[VORLA Consent]\nThe new texts can't be used: ") + error.what());
    return false;
}

}

int ConsentText::Version() const { return ReadNumber<int>(lastUpdated).value_or(0); }

Localization const& ConsentText::In(std::string_view language) const {
    auto const own = std::ranges::find(texts, language, &Localization::language);
    if (own != texts.end()) return *own;
    auto const general = std::ranges::find(texts.rbegin(), texts.rend(), "DEFAULT", &Localization::language);
    return general == texts.rend() ? texts.at(0) : *general;
}

void Show(Callback onPopupClosed) {
    auto const country = DataCollection::GetCountry();
    if (!Answered() && CoppaGdprCompliance::IsGdprCountry(country))
        return EventManager::Trigger(EventKeys::ShowAdConsentPopup, {std::move(onPopupClosed)});
    if (!Answered() && country) Answer(true);
    SafeInvoke(onPopupClosed);
}

bool HasGrantedConsent() { return Preferences::GetInt(grantedKey, 0) == 1; }

bool Answered() { return Preferences::GetInt(grantedKey, -1) != -1; }

void Answer(bool granted) {
    Preferences::SetInt(grantedKey, granted);
    Preferences::Save();
}

ConsentText Texts() {
    if (auto const newer = SafeFile::Read(DataFolder::Place(fileName))) try {
            return Parse(*newer);
        } catch (JsonError const& error) {
            Log::Warning(std::string("Failed to parse updated localization file: ") + error.what());
        }
    return Parse(Packaged::Read(std::string("release/") + fileName).value());
}

std::string DeviceLanguage() {
    static constexpr std::pair<std::string_view, std::string_view> names[]{
        {"en", "ENGLISH"}, {"de", "GERMAN"}, {"es", "SPANISH"}, {"ru", "RUSSIAN"}, {"hi", "HINDI"}};
    std::string const key = LocaleManager::DeviceLocale().substr(0, 2);
    auto const known = std::ranges::find(names, key, &std::pair<std::string_view, std::string_view>::first);
    return known == std::end(names) ? "UNKNOWN" : std::string(known->second);
}

void CheckForNewTexts(Callback onNewTexts) {
    constexpr int day = 86400;
    std::string const& host = Com::Tarv::BuildScripts::BuildSettings::GetActiveEnvironment().licensor.host;
    int const lastCheck = Preferences::GetInt(lastCheckKey);
    // A date in the future comes from a clock that was wrong.
    if (!DataCollection::Enabled() || (EpochTime() >= lastCheck && EpochTime() < lastCheck + day)) return;
    Http::Send({.Address = host + "/prod/getconsenttranslations?lastUpdate=" + NumberText(Texts().Version()) +
                           "&lang=" + DeviceLanguage(),
                .TimeoutSeconds = 30},
               [onNewTexts](HttpResponse const& answer) {
                   HttpResponse const response = WebPage::AsFailure(answer);
                   if (!response.Succeeded()) return Log::Warning("[VORLA Consent]\nRequest error: " + response.Error);
                   Preferences::SetInt(lastCheckKey, EpochTime());
                   Preferences::Save();
                   if (StoreNewTexts(response.Body.value_or(""))) SafeInvoke(onNewTexts);
               });
}

}
