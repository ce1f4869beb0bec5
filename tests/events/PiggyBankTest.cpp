// The piggy bank: the points of matches, its schedule, and the payment that breaks it.
#include "core/flow/EventManager.h"
#include "core/time/QzoSystemTime.h"
#include "data/local/UserDataStore.h"
#include "events/piggybank/PiggyBankPayloads.h"
#include "events/piggybank/PiggyBankPlayerDataStore.h"
#include "events/piggybank/PiggyBankPreWarmerScheduler.h"
#include "events/piggybank/PiggyBankScheduler.h"
#include "rewards/screens/topbar/TopBar.h"
#include "shop/purchases/PurchaseGrants.h"
#include "shop/records/Purchase.h"
#include "tests/match/MatchFixture.h"
#include "tools/workshop/Driver.h"

using namespace std::chrono_literals;
namespace Bank = Model::PiggyBankPlayerDataStore;
namespace Scheduler = Model::PiggyBankScheduler;

namespace {

// Follows the piggy bank from points to gems. The fixture lifts the player to level 6 and lets the
// scheduler set up a bank; tests then fill it by playing matches or by setting the points
// outright, and break it with a payment. Ten points are worth one gem, a remainder is lost, and
// 1200 points are needed before it opens. Once a bank is broken, payments are refused until the
// scheduler has run again. The last test takes the same road through the whole game by taps.
constexpr char const* points = "piggy_bank_point";

// Hands the payment straight to the grants, without a store. The payment's id matters: a test can
// offer the same one again after a refusal.
bool Buy(std::string const& payment) {
    StorePurchaseData const request{.Purchase = PurchaseStore::Get("piggy_bank")};
    return PurchaseGrants::Fulfill({.PurchaseId = payment, .ProductId = "piggy_bank"}, request).has_value();
}

struct PiggyBankTest : MatchFixture {
    PiggyBankTest() {
        ReachLevel(6);
        Scheduler::Update();
    }
    // What a match adds.
    std::int64_t Earn(int opponentMisses, std::string_view moves) {
        std::int64_t const before = Owned(points);
        Begin(opponentMisses);
        Play(moves);
        return Owned(points) - before;
    }
    // A bank that runs out three days after it can be opened, as often as twice in a row.
    void ExpireForEachPlayer() {
        Set("ab_test.piggy_bank_expire", "1");
        // The bank at hand was chosen before the setting, so it is ended and the scheduler picks
        // another.
        Bank::EndBank();
        Scheduler::Update();
    }
};

TEST_F(PiggyBankTest, AWonMatchFillsItAndALostOneDoesNot) {
    // The win brings 15 points and the two right answers 2 each, 19 in all.
    EXPECT_EQ(Earn(1, "rrw"), 15 + 2 * 2);
    // 19 points hold one whole gem; the other 9 points don't show here.
    EXPECT_EQ(match->Results()->PiggyBankEquivalentHardCurrencyAdded, 1);
    EXPECT_EQ(Earn(never, "rrw"), 0);

    Own(points, 2990);
    // 10 of the 19 points fill the bank to 3000, and the remaining 9 count half, rounded down to
    // 4: 14 together.
    EXPECT_EQ(Earn(1, "rrw"), 14) << "what goes over the brim counts half";
    Own(points, 6000);
    // Half of 19 would be 9, so the rate has dropped again this far above the brim.
    EXPECT_EQ(Earn(1, "rrw"), 4);
}

TEST_F(PiggyBankTest, ABankExpiresForEachPlayerOnceItCanBeOpened) {
    ExpireForEachPlayer();
    ASSERT_EQ(Bank::Current()->Bank->Reference, "piglet_in_a_hurry");
    EXPECT_FALSE(Bank::Current()->Expires());
    // Ten short of 1200: the won match carries it over, and only then do the 72 hours begin.
    Own(points, 1190);
    Earn(1, "rrw");
    EXPECT_EQ(Bank::Current()->TimeRemaining(), 72h);

    // One hour more than the bank has. The same update is run without the server's time and then
    // with it, and only the second may empty the bank.
    game.Pass(73h);
    QzoSystemTime::RemoveServerTime();
    Scheduler::Update();
    EXPECT_GT(Owned(points), 0) << "a clock that may be wrong takes nothing";
    QzoSystemTime::SetServerTime(game.now);
    Scheduler::Update();
    EXPECT_EQ(Owned(points), 0);
    EXPECT_EQ(Bank::Current()->ExpirationCount, 1);
    // The new bank is empty and can't be opened yet, so its own time hasn't begun.
    EXPECT_FALSE(Bank::Current()->Expires());
}

TEST_F(PiggyBankTest, APaymentBreaksItOnceWheneverItComes) {
    std::int64_t const gems = Owned("hard_currency");
    Own(points, 1199);
    EXPECT_FALSE(Buy("early")) << "it waits until the bank can be opened";
    Own(points, 1239);
    game.Restart();
    // The refusal didn't use up the payment's id: after a restart the same payment goes through.
    // 1239 points give 123 gems, and the odd 9 are gone.
    EXPECT_TRUE(Buy("early"));
    EXPECT_EQ(Owned("hard_currency"), gems + 123);
    EXPECT_EQ(Owned(points), 0);
    EXPECT_FALSE(Bank::HasValidPlayerData());
    EXPECT_FALSE(Buy("second"));

    game.Restart();
    EXPECT_EQ(Bank::LifetimePiggyBankPurchaseCount(), 1);
    Scheduler::Update();
    EXPECT_TRUE(Bank::HasValidPlayerData());
    Own(points, 1200);
    EXPECT_TRUE(Buy("second"));
    // 123 gems from the first bank and 120 from the second.
    EXPECT_EQ(Owned("hard_currency"), gems + 243);
}

TEST_F(PiggyBankTest, AnExpiredBankThatWasPaidForStillBreaks) {
    ExpireForEachPlayer();
    Own(points, 1500);
    // Setting the points skips the match that would begin the timer, so it is begun by hand. The
    // scheduler's update is left out after the 80 hours, because it would empty the expired bank
    // before the payment arrives.
    Scheduler::BeginTimerIfDue();
    game.Pass(80h);
    ASSERT_TRUE(Bank::Current()->HasExpired());
    std::int64_t const gems = Owned("hard_currency");
    EXPECT_TRUE(Buy("late"));
    EXPECT_EQ(Owned("hard_currency"), gems + 150);
}

TEST_F(PiggyBankTest, TheGiftBeforeTheFirstBankComesOnce) {
    Model::ItemAmountWithData const gift("hard_currency", 10);
    UserDataStore::Set("already_shown_pre_warmer", false);
    std::int64_t const gems = Owned("hard_currency");
    EXPECT_TRUE(PiggyBankPreWarmerScheduler::GrantOnce(gift));
    // The second attempt comes after a restart, so the mark that the gift was given has to be
    // stored.
    game.Restart();
    EXPECT_FALSE(PiggyBankPreWarmerScheduler::GrantOnce(gift));
    EXPECT_EQ(Owned("hard_currency"), gems + 10);
}

TEST_F(PiggyBankTest, AFullBankOpensByItselfOnlyEveryFewDays) {
    // Asking uses the turn up, so the next call is refused. The wait ends somewhere between 95 and
    // 97 hours.
    EXPECT_TRUE(Scheduler::TakeTurnOfFullBank());
    EXPECT_FALSE(Scheduler::TakeTurnOfFullBank());
    game.Pass(95h);
    EXPECT_FALSE(Scheduler::TakeTurnOfFullBank());
    game.Pass(2h);
    EXPECT_TRUE(Scheduler::TakeTurnOfFullBank());
}

TEST(PiggyBankJourney, AFullPigGreetsThePlayerAndBurstsWhenItIsBought) {
    // Without the calendar's gift, and without membership, whose offer would greet the player instead.
    Driver game({.Player = "veteran", .Settings = {{"auto_show_daily_calendar", "0"}, {"ab_test.vip", "0"}}});
    std::int64_t const gems = Quizora::User->ItemCount("hard_currency");
    // Above the brim of 3000, so the bank counts as full after the restart; it is worth 320 gems.
    PlayerItemStore::SetQuantity(points, 3200);
    game.Restart();
    game.PlayOnUntil([](Sight const& sight) { return sight.Shows("PiggyBankModal"); }, "the full pig");
    game.Wait(1);
    game.Picture("build/journeys/piggy-full.png");
    game.Tap("buy");
    game.WaitFor("PurchaseConfirmationModal");
    game.Wait(0.5);
    game.Tap("buy");
    game.Tap("pay");
    game.WaitFor("Tap the pig!");
    EXPECT_EQ(Quizora::User->ItemCount("hard_currency"), gems + 320);
    // The gems are owned as soon as the payment is through, but the top bar keeps the old amount
    // until the pig has burst and the player is back in the lobby.
    EXPECT_EQ(TopBar::DisplayedAmount("hard_currency"), gems);
    game.Picture("build/journeys/piggy-ready.png");
    game.TapAt({0.5f, 0.5f});
    game.Wait(0.9);
    game.Picture("build/journeys/piggy-burst.png");
    game.WaitFor("Tap to continue");
    game.Picture("build/journeys/piggy-gems.png");
    game.TapAt({0.5f, 0.9f});
    game.WaitFor("PiggyBankPopupModal");
    game.Tap("ok");
    game.ReachLobby();
    game.Wait(2);
    EXPECT_EQ(TopBar::DisplayedAmount("hard_currency"), gems + 320);
}

}
