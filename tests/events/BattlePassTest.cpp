// The season pass: crowns from matches and goals, prizes on two tracks, the premium pass and its perks.
#include "core/flow/EventListeningBehaviour.h"
#include "data/settings/ABTests.h"
#include "events/EndedEventRewards.h"
#include "events/EventService.h"
#include "events/battlepass/BattlePassEvents.h"
#include "events/battlepass/BattlePassPerks.h"
#include "events/battlepass/BattlePassPoints.h"
#include "events/battlepass/BattlePassRewardFlow.h"
#include "events/battlepass/BattlePassScheduler.h"
#include "events/battlepass/PlayerBattlePassStore.h"
#include "events/giftboxes/GiftBoxCellStore.h"
#include "events/tiers/DynamicEventSegmentationUpdater.h"
#include "events/tiers/PlayerDynamicEventSegmentation.h"
#include "lobby/goals/records/Goal.h"
#include "shop/purchases/GrantedPurchases.h"
#include "shop/purchases/PurchaseGrants.h"
#include "tests/data/LoadedGame.h"

using namespace std::chrono_literals;
using Model::PlayerBattlePass;
namespace Store = Model::PlayerBattlePassStore;

namespace {

// Of these three, fromBox is held to the limit of a period, while fromGoal and fromHand may go
// past it.
constexpr auto fromBox = PlayerBattlePass::PointSource::StageGiftBox;
constexpr auto fromGoal = PlayerBattlePass::PointSource::Goal;
constexpr auto fromHand = PlayerBattlePass::PointSource::Debug;

// Two seasons with the shipped prizes, and `tiers` in place of the shipped ones.
std::string Seasons(std::string const& tiers = R"("season_everybody", "season_first")", std::string const& more = "") {
    std::string events, passes;
    for (auto const& [name, from, until] : {std::tuple("march", "2027-03-01T10:00:00Z", "2027-03-28T10:00:00Z"),
                                            std::tuple("april", "2027-03-29T10:00:00Z", "2027-04-25T10:00:00Z")}) {
        std::string const comma = events.empty() ? "" : ", ";
        // Format turns a doubled brace into a single one. Below, dynamic_event repeats the
        // reference given here and so ties the pass to its event.
        events +=
            Format(R"({0}{{"reference": "{1}", "type": "BattlePassEvent", "start_time": "{2}", "end_time": "{3}"}})",
                   {comma, name, from, until});
        passes += Format(R"({0}{{"reference": "{1}", "dynamic_event": "{1}", "item_to_collect": "battle_pass_point",
                         "battle_pass_event_segments": [{2}]}})",
                         {comma, name, tiers});
    }
    return R"({"dynamic_event": [)" + events + R"(], "battle_pass_event": [)" + passes + "]" + more + "}";
}

PlayerBattlePass Pass() { return Store::FirstActive().value(); }

// Reads, changes and writes back, because Pass() gives a copy. Crowns by hand are not cut by the
// daily limit: 47 at once are all kept.
void Earn(int crowns) {
    auto pass = Pass();
    pass.AddPointsWithinPeriod(QzoSystemTime::Now(), crowns, fromHand, *Quizora::User);
    Store::Write(pass);
}

// As the lobby does at each entry.
EndedEventRewards EnterLobby() {
    // The order matters. What an ended season still owes is claimed before Schedule brings in the
    // next one, and the slots are counted last, when it is settled whether a pass still gives one.
    auto const owed = EndedEventRewards::Claim(*Quizora::User);
    DynamicEventSegmentationUpdater::UpdatePlayerDynamicEventSegmentation(EventService::GetActiveDynamicEvents());
    BattlePassScheduler::Schedule();
    GiftBoxCellStore::UpdateSlotCount();
    return owed;
}

// The payment id stands for one payment, so a refused one can be tried again later under the same
// id. True means that it was fulfilled.
bool Buy(std::string const& purchase, std::string const& payment) {
    StorePurchaseData const request{.Purchase = PurchaseStore::Get(purchase)};
    return PurchaseGrants::Fulfill({.PurchaseId = payment, .ProductId = purchase}, request).has_value();
}

