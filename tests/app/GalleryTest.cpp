/*
 * Runs the gallery in a hidden window and operates it by simulated taps, stepping each frame
 * itself so that nothing depends on real time. Crash reports are gathered from before the engine
 * starts, so a resource that fails to load on any visited page shows up at the end.
 */
#include "app/gallery/Gallery.h"

#include <gtest/gtest.h>

#include "app/Quizora.h"
#include "data/local/Database.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/objects/Scene.h"
#include "engine/services/CrashReporter.h"
#include "engine/services/DataFolder.h"
#include "engine/text/Text.h"
#include "support/Support.h"

// A visitor turns the pages and changes the language, by taps.
TEST(GalleryTest, TurnsItsPagesAndSpeaksAllLanguages) {
    TempFolder const folder;
    DataFolder::Set(folder.Path());
    std::vector<std::string> reports;
    // Registered without an owner, and it writes into the local vector by reference. It therefore
    // has to be cleared before the test returns.
    CrashReporter::Reports().AddForGood(
        [&](CrashReport const& report) { reports.push_back(report.Origin + ": " + report.Message); });
    Engine::Start({.width = 640, .height = 1136, .hidden = true});
    Quizora::SetUp();
    Scenes::Load("Gallery");
    auto const pass = [](int frames) {
        // Time passes only here: 20 frames of 1/30 second make about 0.67 seconds for a page to
        // change.
        for (int i = 0; i < frames; ++i) Engine::Frame(1 / 30.);
    };
    auto const tap = [&](std::string_view name) {
        Input::Tap(Input::On(*Scenes::FindObject(name)));
        pass(20);
    };
    pass(3);
    EXPECT_TRUE(Scenes::FindObject("Home")->ActiveSelf());
    tap("/Gallery/next");
    EXPECT_TRUE(Scenes::FindObject("Question")->ActiveSelf());
    EXPECT_FALSE(Scenes::FindObject("Home")->ActiveSelf());

    // Jumps straight to the page with the texts. The same key is then read before and after the
    // language changes, so only the translation can make the difference.
    Scenes::FindObject("Gallery")->Get<Gallery>()->Show(5);
    pass(20);
    std::string const english = Scenes::FindObject("Texts")->FindBelow("key")->Get<Text>()->Content();
    tap("/Gallery/Texts/languages/german");
    pass(20);
    std::string const german = Scenes::FindObject("Texts")->FindBelow("key")->Get<Text>()->Content();
    EXPECT_NE(english, german);
    EXPECT_TRUE(Scenes::FindObject("Texts")->ActiveSelf()) << "the same page, in the new language";
    EXPECT_THAT(reports, testing::IsEmpty()) << "a picture, sound or text is missing";
    CrashReporter::Reports().Clear();
    Com::Tarv::Sqlite::Database::Close();
}
