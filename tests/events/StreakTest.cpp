// Streak events: what a match does to the ladder, what it pays, and what saves it.
#include "data/settings/SettingsStore.h"
#include "events/EventService.h"
#include "events/streaks/GiftBoxStreakRewards.h"
#include "events/streaks/GiftboxStreakMatch.h"
#include "events/tiers/DynamicEventSegmentationUpdater.h"
#include "events/tiers/PlayerDynamicEventSegmentation.h"
#include "shop/purchases/PurchaseGrants.h"
#include "shop/records/Purchase.h"
#include "tests/data/LoadedGame.h"

using namespace std::chrono_literals;
using enum Game::BasePvPMode::MatchResult;
namespace Store = Model::PlayerGiftboxStreakEventProgressStore;

namespace {

// With the shipped ladders and purchases.
std::string Events(std::string const& more = R"(, "premium_track_enabled": true)") {
    // What is passed as more goes into the first event only, behind its segments. By default it
    // opens the premium track there, and the second event has none.
    return R"({"dynamic_event": [
        {"reference": "march", "type": "GiftBoxStreakEvent", "start_time": "2027-03-01T00:00:00Z", "end_time": "2027-03-03T00:00:00Z"},
        {"reference": "april", "type": "GiftBoxStreakEvent", "start_time": "2027-03-20T00:00:00Z", "end_time": "2027-03-22T00:00:00Z"}],
    "gift_box_streak_event": [
        {"reference": "march", "dynamic_event": "march", "segments": ["streak_everybody", "streak_gentle", "streak_steady", "streak_steep"])" +
           more + R"(},
        {"reference": "april", "dynamic_event": "april", "segments": ["streak_everybody", "streak_gentle", "streak_steady", "streak_steep"]}]})";
}

// Plays matches on the ladder without a screen. Each test starts in the lobby with a progress
// record for the running event, and the record outlives both restarts and the event.
struct StreakTest : testing::Test {
    StreakTest() { EnterLobby(); }

    // Progress is created last, after the segmentation has been updated for the active events,
    // because the segment decides the ladder. A second call keeps progress that exists.
    void EnterLobby() {
        EventService::CheckContentReadinessForEvents();
        DynamicEventSegmentationUpdater::UpdatePlayerDynamicEventSegmentation(EventService::GetActiveDynamicEvents());
        GiftboxStreakEvents::InitializeMissingProgress();
    }
    // One whole match. The result has to be applied before the grant, which pays by the tier then
    // reached. The streak is returned so that a test can still try to save it, and paid keeps the
    // prizes of this match alone.
    auto Play(Game::BasePvPMode::MatchResult result) {
        auto streak = GiftboxStreakMatch::ForPlayer();
        streak->BeginGame();
        streak->UpdateStreakBasedOnMatchResult(result);
        paid = GiftBoxStreakRewards::GrantTiersReachedBy(*streak, game.Player());
        return streak;
    }
    void Win(int matches) {
        // ClimbLoss lifts the player by one tier, just as ClimbWin does in other tests: a climb
        // counts for the streak however it ends.
        for (; matches > 0; --matches) Play(ClimbLoss);
    }
    static int Tier() { return Store::LastRecorded()->CurrentTierIndex; }
    std::int64_t Has(char const* item) { return game.Player().ItemCount(item); }
    void Give(char const* item, int count) { game.Player().UnsafeGrant(item, nullptr, count, true); }

    LoadedGame game{Events()};
    GiftBoxStreakRewards::GrantedTiers paid;
};