struct BattlePassTest : testing::Test {
    // Derived fixtures hand in other rows. The lobby is entered here so that Pass() has a season
    // to find when a test begins.
    explicit BattlePassTest(std::string const& rows = Seasons())
        : game(rows) {
        EnterLobby();
    }
    std::int64_t Has(std::string const& item) { return game.Player().ItemCount(item); }

    LoadedGame game;
};

TEST_F(BattlePassTest, CrownsAreLimitedByTheDayAndByTheirSource) {
    auto pass = Pass();
    auto const& user = game.Player();
    pass.AddPointsWithinPeriod(game.now, 20, fromBox, user);
    // The limit is 30, so 20 from boxes leave 10 of the 15 asked for. The 10 from a goal below do
    // not fill it, but 10 more from boxes do, which makes 40 in all.
    EXPECT_EQ(pass.PointsEarnableAfterLimit(15, fromBox, user), 10);
    EXPECT_EQ(pass.PointsEarnableAfterLimit(15, fromGoal, user), 15) << "a goal pays what it shows";
    EXPECT_EQ(pass.PointsEarnableAfterLimit(15, fromHand, user), 15) << "what the player holds already";
    pass.AddPointsWithinPeriod(game.now, 10, fromGoal, user);
    EXPECT_FALSE(pass.IsLimitReached(user));
    pass.AddPointsWithinPeriod(game.now, 10, fromBox, user);
    EXPECT_TRUE(pass.IsLimitReached(user));
    // Noon plus 22 hours is ten o'clock exactly, and that moment already belongs to the new
    // period. Only the limit starts again; the 40 crowns of the season stay.
    game.Pass(22h); // the period began at ten, two hours ago
    EXPECT_EQ(pass.PointsEarnableAfterLimit(15, fromBox, user), 15);
    EXPECT_FALSE(pass.IsLimitReached(user));
    EXPECT_EQ(pass.MaxProgressMade(), 40);

    Store::Write(pass);
    game.Restart();
    EXPECT_EQ(Pass().MaxProgressMade(), 40);
    EXPECT_EQ(Pass().LastPointEarnDate, pass.LastPointEarnDate);
}

TEST_F(BattlePassTest, EachPrizeIsPaidOnceAndThePremiumOnesAfterThePurchase) {
    Earn(26);
    auto const coins = Has("soft_currency"), gems = Has("hard_currency");
    // 26 crowns reach two prizes on the free track. The restart before the second call shows that
    // the claims are saved and not just held in memory.
    EXPECT_EQ(BattlePassRewardFlow::CollectRewards(*Pass().BattlePassEvent, game.Player()).size(), 2);
    game.Restart();
    EXPECT_TRUE(BattlePassRewardFlow::CollectRewards(*Pass().BattlePassEvent, game.Player()).empty());
    EXPECT_EQ(Has("soft_currency"), coins + 400);

    ASSERT_TRUE(Buy("season_premium", "one"));
    // The same 26 crowns now reach two prizes on the paid track; the free ones must not come
    // again.
    EXPECT_EQ(BattlePassRewardFlow::CollectRewards(*Pass().BattlePassEvent, game.Player()).size(), 2);
    EXPECT_GE(Has("hard_currency"), gems + 20);
    EXPECT_FALSE(Pass().HasUnclaimedRewards());
}

