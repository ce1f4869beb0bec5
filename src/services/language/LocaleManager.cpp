/*
 * Works out language, region and locale from three sources: the language saved in the preferences,
 * the region in the player's record and the locale of the device. The results live in one state
 * for the whole program, which Initialize fills before it hands the translation functions to
 * Language and Template. GetInitializingLocale neither reads nor changes that state, so it can run
 * earlier.
 */
#include "services/language/LocaleManager.h"

#include "core/device/DeviceInformation.h"
#include "core/texts/Language.h"
#include "core/texts/StringExtensions.h"
#include "core/texts/Utf8.h"
#include "engine/assets/Template.h"
#include "engine/services/Preferences.h"
#include "services/language/PlayerLocaleInfo.h"
#include "services/language/SupportedLanguages.h"
#include "services/language/records/Translation.h"

using Services::Language::PlayerLocaleInfo;
using Services::Language::SupportedLanguages;

namespace {

constexpr std::string_view savedLangKey = "lang_key";
constexpr std::string_view DEBUG_DEVICE_LOCALE_OVERRIDE = "debug_device_locale_override";

// The region is not copied here but read from the record each time. The locale is a joined copy,
// which UpdateLocaleFields has to renew after a change.
struct State {
    // Null before Initialize and after Cleanup; RegionKey and UpdateRegion check for that.
    std::shared_ptr<PlayerLocaleInfo> playerLocaleInfo;
    std::string langKey;
    std::string locale;
};
State state;

// What a template wrote behind the "@": a key, and values for its placeholders.
std::string TextOfTemplate(std::string_view keyAndValues) {
    // The first word is the key and each further word one value, so a value can't contain a space.
    // A missing key shows as "#N/A" when it stands alone, but as the key itself when values
    // follow.
    auto const words = StringExtensions::Split(keyAndValues, ' ');
    if (words.size() == 1) return TranslationStore::GetText(keyAndValues);
    return TranslationStore::Format(words[0], FormatValues(words.begin() + 1, words.end()));
}

// From now on the rooms below, and templates, have their texts.
void SupplyTexts() {
    Language::Supply(
        {.Translate = TranslationStore::GetText, .Region = LocaleManager::RegionKey, .Key = LocaleManager::LangKey});
    Template::SetTranslator(TextOfTemplate);
}
}

namespace LocaleManager {

Services::Language::Locale GetInitializingLocale() {
    std::string const device = DeviceLocale();
    std::string const region = GetRegionKeyFromLocale(device, DEFAULT_REGION);
    if (LangKeyIsSaved()) return {SavedLangKeySetting(), region};
    return {GetLangKeyFromLocale(device, GetFallbackLangForRegion(region)), region};
}

void Initialize() {
    auto const record = std::make_shared<PlayerLocaleInfo>();
    state.playerLocaleInfo = PlayerData::Read<PlayerLocaleInfo>(record->Reference, record);
    // Needs the record from the line above, since UpdateRegion does nothing without one.
    UpdateLocaleFields();
    SupplyTexts();
}

void UpdateLocaleFields() {
    std::string const device = DeviceLocale();
    UpdateRegion(device);
    // Read back rather than taken from the device, because the record may have kept another
    // region: a device at "en_US" leaves a stored "IN" as it is.
    std::string const region = RegionKey();
    UpdateLang(device, region);
    // "de" and "AT" give "de_AT"; without a record it is "de_xx".
    state.locale = state.langKey + "_" + (region.empty() ? "xx" : region);
}

void UpdateRegion(std::string const& deviceLocale, bool force) {
    if (!state.playerLocaleInfo) return;
    if (force || state.playerLocaleInfo->RegionKey.empty())
        state.playerLocaleInfo->UpdateData(GetRegionKeyFromLocale(deviceLocale, DEFAULT_REGION));
}

void UpdateLang(std::string const& deviceLocale, std::string const& regionKey) {
    state.langKey = SavedLangKeySetting();
    if (SupportedLanguages::Contains(state.langKey)) return;
    // "ta_IN" gives "hi", as Tamil is not supported and India falls back to Hindi; "en_IN" stays
    // "en".
    state.langKey = GetLangKeyFromLocale(deviceLocale, GetFallbackLangForRegion(regionKey));
    // Saving the guess makes it lasting: a later change of the device's language no longer
    // matters.
    Preferences::SetText(savedLangKey, state.langKey);
}

std::string LangKey() { return state.langKey; }
std::string RegionKey() { return state.playerLocaleInfo ? state.playerLocaleInfo->RegionKey : ""; }
std::string Locale() { return state.locale; }

bool LangKeyIsSaved() { return Preferences::Has(savedLangKey); }
std::string SavedLangKeySetting() { return Preferences::GetText(savedLangKey); }

void SetLangKey(std::string const& langKey) {
    // Saved first because UpdateLang reads the language from the preferences. An unsupported key
    // doesn't last: UpdateLang replaces it there and in the state.
    Preferences::SetText(savedLangKey, langKey);
    UpdateLocaleFields();
}

void ForceSetLocale(std::string const& locale) {
    // Holds only until the next UpdateLocaleFields. With "de" as language, "en_IN" stands here at
    // first and becomes "de_IN" then.
    state.locale = locale;
    UpdateRegion(locale, true);
}

std::string DeviceLocale() {
    if (Preferences::Has(DEBUG_DEVICE_LOCALE_OVERRIDE)) return Preferences::GetText(DEBUG_DEVICE_LOCALE_OVERRIDE);
    // The device is asked once per run, while the override above is looked up on each call.
    static std::string const identifier = Com::Tarv::ServicesPlugin::Device().Native().LocaleIdentifier;
    return identifier;
}

void SetDeviceLocaleOverride(std::string const& locale) { Preferences::SetText(DEBUG_DEVICE_LOCALE_OVERRIDE, locale); }
void ClearDeviceLocaleOverride() { Preferences::Delete(DEBUG_DEVICE_LOCALE_OVERRIDE); }

std::string GetRegionKeyFromLocale(std::string_view locale, std::string_view fallback) {
    constexpr std::string_view separators = "_-";
    auto const first = locale.find_first_of(separators);
    if (first == std::string_view::npos) return std::string(fallback);
    locale.remove_prefix(first + 1);
    // Takes what lies between the first separator and the second, or the end: "de-AT" gives "AT",
    // "en_US_POSIX" gives "US". Nothing behind the separator, as in "en_", means the fallback.
    std::string_view const region = locale.substr(0, locale.find_first_of(separators));
    return region.empty() ? std::string(fallback) : Utf8::ToUpper(region);
}

std::string GetLangKeyFromLocale(std::string_view locale, std::string_view fallback) {
    // A language without a region tells too little: the region's own language is the better guess.
    if (locale.size() < 3) return std::string(fallback);
    // Lower case, as the supported keys are: "DE-at" gives "de".
    std::string const language = Utf8::ToLower(locale.substr(0, 2));
    return SupportedLanguages::Contains(language) ? language : std::string(fallback);
}

std::string_view GetFallbackLangForRegion(std::string_view regionKey) {
    // Expects upper case, which GetRegionKeyFromLocale delivers.
    return regionKey == INDIA_REGION_KEY ? "hi" : SupportedLanguages::DEFAULT_LANG;
}

void InitializeForTesting(std::string const& langKey, std::shared_ptr<PlayerLocaleInfo> record) {
    // The record must not be null. The language is taken unchecked, and nothing is saved.
    state = {record, langKey, langKey + "_" + record->RegionKey};
    SupplyTexts();
}

void Cleanup() {
    state = {};
    Language::Supply({});
    Template::SetTranslator({});
}

}
