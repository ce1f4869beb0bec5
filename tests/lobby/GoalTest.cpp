// Goals, the meta goal above them, and achievements, as matches and days move them.
#include "data/local/Database.h"
#include "data/local/PlayerDataHelper.h"
#include "lobby/goals/GoalHelper.h"
#include "lobby/goals/GoalPlacementLogic.h"
#include "lobby/goals/GoalPlacementSchedulers.h"
#include "lobby/goals/PlayerAchievement.h"
#include "lobby/goals/PlayerAchievementHelper.h"
#include "lobby/goals/PlayerAchievementStore.h"
#include "lobby/goals/PlayerGoalHelper.h"
#include "lobby/goals/PlayerMetaGoal.h"
#include "rewards/LateRewards.h"
#include "rewards/PlayerItemStore.h"
#include "tests/match/MatchFixture.h"

using namespace std::chrono_literals;
namespace Goals = Utilities::PlayerGoalHelper;
namespace Meta = PlayerMetaGoalHelper;

namespace {

// Moves goals by matches, by the clock and by restarts, without a screen. Nothing rolls over here
// until Today() is called, so a test that has moved the clock calls it before looking at goals,
// stars or late rewards, sometimes for that effect alone.
class GoalTest : public MatchFixture {
protected:
    GoalTest() { Set("ab_test.mini_challenges", "0"); }

    static std::vector<PlayerGoalStore::Goal> Today() {
        // The schedulers end what has expired and deal what is due, so reading the goals may also
        // change them. Claimed goals stay in the result until their day is over.
        Model::GoalPlacementSchedulerStore::Update(Model::GoalPlacementSchedulerStore::All());
        return GoalPlacementStore::DailyGoalPlacement()->AssociatedPlayerGoals().WhereActive();
    }
    // In place of those that were drawn.
    std::vector<PlayerGoalStore::Goal> Give(std::vector<std::string> const& references) {
        // The drawn goals have to go first, or the placement would hold them beside the given
        // ones.
        for (auto const& goal : Today()) goal->ClearAllData();
        std::vector<GoalStore::Row> rows;
        for (auto const& reference : references) rows.push_back(GoalStore::Get(reference));
        // They last 20 hours, so passing a whole day is sure to end them.
        Goals::CreateNewGoals(*GoalPlacementStore::DailyGoalPlacement(), rows, game.Player(), game.now, game.now + 20h,
                              *PlayerStats::GetUserInstance());
        return Today();
    }
    // Fills the goal but leaves it unclaimed.
    static void Complete(PlayerGoalStore::Goal const& goal) {
        Goals::SetApplyAndLogProgress(goal, goal->ProgressRequirement);
    }
    // Starts a meta goal when none is active. A test that must not cause this asks
    // GetActiveMetaGoal itself.
    static Meta::Record MetaGoal() {
        auto const active = Meta::GetActiveMetaGoal();
        return active ? active : Meta::StartNewMetaGoal();
    }
};

}

TEST_F(GoalTest, ComeWithTheirLevelAndRollOverAtEight) {
    // Below the required level nothing is dealt.
    EXPECT_THAT(Today(), testing::IsEmpty());
    ReachLevel(5);
    ASSERT_EQ(Today().size(), 3u);
    // One step of progress marks this day's goals. A new deal starts at zero, so the sum tells
    // whether the same goals are still there.
    Goals::AddApplyAndLogProgress(Today().front(), 1);

    auto const progress = [] {
        int sum = 0;
        for (auto const& goal : Today()) sum += goal->Progress;
        return sum;
    };
    // The steps add up: 13 hours, then 35 before the start, then 19 after it. All of these still
    // belong to the first day.
    for (TimeSpan const step : {TimeSpan(13h), TimeSpan(-48h), TimeSpan(54h)}) {
        game.Pass(step);
        game.Restart();
        EXPECT_EQ(progress(), 1) << "neither midnight nor a clock set back ends the day";
    }
    // One more hour makes 20 and passes eight o'clock. A week and a year follow, to show that a
    // long absence also brings just one fresh set of three.
    for (TimeSpan const step : {TimeSpan(1h), TimeSpan(7 * 24h), TimeSpan(366 * 24h)}) {
        // The extra second steps over the boundary instead of landing on it.
        game.Pass(step + 1s);
        ASSERT_EQ(Today().size(), 3u);
        EXPECT_EQ(progress(), 0);
        EXPECT_EQ(Today().front()->ExpirationDate().TimeOfDay(), 8h);
        EXPECT_LE(Today().front()->TimeRemaining(), 24h);
        // Gives the next step something to lose.
        Goals::AddApplyAndLogProgress(Today().front(), 1);
    }
}

