// The game finds its language and region, speaks in all five languages, and changes from one to another.
#include "app/Quizora.h"
#include "app/refdata/RefDataConfig.h"
#include "core/texts/Language.h"
#include "core/time/TimeTools.h"
#include "data/local/UserDataStore.h"
#include "data/refdata/RefDataService.h"
#include "engine/assets/Template.h"
#include "engine/services/Preferences.h"
#include "engine/text/Text.h"
#include "lobby/languages/LanguageUpdater.h"
#include "match/questions/records/Question.h"
#include "services/language/LanguageService.h"
#include "services/language/LocaleManager.h"
#include "services/language/records/LocaleSettings.h"
#include "services/language/records/Translation.h"
#include "support/Support.h"
#include "tests/data/LoadedGame.h"

using Services::Language::LanguageService::GetDisplayNameForLang;
using Services::Language::LanguageService::GetPushTopicForLang;
using Services::Language::LanguageService::GetRegionSpecificValueForCurrentRegion;

namespace {

// A device on which nothing was ever played, as its owner has set it up.
struct FirstStart {
    // The device member is built before this body runs, so the preferences are reloaded on the new
    // device and not on that of an earlier test.
    explicit FirstStart(std::string const& deviceLocale, std::string const& savedLangKey = "") {
        Preferences::Reload();
        LocaleManager::SetDeviceLocaleOverride(deviceLocale);
        // An empty argument leaves the key unwritten: the player then has no saved language, which
        // is not the same as an empty one.
        if (!savedLangKey.empty()) Preferences::SetText("lang_key", savedLangKey);
    }
    ~FirstStart() { LocaleManager::Cleanup(); }
    PlayerDevice device;
};

TEST(Locale, ComesFromTheDeviceAtTheFirstStart) {
    struct Case {
        char const *device, *saved, *region, *language;
    };
    // Hyphen and underscore both separate the parts, and the region comes out in capitals: ru-ru-x
    // gives RU, and its third part is ignored. Without a separator de is not taken as the language
    // and ends as en with US, while de_ gives de with US. A language the game lacks is replaced,
    // by hi for ta_IN and by en for fr_FR.
    for (auto const& [device, saved, region, language] : {
             Case{"en_IN", "", "IN", "en"},
             Case{"ta_IN", "", "IN", "hi"},
             Case{"fr_FR", "", "FR", "en"},
             Case{"de", "", "US", "en"},
             Case{"es-MX", "", "MX", "es"},
             Case{"ru-ru-x", "", "RU", "ru"},
             Case{"de_", "", "US", "de"},
             Case{"de_DE", "fr", "DE", "de"}, // a language that the game has unlearned
             Case{"de_DE", "ru", "DE", "ru"},
         }) {
        SCOPED_TRACE(std::string(device) + " " + saved);
        FirstStart const start(device, saved);
        auto const initial = LocaleManager::GetInitializingLocale();
        EXPECT_EQ(initial.Region, region);
        // The saved key is handed back unchecked, so fr still shows up here; Initialize then drops
        // it for the device's de.
        EXPECT_EQ(initial.Lang, *saved ? saved : language) << "the saved one is judged later";

        LocaleManager::Initialize();
        EXPECT_EQ(LocaleManager::RegionKey(), region);
        EXPECT_EQ(LocaleManager::LangKey(), language);
        EXPECT_EQ(LocaleManager::Locale(), std::string(language) + "_" + region);
        // Initialize also writes its choice back, so the unlearned fr does not stay in the
        // preferences.
        EXPECT_EQ(Preferences::GetText("lang_key"), language);
    }
}

TEST(Locale, CanBeSetBeforeThePlayerIsKnown) {
    FirstStart const start("de_DE");
    LocaleManager::SetLangKey("ru");
    // No region is known before Initialize, so xx takes its place. Initialize then fills in DE but
    // keeps ru, as a language already set outweighs the device's de.
    EXPECT_EQ(LocaleManager::Locale(), "ru_xx");
    LocaleManager::Initialize();
    EXPECT_EQ(LocaleManager::Locale(), "ru_DE");
}

TEST(Locale, TheRegionStaysWithThePlayer) {
    FirstStart const start("en_US");
    LocaleManager::Initialize();
    LocaleManager::SetDeviceLocaleOverride("en_IN");
    LocaleManager::Initialize();
    EXPECT_EQ(LocaleManager::RegionKey(), "US");

    LocaleManager::ForceSetLocale("de-in");
    EXPECT_EQ(LocaleManager::RegionKey(), "IN");
    // The forced text is kept as given, small letters and hyphen included, while the region is
    // read from it as IN. The language stays en, so Locale and LangKey disagree until Initialize
    // joins the kept parts again, as en_IN.
    EXPECT_EQ(LocaleManager::Locale(), "de-in");
    EXPECT_EQ(LocaleManager::LangKey(), "en");
    LocaleManager::Initialize();
    EXPECT_EQ(LocaleManager::Locale(), "en_IN") << "the region was kept";
}

TEST(Languages, ChangeWithAReload) {
    LoadedGame game;
    LocaleManager::SetDeviceLocaleOverride("en_US");
    Quizora::ForceReload();
    auto const play = [] { return TranslationStore::GetText("play.small"); };
    EXPECT_EQ(play(), "Play");
    UserDataStore::Set("nickname", "Ada");

    // Each round starts from the language of the one before, so a reload must replace the texts of
    // any of them, not just the English ones. The nickname is set once, before the loop, and must
    // outlive all four reloads.
    for (auto const& [language, word, month, name] :
         {std::array{"de", "Spielen", "Mai", "Deutsch"}, std::array{"es", "Jugar", "mayo", "Español"},
          std::array{"ru", "Играть", "май", "Русский"}, std::array{"hi", "खेलें", "मई", "हिन्दी"}}) {
        LanguageUpdater::ReloadIn(language);
        EXPECT_EQ(play(), word);
        EXPECT_EQ(TimeTools::GetMonthName(DateTime(2027, 5, 1)), month);
        EXPECT_EQ(Services::Language::LanguageService::GetDisplayNameForCurrentLang(), name);
        EXPECT_EQ(Language::Key(), language);
        EXPECT_EQ(UserDataStore::GetString("nickname"), "Ada");
    }
}

TEST(Languages, TellWhatDiffersByLanguageAndRegion) {
    // Announced before the lookups that ask for fr; those return an empty string and do not throw.
    Complaints::Expect("unsupported lang key fr");
    LoadedGame game{R"({"region_settings": [
        {"reference": "privacy_policy_url_us", "id": "privacy_policy_url", "region_key": "US", "value": "/everywhere"},
        {"reference": "privacy_policy_url_in", "id": "privacy_policy_url", "region_key": "IN", "value": "/india"}]})"};
    EXPECT_EQ(GetDisplayNameForLang("hi"), "हिन्दी");
    EXPECT_EQ(GetDisplayNameForLang("fr"), "");
    EXPECT_EQ(GetPushTopicForLang("en"), "global");
    EXPECT_EQ(GetPushTopicForLang("ru"), "global_ru");
    EXPECT_EQ(GetPushTopicForLang("fr"), "");

    auto const privacyIn = [](char const* deviceLocale) {
        LocaleManager::ForceSetLocale(deviceLocale);
        return GetRegionSpecificValueForCurrentRegion(Model::RegionSettings::PRIVACY_POLICY_URL);
    };
    EXPECT_EQ(privacyIn("en_IN"), "/india");
    // No row names FJ, so the value of the US row is used.
    EXPECT_EQ(privacyIn("en_FJ"), "/everywhere");
}

}
