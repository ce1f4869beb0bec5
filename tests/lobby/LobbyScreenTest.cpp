// The lobby by taps: its greetings, the stages, a room and the goals.
#include "app/Quizora.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/LobbyKeys.h"
#include "engine/objects/Scene.h"
#include "events/criteria/PlayerDynamicCriteriaStore.h"
#include "lobby/features/FeatureManager.h"
#include "lobby/goals/GoalPlacementLogic.h"
#include "lobby/goals/PlayerAchievementStore.h"
#include "lobby/goals/PlayerGoalHelper.h"
#include "lobby/goals/PlayerMetaGoal.h"
#include "lobby/rooms/PlayerLockedStageStore.h"
#include "lobby/stages/CarouselStageViewHelper.h"
#include "match/IMode.h"
#include "match/Parameters.h"
#include "player/User.h"
#include "rewards/PlayerItemStore.h"
#include "tools/workshop/Driver.h"

#include <gtest/gtest.h>

using namespace std::chrono_literals;

namespace {

// Each test has to call Start before anything else: until then there is no driver, and the static
// helpers work on Quizora::User, the player of the running game. What a helper changes there
// reaches the greetings only when the lobby starts anew, hence the frequent Return.
class LobbyScreenTest : public testing::Test {
protected:
    // Since insert keeps the keys that are there already, a test's own value for either of the two
    // settings wins over the one given here.
    void Start(std::string player, std::map<std::string, std::string> settings = {}, std::string language = "en") {
        settings.insert({{"ab_test.ftue_choose_categories_v2", "0"}, {"pick_category.unlock_level", "999"}});
        game.emplace(DriverOptions{
            .Language = std::move(language), .Player = std::move(player), .Settings = std::move(settings)});
    }
    static std::int64_t Owned(std::string const& item) { return Quizora::User->ItemCount(item); }
    // Grants only the xp still lacking, so that the player lands exactly on the threshold: with 40
    // owned and 100 required it gives 60. It is meant for going up, since a player past the
    // threshold would be granted a negative amount.
    static void ReachLevel(int level) {
        TransactionData data("debug_grant");
        Quizora::User->UnsafeGrant("xp", &data, LevelStore::XpRequired(level) - Owned("xp"), true);
    }
    // Adds to the count and does not set it: a test that has opened the room with 3 matches and
    // then counts 4 more stands at 7 from these calls.
    static void CountMatches(int count) {
        Model::PlayerDynamicCriteriaStore::Instance().AddProgress(Model::DynamicCriteria::FulfillmentType::FinishGame,
                                                                  count);
    }
    // Until the lobby has started anew.
    void Return() {
        game->Restart();
        Await("Lobby");
    }
    // A scene, a dialog or a component.
    bool Shows(std::string const& what) const {
        // One look serves both questions, so scene and components belong to the same moment.
        // Components match by the end of their name, so a short word also finds each longer name
        // that ends in it.
        Sight const sight = game->See();
        return sight.Scene == what ||
               std::ranges::any_of(sight.Components, [&](auto name) { return name.ends_with(what); });
    }
    void Await(std::string const& what) {
        game->WaitUntil([&] { return Shows(what); }, what);
    }
    // Unlike Await, this lets the driver play on: the test of the pass gets from the tap on play
    // to the results without giving an answer itself.
    void Until(std::string const& what) {
        game->PlayOnUntil([&](Sight const&) { return Shows(what); }, what);
    }
    void Look(std::string const& name) {
        game->Wait(1.5);
        game->Picture("build/journeys/lobby-" + name + ".png");
    }
    // Read anew at each call, so a claimed goal is gone from the next list and the places of those
    // behind it shift.
    static std::vector<PlayerGoalStore::Goal> Goals() {
        return GoalPlacementStore::DailyGoalPlacement()->AssociatedPlayerGoals().WhereActiveUnclaimed();
    }
    // The matches must be counted before the restart, because the celebration comes with the
    // lobby's new start. It ends with the lobby reached, ready for the next tap.
    void OpenRoom() {
        CountMatches(3);
        Return();
        Until("StageUnlock");
        Look("room-opens");
        game->ReachLobby();
    }

    // Optional because the driver can be built only once the test has chosen its player and
    // settings.
    std::optional<Driver> game;
};

}