TEST_F(GoalTest, AClockThatWasAnHourAheadBringsNoFormerDayBack) {
    ReachLevel(5);
    // Three days leave finished goals behind, any of which could wrongly come back.
    for (int day = 0; day < 3; ++day) {
        game.Pass(24h);
        game.Restart();
        Complete(Today().front());
    }
    auto const today = Today().front();
    // Now the clock stands before the moment at which today's goals were dealt. They must stay
    // active all the same, with their progress.
    game.Pass(-1h);
    game.Restart();
    ASSERT_EQ(Today().size(), 3u);
    EXPECT_EQ(Today().front()->GoalReference, today->GoalReference);
    EXPECT_EQ(Today().front()->Progress, today->Progress);
}

TEST_F(GoalTest, AMatchCountsAnswersMatchesAndTheHighestRung) {
    ReachLevel(5);
    auto const goals = Give({"daily.answers_20", "daily.matches_3", "daily.question_8"});
    // Four right answers and then two make 6 answers in 2 matches. The highest rung is the better
    // of the two, 4, and not their sum.
    for (auto const* moves : {"rrrrw", "rrw"}) {
        Begin(never);
        Play(moves);
    }
    std::map<std::string, int> progress;
    // The goals are not fetched again, so the matches must have moved these same objects.
    for (auto const& goal : goals) progress[goal->GoalReference] = goal->Progress;
    EXPECT_EQ(progress, (decltype(progress){{"daily.answers_20", 6}, {"daily.matches_3", 2}, {"daily.question_8", 4}}));
    EXPECT_EQ(PlayerAchievementStore::GetProgress("answer_correct"), 6);
    EXPECT_EQ(PlayerAchievementStore::GetProgress("finish_game"), 2);
    EXPECT_EQ(PlayerAchievementStore::GetProgress("high_rung"), 4);
}

TEST_F(GoalTest, AGoalAndItsStarsAreClaimedOnce) {
    ReachLevel(5);
    auto const goal = Give({"daily.answers_40", "daily.matches_3", "daily.question_8"}).front();
    // Called for its effect: a meta goal has to be active before the claim can pay stars into it.
    MetaGoal();
    EXPECT_FALSE(Goals::ClaimGoal(*goal, game.Player()));
    Complete(goal);
    EXPECT_TRUE(Goals::ClaimGoal(*goal, game.Player()));
    EXPECT_FALSE(Goals::ClaimGoal(*goal, game.Player()));
    game.Restart();
    // Fetched by its own reference after the restart, so it is the stored record that refuses the
    // claim.
    EXPECT_FALSE(Goals::ClaimGoal(*PlayerGoalStore::Get(goal->Reference), game.Player()));
    // Three refused claims have added nothing to the stars of the one that succeeded.
    EXPECT_EQ(MetaGoal()->Progress, goal->GoalModel()->MetaGoalPoints);
}

TEST_F(GoalTest, WhatWasFinishedIsPaidOnceThoughNobodyClaimedIt) {
    ReachLevel(5);
    auto const gems = [] { return PlayerItemStore::GetQuantity("hard_currency"); };
    // The day may end while the game is closed or while it runs. Both must pay.
    for (bool const wasClosed : {true, false}) {
        auto const finished = Give({"daily.answers_20", "daily.coins"}).front();
        Complete(finished);
        int const before = gems(), reward = finished->GoalModel()->Rewards.front().Amount();
        // Empties what has gathered so far, so that the next Take holds this payment alone.
        LateRewards::Take();
        game.Pass(24h);
        if (wasClosed) game.Restart();
        EXPECT_EQ(Today().size(), 3u);
        EXPECT_EQ(gems(), before + reward);
        EXPECT_EQ(LateRewards::Take().GrantedItems.GetTotalAmount("hard_currency"), reward);
        // A day back and a day forward again passes the same roll-over twice, which must not pay
        // twice.
        for (TimeSpan const step : {-24h, 24h}) {
            game.Pass(step);
            game.Restart();
            Today();
            EXPECT_EQ(gems(), before + reward) << "also when the clock was wrong";
        }
    }
}

