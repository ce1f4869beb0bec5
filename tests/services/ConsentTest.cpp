// What the licensor hears of the game's players, what he may know, and how they are asked.
#include "backend/consent/LicensorService.h"
#include "core/web/BuildSettings.h"
#include "engine/services/DataFolder.h"
#include "engine/services/Preferences.h"
#include "engine/services/SafeFile.h"
#include "services/authentication/AuthUserData.h"
#include "services/authentication/StandAloneAuthHelper.h"
#include "services/consent/AdConsent.h"
#include "services/consent/CoppaGdprCompliance.h"
#include "services/consent/DataCollection.h"
#include "services/language/LocaleManager.h"
#include "support/Support.h"
#include "tools/workshop/Driver.h"
#include "tools/workshop/TestPlatforms.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

namespace Licensed = Krev::DataCollection;

// A build that has the licensor's keys.
class Keys {
public:
    // The variable has to be set before Reload, which then finds the keys through it. Tests create
    // this object before their Driver, so the game starts with the keys and is gone before they
    // are.
    Keys() {
        SafeFile::Write(folder / "keys.json",
                        R"({"licensor": {"key": "Hq7!rN2@wT9#zL4$"}, "consentVendor": {"apiKey": "k",)"
                        R"( "preferenceCenter": "center", "privacyPolicyPurpose": "p1", "ccpaConsentPurpose": "p2"}})");
        setenv("QUIZORA_KEYS", (folder / "keys.json").c_str(), 1);
        Com::Tarv::BuildScripts::BuildSettings::Reload();
    }
    // The settings are loaded again without the variable, so that the next test starts without
    // keys. This body runs before the folder member is destroyed.
    ~Keys() {
        unsetenv("QUIZORA_KEYS");
        Com::Tarv::BuildScripts::BuildSettings::Reload();
    }

private:
    TempFolder folder;
};

// What has arrived at the workshop's licensor service, in contrast to what the game has merely
// tracked or stored.
std::vector<Json> Heard(Driver& game) { return game.Services().Get<LicensorService>().Events(); }

std::vector<std::string> Names(Driver& game) {
    return ListExtensions::Map(Heard(game), [](Json const& event) { return event["eventName"].AsText(); });
}

// No Keys object is made here. The wait gives anything that was queued the time to go out before
// the list is found empty, and the preferences show that nothing was kept for later either.
TEST(DataCollectionTest, WithoutKeysNothingIsCollectedKeptOrSent) {
    Driver game({.Player = "third-day"});
    Licensed::TrackFtueProgress(1);
    Licensed::TrackInAppPurchase("gems", 4.99f, "EUR");
    Licensed::TrackSweepstakesEntry("ada@example.org", "summer", 1);
    game.Wait(31);
    EXPECT_THAT(Heard(game), IsEmpty());
    for (auto const* key : {"VORLA_PII_EVENT_STORE", "VORLA_SWEEPS", "KREVDATA_ATTRIBUTION", "KREVDATA_FTUE1"})
        EXPECT_EQ(Preferences::GetText(key), "") << key;
}

