// What differs from language to language and from region to region: names, date forms, help and legal pages.
#pragma once
#include "core/time/DateTime.h"
#include "services/language/SupportedLanguages.h"

#include <string>

namespace Services::Language::LanguageService {

// In the order of the language picker.
constexpr auto const& GetSupportedLangKeys() { return SupportedLanguages::AllKeys; }
constexpr bool IsSupportedLang(std::string_view langKey) { return SupportedLanguages::Contains(langKey); }

// The language's own name for itself: "Deutsch".
std::string GetDisplayNameForLang(std::string_view langKey);
std::string GetDisplayNameForCurrentLang();

// Ids are those of Model::LangSettings and Model::RegionSettings; empty when there is no value.
std::string GetLangSpecificValueForCurrentLang(std::string_view id);
// A region without a value of its own has that of the USA.
std::string GetRegionSpecificValueForCurrentRegion(std::string_view id);
// As the current language writes it: "1/3/2027", "1.3.2027".
std::string ShortDate(DateTime time);

// The group of players who get push messages in that language.
std::string GetPushTopicForLang(std::string_view langKey);

}
