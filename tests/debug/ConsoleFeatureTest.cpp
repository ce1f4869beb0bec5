// What the debug console does with the features: goals, offers, machines, the pass, leagues and live events.
#include "data/local/PlayerDataHelper.h"
#include "events/leagues/LeagueSeason.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "tests/debug/Console.h"

using namespace Console;
using testing::AllOf;
using testing::HasSubstr;

TEST(ConsoleFeatures, ChangesWhatFeaturesRememberOfThePlayer) {
    Driver game({.Player = "veteran"});
    // All rows share one game and run in order, so many build on the row before: two items pulled,
    // then the machine reset to 0. Only the report of a row's last command is compared. Braces are
    // resolved just before each command runs, not once for the row. Taking too much stops at zero:
    // 12 pass points less 20 leave 0, not -8. Hard currency is emptied before the gift box is
    // opened, so that the 15 counted afterwards is what the box gave.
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
               {"ItemMakeRich; VedodovurPullAllItems stage_01 true; VedodovurLog stage_01", "\"claimed\": 12"},
               {"BattlePassPerksModalLog {pass}", "season_perks"},
               {"SafeAreaSetDevicePropertiesCustom 1 2 0; SafeAreaPrintDeviceProperties", "\"bottom_margin\": 2.0"},
               {"AuthForceTokenExpiration false; PrintAuthServiceAuthTokenInfo", "TokenIsValid=False"},
               {"PrintAuthProviderInfo Guest", "\"authenticated\": true"},
               {"SetLangKey de; PrintLocaleInfo", "game de_US"},
               {"SetLocale en_IN; PrintLocaleInfo", "game en_IN"},
           });

    // {goal} is looked up among the active goals at each use, so the reference is fetched once,
    // before retiring, and both commands below are sure to name the same goal.
    std::string const goal = ReferenceOf("goal");
    Type("GoalRetire " + goal);
    EXPECT_EQ(Type("GoalLog " + goal), "[]");
}

TEST(ConsoleFeatures, StartsAndStopsEventsForGoodUntilTheDataLoadAgain) {
    Driver game({.Player = "veteran"});
    auto const upcoming = EventService::GetUpcomingEvents();
    // An assertion that ends the test, because front() on an empty list is undefined.
    ASSERT_FALSE(upcoming.empty());
    std::string const event = upcoming.front()->Reference();
    // Looks the event up by its reference at every call, so no event object is held across the
    // full reload below.
    auto const runs = [&] { return EventService::GetEvent(event)->IsActive(); };
    Type("EventStart " + event);
    // The start need not take effect within the command itself, so the event is polled before
    // progress is added to it.
    game.WaitUntil(runs, "the event");
    Type("EventAddProgress " + event + " 12");
    EXPECT_EQ(EventService::GetEvent(event)->Progress()->Progress, 12);
    // A start by command has to outlast a reload of the player's data; otherwise this wait would
    // run out.
    PlayerDataHelper::FullReload();
    game.WaitUntil(runs, "the event after its player was read again");

    Type("EventStopAll");
    // Unlike the start, stopping is checked at once, without a frame in between.
    EXPECT_TRUE(EventService::GetActiveEvents().empty());
    // An unknown reference is refused with an exception rather than passed over.
    EXPECT_THROW(Type("EventStart no_such_event"), KeyNotFound);
}

TEST(ConsoleFeatures, StartsAnEventOfEachKind) {
    Driver game({.Player = "veteran"});
    std::map<std::string, std::string> ofKind;
    // emplace leaves an existing key alone, so the first event of each kind is kept and later ones
    // of that kind are ignored. The map also puts the kinds in alphabetical order.
    for (auto const& event : EventService::GetAllEvents()) ofKind.emplace(event->KindName(), event->Reference());
    // Nothing is stopped between rounds: each kind is started in a game where the earlier ones may
    // still be running.
    for (auto const& [kind, event] : ofKind) {
        SCOPED_TRACE(kind + " " + event);
        // Caught inside the loop, so that one kind that fails is recorded and the remaining kinds
        // still get their turn.
        try {
            Type("EventStart " + event);
            // WaitForScene draws one frame and is content if no load is under way by then. The
            // wait before it gives a load that begins later the time to show up.
            game.Wait(1);
            WaitForScene(game);
            // The message after << is evaluated only when the expectation fails, so EventPrintInfo
            // runs just for the kinds that didn't start.
            EXPECT_TRUE(std::ranges::any_of(EventService::GetActiveEvents(), [&](auto const& active) {
                return active->Reference().starts_with(event); // a tug of war runs as a copy
            })) << Type("EventPrintInfo " + event);
        } catch (std::exception const& failure) {
            ADD_FAILURE() << failure.what();
        }
    }
}