TEST(DataCollectionTest, TheLicensorReadsWhatOnlyHisKeyOpens) {
    Keys const keys;
    Driver game({.Player = "third-day"});
    game.Wait(31);
    auto const early = Names(game);
    EXPECT_THAT(early, testing::Contains("sessionStart"));
    EXPECT_EQ(std::ranges::count(early, "attribution"), 1);
    Json const first = Heard(game).at(0);
    EXPECT_EQ(first["path"], "userdb-test");
    EXPECT_EQ(first["userID"], Json(AuthUserData::UserId()));
    EXPECT_EQ(first["appName"], "quizora_tarv");
    EXPECT_EQ(first["country"], "US");
    // An identifier of 32 characters is one written without its four hyphens.
    EXPECT_EQ(first["eventUUID"].AsText().size(), 32);

    // The sign-in page of a hotel's network is no receipt.
    game.Interfere("/prod/userdb", {false, HttpResponse{.Status = 200, .Body = "<html>Welcome!</html>"}});
    Licensed::TrackFtueProgress(76);
    game.Wait(31);
    // The status was 200, so only the body tells that nobody took the event. It must still be in
    // the store.
    EXPECT_NE(Preferences::GetText("VORLA_PII_EVENT_STORE"), "");

    // Offline they wait, also for the next start, and each arrives once.
    game.SetNetwork(false);
    Licensed::TrackInAppPurchase("gems", 4.99f, "EUR");
    Licensed::TrackFtueProgress(77);
    // The same step is tracked twice, and the count further down finds it only once.
    Licensed::TrackFtueProgress(77);
    game.Wait(35);
    // The game is killed while still offline, so the purchase can reach the licensor only by way
    // of what was stored on the device.
    game.Kill();
    game.SetNetwork(true);
    game.Restart();
    game.ReachLobby();
    game.Wait(65);
    auto const later = Heard(game);
    auto const purchase =
        std::ranges::find(later, Json("purchase"), [](Json const& event) { return event["eventName"]; });
    ASSERT_NE(purchase, later.end());
    // The price arrives as text, "4.99", without the digits that a float would drag along.
    EXPECT_EQ((*purchase)["productPrice"], "4.99");
    EXPECT_EQ((*purchase)["productCurrency"], "EUR");
    EXPECT_EQ(std::ranges::count(later, Json("77"), [](Json const& event) { return event["ftueStep"]; }), 1);
    EXPECT_EQ(std::ranges::count(Names(game), "purchase"), 1);
    // The attribution belongs to the first start: the restart has not sent a second one.
    EXPECT_EQ(std::ranges::count(Names(game), "attribution"), 1);
    EXPECT_EQ(Preferences::GetText("VORLA_PII_EVENT_STORE"), "");

    // An entry is held back until sweepstakes are started. It then goes to a path of its own, and
    // the name keeps its non-ASCII letter.
    Licensed::TrackSweepstakesEntry("zoë@example.org", "summer", 2, "Zoë");
    game.Wait(1);
    EXPECT_THAT(Names(game), testing::Not(testing::Contains("sweepstakes")));
    Licensed::StartSweepstakes(true);
    game.Wait(1);
    EXPECT_EQ(Heard(game).back()["path"], "sweepstakes-test");
    EXPECT_EQ(Heard(game).back()["firstName"], "Zoë");
}

// Steps 500 to 799 are 300 events that cannot be sent, and the store holds on to 200 entries.
TEST(DataCollectionTest, OfManyThatNobodyTakesTheNewestStay) {
    Keys const keys;
    Driver game({.Player = "third-day"});
    game.SetNetwork(false);
    Licensed::TrackFtueProgress(500);
    // The store's text right after step 500, taken so that it can be searched for later. Not
    // finding it shows that room was made at the old end.
    std::string const oldest = Preferences::GetText("VORLA_PII_EVENT_STORE");
    for (int step = 501; step < 800; ++step) Licensed::TrackFtueProgress(step);
    std::string const kept = Preferences::GetText("VORLA_PII_EVENT_STORE");
    std::size_t count = 0;
    // Entries are counted by the mark "|?" in the stored text, so a change of that format has to
    // be followed here.
    for (auto at = kept.find("|?"); at != kept.npos; at = kept.find("|?", at + 1)) ++count;
    EXPECT_EQ(count, 200);
    EXPECT_EQ(kept.find(oldest), kept.npos);
}