TEST_F(GoalTest, WhatWasClaimedWithASlowClockIsClaimed) {
    ReachLevel(5);
    Today();
    for (TimeSpan const slow : {3 * 24h, 366 * 24h}) {
        // The goal is looked up by name later, since the restart comes between finishing and
        // claiming it.
        auto const reference = Today().front()->GoalReference;
        Complete(Today().front());
        // Always the first weekly goal: each round ends by passing a whole week, which makes it
        // the active one again.
        Meta::AddProgress("weekly.1", MetaGoal()->MetaGoal()->GoalRequirement);
        game.Pass(-slow);
        game.Restart();
        auto const goals = Today();
        auto const finished =
            ListExtensions::Find(goals, [&](auto const& goal) { return goal->GoalReference == reference; });
        ASSERT_TRUE(finished);
        // Claimed while the clock is slow, so the claim bears a date days or a year before the
        // goal was dealt.
        EXPECT_TRUE(Goals::ClaimGoal(*finished, game.Player()));
        EXPECT_TRUE(Meta::ClaimActiveMetaGoal(game.Player()));
        game.Pass(slow);
        game.Restart();
        EXPECT_EQ(Today().size(), 3u);
        // The claimed goal is among these three and is refused as claimed, the others as
        // unfinished.
        for (auto const& goal : Today()) EXPECT_FALSE(Goals::ClaimGoal(*goal, game.Player())) << "a second time";
        EXPECT_EQ(MetaGoal()->Reference, "weekly.2");
        EXPECT_FALSE(Meta::ClaimActiveMetaGoal(game.Player())) << "a second time";
        game.Pass(7 * 24h);
        Today();
    }
}

TEST_F(GoalTest, TheStarsOfTheLastDayCountForTheWeekThatEnds) {
    ReachLevel(5);
    Today();
    auto const silver = MetaGoal()->MetaGoal();
    // One star short, so that only the stars of the unclaimed daily goal can win the prize.
    Meta::AddProgress(silver->Reference, silver->GoalRequirement - 1);
    Complete(Give({"daily.matches_3"}).front());
    LateRewards::Take();
    // Day and week end in the same gap. The finished goal must be paid before the week is closed,
    // or its stars come too late.
    game.Pass(Meta::ActiveMetaGoalPool()->TimeRemaining() + 1h);
    game.Restart();
    Today();
    EXPECT_TRUE(LateRewards::Take().GiftBoxRewards.contains(silver->Reward->ItemReference));
    // The new week begins with the same goal and without stars, so nothing of the late payment has
    // leaked into it.
    EXPECT_EQ(MetaGoal()->Reference, silver->Reference);
    EXPECT_EQ(MetaGoal()->Progress, 0);
}

TEST_F(GoalTest, SpareStarsCarryOverOnceAndTheWeekStartsAnew) {
    ReachLevel(5);
    Today();
    auto const finish = [&](int spare) {
        auto const goal = MetaGoal();
        // Adds what is missing and the spare stars on top. If a goal needed 10 and stood at 2, a
        // spare of 0 would add 8.
        Meta::AddProgress(goal->Reference, goal->MetaGoal()->GoalRequirement - goal->Progress + spare);
        Meta::MarkComplete(goal->Reference);
        return Meta::ClaimActiveMetaGoal(game.Player());
    };
    EXPECT_TRUE(finish(2));
    // By now the next goal is active and holds only the two spare stars, so there is nothing to
    // claim.
    EXPECT_FALSE(Meta::ClaimActiveMetaGoal(game.Player())) << "a second tap";
    EXPECT_EQ(MetaGoal()->Reference, "weekly.2");
    EXPECT_EQ(MetaGoal()->Progress, 2);
    EXPECT_TRUE(finish(0));
    // The two stars counted towards the second goal and are used up with it.
    EXPECT_EQ(MetaGoal()->Progress, 0);

    Meta::AddProgress(MetaGoal()->Reference, MetaGoal()->MetaGoal()->GoalRequirement);
    // This star arrives in a step of its own, after the requirement has been met, and still
    // carries over.
    Meta::AddProgress(MetaGoal()->Reference, 1);
    EXPECT_TRUE(Meta::ClaimActiveMetaGoal(game.Player()));
    EXPECT_EQ(MetaGoal()->Progress, 1) << "earned while the prize waited";

    game.Pass(7 * 24h);
    Today();
    EXPECT_EQ(MetaGoal()->Reference, "weekly.1");
}