TEST_F(BattlePassTest, ThePremiumPassBringsItsPerksForOneSeason) {
    auto const slots = GiftBoxCellStore::NumSlots();
    auto const points = [&] {
        return Pass().PointsEarnableFromStageGiftBox(
            "silver", {GiftBoxStore::Get("bronze"), GiftBoxStore::Get("silver")}, game.Player());
    };
    EXPECT_EQ(points(), 2);
    // Placed before the purchase, to check below that the pass takes a quarter off the time of a
    // box that already waits.
    GiftBoxCellStore::UpdateGrantedGiftboxStatusAndAssignBoxToCell("silver", "stage_01", "", nullptr);
    ASSERT_TRUE(Buy("season_premium_crowns", "one"));
    EXPECT_EQ(points(), 4);
    EXPECT_EQ(Pass().PointLimits(game.Player())->MaximumPointsEarnableDuringPeriod, 50);
    // The 150 crowns come with the purchase. They are more than the new limit of 50 and still
    // leave all 50 to be earned from boxes.
    EXPECT_EQ(Pass().MaxProgressMade(), 150);
    EXPECT_EQ(Pass().PointsEarnableAfterLimit(50, fromBox, game.Player()), 50) << "bought crowns fill no limit";
    game.Restart();
    EXPECT_EQ(GiftBoxCellStore::NumSlots(), slots + 1);
    auto const boxTime = GiftBoxCellStore::All()[0]->RemainingTime();
    EXPECT_EQ(boxTime.AfterDiscount, boxTime.BeforeDiscount * 3 / 4);

    // Fills the extra slot too, so that one box is left over when the end of the season takes the
    // slot back.
    while (GiftBoxCellStore::AnyFreeCells())
        GiftBoxCellStore::UpdateGrantedGiftboxStatusAndAssignBoxToCell("bronze", "stage_01", "", nullptr);
    // The tests start at noon on the first day, so this is 13:00 on the last: three hours after
    // the season's end and 21 before the next begins.
    game.Pass(24h * 27 + 1h);
    EnterLobby();
    EXPECT_FALSE(Store::FirstActive());
    EXPECT_EQ(GiftBoxCellStore::NumSlots(), slots);
    EXPECT_EQ(GiftBoxCellStore::OverflowCellsFromMigration().size(), 1) << "the lobby opens it";
}

TEST_F(BattlePassTest, APaymentWithoutAPassToUnlockWaitsForTheNextSeason) {
    ASSERT_TRUE(Buy("season_premium", "one"));
    EXPECT_FALSE(Buy("season_premium", "two")) << "this pass is unlocked";
    EXPECT_EQ(Has("season_slot_perk"), 1);
    game.Pass(24h * 27 + 1h);
    EnterLobby();
    // No season is active, so the payment is refused, but not used up: the same id succeeds below,
    // a day later, when the next season runs.
    EXPECT_FALSE(Buy("season_premium", "two"));
    EXPECT_EQ(Has("season_slot_perk"), 0);
    game.Pass(24h);
    EnterLobby();
    EXPECT_TRUE(Buy("season_premium", "two"));
    EXPECT_TRUE(Pass().HasUnlockedPaidRewardTrack);
}

TEST_F(BattlePassTest, NobodyPaysForASeasonThatHasEndedBehindTheDialog) {
    // Held from the time when it was active, since Pass() finds nothing after the end.
    auto const march = Pass().BattlePassEvent;
    int asked = 0;
    HiddenListener shop("Shop");
    shop->Listen(EventKeys::StorePurchaseRequest, [&](auto const&) { ++asked; });
    BattlePassRewardFlow::AttemptPurchasePremiumRewards(*march);
    EXPECT_EQ(asked, 1);
    // The clock moves on without a lobby entry, so the purchase attempt itself has to notice that
    // the season is over.
    game.Pass(24h * 27 + 1h);
    BattlePassRewardFlow::AttemptPurchasePremiumRewards(*march);
    EXPECT_EQ(asked, 1);
    // The handler refers to the local asked, so it has to go before the test returns.
    shop.Destroy();
}

