/*
 * Checks how rewards are worked out, replaced, combined and granted, how stages and bets open up
 * and scale them, and how analytics texts are stored. Each fixture builds a LoadedGame from small
 * JSON tables, so the expected numbers can be worked out from the rows above the tests. The
 * stores, AB tests and settings are then reached through static calls, and what one line sets (an
 * owned hat, an active test, the last unlocked stage) steers the lines below it. The order of
 * statements within a test therefore matters. The event data test at the end needs no game at all.
 */
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "events/EventService.h"
#include "lobby/experts/records/Expert.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "match/BetScaleUnlockPolicy.h"
#include "rewards/ItemNames.h"
#include "rewards/PlayerItemStore.h"
#include "rewards/RewardScaler.h"
#include "rewards/records/ScalableReward.h"
#include "services/analytics/EventData.h"
#include "services/language/records/Translation.h"
#include "tests/data/LoadedGame.h"

using Model::ItemAmount;
using Model::ItemAmountWithData;
using testing::ElementsAre;

namespace {

// The alternates form chains: a hat can turn into a scarf, and the scarf's row points on to
// "gems", which states no base amount but a range from 3 to 7. "circle" names itself as its own
// alternate, and "default_alternate" is the row that ends up paying when no other can.
struct RewardsTest : testing::Test {
    LoadedGame game{R"({
        "item": [
            {"reference": "soft_currency", "type": "Currency"}, {"reference": "hard_currency", "type": "Currency"},
            {"reference": "hat", "type": "Cosmetic"}, {"reference": "scarf", "type": "Cosmetic"},
            {"reference": "swap", "type": "PowerUp"},
            {"reference": "shell", "type": "CollectionPoint"}, {"reference": "any card", "type": "RandomCard"},
            {"reference": "no card", "type": "RandomCard"}, {"reference": "xp", "type": "UserStat"}],
        "random_card_reward_pools": [{"reference": "any", "item": "any card"}],
        "item_amount_multiplier": [{"reference": "half more", "multiplier": 1.5}, {"reference": "fifth", "multiplier": 0.2}],
        "alternate_reward": [
            {"reference": "default_alternate", "alternate": {"item": "soft_currency", "base_amount": 9}},
            {"reference": "scarf", "alternate": {"item": "scarf", "base_amount": 1, "alternate_reward": "gems"}},
            {"reference": "gems", "alternate": {"item": "hard_currency"}, "override_min_value": 3, "override_max_value": 7},
            {"reference": "circle", "alternate": {"item": "hat", "base_amount": 1, "alternate_reward": "circle"}}]
    })"};

    // One hat whose alternate is looked up by the given reference in alternate_reward. An empty
    // reference names no row, which leads to the default alternate.
    static ItemAmountWithData Hat(char const* alternate) {
        ItemAmountWithData hat("hat", 1);
        hat.AlternateRewardReference = alternate;
        return hat;
    }
};

