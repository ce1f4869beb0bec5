// Which language the game speaks and in which region its player lives. The language belongs to this device, the region
// to the player's account; the first start takes both from the device's own settings.
#pragma once
#include <memory>
#include <string>
#include <string_view>

namespace Services::Language {

struct PlayerLocaleInfo;

struct Locale {
    std::string Lang;
    std::string Region;

    std::string ToString() const { return Lang + "_" + Region; } // "de_US"
};

}

namespace LocaleManager {

inline constexpr char const* DEFAULT_REGION = "US";
inline constexpr char const* INDIA_REGION_KEY = "IN";

// What the player's database is opened with, before there is anything to read from it.
Services::Language::Locale GetInitializingLocale();
// Once the database is open and before any text is read; from here on everybody can ask for translations.
void Initialize();

// All three are empty until then.
std::string LangKey();   // "en"
std::string RegionKey(); // "US"
std::string Locale();    // "en_US"

// Remembers the language on this device. What is loaded stays in the old one: `LanguageUpdater` changes it all.
void SetLangKey(std::string const& langKey);
bool LangKeyIsSaved();
std::string SavedLangKeySetting();
// Moves the player to the region of "en_IN", and says that this is his locale. His language stays.
void ForceSetLocale(std::string const& locale);

// Works out region, language and locale again, in this order.
void UpdateLocaleFields();
// The region is fixed at the first start, unless forced: a player who travels keeps his prices and his legal pages.
void UpdateRegion(std::string const& deviceLocale, bool force = false);
// A saved language that the game has unlearned gives way to the device's.
void UpdateLang(std::string const& deviceLocale, std::string const& regionKey);

// The device's own setting, such as "es_MX" or "de-AT", unless a developer has put another in its place.
std::string DeviceLocale();
void SetDeviceLocaleOverride(std::string const& locale);
void ClearDeviceLocaleOverride();

std::string GetRegionKeyFromLocale(std::string_view locale, std::string_view fallback);
std::string GetLangKeyFromLocale(std::string_view locale, std::string_view fallback);
std::string_view GetFallbackLangForRegion(std::string_view regionKey);

// Speaks a language without asking device or database.
void InitializeForTesting(std::string const& langKey, std::shared_ptr<Services::Language::PlayerLocaleInfo> record);
void Cleanup();

}