// The two ages lie on either side of the limit: at 15 nothing may be told, at 16 there are the
// event and two consents.
TEST(DataCollectionTest, WhoConnectsFacebookIsRegisteredUnlessHeIsAChild) {
    Keys const keys;
    for (int const age : {15, 16}) {
        TestFacebook facebook;
        Driver game({.Player = "third-day"});
        TestFacebook::TrustedBy(game.Services());
        // The age is given before the sign-in, so it is known by the time there is a Facebook
        // account to register.
        Licensed::TrackUserAge(age);
        StandAloneAuthHelper::SignIn(AuthProvidersHolder::Facebook());
        game.Wait(2);
        game.Restart();
        game.ReachLobby();
        game.Wait(31);
        bool const told = std::ranges::count(Names(game), "facebookConnected") > 0;
        EXPECT_EQ(told, age == 16);
        auto const consents = game.Services().Get<LicensorService>().Consents();
        // A failed ASSERT leaves the whole test, so the second age is then not tried. It also
        // guards the indexing below.
        ASSERT_EQ(consents.size(), told ? 2 : 0);
        if (!told) continue;
        EXPECT_EQ(consents[0].Person, "ada@example.org");
        EXPECT_EQ(consents[0].Body["dataElements"][1]["value"], "Lovelace");
        // "p1" is the privacyPolicyPurpose that Keys wrote, so the purpose comes from the build's
        // settings.
        EXPECT_EQ(consents[1].Body["Purposes"][0]["Id"], "p1");
    }
}

// The sign-in is complete before the data is deleted, so there was something to register. The
// restart then has to find nothing left of it.
TEST(DataCollectionTest, WhoeverAskedToBeForgottenIsNotRegisteredAtTheNextStart) {
    Keys const keys;
    TestFacebook facebook;
    Driver game({.Player = "third-day"});
    TestFacebook::TrustedBy(game.Services());
    StandAloneAuthHelper::SignIn(AuthProvidersHolder::Facebook());
    game.WaitFor("Done!");
    game.Back();
    game.Tap("settings");
    game.Tap("Forget me");
    game.WaitFor("Delete your data?");
    game.Tap("OK");
    game.WaitFor("Your data has been deleted.");
    game.Restart();
    game.ReachLobby();
    game.Wait(31);
    // Proof that events do arrive after the restart; without it the two checks below would also
    // pass if nothing were sent.
    EXPECT_THAT(Names(game), testing::Contains("sessionStart"));
    EXPECT_THAT(Names(game), testing::Not(testing::Contains("facebookConnected")));
    EXPECT_THAT(game.Services().Get<LicensorService>().Consents(), IsEmpty());
}

TEST(DataCollectionTest, TheSystemIsNamedByItsDescription) {
    using System = Licensed::OperatingSystem;
    // The version ends at the blank or slash behind it. For Linux the 12 belongs to the
    // distribution and is left out, and an unknown system is named by its whole description.
    std::pair<char const*, System> const cases[]{
        {"Android OS 10 / API-29 (QP1A/1)", {"ANDROID", "10"}},
        {"Android 9 /build", {"ANDROID", "9"}},
        {"iPhone OS 17.1", {"IOS", "17.1"}},
        {"Debian GNU/Linux 12", {"LINUX", ""}},
        {"Haiku", {"Haiku", ""}},
    };
    for (auto const& [description, system] : cases) EXPECT_EQ(Licensed::GetDeviceOSInfo(description), system);
}

// At 15 a player is a minor in Germany and the United States but not in France, and 16 is enough
// where the country is unknown. Country codes count only in capitals, and Switzerland is treated
// like the GDPR countries although it is not in the EU.
TEST(ConsentTest, CountriesHaveTheirOwnAges) {
    using namespace Krev::CoppaGdprCompliance;
    EXPECT_TRUE(IsMinor(15, "DE"));
    EXPECT_FALSE(IsMinor(15, "FR"));
    EXPECT_TRUE(IsMinor(15, "US"));
    EXPECT_FALSE(IsMinor(16, std::nullopt));
    EXPECT_TRUE(IsGdprCountry("CH"));
    EXPECT_FALSE(IsGdprCountry("de"));
    EXPECT_FALSE(IsGdprCountry(std::nullopt));
}

// The dialog about ads.