TEST_F(BattlePassTest, WhatWasReachedIsPaidBeforeTheNextSeasonTakesTheTrack) {
    Earn(47);
    ASSERT_TRUE(Buy("season_premium", "one"));
    // Straight to 13:00 on the first day of the next season, with no lobby entry in between. One
    // entry then has to pay for the old season and start the new one.
    game.Pass(24h * 28 + 1h);
    // Taken after the purchase, so that nothing the purchase brought is counted as a prize.
    auto const gems = Has("hard_currency");
    auto const owed = EnterLobby();
    ASSERT_EQ(owed.Events.size(), 1);
    EXPECT_GE(Has("hard_currency"), gems + 5 + 20);
    EXPECT_EQ(Pass().BattlePassEvent->Reference, "april");
    EXPECT_EQ(Pass().MaxProgressMade(), 0);
    EXPECT_FALSE(Pass().HasUnlockedPaidRewardTrack);
    game.Restart();
    // The same number of crowns again, now in the new season: the next entry must neither pay for
    // the old one a second time nor take these crowns away.
    Earn(47);
    EXPECT_TRUE(EnterLobby().Events.empty());
    EXPECT_EQ(Pass().MaxProgressMade(), 47);
    EXPECT_EQ(Store::All().size(), 1);
}

TEST_F(BattlePassTest, CrownsThatCameBetweenTwoSeasonsCountInTheNext) {
    game.Pass(24h * 27 + 1h);
    EnterLobby();
    TransactionData reason("test");
    EXPECT_FALSE(BattlePassPoints::AreCollected("battle_pass_point"));
    // While no season collects them, the crowns stay an item that the player holds.
    game.Player().Grant({{"battle_pass_point", 12}}, reason);
    game.Pass(24h);
    EnterLobby();
    // Entered twice on purpose: the first entry has to use up the item, or the second would make
    // 24 crowns out of 12.
    EnterLobby();
    EXPECT_EQ(Pass().MaxProgressMade(), 12);
    EXPECT_EQ(Has("battle_pass_point"), 0);
}

TEST_F(BattlePassTest, WithoutServerTimeNothingEnds) {
    ASSERT_TRUE(Buy("season_premium", "one"));
    QzoSystemTime::RemoveServerTime();
    game.Restart();
    // By the device's clock the season is over, but without server time that clock may be wrong,
    // so the pass and its perk must stay.
    game.Pass(24h * 27 + 1h);
    EnterLobby();
    EXPECT_EQ(Has("season_slot_perk"), 1);
    // Back to one hour after the start of the test, so the season still runs when server time
    // returns.
    game.Pass(-24h * 27);
    QzoSystemTime::SetServerTime(game.now);
    EnterLobby();
    EXPECT_TRUE(Pass().HasUnlockedPaidRewardTrack);
}

TEST_F(BattlePassTest, AMatchUnderAClockThatIsFarBehindMakesNoPrizeNew) {
    Earn(26);
    ASSERT_FALSE(BattlePassRewardFlow::CollectRewards(*Pass().BattlePassEvent, game.Player()).empty());
    QzoSystemTime::RemoveServerTime();
    game.Pass(-24h * 100);
    // By this clock the season has not begun, so the pass comes from All() and not from Pass(),
    // which needs an active one.
    auto pass = Store::All().front();
    pass.AddPointsWithinPeriod(QzoSystemTime::Now(), 3, fromBox, game.Player());
    Store::Write(pass);
    game.Pass(24h * 100);
    QzoSystemTime::SetServerTime(game.now);
    EnterLobby();
    // 26 and 3 make 29, so the early date did not start the pass over. The record of paid prizes
    // has to last as well, or the next line would find them due again.
    EXPECT_EQ(Pass().MaxProgressMade(), 29);
    EXPECT_TRUE(BattlePassRewardFlow::CollectRewards(*Pass().BattlePassEvent, game.Player()).empty());
}

