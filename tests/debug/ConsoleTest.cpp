// What the debug console does with the player, his device and a match.
#include "debug/stubs/ABTestTester.h"
#include "debug/stubs/ConsoleHooks.h"
#include "debug/stubs/FTUEStateAccessorStub.h"
#include "debug/stubs/LongTouchDetector.h"
#include "debug/stubs/TestPlayerVedodovurMachineStore.h"

#include "core/time/QzoSystemTime.h"
#include "engine/objects/Scene.h"
#include "engine/services/Preferences.h"
#include "lobby/cosmetics/EquippedItems.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "lobby/features/FeatureManager.h"
#include "match/screens/GameController.h"
#include "player/PlayerStats.h"
#include "player/User.h"
#include "services/authentication/QzoAuthService.h"
#include "tests/debug/Console.h"
#include "tools/workshop/Script.h"

#include <sstream>

using namespace Console;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// True if the command can be typed by its name alone. Arguments are described in one string,
// separated by spaces, and one with '=' has a default: "claims=1" may be left out, a bare "claims"
// would have to be given. Empty pieces are skipped, so a command without arguments counts as well.
bool NeedsNothing(ConsoleCommand const& command) {
    for (std::string_view const argument : StringExtensions::Split(command.Arguments, ' '))
        if (!argument.empty() && argument.find('=') == argument.npos) return false;
    return true;
}

}

// Reports are not looked at; a command passes if neither it nor the frames after it throw. All
// commands share one game, so each meets whatever the earlier ones left behind.
TEST(Console, EveryCommandThatNeedsNothingRuns) {
    Driver game({.Player = "veteran"});
    // Skipped by name, whatever arguments they declare. SetGuestCredential, for one, changes the
    // account that is signed in, and the commands after it would run for somebody else.
    std::set<std::string_view> const otherwise{"ThrowException", "LogCrashReporterException", "ForceUpdate",
                                               "SetGuestCredential"};
    for (auto const& command : ConsoleCommands::All()) {
        if (!NeedsNothing(command) || otherwise.contains(command.Name)) continue;
        SCOPED_TRACE(command.Name);
        try {
            Type(std::string(command.Name));
            // Gives work that a command puts off to later frames the chance to fail while its name
            // is still in the trace.
            game.Wait(0.3);
            WaitForScene(game);
        } catch (std::exception const& failure) {
            ADD_FAILURE() << failure.what();
        }
    }
}

TEST(Console, OnTheSplashACommandSaysThatItNeedsAPlayer) {
    Driver game;
    // The login streak gets its number so that the refusal is about the player and not about a
    // missing argument.
    for (auto const* const command :
         {"FreeBoxStreakReset", "FreeBoxStreakAdvance", "MakeEligibleForInitialGiftBoxes", "BoxExtraAdCardPrintInfo",
          "CalendarPrintEligibility", "ExpertEventResetPlayerLeaderboardRecords", "FTUEEventCompleteAll",
          "LeaguesCheckEligible", "MetaGoalAlmostRefresh", "MetaGoalStartNew", "PlayerStreaksSetLoginStreak 3"})
        EXPECT_THROW(Type(command), InvalidOperation) << command;
}

TEST(Console, WordsBecomeArgumentsOrAreRefused) {
    Driver game;
    // Quotes hold several words together as one argument. A preference that was never set reads as
    // null, not as zero. Help finds commands by a part of the name, in any case.
    Expect(game, {
                     {"PreferencesSetString greeting \"Hello there\"; PreferencesGetString greeting", "Hello there"},
                     {"PreferencesSetInt number 7; PreferencesGetInt number", "7"},
                     {"PreferencesGetFloat nothing", "null"},
                     {"? freebox", "FreeBoxStreakAdvance claims=1\n    Simulate X free"},
                 });
    EXPECT_THROW(Type("NoSuchCommand"), KeyNotFound);
    EXPECT_THROW(Type("PreferencesSetInt number"), MissingArgument);
    EXPECT_THROW(Type("PreferencesSetInt number seven"), InvalidFormat);
    // One word too many is a matter of format, not ignored; one too few, as above, has an
    // exception of its own.
    EXPECT_THROW(Type("PreferencesGetInt one two"), InvalidFormat);
    EXPECT_THROW(Type("LinkAuthProvider Carrier"), InvalidFormat);
    // The refused commands above must not have touched the 7 stored by the second row.
    EXPECT_EQ(Preferences::GetInt("number"), 7);
}

