// The free wheel turns once a day, the golden one for gems, and each pays what its odds say.
#include "core/flow/EventManager.h"
#include "core/time/QzoSystemTime.h"
#include "events/spinners/HighlightedSpinnerFlow.h"
#include "shop/store/StorePurchaseData.h"
#include "tests/data/LoadedGame.h"

#include <gtest/gtest.h>

using namespace std::chrono_literals;
using namespace Model;

namespace {

// Spins the wheels through their flow, without a page. The flow reports by events: a reward lands
// in won and a refusal is counted in refusals, and the tests read both after each call. Pass moves
// the game's clock and gives the server's time along with it; a test that wants an untrusted clock
// removes that time afterwards. Wheels are read from the store anew for each spin, except where a
// test deliberately keeps an old copy.
struct PrizeWheelTest : testing::Test {
    PrizeWheelTest() {
        // Moves nothing, but sets the server's time, without which the free wheel refuses to turn.
        Pass(0h);
        Give("xp", 100'000);
        HighlightedSpinnerScheduler::Schedule();
        flow->SpinnerGaveRewardEvent.AddForGood([this](auto const& slice, auto const&) { won = slice; });
        flow->SpinFailedEvent.AddForGood([this] { ++refusals; });
    }
    void Give(char const* item, int amount) {
        TransactionData data("test");
        game.Player().UnsafeGrant(item, &data, amount, true);
    }
    void Pass(TimeSpan span) {
        game.Pass(span);
        QzoSystemTime::SetServerTime(game.now);
    }
    static PlayerHighlightedSpinner Wheel(char const* reference) {
        return PlayerHighlightedSpinnerStore::Get(*HighlightedSpinnerStore::Get(reference));
    }
    // Whether it turned.
    bool SpinFree() {
        // Cleared first, or the slice of an earlier spin would pass for a new one.
        won.reset();
        flow->TryFreeSpin(Wheel("daily"), chance);
        return won.has_value();
    }

    LoadedGame game;
    // A fixed seed, so that each run draws the same slices.
    Random chance{7};
    std::optional<ItemAmountWithData> won;
    int refusals = 0;
    // Declared last and so destroyed first: its listeners write to won and refusals, which must
    // still be there.
    std::unique_ptr<HighlightedSpinnerFlow> flow = std::make_unique<HighlightedSpinnerFlow>(game.Player());
};

TEST_F(PrizeWheelTest, TheFreeWheelTurnsOnceADayByTheServersClock) {
    EXPECT_TRUE(SpinFree());
    EXPECT_EQ(game.Player().ItemCount("free_spin_ticket"), 0);
    EXPECT_FALSE(SpinFree());
    Pass(23h);
    EXPECT_FALSE(SpinFree());
    // 23 and 1 make the full 24 hours. Only the missing server time stands in the way now, as the
    // spin after Pass(0h) shows.
    Pass(1h);
    QzoSystemTime::RemoveServerTime();
    EXPECT_FALSE(SpinFree()) << "Anybody can turn the clock of a device";
    Pass(0h);
    EXPECT_TRUE(SpinFree());

    // What happened while the clock was wrong locks nothing.
    auto wheel = Wheel("daily");
    // Just after a spin the wheel would be locked, but a start that lies in the future doesn't
    // count.
    wheel.SpinnerStartDate = QzoSystemTime::Now() + std::chrono::days(1000);
    PlayerHighlightedSpinnerStore::Write(wheel);
    EXPECT_TRUE(SpinFree());
}

TEST_F(PrizeWheelTest, NeitherAnOldPageNorATurnedClockBringsASecondSpin) {
    // This copy still says that a spin is left. The flow has to go by what is stored, not by what
    // it is handed.
    auto const shownBefore = Wheel("daily");
    EXPECT_TRUE(SpinFree());
    won.reset();
    flow->TryFreeSpin(shownBefore, chance);
    EXPECT_FALSE(won);

    // The lobby looks at the wheels while the device's clock is ahead, and while it is far behind.
    for (TimeSpan const turned : {TimeSpan(30h), TimeSpan(-24h * 10)}) {
        QzoSystemTime::RemoveServerTime();
        game.Pass(turned);
        PlayerHighlightedSpinnerStore::RefreshNumberOfSpinsIfTimerRefreshed();
        Pass(-turned);
        EXPECT_FALSE(SpinFree());
    }
}

TEST_F(PrizeWheelTest, ARefusedSpinGivesThePageItsControlsBack) {
    // The golden wheel has no free spin and the daily one can't be paid for. Both refusals must
    // raise the event, as the page waits for it.
    flow->TryFreeSpin(Wheel("golden"), chance);
    flow->TryPayToSpin(Wheel("daily"), chance);
    EXPECT_EQ(refusals, 2);
    EXPECT_FALSE(won);
}

TEST_F(PrizeWheelTest, ABoughtSpinDoesNotPutTheFreeOneOff) {
    EXPECT_TRUE(SpinFree());
    // The golden spin comes an hour before the free one is due. If the wheels shared a start date,
    // the free one would still be locked at 24 hours.
    Pass(23h);
    Give("golden_spin_ticket", 1);
    won.reset();
    flow->TryPayToSpin(Wheel("golden"), chance);
    EXPECT_TRUE(won);
    EXPECT_EQ(Wheel("golden").SpinnerStartDate, QzoSystemTime::Now());
    Pass(1h);
    EXPECT_TRUE(SpinFree());
}

TEST_F(PrizeWheelTest, ATicketThatWasPaidForIsSpunAlsoAfterARestart) {
    std::shared_ptr<Purchase const> asked;
    HiddenListener shop("Shop");
    shop->Listen(EventKeys::StorePurchaseRequest, [&](auto const& request) { asked = request.Purchase; });
    // Without a ticket the flow doesn't turn the wheel but asks the shop for one.
    flow->TryPayToSpin(Wheel("golden"), chance);
    ASSERT_TRUE(asked);
    EXPECT_FALSE(won);
    Give("golden_spin_ticket", 1);
    // The game closes before the wheel hears of the purchase; the next one finds the ticket.
    flow->ClearPendingSpinnerPurchase();
    asked.reset();
    flow->TryPayToSpin(Wheel("golden"), chance);
    EXPECT_TRUE(won);
    // A ticket in hand is used before the shop is asked, so nobody pays twice.
    EXPECT_FALSE(asked);
    EXPECT_EQ(game.Player().ItemCount("golden_spin_ticket"), 0);

    won.reset();
    flow->TryPayToSpin(Wheel("golden"), chance);
    EventManager::Trigger(EventKeys::StorePurchaseFailure);
    // The only refusal so far: merely asking the shop is not one.
    EXPECT_EQ(refusals, 1);
    EXPECT_FALSE(won);
    // The listener writes to a local of this test, so it must not outlive it.
    shop.Destroy();
}

TEST_F(PrizeWheelTest, SlicesComeAsOftenAsTheHelpSays) {
    for (char const* const wheel : {"daily", "golden"}) {
        auto const rewards = HighlightedSpinnerRewardsStore::Get(wheel);
        int weights = 0;
        for (auto const& slice : rewards->Rewards) weights += slice.Weight;
        std::map<std::string, int> drawn;
        constexpr int draws = 100'000;
        // Item and amount together, since slices may hold the same item in different amounts.
        auto const name = [](ItemAmountWithData const& reward) {
            return reward.ItemReference + std::to_string(reward.Amount());
        };
        for (int draw = 0; draw < draws; ++draw)
            ++drawn[name(HighlightedSpinnerRewardSelection::PickOne(*rewards, chance))];
        auto const odds = HighlightedSpinnerRewardSelection::Odds(*rewards);
        ASSERT_EQ(odds.size(), rewards->Rewards.size());
        for (std::size_t i = 0; i < odds.size(); ++i) {
            EXPECT_FLOAT_EQ(odds[i].Share,
                            static_cast<float>(rewards->Rewards[i].Weight) / static_cast<float>(weights));
            // The tolerance is 500 of 100,000 draws, half a percentage point: a slice with a share
            // of 0.1 has to come between 9,500 and 10,500 times.
            EXPECT_NEAR(drawn[name(odds[i].Reward)], odds[i].Share * draws, draws / 200) << name(odds[i].Reward);
        }
    }
}

}
