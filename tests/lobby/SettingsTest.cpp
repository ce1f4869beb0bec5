/*
 * Drives the settings, support and rating dialogs by taps and checks what they leave behind in the
 * browser, the support service and the stored choices. A Driver runs the game with its local
 * services, while the fixture stands in for the browser and collects the addresses that would be
 * opened. Support forms are filled in by one shared helper, and the cases are then read back from
 * the service itself. Tests about lasting choices restart the game before their last checks. The
 * rating test moves the clock, since the prompt depends on the time since its last appearance.
 */
#include "app/Quizora.h"
#include "backend/LocalServer.h"
#include "backend/support/SupportService.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/LobbyKeys.h"
#include "data/local/PlayerDataHelper.h"
#include "engine/input/Input.h"
#include "engine/services/Browser.h"
#include "lobby/goals/PlayerAchievementStore.h"
#include "lobby/rating/RatingPromptRuleSet.h"
#include "lobby/rating/RatingPromptTracker.h"
#include "lobby/support/screens/SupportModal.h"
#include "scenes/LevelManager.h"
#include "services/language/LocaleManager.h"
#include "tools/workshop/Driver.h"
#include "ui/sound/SoundManager.h"

#include <gmock/gmock.h>
#include <httplib.h>

using testing::ElementsAre;
using Utilities::RatingPrompt::RatingPromptManager::PromptBlocked;

namespace {

struct Settings : testing::Test {
    // Returning true tells the game that the page was opened. The opener holds the fixture, and
    // pages opened before this call are not collected.
    void WatchTheBrowser() {
        Browser::SetOpener([this](std::string const& address) {
            pages.push_back(address);
            return true;
        });
    }

    static void WriteToSupport(Driver& game) {
        game.Tap("email");
        game.Type("ada@example.org");
        // Tab carries the focus from the address to the message, so the second text lands there
        // without another tap.
        Input::PressKey(Key::Tab);
        game.Type("More owls, please");
        game.Tap("Send");
    }