TEST(Console, GivesAndTakesWhatThePlayerHas) {
    Driver game({.Player = "veteran"});
    // Taking more than there is ends at zero: 30 granted less 10 leaves 20, and 50 more leave 0.
    // An unknown item is neither granted nor refused. A second grant of the same hat doesn't raise
    // its count above 1.
    Expect(game,
           {
               {"ItemMakePoor; ItemCount soft_currency", "0"},
               {"ItemMakeRich; ItemCount soft_currency", "1000000000"},
               {"ItemCount powerup_crowd", "20"},
               {"CurrencyConsumeAll; ItemGrant hard_currency 30; ItemConsume hard_currency 10; ItemCount hard_currency",
                "20"},
               {"ItemConsume hard_currency 50; ItemCount hard_currency", "0"},
               {"ItemGrant no_such_item 5; ItemCount no_such_item", "0"},
               {"CosmeticsConsumeBySlot Hat; CosmeticsGrantBySlot Hat; CosmeticsGrantBySlot Hat; ItemCount hat_party",
                "1"},
           });

    Type("ExpertGrantAll");
    // ExpertGrantAll passes over legendary experts, so the expected number is all ordinary ones
    // plus the legendary ones the player already owned.
    EXPECT_EQ(PlayerExpertStore::All().size(), ExpertStore::All([](auto const& expert) {
                                                   return !expert.Legendary ||
                                                          PlayerExpertStore::IsExpertOwned(expert.Reference);
                                               }).size());
    // A stage that doesn't exist is no error, and the experts already there stay.
    Type("ExpertGrantLegendaryForStage no_such_stage");
    EXPECT_FALSE(PlayerExpertStore::All().empty());
    // With nobody left, the legendary expert found below can only come from the grant for
    // stage_01.
    Type("ExpertConsumeAll");
    EXPECT_TRUE(PlayerExpertStore::All().empty());
    Type("ExpertGrantLegendaryForStage stage_01");
    EXPECT_TRUE(PlayerExpertStore::HasLegendaryExpertForStage("stage_01"));

    // Relies on the hat granted in the last row above; it is put on so that taking it away meets
    // an item in use.
    Type("EquipItem hat_party");
    Type("CosmeticsConsumeBySlot Hat");
    EXPECT_EQ(Model::EquippedItems::GetEquippedItemRef(Model::EquippableItem::Slots::Hat), "");
}

TEST(Console, LevelsThatWereTakenStayAwayAfterTheNextStart) {
    Driver game({.Player = "veteran"});
    int const before = Quizora::User->Level;
    Type("XPLevel 3");
    EXPECT_EQ(Quizora::User->Level, before + 3);
    Type("XPAlmostLevel");
    // One point short of the next level: with a span of 100, 99 are gained.
    EXPECT_EQ(Quizora::User->XpForCurrentLevel().Gained, Quizora::User->XpForCurrentLevel().Span - 1);

    Type("XPResetFull");
    EXPECT_EQ(Quizora::User->Level, 1);
    // Levels lowered only in memory would be back after a restart, so the reset has to have
    // reached the stored data.
    game.Restart();
    // The player is null until his data are loaded, and the lines below read through the pointer.
    game.WaitUntil([] { return Quizora::User != nullptr; }, "the player");
    EXPECT_EQ(Quizora::User->Level, 1);
    EXPECT_EQ(Quizora::User->TotalXp(), 0);
}