TEST_F(GoalTest, AchievementsPayTierByTierAndMissNoStage) {
    // One jump to level ten passes several stages, and each has to count, not just the last one.
    PlayerAchievementHelper::RecordLevelUp(10);
    for (int tier = 0; tier < 3; ++tier) {
        EXPECT_EQ(PlayerAchievementStore::GetLowestClaimableRewardTierIndex("unlock_stage"), tier);
        EXPECT_TRUE(PlayerAchievementHelper::ClaimAndGrantNextClaimableRewards("unlock_stage"));
        // The next tier is taken from what was stored, not from what is in memory.
        game.Restart();
    }
    EXPECT_FALSE(PlayerAchievementHelper::ClaimAndGrantNextClaimableRewards("unlock_stage"));
}

TEST_F(GoalTest, AWeekOfClaimedGoalsReachesTheLastWeeklyPrize) {
    ReachLevel(5);
    Today();
    // An hour into a new week, so that all seven days fall within it.
    game.Pass(Meta::ActiveMetaGoalPool()->TimeRemaining() + 1h);
    int prizes = 0;
    for (int day = 0; day < 7; ++day, game.Pass(24h))
        for (auto const& goal : Today()) {
            Complete(goal);
            Goals::ClaimGoal(*goal, game.Player());
            // Asked again for each goal, because a claim puts another meta goal in its place.
            auto const meta = Meta::GetActiveMetaGoal();
            if (!meta || meta->Progress < meta->MetaGoal()->GoalRequirement) continue;
            Meta::MarkComplete(meta->Reference);
            // Adds one only if the claim succeeded. Stars beyond the requirement go to the next
            // goal.
            prizes += Meta::ClaimActiveMetaGoal(game.Player()).has_value();
        }
    EXPECT_GE(prizes, MetaGoalStore::Count()) << "after the last, the first can be won again";
}

TEST_F(GoalTest, TheWeekOutlastsAClockSetBackButNotAYear) {
    ReachLevel(5);
    Today();
    Meta::AddProgress(MetaGoal()->Reference, 1);
    // The steps follow on from each other: 30 days back, forward again to the start, then more
    // than a year ahead. The one star outlives the first two.
    for (auto const& [step, stars] : {std::pair(TimeSpan(-30 * 24h), 1), {30 * 24h, 1}, {366 * 24h, 0}}) {
        game.Pass(step);
        game.Restart();
        Today();
        EXPECT_EQ(MetaGoal()->Progress, stars);
    }
    // The end of the week is set anew after the jump, never further away than a week.
    EXPECT_LE(Meta::ActiveMetaGoalPool()->TimeRemaining(), 7 * 24h);
}

TEST_F(GoalTest, YesterdaysGoalsRestAndRetentionGoalsDifferInKind) {
    ReachLevel(5);
    auto const names = [] { return ListExtensions::Map(Today(), &Model::PlayerGoal::GoalReference); };
    for (int day = 0; day < 10; ++day) {
        auto const yesterday = names();
        game.Pass(24h);
        // Checked against the day before only. A goal may return after a day of rest.
        EXPECT_THAT(names(),
                    testing::AllOf(testing::SizeIs(3), testing::Each(testing::Not(testing::AnyOfArray(yesterday)))));
    }

    // Takes effect on the same day, without the clock being moved.
    Set("ab_test.retention_goals", "1");
    auto const given = Today();
    std::set<Model::Goal::GoalCategory> kinds;
    for (auto const& goal : given) kinds.insert(goal->GoalModel()->Category);
    // As many kinds as the placement has room for: it is full, and no kind comes twice.
    EXPECT_EQ(std::ssize(kinds), GoalPlacementStore::DailyGoalPlacement()->MaxGoalCount);
    EXPECT_FALSE(given.front()->CanBeDiscarded());
    game.Pass(400 * 24h);
    // These goals do not expire. After 400 days they are still the same ones, but may now be
    // discarded.
    EXPECT_EQ(Today(), given);
    EXPECT_TRUE(given.front()->CanBeDiscarded());
}