TEST_F(StreakTest, WinsClimbADefeatDropsAndEachTierPaysOnce) {
    auto const coins = Has("soft_currency");
    Win(1);
    EXPECT_EQ(Has("soft_currency"), coins + 300);
    Win(1);
    Play(VersusTie);
    // Whether a tie costs the streak is a setting, so both answers are allowed for.
    EXPECT_EQ(Tier(), SettingsStore::GetBool("giftbox_streak_event.ties_count_as_losses") ? 0 : 2);
    Play(VersusLoss);
    EXPECT_EQ(Tier(), 0);
    // Climbs tiers 1 and 2 again, which were paid before the defeat. The next win reaches tier 3
    // for the first time and pays.
    Win(2);
    EXPECT_TRUE(paid.empty());
    Win(1);
    EXPECT_EQ(paid.size(), 1);
    game.Restart();
    EnterLobby();
    EXPECT_EQ(Tier(), 3);
    EXPECT_EQ(Store::LastRecorded()->HighestReachedTierIndex, 3);
}

TEST_F(StreakTest, LeavingAMatchCostsTheStreak) {
    Win(2);
    // Begun but never given a result, as when the player quits. The streak is lost, while the
    // highest tier stays recorded.
    GiftboxStreakMatch::ForPlayer()->BeginGame();
    game.Restart();
    EnterLobby();
    EXPECT_EQ(Tier(), 0);
    EXPECT_EQ(Store::LastRecorded()->HighestReachedTierIndex, 2);
}

TEST_F(StreakTest, TheTopIsForGood) {
    // Tiers count from 0, so one win fewer than there are tiers reaches the last.
    Win(GiftboxStreakEventLadder::ForPlayer()->TierCount() - 1);
    int const top = Tier();
    auto const streak = Play(VersusLoss);
    // On the last tier a defeat takes nothing, so there is nothing to offer for saving either.
    EXPECT_FALSE(streak->IsStreakAtStake() || streak->CanRevertStreak());
    EXPECT_EQ(Tier(), top);
}

TEST_F(StreakTest, GemsSaveAStreakOnce) {
    Win(3);
    Play(VersusLoss);
    // Climbs the same tiers again after an unsaved defeat, so the offer is tested on a streak
    // whose prizes were all paid earlier.
    Win(3);
    auto const streak = Play(VersusLoss);
    ASSERT_TRUE(streak->CanRevertStreak());
    int const cost = streak->HardCurrencyCostToSaveStreak();
    // With no gems the attempt must fail and leave the streak lost, but still open to a later
    // attempt.
    game.Player().Consume("hard_currency", nullptr, Has("hard_currency"));
    EXPECT_FALSE(streak->SaveStreak(game.Player(), "stage_01", ""));
    EXPECT_EQ(Tier(), 0);
    // The one gem beyond the cost shows that the second, refused attempt charges nothing.
    Give("hard_currency", cost + 1);
    EXPECT_TRUE(streak->SaveStreak(game.Player(), "stage_01", ""));
    EXPECT_FALSE(streak->SaveStreak(game.Player(), "stage_01", ""));
    EXPECT_EQ(Has("hard_currency"), 1);
    EXPECT_EQ(Tier(), 3);
    EXPECT_EQ(streak->TiersChanged(), 0);
}

TEST_F(StreakTest, NoGemsSaveAStreakOnceItsEventIsOver) {
    Win(3);
    auto const streak = Play(VersusLoss);
    Give("hard_currency", 500);
    auto const gems = Has("hard_currency");
    // The event ends between the defeat and the attempt, so the offer has to be checked again when
    // it is taken up, before gems are spent.
    game.Pass(24h * 3);
    EXPECT_FALSE(streak->SaveStreak(game.Player(), "stage_01", ""));
    EXPECT_EQ(Has("hard_currency"), gems);
}

TEST_F(StreakTest, AMatchKeepsItsLadderWhenTheServersTimeIsLost) {
    Win(1);
    auto const streak = GiftboxStreakMatch::ForPlayer();
    streak->BeginGame();
    // With the server's time gone the device clock counts, and it claims that the event ended long
    // ago. The match already begun must go by what it knew at its start and climb from 1 to 2,
    // while no new one can be had.
    QzoSystemTime::RemoveServerTime();
    game.Pass(24h * 5); // says the device
    EXPECT_FALSE(streak->IsEventOver());
    streak->UpdateStreakBasedOnMatchResult(ClimbWin);
    EXPECT_EQ(Tier(), 2);
    EXPECT_FALSE(GiftboxStreakMatch::ForPlayer());
}