TEST(Console, MovesTheClockAndChangesSettingsAndFeatures) {
    Driver game({.Player = "veteran"});
    DateTime const now = QzoSystemTime::Now();
    // Rounds to the nearest hour, so the moments that pass while the test runs don't count: an
    // hour and two seconds is still 1.
    auto const hoursAhead = [&] { return std::chrono::round<std::chrono::hours>(QzoSystemTime::Now() - now).count(); };
    // Without an argument the clock moves one hour ahead.
    Type("ServerTimeAdjust");
    EXPECT_EQ(hoursAhead(), 1);
    Type("ServerTimeAdjust -3");
    // Adjustments add up: 1 and -3 make -2. ServerTimeReturn drops the sum, however it came about.
    EXPECT_EQ(hoursAhead(), -2);
    Type("ServerTimeReturn");
    EXPECT_EQ(hoursAhead(), 0);

    Expect(game, {
                     {"SetSetting money_pot_amount 77; GetSetting money_pot_amount", "77"},
                     {"GetSettingAsFloat money_pot_amount", "77"},
                     {"SetUserDataCreatedAt 2024 2 29 5; UserDataStoreGet created_at", "2024-02-29T05:00:00.0000000"},
                     {"SetTotalSpent 500; AddPurchaseToPurchaseStats 0; AdsPrintSpenderStatus", "\"days_since\": 0.0"},
                 });
    Type("EnableFeature goals false");
    EXPECT_FALSE(FeatureManager::IsAvailable(FeatureManager::GOALS));
    Type("EnableFeature goals true");
    EXPECT_TRUE(FeatureManager::IsAvailable(FeatureManager::GOALS));
}

TEST(Console, AnotherGuestsCredentialOpensHisAccount) {
    Driver game({.Player = "third-day"});
    auto const& service = QzoAuthService::Instance();
    // Copies, because the service will answer for another player after the reset. The credential
    // is the only way back to this account.
    std::string const first = service.UserId(), credential = service.GetCredential(AuthProvidersHolder::Guest());
    std::string const lifelines = Type("ItemCount powerup_crowd");
    game.SetPaused(true); // his records go to the server
    game.Wait(2);
    game.SetPaused(false);
    Quizora::Instance().FullGameReset(nullptr);
    game.WaitFor("Play as guest");
    game.Tap("signIn/guest");
    // Being authenticated isn't enough, as that could still be the first player; the id has to
    // differ too.
    game.WaitUntil([&] { return service.IsAuthenticated() && service.UserId() != first; }, "another player");
    game.WaitUntil([] { return Quizora::User != nullptr; }, "his data");

    // Makes the two accounts differ widely, so that a mix-up of their data shows in the count at
    // the end.
    Type("ItemMakeRich");
    Type("SetGuestCredential " + credential);
    game.WaitUntil([&] { return service.IsAuthenticated() && service.UserId() == first; }, "the first player");
    game.ReachLobby();
    EXPECT_EQ(Type("ItemCount powerup_crowd"), lifelines) << "the other player's wealth is not his";
}

TEST(Console, HidesAnObjectAndShowsItAgain) {
    Driver game({.Player = "third-day"});
    // The colon in ": active" matters, since "inactive" contains "active" and would match as well.
    // A culture that can't be used, n0!, leaves the earlier de-AT in force.
    Expect(game, {
                     {"DebugSetStateForSceneObjectByName NavigationBarCell false; DebugGetStateForSceneObjectByName "
                      "NavigationBarCell",
                      "inactive"},
                     {"DebugSetStateForSceneObjectByName NavigationBarCell true; DebugGetStateForSceneObjectByName "
                      "NavigationBarCell",
                      ": active"},
                     {"DebugPrintComponentFields LobbyController", "lobbyPanels"},
                     {"DebugPrintComponentFields NoSuchType", ""},
                     {"DebugOverrideCurrentCulture de-AT; DebugOverrideCurrentCulture n0!; GetCurrentCulture", "de-AT"},
                 });
    // Without an argument the command shows the display; a second call neither hides it nor adds
    // another.
    for (int i = 0; i < 2; ++i) Type("ToggleClientStats");
    EXPECT_EQ(Scenes::WithTag("ClientStatsDisplay").size(), 1U);
    game.WaitFor("MB · Lobby");
    Type("ToggleClientStats false");
    EXPECT_TRUE(Scenes::WithTag("ClientStatsDisplay").empty());
}