TEST(ConsentTest, ThePlayerIsAskedOnceWhereTheLawWantsIt) {
    using namespace Krev::AdConsent;
    Driver game({.Language = "de", .Player = "third-day"});
    int closed = 0;
    Show([&] { ++closed; });
    game.WaitFor("Werbung, die zu dir passt");
    // Going back must neither close the dialog nor run the callback.
    game.Back();
    game.Wait(1);
    EXPECT_EQ(closed, 0) << "only an answer leads on";
    game.Tap("Nein, danke");
    game.WaitUntil([&] { return closed == 1; }, "the end of the dialog");
    EXPECT_TRUE(Answered());
    EXPECT_FALSE(HasGrantedConsent());
    // With an answer stored there is no dialog, and the callback runs before Show returns, so no
    // wait is needed here.
    Show([&] { ++closed; });
    EXPECT_EQ(closed, 2);

    Preferences::Delete("ADS_CONSENT_GRANTED");
    // "de" is a language without a country, so the question stays open. "en_US" names a country
    // where consent is granted without asking, and the last check finds no dialog.
    LocaleManager::SetDeviceLocaleOverride("de");
    Show();
    EXPECT_FALSE(Answered()) << "nobody knows the country yet";
    LocaleManager::SetDeviceLocaleOverride("en_US");
    Show();
    EXPECT_TRUE(HasGrantedConsent());
    EXPECT_THAT(game.See().Dialogs, IsEmpty());
}

TEST(ConsentTest, NewTextsReplaceTheShippedOnesWhenTheyCanBeRead) {
    using namespace Krev::AdConsent;
    Keys const keys;
    Driver game({.Player = "third-day"});
    auto& licensor = game.Services().Get<LicensorService>();
    // Offers texts, moves the clock, shows the popup and returns what was seen before the answer.
    // The tap on "optIn" closes the dialog, so that the next call starts from a free lobby.
    auto const showAfter = [&](TimeSpan time, std::string texts) {
        licensor.SetConsentTexts(std::move(texts));
        game.MoveClock(time);
        game.Wait(3); // another day brings the lobby anew
        game.ReachLobby();
        EventManager::Trigger(EventKeys::ShowAdConsentPopup, {});
        game.Wait(2);
        auto const sight = game.See();
        game.Tap("optIn");
        game.Wait(1);
        return sight;
    };
    EXPECT_TRUE(showAfter(0h, "{broken").Shows("Ads that suit you"));
    // The string is raw, so the escaped quotes and line break are JSON's own and are resolved only
    // when the texts are read.
    std::string const texts = R"({"lastUpdated": "7", "texts": [{"language": "DEFAULT", "header": "A \"new\"\ntitle",)"
                              R"( "optInText": "Yes", "optOutText": "No", "learnMoreText": "More"}]})";
    EXPECT_TRUE(showAfter(23h, texts).Shows("Ads that suit you")) << "it asks once a day";
    // 23 and 2 hours make 25 since the first request, so a day has passed and the new texts are
    // fetched.
    EXPECT_TRUE(showAfter(2h, texts).Shows("A \"new\"\ntitle"));
    // Valid JSON of the wrong shape, put in place of the stored texts. No time passes, so nothing
    // new is fetched and the shipped texts have to step in.
    SafeFile::Write(DataFolder::Place("AdConsentTranslations.json"), "[1]");
    EXPECT_TRUE(showAfter(0h, "").Shows("Ads that suit you"));
}

// A language listed twice gives its first entry, "2". One that is not listed gives the last
// DEFAULT, "3" and not "1".
TEST(ConsentTest, TheTextsAreChosenByTheDevicesLanguage) {
    Krev::AdConsent::ConsentText const texts{"1",
                                             {{"DEFAULT", "1"}, {"ENGLISH", "2"}, {"DEFAULT", "3"}, {"ENGLISH", "4"}}};
    EXPECT_EQ(texts.In("ENGLISH").header, "2");
    EXPECT_EQ(texts.In("GERMAN").header, "3");
}

}
