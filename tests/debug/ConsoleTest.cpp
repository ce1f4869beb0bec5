// Commands are typed as a developer would, in the running game.
#include "debug/ConsoleCommands.h"

#include <gmock/gmock.h>

#include "app/Quizora.h"
#include "backend/LocalServer.h"
#include "core/time/QzoSystemTime.h"
#include "data/local/PlayerDataHelper.h"
#include "debug/stubs/ABTestTester.h"
#include "debug/stubs/ConsoleHooks.h"
#include "debug/stubs/FTUEStateAccessorStub.h"
#include "debug/stubs/LongTouchDetector.h"
#include "debug/stubs/TestPlayerVedodovurMachineStore.h"
#include "engine/objects/Scene.h"
#include "engine/services/Preferences.h"
#include "events/EventService.h"
#include "events/battlepass/PlayerBattlePassStore.h"
#include "events/leagues/LeagueSeason.h"
#include "lobby/cosmetics/EquippedItems.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "lobby/features/FeatureManager.h"
#include "lobby/goals/GoalPlacementLogic.h"
#include "match/screens/GameController.h"
#include "player/PlayerStats.h"
#include "player/User.h"
#include "services/authentication/QzoAuthService.h"
#include "tools/workshop/Driver.h"
#include "tools/workshop/Script.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// What a command may name in braces: an event of that kind, today's goal and the running pass. All follow the calendar.
std::string ReferenceOf(std::string_view name) {
    if (name == "goal")
        return GoalPlacementStore::Get("daily")->AssociatedPlayerGoals().WhereActive().at(0)->GoalReference;
    if (name == "pass") return Model::PlayerBattlePassStore::FirstActive()->BattlePassEvent->Reference;
    for (auto const& event : EventService::GetAllEvents())
        if (event->KindName() == name) return event->Reference();
    throw DriveFailure("There is no event of the kind " + std::string(name));
}

std::string Type(std::string line) {
    for (auto open = line.find('{'); open != line.npos; open = line.find('{', open)) {
        auto const length = line.find('}', open) - open + 1;
        line.replace(open, length, ReferenceOf(std::string_view(line).substr(open + 1, length - 2)));
    }
    return ConsoleCommands::Run(line);
}

void WaitForScene(Driver& game) {
    game.Frame();
    game.WaitUntil([] { return !Quizora::Instance().SceneLoadInProgress(); }, "the scene");
}

struct Row {
    std::string_view Commands; // one after the other
    std::string_view Report;   // words that the last one says
};

void Expect(Driver& game, std::initializer_list<Row> rows) {
    for (auto const& [commands, expected] : rows) {
        SCOPED_TRACE(commands);
        try {
            std::string report;
            for (std::string_view const line : StringExtensions::Split(commands, "; ")) {
                report = Type(std::string(line));
                WaitForScene(game);
            }
            EXPECT_THAT(report, HasSubstr(expected));
        } catch (std::exception const& failure) {
            ADD_FAILURE() << failure.what();
        }
    }
}

bool NeedsNothing(ConsoleCommand const& command) {
    for (std::string_view const argument : StringExtensions::Split(command.Arguments, ' '))
        if (!argument.empty() && argument.find('=') == argument.npos) return false;
    return true;
}

}

TEST(Console, EveryCommandThatNeedsNothingRuns) {
    Driver game({.Player = "veteran"});
    std::set<std::string_view> const otherwise{"ThrowException", "LogCrashReporterException", "ForceUpdate",
                                               "SetGuestCredential"};
    for (auto const& command : ConsoleCommands::All()) {
        if (!NeedsNothing(command) || otherwise.contains(command.Name)) continue;
        SCOPED_TRACE(command.Name);
        try {
            Type(std::string(command.Name));
            game.Wait(0.3);
            WaitForScene(game);
        } catch (std::exception const& failure) {
            ADD_FAILURE() << failure.what();
        }
    }
}

