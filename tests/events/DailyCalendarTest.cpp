// One gift a day, by the server's clock, and never one twice.
#include "events/calendar/DailyCalendarHelper.h"

#include "core/flow/EventManager.h"
#include "core/flow/keys/LiveEventKeys.h"
#include "core/time/TimeTools.h"
#include "data/local/UserDataStore.h"
#include "rewards/screens/topbar/TopBar.h"
#include "tests/data/LoadedGame.h"
#include "tools/workshop/Driver.h"

#include <gmock/gmock.h>

using namespace std::chrono_literals;

namespace {

// The shipped calendar: 200 coins on day 1, a lifeline on day 2, 3 gems on day 3, and 500 coins beyond day 28.
struct DailyCalendarTest : testing::Test {
    // The gift, or nothing.
    std::string Claim() {
        // An empty result means that there was nothing to claim, which gives the tests a plain
        // text to compare with "".
        auto const granted = DailyCalendarHelper::ClaimAndGrantCurrentDayReward();
        if (!granted) return "";
        auto const gift = granted->GrantedItems.GetBaseItemAmount(0).value();
        return gift.ItemReference + " " + std::to_string(gift.Amount);
    }
    void Pass(TimeSpan span) {
        // Moves the clock and then confirms it as server time, because without a server time no
        // gift is given. Tests that want a clock nobody has confirmed call game.Pass themselves.
        game.Pass(span);
        QzoSystemTime::SetServerTime(game.now);
    }
    LoadedGame game; // noon of March 1
};

TEST_F(DailyCalendarTest, EachVisitOfAMonthBringsTheNextGift) {
    std::int64_t const coins = game.Player().ItemCount("soft_currency");
    EXPECT_EQ(Claim(), "soft_currency 200");
    EXPECT_EQ(game.Player().ItemCount("soft_currency"), coins + 200);
    EXPECT_EQ(Claim(), "");
    // From noon this leads to 23:59 of the same day. One minute later the date changes and the
    // next gift is due, so the calendar day decides, not 24 hours since the last claim.
    Pass(11h + 59min);
    EXPECT_EQ(Claim(), "");
    Pass(1min);
    EXPECT_EQ(Claim(), "powerup_fifty_fifty 1");
    game.Restart();
    EXPECT_EQ(Claim(), "");
    // It is March 7 now, yet the third gift is next: visits are counted, not dates. Another 30
    // days lead to April 6, where the new month begins with day 1.
    Pass(5 * 24h);
    EXPECT_EQ(DailyCalendarHelper::NextReward().ItemReference, "hard_currency");
    EXPECT_EQ(Claim(), "hard_currency 3") << "nothing is lost by staying away";

    Pass(30 * 24h);
    auto const april = DailyCalendarHelper::GetDisplayData();
    EXPECT_EQ(april.CurrentDay, 1);
    EXPECT_FALSE(april.Days.front().IsClaimed);
    EXPECT_EQ(Claim(), "soft_currency 200");
}

TEST_F(DailyCalendarTest, WhoComesEveryDayGetsTheLastGiftsToo) {
    // The clock moves on after each claim, so the loop ends on March 29 with 28 gifts taken. Days
    // without a gift of their own then pay the default of 500 coins.
    for (int day = 1; day <= 28; ++day, Pass(24h)) EXPECT_NE(Claim(), "") << day;
    EXPECT_TRUE(DailyCalendarHelper::GetDisplayData().DefaultDay.IsCurrentDay);
    EXPECT_EQ(Claim(), "soft_currency 500");
    Pass(24h);
    auto const march = DailyCalendarHelper::GetDisplayData();
    EXPECT_TRUE(march.GetDayByNumber(29).IsClaimed);
    EXPECT_FALSE(march.GetDayByNumber(29).IsCurrentDay);
    EXPECT_TRUE(march.GetDayByNumber(30).IsCurrentDay);
    EXPECT_FALSE(march.GetDayByNumber(30).IsClaimed || march.GetDayByNumber(31).IsClaimed);
    EXPECT_EQ(Claim(), "soft_currency 500");
}

TEST_F(DailyCalendarTest, AWrongClockBringsNothingAndLocksNothing) {
    ASSERT_EQ(Claim(), "soft_currency 200");
    QzoSystemTime::RemoveServerTime();
    // The clock runs 40 days ahead without a server to confirm it. A last claim is then written
    // for that date, and going back 39 days leads to March 2, where this future date must not
    // block the second gift.
    game.Pass(24h * 40);
    EXPECT_EQ(Claim(), "") << "nobody knows what day it is";
    UserDataStore::Set(DailyCalendarHelper::LAST_CLAIM_KEY, TimeTools::StringFromDate(game.now));
    game.Pass(-24h * 39);
    QzoSystemTime::SetServerTime(game.now);
    EXPECT_EQ(Claim(), "powerup_fifty_fifty 1") << "the date in the future was never real";
}

TEST_F(DailyCalendarTest, AVisitInAMonthThatOnlyTheClockHadBegunSetsNothingBack) {
    for (int day = 1; day <= 9; ++day, Pass(24h)) Claim();
    for (TimeSpan const error : {40 * 24h, -40 * 24h}) {
        // Nine gifts have been claimed by March 10. The visit 40 days off pays too, but back on
        // the following day the count has to be where it was: the next gift is number 10, neither
        // 1 nor 11.
        int const claimed = DailyCalendarHelper::CurrentDayNum() - 1;
        Pass(error);
        EXPECT_NE(Claim(), "");
        Pass(24h - error);
        EXPECT_EQ(DailyCalendarHelper::CurrentDayNum(), claimed + 1);
        EXPECT_NE(Claim(), "");
        Pass(24h);
    }
}

TEST_F(DailyCalendarTest, AVisitOnAnotherDayBringsTodaysGiftNoSecondTime) {
    for (TimeSpan const error : {24h, 30 * 24h, -30 * 24h}) {
        EXPECT_NE(Claim(), "");
        for (int visit = 0; visit < 2; ++visit) {
            Pass(error);
            // The other date pays on the first visit and not on the second. After each return
            // today's gift must still be known as claimed, although another date was claimed in
            // between.
            EXPECT_EQ(Claim() == "", visit > 0);
            Pass(-error);
            EXPECT_EQ(Claim(), "");
        }
        // Two days, because an error of 24 hours has already claimed tomorrow.
        Pass(2 * 24h);
    }
}

TEST(DailyCalendarJourney, TheCalendarOpensOnceADayAndPays) {
    Driver game({.Player = "third-day"});
    // With no gift counted yet, the next one is the 200 coins of day 1, an amount that can be
    // followed in the top bar.
    UserDataStore::Set(DailyCalendarHelper::LAST_CLAIM_DAY_NUM_KEY, 0); // the first gift is coins
    game.MoveClock(24h);
    game.Restart();
    game.PlayOnUntil([](Sight const& sight) { return sight.Shows("DailyCalendarModal"); }, "the calendar");
    game.Wait(1);
    game.Picture("build/journeys/calendar.png");
    std::int64_t const coins = Quizora::User->ItemCount("soft_currency");
    EXPECT_EQ(TopBar::DisplayedAmount("soft_currency"), coins);
    game.Tap("claim");
    game.WaitFor("Tomorrow");
    // Time for the displayed coins to catch up with the owned ones before both are compared.
    game.Wait(4);
    game.Picture("build/journeys/calendar-claimed.png");
    EXPECT_EQ(Quizora::User->ItemCount("soft_currency"), coins + 200);
    EXPECT_EQ(TopBar::DisplayedAmount("soft_currency"), coins + 200);
    game.Back();
    game.ReachLobby();

    // A clock that was wrong has left more gifts than this month has days.
    UserDataStore::Set(DailyCalendarHelper::LAST_CLAIM_KEY,
                       TimeTools::StringFromDate(QzoSystemTime::Now() + std::chrono::days(5)));
    // Claiming must still work with this count and a last claim five days ahead. The event opens
    // the calendar directly, since its own opening for today has already happened.
    UserDataStore::Set(DailyCalendarHelper::LAST_CLAIM_DAY_NUM_KEY, 31);
    EventManager::Trigger(EventKeys::ShowCalendarModal, false);
    game.Tap("claim");
    game.WaitFor("Tomorrow");
    game.Wait(4);
    game.Back();
    game.ReachLobby();

    game.SetNetwork(false);
    game.Restart();
    game.ReachLobby();
    EventManager::Trigger(EventKeys::ShowCalendarModal, false);
    game.WaitFor("OfflineModal");
}

}