TEST(ConsoleFeatures, ChangesHowFarThePlayerIsInEvents) {
    Driver game({.Player = "veteran"});
    // Events are started by the first row that needs them and stay on for the rows after it. A
    // kind in braces means the first event of that kind in the list, so later commands reach the
    // event that was started. GemBashEventSetGemSpend adds to the sum in spite of its name: 10 and
    // 10 make 20. Card number 99 doesn't stick, and the card reported is 2. Where two values are
    // expected in one string, with the line break between them, they must also stand next to each
    // other in the report.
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
               {"EventAddAdProgress {BasicCollection} 5 2; EventPrintProgress {BasicCollection}",
                "\"rewarded_ad_offer_progress\": 5"},
               {"EventResetAdProgress {BasicCollection}; EventPrintProgress {BasicCollection}",
                "\"rewarded_ad_offer_progress\": 0"},
               {"EventSetAdViews {BasicCollection} 1 2 3; EventRewardedAdProgress {BasicCollection}", "2 today"},
               {"EventResetAdViews {BasicCollection}; EventRewardedAdProgress {BasicCollection}", "0 in the period"},
               {"TargetBlasterAddProgress {TargetBlaster} 2; EventPrintProgress {TargetBlaster}",
                "\"applied_progress\": 2"},
               {"ChangeDynamicEventSegmentationTierNumberForType BattlePassEvent 2; "
                "ChangeDynamicEventSegmentationStreakForType BattlePassEvent 1; "
                "PrintPlayerDynamicEventSegmentationData BattlePassEvent",
                "\"tier_number\": 2,\n  \"current_success_fail_streak\": 1"},
               {"PrintSegmentationInformationForDynamicEvent {pass}", "season"},
               {"PrintSegmentationInformationForDynamicEvent hot_streak_20270301; ItemCount xp", ""},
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
    // Only the leading digits are compared, which leaves room for points of others: any score from
    // 9,000,000 to 9,099,999 starts with 90.
    EXPECT_THAT(Type("TOWInfo"), HasSubstr(": 90"));

    // Experts leave for a mission, come back at once, and bring what it pays.
    Type("EventStart {Experdition}");
    // Type alone doesn't wait for a scene as Expect does between commands, so it is done by hand
    // before the mission is started.
    WaitForScene(game);
    Type("ExperditionEventStartFirstEligibleMission");
    EXPECT_TRUE(PlayerExpertStore::Find([](auto const& expert) { return expert.IsOnMission(); }));
    // Read while the experts are away, to compare with the balance after the mission has been
    // completed.
    auto const gems = Type("ItemCount hard_currency");
    Type("ExperditionEventCompleteFirstEligibleMission");
    // An unchanged balance shows that finishing early costs no gems and that completion alone pays
    // none; a reward comes with the claim.
    EXPECT_EQ(Type("ItemCount hard_currency"), gems);
    Type("ExperditionEventClaimFirstClaimableMission");
    EXPECT_FALSE(PlayerExpertStore::Find([](auto const& expert) { return expert.IsOnMission(); }));
}

TEST(ConsoleFeatures, OpensDialogsWithMadeUpData) {
    Driver game({.Player = "veteran"});
    // The dialog's name doesn't always follow from the command: BattlePassShowPerksModal opens the
    // purchase dialog.
    for (auto const& [command, dialog] : std::initializer_list<std::pair<std::string, std::string>>{
             {"ShowDiceRollModal 3 30 3 2 4", "DiceRollModal"},
             {"ShowRetroactiveLevelUpModal 3 7 hard_currency 12", "RetroactiveLevelUpModal"},
             {"ShowLeagueSaverModal 1", "LeagueSaverModal"},
             {"LockedStagePremiumPurchaseModalShow carnival", "LockedStagePremiumPurchaseModal"},
             {"BattlePassShowPerksModal {pass}", "BattlePassPurchaseModal"},
             {"BattlePassShowLimitReachedModal {pass}", "BattlePassLimitReachedModal"},
             {"GiftboxStreakEventShowPremiumPurchaseModalUI", "GiftBoxStreakPremiumPurchaseModal"},
             {"StepUpOfferShow {stepUp}", "StepUpOfferModal"},
             {"ShowEventInfoModal expert", "EventInfoModal"},
             {"RatingPromptShow", "RatingPromptModal"},
             {"PiggyBankShowModal", "PiggyBankModal"},
         }) {
        SCOPED_TRACE(command);
        Type(command);
        game.WaitFor(dialog);
        // Returning to the lobby clears the way, so that the next command doesn't open its dialog
        // on top of this one.
        game.ReachLobby();
    }
    // Numbers that make no sense are refused before there is a dialog to wait for.
    EXPECT_THROW(Type("ShowDiceRollModal 0 0 0 0 0"), OutOfRange);
}

TEST(ConsoleFeatures, PretendsResultsOfALeague) {
    std::string sent; // the game goes on sending until it has ended
    Driver game({.Player = "veteran"});
    Type("LeaguesFakeRollover 10");
    // The result is not there as soon as the command returns; until then the pointer is null and
    // must not be read.
    game.WaitUntil([] { return LeaguesHelper::PendingSeasonResult() != nullptr; }, "the result");
    auto const result = LeaguesHelper::PendingSeasonResult();
    EXPECT_EQ(result->TierIndexDelta, 0) << "nobody comes from below the lowest tier";
    // The command's argument is the rank at which the pretended season ended.
    EXPECT_EQ(result->PrevEndingRank, 10);

    // The league service takes points of a player from himself alone; a test league takes them from anybody.
    Http::SetInterference([&](HttpRequest const& request) {
        // Bodies of all requests are strung together, whichever part of the game sent them, so the
        // check below searches for names instead of comparing the whole.
        sent += request.Body.value_or("");
        // The request is kept from the server, but the game gets a 200 with an empty object and
        // carries on as if it had been accepted.
        return Http::Interference{.Arrives = false, .Answer = HttpResponse{.Status = 200, .Body = "{}"}};
    });
    Type("LeaguesSendDummyEntries 3 100 10");
    game.Wait(1);
    // Three entries from 100 in steps of 10 have 100, 110 and 120 points. The names carry the
    // points and an index from zero, so finding the first and the last proves both the step and
    // the count.
    EXPECT_THAT(sent, AllOf(HasSubstr("TestUser-100-0"), HasSubstr("TestUser-120-2")));
}