TEST(Console, WordsBecomeArgumentsOrAreRefused) {
    Driver game;
    Expect(game, {
                     {"PreferencesSetString greeting \"Hello there\"; PreferencesGetString greeting", "Hello there"},
                     {"PreferencesSetInt number 7; PreferencesGetInt number", "7"},
                     {"PreferencesGetFloat nothing", "null"},
                     {"? freebox", "FreeBoxStreakAdvance claims=1\n    Simulate X free"},
                 });
    EXPECT_THROW(Type("NoSuchCommand"), KeyNotFound);
    EXPECT_THROW(Type("PreferencesSetInt number"), MissingArgument);
    EXPECT_THROW(Type("PreferencesSetInt number seven"), InvalidFormat);
    EXPECT_THROW(Type("PreferencesGetInt one two"), InvalidFormat);
    EXPECT_THROW(Type("LinkAuthProvider Carrier"), InvalidFormat);
    EXPECT_EQ(Preferences::GetInt("number"), 7);
}

TEST(Console, GivesAndTakesWhatThePlayerHas) {
    Driver game({.Player = "veteran"});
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
    EXPECT_EQ(PlayerExpertStore::All().size(), ExpertStore::All([](auto const& expert) {
                                                   return !expert.Legendary ||
                                                          PlayerExpertStore::IsExpertOwned(expert.Reference);
                                               }).size());
    Type("ExpertGrantLegendaryForStage no_such_stage");
    EXPECT_FALSE(PlayerExpertStore::All().empty());
    Type("ExpertConsumeAll");
    EXPECT_TRUE(PlayerExpertStore::All().empty());
    Type("ExpertGrantLegendaryForStage stage_01");
    EXPECT_TRUE(PlayerExpertStore::HasLegendaryExpertForStage("stage_01"));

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
    EXPECT_EQ(Quizora::User->XpForCurrentLevel().Gained, Quizora::User->XpForCurrentLevel().Span - 1);

    Type("XPResetFull");
    EXPECT_EQ(Quizora::User->Level, 1);
    game.Restart();
    game.WaitUntil([] { return Quizora::User != nullptr; }, "the player");
    EXPECT_EQ(Quizora::User->Level, 1);
    EXPECT_EQ(Quizora::User->TotalXp(), 0);
}

