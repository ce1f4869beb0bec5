// What the results offer, without their screen: the replay, its discount, and the bonuses of ads.
#include "match/results/Replay.h"
#include "MatchFixture.h"
#include "lobby/features/FeatureManager.h"
#include "lobby/goals/PlayerAchievementStore.h"
#include "match/Parameters.h"
#include "match/questions/QuestionStore.h"
#include "match/results/ResultsAdBonus.h"

using namespace testing;

namespace {

class ReplayTest : public MatchFixture {
protected:
    // Ends with a played match whose rewards are calculated, so the tests can go straight to the
    // replay and the bonuses.
    ReplayTest() {
        ReachLevel(20);
        // Clears what the lobby still has to introduce, because a replay is refused while
        // something waits there, as the test of the stage shows.
        PlayerAchievementStore::MarkComplete("ftue_lobby_collect_bank");
        for (auto const& feature : FeatureManager::GetUnlockedFeatures())
            FeatureManager::SetAsIntroduced(feature->Reference);
        Begin(4);
        Play("rrrrra");
        match->Results()->CalculateBaseAndBonusCurrencyAndXP();
    }
};

TEST_F(ReplayTest, TheDiscountGrowsToItsMostAndItsChanceMovesAgainstTheLuck) {
    Set("replay_discount.discount_chance_initial", "0.5");
    ReplayDiscountDiscounter discounter;
    EXPECT_FALSE(discounter.UpdateDiscounter(false, true));
    // A call that gave no discount raised the chance by 0.1, from 0.5 to 0.6.
    EXPECT_FLOAT_EQ(discounter.CurrentDiscountChance(), 0.6f);
    std::vector<int> percents;
    while (discounter.UpdateDiscounter(true, false)) percents.push_back(ReplayDiscountDiscounter::GetLoggingAmount());
    // Each discount adds 5 percent from 10 up to 30, and the sixth call is refused. The five that
    // succeeded lowered the chance by 0.1 each, from 0.6 to 0.1.
    EXPECT_THAT(percents, ElementsAre(10, 15, 20, 25, 30));
    EXPECT_FLOAT_EQ(discounter.CurrentDiscountChance(), 0.1f);

    // A new object starts at the old percentage, so the value outlives the discounter until it is
    // reset.
    EXPECT_FLOAT_EQ(ReplayDiscountDiscounter().CurrentDiscountPercent(), 0.3f) << "the next results go on from here";
    ReplayDiscountDiscounter::ResetPlayerDataForFirstReplay();
    EXPECT_EQ(ReplayDiscountDiscounter().CurrentDiscountPercent(), 0);
}

TEST_F(ReplayTest, TheNextMatchChargesThePriceThatWasShown) {
    Set("replay_discount.discount_chance_initial", "1");
    Replay const replay(mode);
    EXPECT_EQ(replay.CostBeforeDiscount().Amount, 560);
    // The first discount is 10 percent: 560 less 56.
    EXPECT_EQ(replay.Cost().Amount, 504);

    auto const coins = Owned("soft_currency");
    ASSERT_TRUE(replay.Prepare({}));
    EXPECT_EQ(Owned("soft_currency"), coins);
    // Preparing takes no coins. It leaves the mode in the game's parameters, and the match made
    // from that mode charges the reduced price.
    Game::Match(Quizora::Instance().GameParameters()->Mode).Charge();
    EXPECT_EQ(Owned("soft_currency"), coins - 504);
    EXPECT_EQ(replay.Discounter()->NumOfConsecutiveReplays(), 1);

    QuestionStore::ForceAllQuestionsAsNonGlobal();
    EXPECT_FALSE(replay.Prepare({}));
    // A replay that found no questions isn't counted.
    EXPECT_EQ(replay.Discounter()->NumOfConsecutiveReplays(), 1);
}

TEST_F(ReplayTest, ThereIsNoneWhileTheLobbyHasAStageToOpenOrThePriceIsOutOfReach) {
    Own("soft_currency", 0);
    EXPECT_TRUE(Replay(mode).CanPlayAgain());
    Set("allow_replay_on_insufficient_coins", "0");
    EXPECT_FALSE(Replay(mode).CanPlayAgain());
    // Exactly the price before any discount, so having just enough is enough.
    Own("soft_currency", 560);
    EXPECT_TRUE(Replay(mode).CanPlayAgain());
    StageUnlockHelper::UpdateLastUnlockedStageToStageReference("stage_05");
    EXPECT_FALSE(Replay(mode).CanPlayAgain());
}

TEST_F(ReplayTest, AnAdAddsItsShareRoundedUpAndMayBringALevel) {
    ResultsData& results = *match->Results();
    ResultsAdBonus bonus(results, *mode);
    // The ad adds what goes beyond the first share: half of 100 + 25 is 62.5, which becomes 63.
    Set("rewarded_ad_results_coin_multiplier", "1.5");
    results.BaseSoftCurrencyReward = 100;
    results.BonusSoftCurrencyReward = 25;
    Own("soft_currency", 0);
    EXPECT_EQ(bonus.OnAdViewed(ResultsAdBonus::COINS).Amount, 63);
    // An unknown place yields no amount and leaves the purse at 63.
    EXPECT_EQ(bonus.OnAdViewed("somewhere else").Amount, std::nullopt);
    EXPECT_EQ(Owned("soft_currency"), 63);

    // One point short of level 21, so any XP from the ad lifts the player, and the level brings 3
    // gems.
    Own("xp", LevelStore::XpRequired(21) - 1);
    bonus.OnAdViewed(ResultsAdBonus::XP);
    EXPECT_TRUE(results.JustLevelled);
    EXPECT_EQ(results.TotalHardCurrency(), 3);
}

}