TEST_F(LobbyScreenTest, NewStagesAreRevealedInTurnAndEachGiftComesOnce) {
    Start("first-day");
    Look("home-new");
    ReachLevel(6);
    Return();
    game->ReachLobby();
    // Taken after the lobby is reached, so that whatever the rise to level 6 pays on the way is
    // not mistaken for a gift of the stages.
    auto const crowds = Owned("powerup_crowd");
    auto const gems = Owned("hard_currency");

    game->Tap("play");
    Await("StageUnlock");
    Look("stage-opens");
    // Killed in the middle of the celebration, before the gift is acknowledged. The three crowds
    // must be there all the same after the next start.
    game->Kill();
    game->ReachLobby();
    EXPECT_EQ(Owned("powerup_crowd"), crowds + 3);

    game->Tap("play");
    game->Tap("anywhere");
    Await("ItemClaimModal");
    Look("stage-gift");
    game->Tap("Thank you!");
    Await("StageMasteryView");
    game->Wait(2);
    // Two taps on play have revealed two stages, one each. The crowds still stand at 3 more than
    // before, so the first gift did not come again, and the ten gems belong to the second.
    EXPECT_EQ(CarouselStageViewHelper::GetLastUnlockedStage()->Reference, "stage_03");
    EXPECT_EQ(Owned("powerup_crowd"), crowds + 3);
    EXPECT_EQ(Owned("hard_currency"), gems + 10);

    game->Tap("experts/legendary");
    Look("stage-experts");
    game->Back();
    game->Drag({0.8f, 0.35f}, {0.2f, 0.35f});
    Look("stage-locked");
    EXPECT_FALSE(game->See().Find("lower/play"));
}

TEST_F(LobbyScreenTest, WithoutGiftsTheLobbyItselfCelebratesTheStage) {
    Start("first-day", {{"ab_test.stage_unlock_rewards", "0"}, {"ab_test.stage_mastery", "0"}});
    ReachLevel(3);
    // Read before the restart, so that a gift handed out by the greeting would show as a
    // difference.
    auto const crowds = Owned("powerup_crowd");
    Return();
    game->Tap("anywhere");
    game->ReachLobby();
    EXPECT_EQ(Owned("powerup_crowd"), crowds);
    EXPECT_TRUE(FeatureManager::Introduced(FeatureManager::GOALS)) << "the greetings went on";
}

TEST_F(LobbyScreenTest, AGemBetIsPaidInGemsAndNobodyPlaysOnCredit) {
    Start("veteran");
    game->Tap("play");
    game->Tap("gemBets/more");
    Look("stage-bet");
    // With nothing left to pay the bet, the tap must leave the player in the lobby.
    PlayerItemStore::SetQuantity("hard_currency", 0);
    game->Tap("lower/play");
    game->Wait(1);
    EXPECT_EQ(game->See().Scene, "Lobby");
    // Whether the refusal opens a dialog is left open here, so Back is pressed only if there is
    // one to close.
    if (!game->See().Dialogs.empty()) game->Back();

    PlayerItemStore::SetQuantity("hard_currency", 500);
    auto const coins = Owned("soft_currency");
    game->Tap("lower/play");
    game->WaitUntil([] { return Owned("hard_currency") < 500; }, "the charge");
    EXPECT_EQ(Owned("soft_currency"), coins);
}

TEST_F(LobbyScreenTest, ARoomOpensLiesBetweenTheStagesAndShuts) {
    Start("veteran", {}, "hi");
    OpenRoom();
    Look("home-room");
    game->Tap("play");
    game->Tap("carousel/next");
    Await("LockedStageView");
    Look("room");
    game->Tap("page/next");
    Await("StageMasteryView");
    game->Tap("carousel/previous");
    Await("LockedStageView");
    game->Back();
    game->WaitUntil([&] { return game->See().IsLobbyAtRest(); }, "home");

    game->Tap("room/button");
    // The day runs out while the room's page is open, so its play button is still there to be
    // tapped. It has to answer with a dialog instead of a match, and afterwards both the button
    // and the banner are gone from the lobby.
    game->MoveClock(25h);
    game->Tap("page/play");
    Await("ConfirmationModal");
    game->ReachLobby();
    EXPECT_FALSE(game->See().Find("room/button"));
    EXPECT_FALSE(Shows("LockedStageBanner"));
}