TEST(Console, LeadsThroughAMatch) {
    Driver game({.Player = "veteran"});
    Type("PvPStartGame");
    game.PlayOnUntil([&](auto const&) { return game.CanAnswer(); }, "a question");
    // A reference into the running controller, good only while the match scene lives, so
    // everything is read from it before the results appear.
    auto const& match = *Scenes::Running().Top().GetBelow<GameController>(true)->Match();
    int const questions = match.TotalQuestions();

    Type("SkipQuestions 2");
    game.WaitUntil([&] { return game.CanAnswer(); }, "the third question");
    // The index starts at zero: after two skipped questions the third has index 2.
    EXPECT_EQ(match.Question().Index, 2);
    // The last tier's question is taken because the match is only at its third, so forcing it
    // makes a visible jump.
    std::string const other = match.Logic().TierInfos().back().Question.Reference;
    Type("QuestionForce " + other);
    EXPECT_EQ(match.Question().Question.Reference, other);

    Type("ShowTryAgainLifelineModal true true 1 0 false true 3 stage_01");
    game.WaitFor("TryAgainLifelineModal");
    game.Wait(1);
    // The argument is the number of right answers to end with. It is given while the dialog is
    // still open, which must not hold up the end.
    Type("EndGame " + std::to_string(questions));
    EXPECT_EQ(match.Logic().NumberOfQuestionsAnsweredCorrectly(), questions);
    game.PlayOnUntil([](Sight const& sight) { return sight.Scene == "Results"; }, "the results");
}

TEST(Console, StandInsForTestsRememberOnlyWhatTheyAreTold) {
    Driver game({.Player = "third-day"});
    auto const machine = VedodovurMachineStore::All().at(0);
    auto const& stats = *PlayerStats::GetUserInstance();
    TestPlayerVedodovurMachineStore machines;
    auto const fresh = machines.GetMachine(machine, stats);
    // Until a machine is written, each read makes a new one; after WriteMachine the store hands
    // back the one it was given.
    EXPECT_NE(machines.GetMachine(machine, stats), fresh);
    machines.WriteMachine(fresh);
    EXPECT_EQ(machines.GetMachine(machine, stats), fresh);

    auto const test = FromJson<Utilities::ABTestTester::ABTestInfo>(
        Json::Parse(R"({"name": "boxes", "abGroups": [{"name": "large"}, {"name": 7}]})"));
    // A group whose name isn't a string keeps its place in the list as an empty optional and
    // doesn't make the whole parse fail.
    EXPECT_THAT(test.Groups(), ElementsAre(testing::Optional(std::string("large")), std::nullopt));
    EXPECT_FALSE(FTUEStateAccessorStub().IsComplete("ftue_money_ladder_rules"));
}

TEST(Console, DriveRunsItsCommands) {
    Driver game;
    std::ostringstream out;
    // The game starts without a player, and the debug command after this one needs him to be
    // loaded.
    Script::Run(game, "lobby", out);
    Script::Run(game, "debug ItemMakeRich", out);
    Script::Run(game, "see", out);
    // The stream is never cleared, so each check searches everything printed so far. The amount is
    // matched by its first digits with separators, which fits 1,000,000,000 as the lobby shows it.
    EXPECT_THAT(out.str(), HasSubstr("\"1,000,00"));
    Script::Run(game, "debug ?", out);
    EXPECT_THAT(out.str(), HasSubstr("ItemMakeRich\n    Grant a lot of everything"));
}