TEST_F(GoalTest, AnAchievementWhoseTiersHaveChangedKeepsWhatWasLeftToDo) {
    auto const targets = AchievementStore::Get("finish_game")->ProgressRequiredForTier;
    Model::PlayerAchievement moved("finish_game");
    moved.CurTierIndex = 1;
    // 3 short of its old target of 1000. Were the new target 50, the player would stand at 47
    // after the restart.
    moved.Progress = 997;
    moved.SetProgressRequiredForTier({5, 1000});
    Model::PlayerAchievement beyond("answer_correct");
    // Far beyond the last tier, as if tiers had been removed. Loading has to bring it back to the
    // last one.
    beyond.CurTierIndex = 99;
    beyond.Write();
    game.Restart();

    EXPECT_EQ(PlayerAchievementStore::GetProgress("finish_game"), targets[1] - 3);
    EXPECT_EQ(PlayerAchievementStore::GetCurTierIndex("answer_correct"),
              AchievementStore::Get("answer_correct")->LastTier());
    // Both have moved past their first tier without claiming it.
    EXPECT_EQ(PlayerAchievementStore::NumberOfAchievementsWithClaimableRewards(), 2);
    EXPECT_THAT(AchievementStore::Get("win_coins")->GetFormattedDescription(0), testing::HasSubstr(",000"));
}

TEST_F(GoalTest, ADayThatWasTakenBackIsDealtAgain) {
    ReachLevel(5);
    // The deal happens inside the transaction, so aborting it takes the goals out of the database
    // but not out of memory. The full reload does the latter.
    Com::Tarv::Sqlite::Database::StartTransaction();
    ASSERT_EQ(Today().size(), 3u);
    Com::Tarv::Sqlite::Database::AbortTransaction();
    PlayerDataHelper::FullReload();
    EXPECT_THAT(PlayerGoalStore::AllActive(), testing::IsEmpty());
    // The schedulers must not remember a deal that was taken back, or the day would stay empty.
    EXPECT_EQ(Today().size(), 3u);
}

TEST_F(GoalTest, TheCoinsAskedForFollowThePlayerOntoTheNextStage) {
    auto const first = StageStore::Get("stage_01"), second = StageStore::Get("stage_02");
    auto const coinsOf = [&](int matches) {
        return Utilities::GoalHelper::GetUserDependantProgressRequirementForWinCoinGoal(game.Player(), matches, 5);
    };
    EXPECT_EQ(coinsOf(1), first->SoftCurrencyPayoutForRewardTier(5));

    // One xp short of the second stage: the first match is still played on the first stage and the
    // second on the next, so the sum has one payout of each.
    PlayerItemStore::SetQuantity("xp", LevelStore::XpRequired(second->UnlockLevel) - 1);
    EXPECT_EQ(coinsOf(2), first->SoftCurrencyPayoutForRewardTier(5) + second->SoftCurrencyPayoutForRewardTier(5));
    // So many matches run off the end of the levels, where the sum must go on growing.
    EXPECT_GT(coinsOf(100'000), coinsOf(2)) << "past the last level";
}

TEST_F(GoalTest, AMetaGoalThatHasLeftTheDataIsPassedOver) {
    ReachLevel(5);
    // A stored, active record whose reference the data no longer knows. Loading must get past it,
    // and a new meta goal starts with the first.
    Model::PlayerMetaGoal gone("retired");
    gone.IsActive = true;
    gone.Write();
    game.Restart();
    Today();
    EXPECT_EQ(MetaGoal()->Reference, "weekly.1");
}
