/*
 * Answers questions about languages and regions by joining what LocaleManager says is current with
 * the rows of the two settings stores. It keeps no state, so each call follows a change of
 * language or region at once, but the calls for the current one need LocaleManager::Initialize
 * first.
 */
#include "services/language/LanguageService.h"

#include "core/diagnostics/Log.h"
#include "core/texts/Format.h"
#include "core/time/TimeTools.h"
#include "services/language/HindiCorrector.h"
#include "services/language/LocaleManager.h"
#include "services/language/records/LocaleSettings.h"

namespace Services::Language {

std::string LanguageService::GetDisplayNameForLang(std::string_view langKey) {
    std::string const name = LangSettingsStore::GetValue(Model::LangSettings::DISPLAY_NAME, langKey);
    // Depends on the language asked for, not on the current one, because the Hindi name can be
    // wanted while the game speaks another language.
    return langKey == "hi" ? HindiCorrector::ForDisplay(name) : name;
}

std::string LanguageService::GetDisplayNameForCurrentLang() { return GetDisplayNameForLang(LocaleManager::LangKey()); }

std::string LanguageService::GetLangSpecificValueForCurrentLang(std::string_view id) {
    return LangSettingsStore::GetValue(id, LocaleManager::LangKey());
}

std::string LanguageService::GetRegionSpecificValueForCurrentRegion(std::string_view id) {
    std::string const region = LocaleManager::RegionKey();
    // Only the existence of a row counts: one with an empty value is still used and gives an empty
    // text.
    bool const known = RegionSettingsStore::ValueExistsForIdAndRegion(id, region);
    return RegionSettingsStore::GetValue(id, known ? region : LocaleManager::DEFAULT_REGION);
}

std::string LanguageService::ShortDate(DateTime time) {
    return Format(GetLangSpecificValueForCurrentLang(Model::LangSettings::DATE_FORMAT),
                  {time.Year(), time.Month(), time.Day(), time.Hour(), time.Minute(), time.Second(),
                   TimeTools::GetMonthName(time)});
}

std::string LanguageService::GetPushTopicForLang(std::string_view langKey) {
    if (!IsSupportedLang(langKey)) {
        Com::Tarv::Utilities::Log::Exception("Lang",
                                             "PushTopic requested for unsupported lang key " + std::string(langKey));
        // Callers have to expect the empty topic.
        return "";
    }
    // "en" gives "global", "de" gives "global_de".
    return langKey == SupportedLanguages::DEFAULT_LANG ? "global" : "global_" + std::string(langKey);
}

}