    std::vector<std::string> pages;
};

TEST_F(Settings, ThePagesComeFromTheGameItselfInThePlayersLanguage) {
    Driver game({.Language = "de", .Player = "third-day"});
    WatchTheBrowser();
    game.Tap("settings");
    for (std::string const button : {"Hilfeseiten", "Bedingungen", "Datenschutz", "Werbepartner"}) {
        game.Tap(button);
        // An address such as <service>/pages/en.html#rating is cut twice: the part behind the #
        // names the section expected in the text, and the part between service and # is what gets
        // requested. A fragment is never sent to a server.
        std::string const page = pages.back(), section = page.substr(page.find('#') + 1);
        std::string const path = page.substr(game.Services().Address().size());
        auto const answer = httplib::Client(game.Services().Address()).Get(path.substr(0, path.find('#')));
        ASSERT_TRUE(answer);
        EXPECT_THAT(answer->body, testing::HasSubstr("<section id=\"" + section + "\">\n<h1>")) << button;
        EXPECT_THAT(answer->body, testing::HasSubstr("lang=\"de\""));
    }
    // One page for each tap, none opened twice.
    EXPECT_EQ(pages.size(), 4);
}

TEST_F(Settings, SoundAndLanguageAreChosenAndKept) {
    Driver game({.Player = "third-day"});
    WatchTheBrowser();
    game.Tap("settings");
    game.Tap("Sound");
    game.Tap("Help pages");
    EXPECT_EQ(pages.size(), 1);

    game.Tap("English");
    game.Back();
    game.Wait(1);
    EXPECT_FALSE(game.See().Find("Español"));
    EXPECT_TRUE(game.See().Shows("SettingsModal")) << "the back key closes only the open list";
    game.Tap("English");
    game.Tap("Español");
    game.WaitFor("Change the language to Español?");
    // Going back from the question leaves the language as it was, which is why the next tap still
    // finds the list under English.
    game.Back();
    game.Tap("English");
    game.Tap("Deutsch");
    game.Tap("Confirm");
    // The new key alone is not enough: the old dialog may still be standing while the lobby is
    // loaded anew.
    game.WaitUntil([&] { return LocaleManager::LangKey() == "de" && !game.See().Shows("SettingsModal"); },
                   "the new lobby");
    game.Wait(2);
    game.ReachLobby();
    game.Tap("settings");
    game.WaitFor("Einstellungen");

    game.Restart();
    EXPECT_EQ(LocaleManager::LangKey(), "de");
    // The restart shows that the choice was stored, and that turning off the sound left the music
    // alone.
    EXPECT_FALSE(SoundManager::SoundEnabled());
    EXPECT_TRUE(SoundManager::MusicEnabled());
}

TEST_F(Settings, ACaseReachesTheSupportEvenBeforeASignIn) {
    Driver game;
    game.Tap("help");
    game.Tap("Contact us");
    game.Tap("message");
    game.Type("Hello. ");
    game.Tap("Send");
    game.WaitFor("Please enter your e-mail so");
    game.Back();

    // The service fails on the first attempt. The second Send must work with the address and text
    // still in the form, and the single case below shows that the failed attempt left none behind.
    game.Fault("/aid/api/opencase", "500");
    WriteToSupport(game);
    game.WaitFor("Not sent");
    game.Back();
    game.Tap("Send");
    game.Tap("Done");
    game.WaitFor("Help pages");
    game.Back();
    game.WaitUntil([&] { return game.See().Dialogs.empty(); }, "the splash");

    auto const cases = game.Services().Get<SupportService>().Cases();
    ASSERT_EQ(cases.size(), 1);
    EXPECT_EQ(cases[0]["category"], "CategoryAccount");
    EXPECT_EQ(cases[0]["email"], "ada@example.org");
    // Nobody has signed in yet, so the case carries -1 for the player.
    EXPECT_EQ(cases[0]["guid"], "-1");
    EXPECT_THAT(cases[0]["text"].AsText(), testing::HasSubstr("owls"));
}

TEST_F(Settings, AnAddressNeedsAnAtSignAndADotBehindIt) {
    // The at sign needs something before it, the dot may not follow it directly, and something
    // must stand behind the dot. It is no full check of an address: @@b.c passes.
    for (auto const* good : {"a@b.c", "a.b@c.de", "@@b.c"}) EXPECT_TRUE(SupportModal::VerifyEmail(good)) << good;
    for (auto const* bad : {"", "a.b", "a.b@c", "@b.c", "a@.c", "a@b."})
        EXPECT_FALSE(SupportModal::VerifyEmail(bad)) << bad;
}

TEST_F(Settings, TheGameAsksForARatingPolitelyAndNeverAfterOne) {
    Driver game({.Player = "third-day",
                 .Settings = {{"ab_test.app_store_rating_filter", "1"},
                              {"rating_prompt.min_level", "1"},
                              {"rating_prompt.appearance_limit", "9"},
                              {"rating_prompt.min_appear_period_hours", "24"}}});
    // The prompt comes up in the lobby, so the clock is moved and the lobby reached before the
    // event that invites it.
    auto const happyMomentAfter = [&](TimeSpan time) {
        game.MoveClock(time);
        game.ReachLobby();
        EventManager::Trigger(EventKeys::HighestTierUpdate, 9);
    };
    // The loaded player may have seen prompts before, so the count is compared with this one.
    int const before = RatingPromptTracker::RatingPromptAppearanceCount();
    // It goes on listening when the player's data is loaded anew during a change of scene.
    LevelManager::Instance().FadeInToNextLevel(SceneNames::Lobby, TransitionScene::Loader);
    PlayerDataHelper::FullReload();
    game.Wait(3);

    happyMomentAfter(25h);
    game.Tap("Not really");
    game.Tap("Write to us");
    game.WaitFor("An idea");
    WriteToSupport(game);
    game.Tap("Done");
    EXPECT_EQ(game.Services().Get<SupportService>().Cases().at(0)["category"], "CategoryFeedback");
    EXPECT_EQ(RatingPromptTracker::RatingPromptAppearanceCount(), before + 1);

    // 23h after the prompt the 24h period still blocks it; two more hours make 25h, and it may ask
    // again.
    game.MoveClock(23h);
    EXPECT_TRUE(PromptBlocked());
    happyMomentAfter(2h);
    // Watching starts here, so the list can be compared with the one rating page.
    WatchTheBrowser();
    game.Tap("Yes!");
    game.Tap("Rate it");
    EXPECT_THAT(pages, ElementsAre(game.Services().Address() + "/pages/en.html#rating"));
    EXPECT_TRUE(PlayerAchievementStore::IsComplete(Utilities::RatingPrompt::ALREADY_RATED));
    // The period is long over, so what blocks now is the stored mark of a rating, which has to
    // survive the restart.
    game.MoveClock(100h);
    game.Restart();
    game.ReachLobby();
    EXPECT_TRUE(PromptBlocked());
}

}