TEST_F(StreakTest, ThePassPaysWhatWasReachedAndThenTwoPrizesATier) {
    Win(2);
    Give("hard_currency", 500);
    // Counted after the gift and before the purchase, so the sums below hold the price and the
    // prizes of the pass alone.
    auto const gems = Has("hard_currency"), lives = Has("powerup_extra_life");
    auto const purchase = GiftboxStreakEventLadder::ForPlayer()->PremiumTrackPurchase;
    auto const bought = PurchaseGrants::BuyWithCurrency({.Purchase = purchase});
    ASSERT_TRUE(bought);
    // Tiers 1 and 2 were reached before the pass was bought; their premium prizes, 10 gems and 2
    // extra lives together, come with the purchase.
    EXPECT_EQ(Has("hard_currency"), gems - purchase->GetInputQuantity() + 10);
    EXPECT_EQ(Has("powerup_extra_life"), lives + 2);
    // The voucher is redeemed within the purchase, since an event with a premium track is running.
    EXPECT_EQ(Has("premium_win_streak_voucher"), 0);
    EXPECT_FALSE(GiftboxStreakEventLadder::ForPlayer()->EligibleForPremiumTrackPurchase());
    Win(1);
    // One prize from the free track and one from the premium track.
    EXPECT_EQ(paid.at(3).size(), 2);
}

TEST_F(StreakTest, APassPaidForDuringAMatchCountsAtItsEnd) {
    Win(1);
    auto const streak = GiftboxStreakMatch::ForPlayer();
    // The steps of Play are written out here because the payment has to arrive between the
    // beginning of the match and its result.
    streak->BeginGame();
    StorePurchaseData const request{.Purchase = PurchaseStore::Get("streak_pass")};
    ASSERT_TRUE(PurchaseGrants::Fulfill({.PurchaseId = "slow", .ProductId = "streak_pass"}, request));
    streak->UpdateStreakBasedOnMatchResult(ClimbWin);
    // The streak was created before the pass was paid for, yet its new tier 2 must pay on both
    // tracks.
    EXPECT_EQ(GiftBoxStreakRewards::GrantTiersReachedBy(*streak, game.Player()).at(2).size(), 2);
}

TEST_F(StreakTest, APassBoughtTooLateWaitsForTheNextEvent) {
    Win(2);
    // The first event is over and the second has not begun, so the voucher finds no track to open
    // and is kept.
    game.Pass(24h * 3);
    StorePurchaseData const request{.Purchase = PurchaseStore::Get("streak_pass")};
    ASSERT_TRUE(PurchaseGrants::Fulfill({.PurchaseId = "late", .ProductId = "streak_pass"}, request));
    EXPECT_EQ(Has("premium_win_streak_voucher"), 1);
    EXPECT_FALSE(GiftBoxStreakRewards::RedeemVoucher(game.Player()));
}

TEST_F(StreakTest, LongStreaksLeadToASteeperLadder) {
    EXPECT_EQ(GiftboxStreakEventLadder::ForPlayer()->SegmentReference(), "streak_steady");
    Win(6);
    auto record = PlayerDynamicEventSegmentationStore::GetPlayerSegmentationForType(
        Model::DynamicEvent::Types::GiftBoxStreakEvent);
    // Set by hand, so that the next segmentation update finds a success on record and moves the
    // player to the steeper ladder.
    record->CurrentSuccessFailStreak = 1;
    game.Pass(24h * 20);
    EnterLobby();
    // The new event gets progress of its own starting at tier 0; the six wins of the first one do
    // not carry over.
    EXPECT_EQ(Store::LastRecorded()->AssociatedGiftBoxStreakEvent->Reference, "april");
    EXPECT_EQ(Tier(), 0);
    EXPECT_EQ(GiftboxStreakEventLadder::ForPlayer()->SegmentReference(), "streak_steep");
}

}