// Halves go to the even neighbour: 3 times 1.5 is 4.5 and gives 4, while 5 times 1.5 is 7.5 and
// gives 8. A result below one is lifted to 1, even from a base of 0, and an empty multiplier
// reference leaves the base of 7 as it is.
TEST_F(RewardsTest, MultipliersRoundToEvenAndNeverTakeTheLastPiece) {
    for (auto const& [base, multiplier, amount] :
         {std::tuple{3, "half more", 4}, {5, "half more", 8}, {1, "fifth", 1}, {0, "fifth", 1}, {7, "", 7}}) {
        ItemAmountWithData reward("soft_currency", base);
        reward.AmountMultiplierReference = multiplier;
        EXPECT_EQ(reward.Amount(), amount) << base << " times " << multiplier;
    }
    // The operator rounds in the same way as the table's multipliers: 3.5 becomes 4 and 2.5
    // becomes 2.
    EXPECT_EQ((ItemAmount{"xp", 7} * 0.5f).Amount, 4);
    EXPECT_EQ((ItemAmount{"xp", 5} * 0.5f).Amount, 2);
    // Ten thousand million does not fit into an int, so the product stops at the largest int and
    // does not wrap around.
    EXPECT_EQ((ItemAmount{"xp", 2'000'000'000} * 5).Amount, std::numeric_limits<int>::max());
    // A currency counts as a single card whatever its amount, while power-ups show their number.
    EXPECT_EQ((ItemAmount{"soft_currency", 250}.CardDisplayAmount()), 1);
    EXPECT_EQ((ItemAmount{"swap", 3}.CardDisplayAmount()), 3);
}

TEST_F(RewardsTest, PurchasedSoftCurrencyGrowsInStepsOfFiveHundred) {
    ItemAmountWithData const coins("soft_currency", 1000);
    // While this test is off, the factor is ignored and the 1000 coins stay 1000.
    ABTests::SetActive("scale_purchase_soft_currency", false);
    EXPECT_EQ(coins.ScaleRewardsForPurchase(1.7f).Amount(), 1000);
    ABTests::SetActive("scale_purchase_soft_currency", true);
    // 1000 times 1.7 is 1700, which lies nearer to 1500 than to 2000.
    EXPECT_EQ(coins.ScaleRewardsForPurchase(1.7f).Amount(), 1500);
    // 1250 lies halfway between 1000 and 1500 and goes up, so a purchase can gain more than its
    // factor says.
    EXPECT_EQ(coins.ScaleRewardsForPurchase(1.25f).Amount(), 1500);
    // Only the soft currency is tried with success here; hard currency keeps its 10 although the
    // AB test is active.
    EXPECT_EQ(ItemAmountWithData("hard_currency", 10).ScaleRewardsForPurchase(1.7f).Amount(), 10);
}

TEST_F(RewardsTest, NobodyGetsAHatTwice) {
    // The player owns no hat yet, so the reward stays a hat. The quantity set on the next line is
    // what makes the same reward turn into its alternate.
    EXPECT_EQ(Hat("scarf").ReplaceWithAltIfCannotEarnMore().ItemReference, "hat");
    PlayerItemStore::SetQuantity("hat", 1);
    EXPECT_EQ(Hat("scarf").ReplaceWithAltIfCannotEarnMore().ItemReference, "scarf");
    // Without a named alternate the 9 coins of "default_alternate" are paid.
    EXPECT_EQ(Hat("").ReplaceWithAltIfCannotEarnMore().Amount(), 9);
    // The circle's alternate is again a hat, which the player has, and its own alternate is the
    // circle once more. The search has to end all the same, and it ends at the soft currency.
    EXPECT_EQ(Hat("circle").ReplaceWithAltIfCannotEarnMore().ItemReference, "soft_currency");
    // With the scarf owned too, the chain goes one step further, from hat to scarf to "gems", and
    // ends in hard currency.
    PlayerItemStore::SetQuantity("scarf", 1);

    // What is shown is what is granted, although the amount is drawn by chance.
    Model::ItemsToGrant const items({Hat("scarf")});
    // The total is asked for under the item that the chain ends in, while the base amount below is
    // still found under the hat, as the reward was stated.
    int const shown = items.GetTotalAmount("hard_currency");
    EXPECT_THAT(shown, testing::AllOf(testing::Ge(3), testing::Le(7)));
    EXPECT_EQ(items.GetBaseAmount("hat"), 1);
    TransactionData data("test");
    game.Player().Grant(items, data);
    EXPECT_EQ(game.Player().ItemCount("hard_currency"), shown);

    // Also where a screen and the grant each start from the reward as it is stated.
    for (int grants = 2; grants <= 10; ++grants) {
        // Each turn builds a new hat reward, so nothing is carried over in the object. The amount
        // must still equal the one first shown, which means a repeated draw for the same reward
        // gives the same number. After the tenth grant the player holds ten times that amount.
        EXPECT_EQ(Hat("scarf").ReplaceWithAltIfCannotEarnMore().Amount(), shown);
        game.Player().Grant(std::vector{Hat("scarf")}, data);
        EXPECT_EQ(game.Player().ItemCount("hard_currency"), grants * shown);
    }
}

// The two ways of combining keep different orders, so they cannot be swapped where the order is
// seen.
TEST_F(RewardsTest, EqualItemsAreCombinedInTheOrderInWhichTheyCome) {
    // A combined item stands where it came last: the 100 and 50 coins become 150 behind the hard
    // currency.
    auto const combined = ItemAmountWithData::CombineDuplicatesAndReplaceByAltIfNeeded(
        {{"soft_currency", 100}, {"hard_currency", 5}, {"soft_currency", 50}});
    EXPECT_THAT(combined,
                ElementsAre(ItemAmountWithData("hard_currency", 5), ItemAmountWithData("soft_currency", 150)));
    // Here it stands where it came first, so the 15 coins stay in front.
    Model::ItemAmounts const amounts({{"soft_currency", 10}, {"hard_currency", 2}, {"soft_currency", 5}});
    EXPECT_THAT(amounts.AsItemAmountsList(),
                ElementsAre(ItemAmount{"soft_currency", 15}, ItemAmount{"hard_currency", 2}));
}

TEST_F(RewardsTest, ScalableRewardsFollowWhatAMatchCosts) {
    Model::Stage stage;
    stage.BaseCost = {"soft_currency", 1000};
    Model::ScalableReward reward{"daily", {"hard_currency", 5}, 1.5f};
    EXPECT_EQ(reward.GetReward(stage), ItemAmountWithData("soft_currency", 1500));

    // With a bet, the stage's own cost of 1000 is left out. The first campaign stage's cost times
    // 3 for the bet times 1.5 for the reward is its cost times 9 / 2, here in whole numbers.
    Model::BetScale bet;
    bet.BetMultiplier = 3;
    int const first = StageStore::GetFirstCampaignStage()->BaseCost.Amount;
    EXPECT_EQ(reward.GetReward(stage, &bet).Amount(), first * 9 / 2) << "bets are priced by the first stage";
    // A multiple of 0 switches the scaling off, and the stated 5 hard currency is paid.
    reward.SoftCurrencyRewardAsMultipleOfHUSCost = 0;
    EXPECT_EQ(reward.GetReward(stage), ItemAmountWithData("hard_currency", 5));
}

// No event is started here, so the shell has nothing to count towards. "any card" is named by a
// row of random_card_reward_pools and "no card" is not, which is the only difference between them.
TEST_F(RewardsTest, PointsNeedARunningEventAndRandomCardsAPool) {
    EXPECT_TRUE(ItemAmountWithData("hat", 1).IsValid());
    EXPECT_FALSE(ItemAmountWithData("shell", 1).IsValid());
    EXPECT_TRUE(ItemAmountWithData("any card", 1).IsValid());
    EXPECT_FALSE(ItemAmountWithData("no card", 1).IsValid());
}

// What is left to animate is the 300 granted plus the 50 announced, less what was recorded: 350,
// then 250 after 100 were shown.
TEST_F(RewardsTest, ACountedUpRewardRemembersHowFarItWas) {
    GrantedRewards rewards(Model::ItemAmounts({{"soft_currency", 300}, {"swap", 1}}));
    rewards.GiftBoxRewards.AddRewards("gold", {Model::GrantedItems(ItemAmount{"hard_currency", 4})});
    rewards.SetFutureItemsToBeAnimated(ItemAmount{"soft_currency", 50});
    EXPECT_EQ(rewards.GetLeftToAnimate("soft_currency"), 350);
    rewards.RecordAnimated("soft_currency", 100);
    // The appended coin is granted but does not raise the number left to animate, which stays 250
    // and not 251.
    rewards.Append(GrantedRewards(ItemAmount{"soft_currency", 1}));
    EXPECT_EQ(rewards.GetLeftToAnimate("soft_currency"), 250);
    GrantedRewards shownBeside;
    // Inheriting shares the tracker and does not copy it: the 250 recorded on the second object
    // bring the first one down to 0.
    shownBeside.InheritAnimatedRewardsTracker(rewards);
    shownBeside.RecordAnimated("soft_currency", 250);
    EXPECT_EQ(rewards.GetLeftToAnimate("soft_currency"), 0);

    // The filter takes the coins out of the direct grants but leaves the gift box alone, so the 4
    // hard currency inside it are still counted.
    auto const others = rewards.Without(Model::Item::Types::Currency);
    EXPECT_EQ(others.AllItemsGranted().Amount("soft_currency"), 0);
    EXPECT_EQ(others.AllItemsGranted().Amount("hard_currency"), 4);
}

TEST(ItemNamesTest, ItemsSpeakThePlayersLanguage) {
    LoadedGame const game;
    // The translator is supplied through a static call and would outlast this test, hence the
    // empty one supplied at its end.
    Language::Supply({.Translate = [](std::string_view key) { return TranslationStore::Get(key)->En; }});
    auto const nameOf = [](char const* item) { return ItemNameHelper::GetItemName(*ItemStore::Get(item)); };
    EXPECT_EQ(nameOf("soft_currency"), "Coins");
    // An expert is also an item under the same reference, and that item's name comes from the
    // expert's NameReference.
    auto const expert = ExpertStore::All().front();
    EXPECT_EQ(nameOf(expert->Reference.c_str()), TranslationStore::Get(expert->NameReference)->En);
    EXPECT_EQ(ItemNameHelper::GetLocalizedRarityString(Model::Item::Rarities::Rare), "Rare");
    EXPECT_EQ(ItemNameHelper::GetItemTypeName(Model::Item::Types::PowerUp), "Lifeline");
    EXPECT_EQ(ItemNameHelper::GetItemTypeName(Model::Item::Types::Currency), "");
    Language::Supply({});
}

// Two stages open at the same level: the campaign goes A, B and C, D.
class StagesTest : public testing::Test {
protected:
    // "event" is no campaign stage and "room" is locked, so neither takes part in the sequence,
    // and the indices run from A at 0 to D at 3. The bets are listed out of order on purpose of
    // the lookup: their bet_index ranks them, not their row.
    LoadedGame game{R"({
        "stage": [
            {"reference": "A", "active": true, "unlock_level": 1, "is_campaign_stage": true, "xp_reward": 50},
            {"reference": "event", "active": true, "unlock_level": 1},
            {"reference": "B", "active": true, "unlock_level": 5, "is_campaign_stage": true, "xp_reward": 50},
            {"reference": "C", "active": true, "unlock_level": 5, "is_campaign_stage": true, "xp_reward": 80},
            {"reference": "room", "active": true, "unlock_level": 1, "is_campaign_stage": true, "is_locked_stage": true},
            {"reference": "D", "active": true, "unlock_level": 9, "is_campaign_stage": true, "xp_reward": 100}],
        "bet_scale": [
            {"reference": "high", "bet_index": 2, "stage_unlock_index": 3}, {"reference": "low", "bet_index": 0},
            {"reference": "mid", "bet_index": 1, "stage_unlock_index": 1}]
    })"};

    static std::string Name(StageStore::Row const& stage) { return stage ? stage->Reference : "none"; }
};

TEST_F(StagesTest, OpenWithTheLevel) {
    // B and C both open at level 5, and the later one, C, counts as the highest. The next stage is
    // one with a higher level, so it is D and not C.
    for (auto const& [level, highest, next] :
         {std::tuple{0, "none", "A"}, {1, "A", "B"}, {5, "C", "D"}, {8, "C", "D"}, {9, "D", "none"}}) {
        EXPECT_EQ(Name(StageUnlockHelper::GetMaxUnlockedStageByLevel(level)), highest) << level;
        EXPECT_EQ(Name(StageUnlockHelper::GetNextUnlockedStageByLevel(level)), next) << level;
    }
    EXPECT_EQ(StageStore::GetIndex("D"), 3);
    EXPECT_EQ(StageStore::GetIndex("room"), -1);
    // An index beyond the end gives the last campaign stage, not an empty row.
    EXPECT_EQ(StageStore::GetStageAtIndex(99)->Reference, "D");
    // With 161 points missing for level 9, C is the highest stage and gives 80 a match. Two
    // matches bring 160, one short, so a third is needed.
    EXPECT_EQ(StageUnlockHelper::NumberOfPlaysUntilNextStageUnlocked(LevelStore::XpRequired(9) - 161), 3);
    EXPECT_EQ(StageUnlockHelper::NumberOfPlaysUntilNextStageUnlocked(LevelStore::XpRequired(9)),
              std::numeric_limits<int>::max());
}

// The last unlocked stage is a stored value that starts at A. Moving it to D, index 3, reaches the
// "high" bet's stage_unlock_index of 3.
TEST_F(StagesTest, RewardsFollowHowFarThePlayerHasCome) {
    EXPECT_EQ(Name(StageUnlockHelper::GetUserLastUnlockedStage()), "A");
    EXPECT_EQ(BetScaleUnlockPolicy::GetMaxUnlockedBet()->Reference, "low");
    StageUnlockHelper::UpdateLastUnlockedStageToStageReference("D");
    EXPECT_EQ(BetScaleUnlockPolicy::GetMaxUnlockedBet()->Reference, "high");
    EXPECT_EQ(BetScaleUnlockPolicy::GetMaxUnlockedBetMinusX(1)->Reference, "mid");
    EXPECT_EQ(BetScaleUnlockPolicy::GetMiddleUnlockedBetRoundedUp()->Reference, "mid");
    // Stages that open at the same level count as one step: from D one step back is C, and the
    // second goes past B to A.
    for (auto const& [steps, stage] : {std::pair{0, "D"}, {1, "C"}, {2, "A"}, {3, "none"}})
        EXPECT_EQ(Name(StageUnlockHelper::GetUserHighestUnlockedStageMinusX(steps)), stage);

    ABTests::SetActive("bet_scaling", false);
    // With bet scaling off the index is that of the stage, 3 for D. With it on, it is the highest
    // open bet's, 2.
    EXPECT_EQ(RewardScaler::GetDefaultCurrencyScalingIndex(), 3);
    ABTests::SetActive("bet_scaling", true);
    EXPECT_EQ(RewardScaler::GetDefaultCurrencyScalingIndex(), 2);
    SettingsStore::SetValue("scale_soft_currency_stage_divider", "4");
    // The results fit two to the power of index over divider: here 2 to the 2/4. Below, 100 times
    // 2 to the 4/2 is 400, and 100 times 2 to the 3/2 is 282.8, cut to 282.
    EXPECT_FLOAT_EQ(RewardScaler::GetBaseSoftCurrencyScaleForPurchase(), std::sqrt(2.0f));
    EXPECT_EQ(RewardScaler::ScaleSoftCurrencyGeneric(100, 4, 2), 400);
    EXPECT_EQ(RewardScaler::ScaleSoftCurrencyGeneric(100, 3, 2), 282);

    // A stored reference that no stage has any more falls back to the first campaign stage.
    StageUnlockHelper::UpdateLastUnlockedStageToStageReference("a stage that is gone");
    EXPECT_EQ(Name(StageUnlockHelper::GetUserLastUnlockedStage()), "A");
}

// Steps beyond the best box stop there, so five from silver end at diamond. Shop boxes stay within
// their own series, and what has no better kind, or is no box, comes back unchanged.
TEST_F(StagesTest, ABoxIsTradedForABetterOneOfItsKind) {
    for (auto const& [box, steps, better] : {std::tuple{"silver", 1u, "gold"},
                                             {"silver", 5u, "diamond"},
                                             {"diamond", 1u, "diamond"},
                                             {"shop_bronze", 1u, "shop_silver"},
                                             {"grind", 1u, "grind"},
                                             {"soft_currency", 1u, "soft_currency"}})
        EXPECT_EQ(RewardScaler::ScaleGiftboxBySteps({box, 2}, steps).ItemReference, better);
}

// Texts that could be read as a date, time or truth value get a prefix. The truth value is found
// despite blanks and capitals, so " FALSE " becomes "_False", but "truest" is left alone, as is
// the plain number "12".
TEST(EventDataTest, TextsAreNeverTakenForDatesOrTruthValues) {
    for (auto const& [given, kept] : {std::pair{"lobby", "lobby"},
                                      {" FALSE ", "_False"},
                                      {"truest", "truest"},
                                      {"2027-03-01T12:00:00.000Z", "time_2027-03-01T12:00:00.000Z"},
                                      {"3/1/2027", "time_3/1/2027"},
                                      {"12:30", "time_12:30"},
                                      {"12", "12"},
                                      {"", ""}})
        EXPECT_EQ(EventData().SetStatus(given).GetString("status"), kept);
    EventData data;
    data.SetMatchId(std::nullopt).SetAmount(3);
    // The copy has its own entries: removing one from it leaves the original's in place.
    EventData copy = data;
    copy.Remove("match_id");
    EXPECT_TRUE(data.Contains("match_id"));
    // A key that is present but holds null or a number gives no text. Only a missing key makes
    // GetString throw, and SafeGetString answers that case with no text as well.
    EXPECT_FALSE(data.GetString("match_id"));
    EXPECT_FALSE(data.GetString("amount"));
    EXPECT_FALSE(copy.SafeGetString("match_id"));
    EXPECT_THROW(copy.GetString("match_id"), KeyNotFound);
}

}
