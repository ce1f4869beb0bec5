// What stages pay, their stars and records, and which features are open.
#include "lobby/LobbyTutorials.h"
#include "lobby/features/FeatureManager.h"
#include "lobby/stages/CarouselStageViewHelper.h"
#include "lobby/stages/PlayerStageDataManager.h"
#include "lobby/stages/StageUnlocking.h"
#include "tests/match/MatchFixture.h"

class StageTest : public MatchFixture {};

TEST_F(StageTest, ABandPaysByTheQuestion) {
    // A copy, so the changed tiers stay out of the store.
    Model::Stage stage = *StageStore::GetFirstCampaignStage();
    stage.RewardTiers = {{.QuestionTierIndex = 4, .SoftCurrency = 100}, {.QuestionTierIndex = 9, .SoftCurrency = 300}};
    // Tier indexes count from 0, so the first band covers five questions at 20 coins each and the
    // second five more at 60. Seven questions pay 100 + 2 * 60 = 220, and twelve pay no more than
    // both bands together, 400.
    for (auto const [questions, coins] : {std::pair{0, 0}, {2, 40}, {5, 100}, {7, 220}, {12, 400}})
        EXPECT_EQ(stage.SoftCurrencyPayoutForRewardTier(questions), coins) << questions;
    EXPECT_EQ(stage.TotalSoftCurrencyPayout(), 0) << "the bands end below the top";
    // The third band would pay 601 / 5 = 120.2 for each question. Rounded down to 120 it adds 600,
    // so the total is 1000 and not 1001.
    stage.RewardTiers.push_back({.QuestionTierIndex = 14, .SoftCurrency = 601});
    EXPECT_EQ(stage.TotalSoftCurrencyPayout(), 1000) << "a rung pays whole coins";
}

TEST_F(StageTest, StarsGrowWithTheCash) {
    Model::Stage stage;
    // A stage without thresholds for its stars has no progress at all, rather than one of zero.
    EXPECT_FALSE(stage.GetStageMasteryProgress(10));
    stage.StageMasteryInfo = {{0, 0}, {1, 1000}, {2, 5000}, {3, 20000}};
    struct Case {
        int Cash, Stars, Gained, Span;
    };
    // Gained and span are measured between the star reached and the next one: 2500 is 1500 above
    // the first star, on the 4000 from 1000 to 5000. At the last star there is no next one, so the
    // whole cash is set against the last threshold, 25000 of 20000.
    for (auto const [cash, stars, gained, span] :
         {Case{0, 0, 0, 1000}, {1000, 1, 0, 4000}, {2500, 1, 1500, 4000}, {25000, 3, 25000, 20000}}) {
        SCOPED_TRACE(cash);
        EXPECT_EQ(stage.GetMasteryStarsForStage(cash), stars);
        EXPECT_EQ(stage.GetStageMasteryProgress(cash)->Gained, gained);
        EXPECT_EQ(stage.GetStageMasteryProgress(cash)->Span, span);
    }
}

TEST_F(StageTest, OnlyAHigherSafeRungIsARecord) {
    using namespace PlayerStageDataManager;
    // -1 stands below the first rung and sets no record; equalling the old rung sets none either.
    EXPECT_FALSE(SetHighscoreForStageIfApplicable("stage_01", -1));
    EXPECT_TRUE(SetHighscoreForStageIfApplicable("stage_01", 9));
    EXPECT_FALSE(SetHighscoreForStageIfApplicable("stage_01", 9));
    EXPECT_TRUE(SetHighscoreForStageIfApplicable("stage_02", 4));
    game.Restart();
    EXPECT_EQ(GetHighscoreForStage("stage_02"), 4);
    // The highest rung is taken over all stages, so the later 4 on another stage doesn't lower it,
    // and both records outlive the restart.
    EXPECT_EQ(HighestTierIndexReached(), 9);
}

TEST_F(StageTest, ANoteOfAStageThatIsGoneHealsItself) {
    ReachLevel(6);
    StageUnlockHelper::UpdateLastUnlockedStageToStageReference("demolished");
    CarouselStageViewHelper::UpdateLastUnlockedStageToStage("demolished");
    // Neither note names a stage that exists. Both are set to the stage that fits the level, and
    // the null result keeps this repair from passing as a newly opened stage.
    EXPECT_EQ(StageUnlocking::NoteNewStage(6), nullptr) << "nothing is celebrated, or given, a second time";
    EXPECT_EQ(StageUnlockHelper::GetUserLastUnlockedStage()->Reference, "stage_03");
    EXPECT_EQ(CarouselStageViewHelper::GetLastUnlockedStage()->Reference, "stage_03");
}

TEST_F(StageTest, ABeginnerCanPayForHisFirstThreeMatches) {
    int const price = StageStore::GetFirstCampaignStage()->BaseCost.Amount;
    auto const start = ItemStore::Get("soft_currency")->InitialValue;
    // The player is left with one coin before each round and is filled up to what he would have
    // after paying for the matches so far: the full start, then one price less, then two. From the
    // third match played on nothing is added, and the one coin remains.
    for (int played = 0; played < 4; ++played) {
        Own("soft_currency", 1);
        LobbyTutorials::GrantEnoughSoftCurrencyToNotGetStuckInFTUE(game.Player(), played);
        EXPECT_EQ(Owned("soft_currency"), played < 3 ? start - played * price : 1) << played;
    }
}

TEST_F(StageTest, AFeatureNeedsItsSwitchItsLevelAndEveryFilter) {
    using enum Model::FeatureFilter::FilterType;
    ReachLevel(5);
    struct Case {
        bool Enabled;
        int Level;
        std::vector<Model::FeatureFilter> Filters;
        bool Available;
    };
    // The game speaks English here, so a list that allows en passes and one that blocks it fails.
    // The last row shows that one passing filter is not enough: the None filter beside it refuses.
    // Level 5 is enough for a feature that unlocks at 5.
    for (int row = 0; auto const& each : std::vector<Case>{{true, 5, {}, true},
                                                           {true, 6, {}, false},
                                                           {false, 1, {}, false},
                                                           {true, 1, {{LangAllowedList, {"de", "en"}}}, true},
                                                           {true, 1, {{LangBlockedList, {"en"}}}, false},
                                                           {true, 1, {{LocaleAllowedList, {"nowhere"}}}, false},
                                                           {true, 1, {{LangAllowedList, {"en"}}, {None, {}}}, false}}) {
        Model::Feature feature;
        feature.Enabled = each.Enabled;
        feature.UnlockLevel = each.Level;
        feature.Filters = each.Filters;
        EXPECT_EQ(feature.Available(), each.Available) << "row " << row;
        ++row;
    }
}