TEST_F(BattlePassTest, DialogsComeRarelyAndNeverToWhoHasThePass) {
    auto pass = Pass();
    EXPECT_FALSE(pass.CanShowExtraPointModal());
    for (int prompt = 1; prompt <= 2; ++prompt) {
        pass.AddPointsWithinPeriod(game.now, 95, fromHand, game.Player());
        EXPECT_TRUE(pass.CanShowExtraPointModal());
        pass.ExtraPointModalShown();
        // Each showing takes 90 from the count and keeps the rest: 95 leaves 5, then 5 + 95 leaves
        // 10. The third round has 105, which would be enough, but two showings are the most.
        EXPECT_EQ(pass.PointsEarnedSinceExtraPointModalPrompt, 5 * prompt);
    }
    pass.AddPointsWithinPeriod(game.now, 95, fromHand, game.Player());
    EXPECT_FALSE(pass.CanShowExtraPointModal()) << "twice in a season";

    // One showing does not close the day: 20 hours later the dialog is still allowed. After 6 days
    // and 20 hours it is held back, and after 7 days and 20 hours it may come again.
    EXPECT_TRUE(pass.CanShowPointLimitModal());
    pass.PointLimitModalShown();
    game.Pass(20h);
    EXPECT_TRUE(pass.CanShowPointLimitModal()) << "the same day";
    game.Pass(24h * 6);
    EXPECT_FALSE(pass.CanShowPointLimitModal());
    game.Pass(24h);
    EXPECT_TRUE(pass.CanShowPointLimitModal());
    game.Pass(-24h * 400);
    EXPECT_TRUE(pass.CanShowPointLimitModal()) << "a wrong clock locks nothing";
    pass.HasUnlockedPaidRewardTrack = true;
    EXPECT_FALSE(pass.CanShowPointLimitModal() || pass.CanShowPerksModal() || pass.CanShowExtraPointModal());
}

TEST_F(BattlePassTest, TheSlotDialogComesOnEveryThirdOccasionAndNotTooOftenADay) {
    auto pass = Pass();
    std::string shown;
    for (int match = 0; match < 8; ++match) {
        // The daily limit is asked before the attempt is counted, the limit by matches after it.
        // Keep this order, since an attempt that the day blocks is not counted at all.
        bool show = pass.EligibleForExtraBoxSlotPerkModal() && !pass.ExtraBoxSlotPerkModalBlockedByDailyLimit();
        if (show) pass.ExtraBoxSlotPerkModalAttemptToShow();
        show = show && !pass.ExtraBoxSlotPerkModalBlockedByConsecutiveMatchLimit();
        if (show) pass.ExtraBoxSlotPerkModalShown();
        shown += show ? 'x' : '-';
        game.Pass(match == 4 ? 24h : 1h);
    }
    // Counted from 0 and by threes, match 3 would be the next after match 0. The daily limit holds
    // the dialog back until match 5, the first after the jump of 24 hours.
    EXPECT_EQ(shown, "x----x--");
}

// Tier 1 is for newcomers, and 2 is switched off.
struct BattlePassTierTest : BattlePassTest {
    // Tier one asks for 100 crowns and a single success to move up, so one good season is enough.
    // Tier two has no enabled flag of its own, which is what switches it off.
    BattlePassTierTest()
        : BattlePassTest(Seasons(R"("zero", "one", "two", "three")", R"(, "battle_pass_event_segment": [
            {"reference": "zero", "rewards": "season", "segment": {"enabled": true}},
            {"reference": "one", "tier_number": 1, "enabled": true, "segment": {"enabled": true}, "rewards": "season",
             "points_for_promotion": 100, "points_for_demotion": -1, "num_of_successes_to_move_up": 1, "num_of_failures_to_move_down": -1},
            {"reference": "two", "tier_number": 2, "rewards": "season"},
            {"reference": "three", "tier_number": 3, "enabled": true, "rewards": "season", "points_for_promotion": -1,
             "points_for_demotion": 50, "num_of_successes_to_move_up": -1, "num_of_failures_to_move_down": 1}])")) {}
    // Asks the store at each call, so it shows a move as soon as the lobby has made it. It needs
    // the lobby entry of the fixture, which sets the first tier.
    static int Tier() {
        return PlayerDynamicEventSegmentationStore::GetPlayerSegmentationForType(
                   Model::DynamicEvent::Types::BattlePassEvent)
            ->TierNumber;
    }
};

