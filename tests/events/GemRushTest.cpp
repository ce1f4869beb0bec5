// Gem rushes: what counts, and what is paid for it.
#include "app/RollbackRecovery.h"
#include "data/local/Database.h"
#include "data/local/Transaction.h"
#include "events/EndedEventRewards.h"
#include "events/EventService.h"
#include "events/streaks/gembash/GemBashEvents.h"
#include "tests/data/LoadedGame.h"

using namespace std::chrono_literals;
namespace Store = Model::PlayerGemBashEventProgressStore;

namespace {

// The helpers per tier are 1, 10 and 100, so a sum tells which tiers were paid: 11 means the first
// two. The second rush begins at the moment the first one ends.
constexpr char const* twoRushes = R"({
    "dynamic_event": [
        {"reference": "march", "type": "GemBashEvent", "start_time": "2027-03-01T00:00:00Z", "end_time": "2027-03-03T00:00:00Z"},
        {"reference": "april", "type": "GemBashEvent", "start_time": "2027-03-03T00:00:00Z", "end_time": "2027-03-05T00:00:00Z"}],
    "gem_bash_event": [
        {"reference": "march", "dynamic_event": "march", "reward_tiers": [
            {"gem_requirement": 100, "rewards": [{"item": "powerup_crowd", "base_amount": 1}]},
            {"gem_requirement": 250, "rewards": [{"item": "powerup_crowd", "base_amount": 10}]},
            {"gem_requirement": 500, "rewards": [{"item": "powerup_crowd", "base_amount": 100}]}]},
        {"reference": "april", "dynamic_event": "april", "reward_tiers": [
            {"gem_requirement": 50, "rewards": [{"item": "powerup_crowd", "base_amount": 1}]}]}]})";

// Each test starts inside the first rush, with its tracking begun and at least 1000 gems to spend.
struct GemRushTest : testing::Test {
    GemRushTest() {
        EnterLobby();
        Give("hard_currency", 1000);
    }
    // Debts are paid before the tracking moves on, as the new rush replaces the record from which
    // the old one is paid.
    EndedEventRewards EnterLobby() {
        EventService::CheckContentReadinessForEvents();
        auto const owed = EndedEventRewards::Claim(game.Player());
        GemBashEvents::UpdateEventTracking();
        return owed;
    }
    void Give(char const* item, int count) { game.Player().UnsafeGrant(item, nullptr, count, true); }
    // A failed ASSERT leaves this helper only, not the test that called it. The test is still
    // marked as failed.
    void Spend(int gems) { ASSERT_TRUE(game.Player().Consume("hard_currency", nullptr, gems)); }
    // Always asks for the first rush, also when the second one is running. Tiers count from zero,
    // and an empty grant means refused.
    bool Claim(int tier) {
        return !GemBashEvents::GrantTierRewards(*EventService::GetEvent("march"), tier, game.Player()).IsEmpty();
    }
    std::int64_t Helpers() { return game.Player().ItemCount("powerup_crowd"); }

    LoadedGame game{twoRushes};
};

TEST_F(GemRushTest, OnlySpentGemsCountAndAnAbortedPurchaseDoesNot) {
    Spend(60);
    Give("hard_currency", 500);
    Give("soft_currency", 500);
    game.Player().Consume("soft_currency", nullptr, 500);
    // Neither the 500 gems received nor the 500 coins spent change the count.
    EXPECT_EQ(Store::LastRecordedProgress()->GemSpendCount, 60);
    {
        // Leaves its scope without a commit, so the purchase inside is undone.
        Com::Tarv::Sqlite::Transaction purchase;
        Spend(200);
    }
    Com::Tarv::Sqlite::Database::Flush();
    // Memory still has to follow the database after the undone purchase. The count must be back at
    // 60 and not stay at 260.
    RollbackRecovery::Run();
    EXPECT_EQ(Store::LastRecordedProgress()->GemSpendCount, 60);
    // Checks the stored value too, since the line above could be right in memory alone.
    game.Restart();
    EXPECT_EQ(Store::LastRecordedProgress()->GemSpendCount, 60);
}

TEST_F(GemRushTest, EachTierIsPaidOnceAndOnlyWhenItIsReached) {
    Spend(300);
    auto const before = Helpers();
    // 300 gems reach 100 and 250 but not 500.
    EXPECT_FALSE(Claim(2));
    EXPECT_TRUE(Claim(1));
    game.Restart();
    EnterLobby();
    EXPECT_FALSE(Claim(1));
    // A lower tier can still be claimed after a higher one, so claims need no order.
    EXPECT_TRUE(Claim(0));
    EXPECT_EQ(Helpers(), before + 11);
    // Between two tiers both answers are no: nothing waits, but the tier at 500 is still open.
    EXPECT_FALSE(Store::LastRecordedProgress()->HasClaimableReward() ||
                 Store::LastRecordedProgress()->AreAllRewardsClaimed());

    auto const page = EventService::GetEvent("march");
    EXPECT_EQ(page->EventInfoAction(), ActionButtonActions::GoToStore);
    // 300 + 200 is exactly 500, and reaching the number is enough.
    Spend(200);
    EXPECT_TRUE(Claim(2));
    EXPECT_EQ(page->EventInfoAction(), ActionButtonActions::None) << "there is nothing left to spend gems for";
}

TEST_F(GemRushTest, WhatWasReachedIsPaidBeforeTheNextRushBegins) {
    Spend(300);
    // The rush lasts two days, so it is over wherever the game began in it.
    game.Pass(24h * 2);
    // The tracking is updated before the debt is paid. It has to keep the old record, or the 300
    // gems and their rewards would be gone.
    GemBashEvents::UpdateEventTracking();
    EXPECT_EQ(Store::LastRecordedProgress()->GemSpendCount, 300);
    auto const before = Helpers();
    EXPECT_EQ(EnterLobby().Events.size(), 1);
    // The tiers at 100 and 250, neither of them claimed by hand.
    EXPECT_EQ(Helpers(), before + 11);
    EXPECT_EQ(Store::LastRecordedProgress()->AssociatedGemBashEvent->Reference, "april");
    EXPECT_EQ(Store::LastRecordedProgress()->GemSpendCount, 0);
    EXPECT_FALSE(Claim(0)) << "it belongs to the last rush";
    game.Pass(24h * 2);
    // Nothing was spent in the second rush, so it ends without a debt.
    EXPECT_TRUE(EnterLobby().Events.empty());
    // With no rush running and nothing owed, the record is cleared.
    EXPECT_FALSE(Store::LastRecordedProgress());
}

TEST_F(GemRushTest, TheGemsThatDiscoverARushCountForIt) {
    // The lobby's other steps are left out on purpose: nobody starts the tracking of the second
    // rush before the gems are spent.
    EventService::CheckContentReadinessForEvents();
    game.Pass(24h * 2);
    // The purchase itself has to begin the new record first and then be counted in it. In the
    // other order the 60 gems would go to the old rush or be lost.
    Spend(60);
    EXPECT_EQ(Store::LastRecordedProgress()->AssociatedGemBashEvent->Reference, "april");
    EXPECT_EQ(Store::LastRecordedProgress()->GemSpendCount, 60);
}

TEST_F(GemRushTest, WithoutTheServersTimeNothingIsForgotten) {
    Spend(300);
    QzoSystemTime::RemoveServerTime();
    // By the device's clock both rushes are long over, but without the server's time that is no
    // proof, and the record stays.
    game.Pass(24h * 60);
    GemBashEvents::UpdateEventTracking();
    EXPECT_EQ(Store::LastRecordedProgress()->GemSpendCount, 300);
}

}