TEST(Console, MovesTheClockAndChangesSettingsAndFeatures) {
    Driver game({.Player = "veteran"});
    DateTime const now = QzoSystemTime::Now();
    auto const hoursAhead = [&] { return std::chrono::round<std::chrono::hours>(QzoSystemTime::Now() - now).count(); };
    Type("ServerTimeAdjust");
    EXPECT_EQ(hoursAhead(), 1);
    Type("ServerTimeAdjust -3");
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

TEST(Console, ChangesWhatFeaturesRememberOfThePlayer) {
    Driver game({.Player = "veteran"});
    Expect(game,
           {
               {"AchievementResetAllVisible; AchievementRecordProgress finish_game 2; GoalLog no_such_goal", "[]"},
               {"GoalApplyProgress {goal} 1; GoalLog {goal}", "\"progress\": 1"},
               {"PlayerGoalSetExpiryDate {goal} 5 7 30; GoalLog {goal}", "2027-03-05T07:30:00"},
               {"GoalSetDailyAlmostExpired {goal}; GoalLog {goal}", "2027-03-01T12:00:"},
               {"GoalExpirePlacement daily; GoalPlacementLog daily", "\"progress\": 0"},
               {"FTUEReset ftue_lobby_giftbox; FTUELog ftue_lobby_giftbox", "to come"},
               {"FTUEComplete; FTUELog ftue_lobby_giftbox", "complete"},
               {"FTUEChooseCategoriesReset; FTUEChooseCategoriesAdd History; FTUEChooseCategoriesAdd Science; "
                "FTUEChooseCategoriesRemove History; FTUEChooseCategoriesPrintInfo",
                "Player Chosen Categories: Science"},

               {"LTOReset; LTOStartOffer encore; LTOPrintActive", "encore"},
               {"LTOSetMinutesTillNextReminder encore 0; LTOPrintInfo encore", "\"runs\": true"},
               {"LTOEndOffer encore; LTOPrintActive", "{}"},
               {"LTOEligibility starter_pack", "new_player.level: not met"},
               {"DailyDealsLog; DailyDealsExpire 60; DailyDealsLog", "\"bought\""},
               {"VIPAddMinutes -5; VIPPrintInfo", "\"member\": false"},
               {"VIPAddMinutes 5; VIPPrintInfo", "\"member\": true"},
               {"VIPResetEverything; VIPPrintInfo", "\"member\": false"},
               {"StoreSegmentLog hard_currency_placement", "gems_1"},
               {"VedodovurPullNItems stage_01 2; VedodovurLog stage_01", "\"claimed\": 2"},
               {"VedodovurResetProgress stage_01; VedodovurLog stage_01", "\"claimed\": 0"},
               {"VedodovurRigDiscount stage_01; VedodovurPullNItems stage_01 1; VedodovurPrintCurrentDiscountChance "
                "stage_01",
                "\"discount_percent\": 0.1"},

               {"PiggyBankForceStart piglet_in_a_hurry; PiggyBankApplyProgress 20; PiggyBankLog", "\"points\": 200"},
               {"CalendarClaimCurrentDay; CalendarPrintInfo", "\"claimed\": true"},
               {"CalendarResetClaims; CalendarPrintInfo", "\"claimed\": false"},
               {"BattlePassEventMakeProgress {pass} 12; BattlePassEventLog", "\"free_points\": 12"},
               {"BattlePassEventMakeProgress {pass} -20; BattlePassEventLog", "\"free_points\": 0"},
               {"DynamicCriteriaAddProgress carnival.opens 1", "\"progress\": 1"},
               {"LockedStageUnlock carnival; LockedStageLog carnival", "unlocked"},
               {"GiftboxGrindProgress stage_06 3; GiftboxGrindLog", "3 of 10"},
               {"GiftboxGrindResetProgress; GiftboxGrindLog", "0 of 10"},
               {"BoxSetGrantedCount 4; BoxPrintForcedDrawsForNextBox", "\"boxes_opened\": 4"},
               {"ItemConsume hard_currency 99999; GiftBoxWithHCItemMultiplier; ItemCount hard_currency", "15"},
               {"QzoLiveBannerSet true 5 2 0; QzoLiveBannerPrintInfo",
                "yes, from 2027-03-02T00:00:00.000Z to 2027-03-02T05:00"},
               {"SetLocale en_IN; PrintLocaleInfo", "game en_IN"},
           });

    std::string const goal = ReferenceOf("goal");
    Type("GoalRetire " + goal);
    EXPECT_EQ(Type("GoalLog " + goal), "[]");
}

TEST(Console, StartsAndStopsEventsForGoodUntilTheDataLoadAgain) {
    Driver game({.Player = "veteran"});
    auto const upcoming = EventService::GetUpcomingEvents();
    ASSERT_FALSE(upcoming.empty());
    std::string const event = upcoming.front()->Reference();
    auto const runs = [&] { return EventService::GetEvent(event)->IsActive(); };
    Type("EventStart " + event);
    game.WaitUntil(runs, "the event");
    Type("EventAddProgress " + event + " 12");
    EXPECT_EQ(EventService::GetEvent(event)->Progress()->Progress, 12);
    PlayerDataHelper::FullReload();
    game.WaitUntil(runs, "the event after its player was read again");

    Type("EventStopAll");
    EXPECT_TRUE(EventService::GetActiveEvents().empty());
    EXPECT_THROW(Type("EventStart no_such_event"), KeyNotFound);
}

TEST(Console, StartsAnEventOfEachKind) {
    Driver game({.Player = "veteran"});
    std::map<std::string, std::string> ofKind;
    for (auto const& event : EventService::GetAllEvents()) ofKind.emplace(event->KindName(), event->Reference());
    for (auto const& [kind, event] : ofKind) {
        SCOPED_TRACE(kind + " " + event);
        try {
            Type("EventStart " + event);
            game.Wait(1);
            WaitForScene(game);
            EXPECT_TRUE(std::ranges::any_of(EventService::GetActiveEvents(), [&](auto const& active) {
                return active->Reference().starts_with(event); // a tug of war runs as a copy
            })) << Type("EventPrintInfo " + event);
        } catch (std::exception const& failure) {
            ADD_FAILURE() << failure.what();
        }
    }
}

TEST(Console, ChangesHowFarThePlayerIsInEvents) {
    Driver game({.Player = "veteran"});
    Expect(game,
           {
               {"EventStart {BingoGoalEvent}; DebugReloadScene; BingoGoalEventChangeCurrentCardNumber 2; "
                "BingoGoalEventAddProgressToGoal bingo_2_answers 3; BingoGoalEventPrintEventProgress",
                "\"current_goal_progress\": 3"},
               {"BingoGoalEventCompleteCurrentCard; BingoGoalEventPrintEventProgress", "\"bingos\": 2"},
               {"BingoGoalEventChangeCurrentCardNumber 99; BingoGoalEventPrintEventProgress", "\"card\": 2"},
               {"EventStart {GemBashEvent}; DebugReloadScene; GemBashEventSetGemSpend 10; GemBashEventSetGemSpend 10",
                "\"gems\": 20"},
               {"GemBashEventClaimTier 0", "true"},
               {"EventStart {GiftBoxStreakEvent}; DebugReloadScene; GiftboxStreakEventSetTier 3; GiftboxStreakEventLog",
                "\"highest_tier\": 3"},
               {"ChangeCollectionEventSegmentationTierNumberForType BasicCollection 2; "
                "ChangeCollectionEventSegmentationStreakForType BasicCollection -1; PrintEventTypeSegmentInformation "
                "BasicCollection",
                "\"tier_number\": 2,\n  \"current_success_fail_streak\": -1"},
               {"EventStart first_steps; DebugReloadScene; EarlyEngagementDisableAbTest; "
                "EarlyEngagementEventAddProgress 2; EarlyEngagementEnableAbTest; EventPrintInfo first_steps",
                "\"active\": true"},
               {"EventStart {Rivals}; RivalsPrintState {Rivals}", "\"state\": 0"},
               {"EventStart {Expert} -1 24; EventMoveStartTime {Expert} 30 60; EventPrintInfo {Expert}",
                "\"active\": false"},
               {"ExpertEventStartToMatchDebugLeaderboard {Expert} guests_debug; EventPrintInfo {Expert}",
                "\"end_time\": \"2027-03-01T13:00:00.000Z\""},
           });

    // Both teams have other players, too.
    Type("EventStart {TugOfWar}");
    game.Wait(1);
    Type("TOWTeamProgress 9000000 false");
    game.Wait(1);
    Type("TOWInfo");
    game.Wait(1);
    EXPECT_THAT(Type("TOWInfo"), HasSubstr(": 90"));

    // Experts leave for a mission, come back at once, and bring what it pays.
    Type("EventStart {Experdition}");
    WaitForScene(game);
    Type("ExperditionEventStartFirstEligibleMission");
    EXPECT_TRUE(PlayerExpertStore::Find([](auto const& expert) { return expert.IsOnMission(); }));
    auto const gems = Type("ItemCount hard_currency");
    Type("ExperditionEventCompleteFirstEligibleMission");
    EXPECT_EQ(Type("ItemCount hard_currency"), gems);
    Type("ExperditionEventClaimFirstClaimableMission");
    EXPECT_FALSE(PlayerExpertStore::Find([](auto const& expert) { return expert.IsOnMission(); }));
}

TEST(Console, AnotherGuestsCredentialOpensHisAccount) {
    Driver game({.Player = "third-day"});
    auto const& service = QzoAuthService::Instance();
    std::string const first = service.UserId(), credential = service.GetCredential(AuthProvidersHolder::Guest());
    Quizora::Instance().FullGameReset(nullptr);
    game.WaitFor("Play as guest");
    game.Tap("signIn/guest");
    game.WaitUntil([&] { return service.IsAuthenticated() && service.UserId() != first; }, "another player");
    game.WaitUntil([] { return Quizora::User != nullptr; }, "his data");

    Type("SetGuestCredential " + credential);
    game.WaitUntil([&] { return service.IsAuthenticated() && service.UserId() == first; }, "the first player");
}

TEST(Console, HidesAnObjectAndShowsItAgain) {
    Driver game({.Player = "third-day"});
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
    auto const& match = *Scenes::Running().Top().GetBelow<GameController>(true)->Match();
    int const questions = match.TotalQuestions();

    Type("SkipQuestions 2");
    game.WaitUntil([&] { return game.CanAnswer(); }, "the third question");
    EXPECT_EQ(match.Question().Index, 2);
    std::string const other = match.Logic().TierInfos().back().Question.Reference;
    Type("QuestionForce " + other);
    EXPECT_EQ(match.Question().Question.Reference, other);

    Type("EndGame " + std::to_string(questions));
    EXPECT_EQ(match.Logic().NumberOfQuestionsAnsweredCorrectly(), questions);
    game.PlayOnUntil([](Sight const& sight) { return sight.Scene == "Results"; }, "the results");
}

TEST(Console, PretendsResultsOfALeague) {
    std::string sent; // the game goes on sending until it has ended
    Driver game({.Player = "veteran"});
    Type("LeaguesFakeRollover 10");
    game.WaitUntil([] { return LeaguesHelper::PendingSeasonResult() != nullptr; }, "the result");
    auto const result = LeaguesHelper::PendingSeasonResult();
    EXPECT_EQ(result->TierIndexDelta, 0) << "nobody comes from below the lowest tier";
    EXPECT_EQ(result->PrevEndingRank, 10);

    // The league service takes points of a player from himself alone; a test league takes them from anybody.
    Http::SetInterference([&](HttpRequest const& request) {
        sent += request.Body.value_or("");
        return Http::Interference{.Arrives = false, .Answer = HttpResponse{.Status = 200, .Body = "{}"}};
    });
    Type("LeaguesSendDummyEntries 3 100 10");
    game.Wait(1);
    EXPECT_THAT(sent, AllOf(HasSubstr("TestUser-100-0"), HasSubstr("TestUser-120-2")));
}

TEST(Console, StandInsForTestsRememberOnlyWhatTheyAreTold) {
    Driver game({.Player = "third-day"});
    auto const machine = VedodovurMachineStore::All().at(0);
    auto const& stats = *PlayerStats::GetUserInstance();
    TestPlayerVedodovurMachineStore machines;
    auto const fresh = machines.GetMachine(machine, stats);
    EXPECT_NE(machines.GetMachine(machine, stats), fresh);
    machines.WriteMachine(fresh);
    EXPECT_EQ(machines.GetMachine(machine, stats), fresh);

    auto const test = FromJson<Utilities::ABTestTester::ABTestInfo>(
        Json::Parse(R"({"name": "boxes", "abGroups": [{"name": "large"}, {"name": 7}]})"));
    EXPECT_THAT(test.Groups(), ElementsAre(testing::Optional(std::string("large")), std::nullopt));
    EXPECT_FALSE(FTUEStateAccessorStub().IsComplete("ftue_money_ladder_rules"));
}

TEST(Console, DriveRunsItsCommands) {
    Driver game;
    std::ostringstream out;
    Script::Run(game, "lobby", out);
    Script::Run(game, "debug ItemMakeRich", out);
    Script::Run(game, "see", out);
    EXPECT_THAT(out.str(), HasSubstr("\"1,000,00"));
    Script::Run(game, "debug ?", out);
    EXPECT_THAT(out.str(), HasSubstr("ItemMakeRich\n    Grant a lot of everything"));
}