TEST_F(BattlePassTierTest, ASeasonMovesThePlayerPastTiersThatAreOff) {
    EXPECT_EQ(Tier(), 1);
    // 101 crowns pass the 100 for promotion. The next tier would be 2, but it is off, so the
    // player lands on 3.
    Earn(101);
    game.Pass(24h * 28 + 1h);
    EnterLobby();
    EXPECT_EQ(Tier(), 3);
    EXPECT_EQ(BattlePassEvents::CurrentSegmentReference(*Pass().BattlePassEvent), "three");
    // Null stands for a segment without a limit, so code that reads a limit has to test for it
    // first.
    EXPECT_EQ(Pass().PointLimits(game.Player()), nullptr);
    Earn(7);
    EXPECT_EQ(Pass().MaxProgressMade(), 7) << "also without a limit";
}

// Without prizes that come again, which take crowns for ever.
struct FiniteSeasonTest : BattlePassTest {
    // Gives the rewards named season the same track for free and for paid prizes. That track comes
    // to an end, so the pass can be full.
    FiniteSeasonTest()
        : BattlePassTest(Seasons(R"("season_everybody")", R"(, "battle_pass_event_rewards": [{"reference": "season",
              "free_reward_tracks": ["season_premium"], "paid_reward_tracks": ["season_premium"]}])")) {}
};

TEST_F(FiniteSeasonTest, AGoalPaysItsCrownsUntilTheSeasonIsFullAndThenSomethingElse) {
    using testing::ElementsAre, testing::Pair;
    Model::Goal const goal{.Rewards = {{"battle_pass_point", 8}, {"hard_currency", 1}}};
    // Worked out anew at each call from the pass in the store, which is why the changed copy below
    // has to be written back first.
    auto const rewards = [&] {
        return ListExtensions::Map(goal.RewardsReplacedByAltIfNeeded(),
                                   [](auto const& reward) { return std::pair(reward.ItemReference, reward.Amount()); });
    };
    auto pass = Pass();
    // 30 from boxes fill the limit of the day, yet the goal still pays its 8, as crowns from goals
    // are not bound by it.
    pass.AddPointsWithinPeriod(game.now, 30, fromBox, game.Player());
    Store::Write(pass);
    ASSERT_TRUE(Pass().IsLimitReached(game.Player()));
    EXPECT_TRUE(goal.CanRewardBattlePassPoint());
    EXPECT_THAT(rewards(), ElementsAre(Pair("battle_pass_point", 8), Pair("hard_currency", 1)));

    // Takeable cuts the million down to what still fits. All but 5 of that are earned here, so
    // only 5 of the goal's 8 crowns are paid and soft currency stands in for the rest.
    // CanRewardBattlePassPoint is false already, because not all 8 fit.
    Earn(BattlePassPoints::Takeable("battle_pass_point", 1'000'000, fromGoal) - 5);
    EXPECT_FALSE(goal.CanRewardBattlePassPoint());
    EXPECT_THAT(rewards(),
                ElementsAre(Pair("battle_pass_point", 5), Pair("soft_currency", 500), Pair("hard_currency", 1)));
    Earn(5);
    // With no room left the crowns drop out of the list, and the substitute is the same 500 as
    // when only a part was replaced.
    EXPECT_THAT(rewards(), ElementsAre(Pair("soft_currency", 500), Pair("hard_currency", 1)));
}

TEST(BattlePassLimitTest, PeriodsFollowEachOtherFromTheFirst) {
    DateTime const first = DateTime::Utc(2027, 3, 3, 8);
    Model::BattlePassEventPointLimits const week{.InitialLimitBeginDate = first, .LimitPeriodInHours = 168};
    // A period includes its start but not its end: one millisecond before 168 hours is still the
    // first, 168 hours is the second. 1000 hours hold five whole periods, so the start is 5 * 168
    // = 840. A time before the first period gets the first one, not one before it.
    for (auto const& [time, start] :
         {std::pair(first - 24h * 900, first), std::pair(first, first), std::pair(first + 168h - 1ms, first),
          std::pair(first + 168h, first + 168h), std::pair(first + 1000h, first + 840h)}) {
        EXPECT_EQ(week.PeriodStartDateFor(time), start);
        EXPECT_EQ(week.PeriodEndDateFor(time), start + 168h);
    }
}

}