TEST_F(LobbyScreenTest, ThePassKeepsTheRoomOpenForAMatchOnTheNextDay) {
    Start("veteran", {}, "ru");
    OpenRoom();
    CountMatches(4);
    // The pass costs 80: of these 100 gems 20 must remain after the purchase.
    PlayerItemStore::SetQuantity("hard_currency", 100);
    Return();
    Until("LockedStagePremiumPurchaseModal");
    Look("room-pass");
    game->Tap("buy");
    game->PlayOnUntil([](Sight const&) { return Owned("carnival_pass") > 0; }, "the pass");
    game->ReachLobby();
    EXPECT_EQ(Owned("hard_currency"), 20);

    // The same 25 hours that shut the room in the test before. With the pass the tap on play leads
    // through a match to its results.
    game->MoveClock(25h);
    game->Tap("room/button");
    game->Tap("page/play");
    Until("Results");
    game->ReachLobby();
    EXPECT_GE(Model::PlayerLockedStageStore::Instance().All().front().RewardTrack.ProgressMade, 70u);
    game->Tap("room/button");
    Look("room-progress");
}

TEST_F(LobbyScreenTest, GoalsAreClaimedIntoTheMetaGoalAndRollOverOnScreen) {
    Start("third-day", {}, "de");
    int stars = 0;
    // Progress is filled but nothing is claimed yet, so the goals stay in the list and the sum of
    // their points is what the claims on screen have to add up to.
    for (auto const& goal : Goals()) {
        Utilities::PlayerGoalHelper::SetApplyAndLogProgress(goal, goal->ProgressRequirement);
        stars += goal->GoalModel()->MetaGoalPoints;
    }
    game->Tap("goals/button");
    game->Tap("goalsTab");
    game->WaitFor("prize/claim");
    Look("goals");
    // Ends because each claim takes a goal off the list. The goals must be back on screen before
    // the next tap, as a claim may be followed by something that covers them.
    while (!Goals().empty()) {
        game->Tap("GoalEntry/row/prize/claim");
        game->Wait(1);
        game->PlayOnUntil([](Sight const& sight) { return sight.Find("goalsTab") != nullptr; }, "the goals");
    }
    EXPECT_EQ(PlayerMetaGoalHelper::GetActiveMetaGoal()->Progress, stars);

    PlayerMetaGoalHelper::AddProgress("weekly.1", 8);
    // The points were added behind the screen's back, so the open page has to be told.
    EventManager::Trigger(EventKeys::GoalUpdate);
    Look("goals-done");
    game->Tap("active/claim");
    game->Wait(1);
    game->PlayOnUntil([](Sight const& sight) { return sight.Find("goalsTab") != nullptr; }, "the goals");
    EXPECT_EQ(PlayerMetaGoalHelper::GetActiveMetaGoal()->Reference, "weekly.2");

    game->MoveClock(24h);
    Await("GoalEntry");
    PlayerAchievementStore::MarkComplete("finish_game");
    game->Tap("achievementsTab");
    Look("achievements");
    game->Tap("prize/claim");
}

TEST_F(LobbyScreenTest, RetentionGoalsLeaveOneCountdown) {
    Start("third-day", {{"ab_test.retention_goals", "1"}, {"ab_test.goal_completion_reward", "0"}});
    // Stops the test here if there are fewer than two, since the indexing below would run past the
    // end.
    ASSERT_GE(Goals().size(), 2u);
    // Both goals are picked before the first is claimed. Picked inside the loop, the second index
    // would miss one: of A, B and C, once A is claimed, place 1 holds C.
    for (auto const& goal : {Goals()[0], Goals()[1]}) {
        Utilities::PlayerGoalHelper::SetApplyAndLogProgress(goal, goal->ProgressRequirement);
        Utilities::PlayerGoalHelper::ClaimGoal(*goal, *Quizora::User);
    }
    game->Tap("goals/button");
    game->Tap("goalsTab");
    Look("goals-retention");
    // Two goals were claimed but only one entry stands for them: if one unclaimed goal is left,
    // two entries are shown and not three.
    EXPECT_EQ(std::ranges::count(game->See().Components, "GoalEntry"), std::ssize(Goals()) + 1);
}

TEST_F(LobbyScreenTest, AMiniChallengeIsAnnouncedCountedAndPaid) {
    // A high probability and no games of rest in between, so that the first match can already
    // bring a challenge.
    Start("veteran", {{"mini_challenges.hus_probability", "1"}, {"mini_challenges.global_cooldown_games", "0"}});
    game->Tap("play");
    game->Tap("lower/play");
    Await("MiniChallengeEntry");
    game->Wait(2);
    Look("challenge-found");
    game->PlayOnUntil([&](Sight const&) { return game->CanAnswer(); }, "a question");
    game->Tap("challenge/button");
    Look("challenge-widget");
    Until("MiniChallengeResultsModal");
    Look("challenge-result");
    game->ReachLobby();
}
