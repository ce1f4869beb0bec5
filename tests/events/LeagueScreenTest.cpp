// The league by taps: its page, and a season that ends.
#include "core/flow/keys/LeagueKeys.h"
#include "core/time/QzoSystemTime.h"
#include "data/local/UserDataStore.h"
#include "events/leagues/LeaderboardHelper.h"
#include "events/leagues/LeagueSeason.h"
#include "events/leagues/LeagueStandings.h"
#include "tests/lobby/LobbyFixture.h"

using namespace std::chrono_literals;

namespace {

class LeagueScreenTest : public LobbyFixture {
protected:
    // Returns once the standings hold the new score, so a caller may move the clock right away.
    // Without the wait the season could end before the points count.
    void Win(std::int64_t coins) {
        LeaguesHelper::SendScoreAndRetryOnFail(coins);
        game->Wait(1);
        LeaguesHelper::UpdateLeagues();
        game->WaitUntil(
            [&] {
                // Asked for anew at each look, because the standings may not be there yet.
                auto const* standings = LeaguesHelper::CachedLeagueData();
                return standings && standings->RankChangeData.NewScore >= coins;
            },
            "the new standings");
    }
    // From the second tier back into the first, up to the offer to stay.
    void ClimbAndFall() {
        Start("veteran", {{"auto_show_daily_calendar", "0"}}); // its gift would be among the gems
        // A million coins put the player on top, which moves him up. The single coin of the next
        // season is too little to stay there.
        Win(1'000'000);
        game->MoveClock(SEASON);
        Return();
        Until("LeagueSeasonResultsModal");
        game->Tap("next");
        Until("LeaguesAllTiersModal");
        game->ReachLobby();

        Win(1);
        game->MoveClock(SEASON);
        Return();
        Until("LeagueRankChangeModal");
        game->Tap("close");
        Await("LeagueSaverModal");
        // The tier is already lost while the offer is open. The tests that follow begin at this
        // point, with the saver on the screen and nothing paid.
        ASSERT_EQ(Tier(), "newcomer");
    }
    static constexpr TimeSpan SEASON = 7 * 24h;
    static std::string Tier() { return LeaguesHelper::MostRecentTier()->Reference; }
};

TEST_F(LeagueScreenTest, ThePageShowsThePlayerAmongHisRivals) {
    Start("veteran");
    Win(1);
    game->Tap("leagues/button");
    Await("LeaderboardView");
    game->WaitFor("Prizes from here up");
    // Goes to a profile and to the other tab and back again, since the board must be complete
    // after either way.
    game->Tap("rows/Row/player");
    Await("PlayerProfileView");
    game->Tap("back");
    Await("LeaderboardView");
    game->Tap("fameTab");
    game->Tap("leagueTab");
    game->WaitFor("Prizes from here up");
    game->Tap("league/all");
    Await("LeaguesAllTiersModal");
}

TEST_F(LeagueScreenTest, WhoComesInTheLastHourSeesHowLongHeWaits) {
    Start("third-day", {{"ab_test.ftue_leagues", "1"}});
    game->ReachLobby();
    // Sets the clock to half an hour before the end: if the season still had 50 hours, it would
    // move on by 49 and a half.
    game->MoveClock(LeaguesHelper::CachedLeagueData()->SeasonEndTime - QzoSystemTime::Now() - 30min);
    // The player counts as not registered, so he returns as a newcomer to a season that is nearly
    // over.
    UserDataStore::Set(LeaguesHelper::USER_REGISTERED, false);
    ReachLevel(LeaguesHelper::ActiveLeagueUnlockLevel());
    Return();
    game->ReachLobby();
    game->Tap("leagues/button");
    game->WaitFor("Next season in");
    game->Wait(1);
    Look("last-hour");
    // A few seconds have gone by since the clock was set, so 30 minutes have become 29 and some
    // seconds.
    EXPECT_TRUE(game->See().Shows("00:29:"));
    game->MoveClock(30min);
    game->WaitFor("Prizes from here up");
}

TEST_F(LeagueScreenTest, ASeasonThatEndsOnItsPageIsToldToTheEndAndPaidOnce) {
    Start("veteran");
    Win(1'000'000);
    game->Tap("leagues/button");
    game->WaitFor("Prizes from here up");
    game->MoveClock(SEASON);
    Await("LeagueRankChangeModal");
    // The gems are read while the change of rank is on the screen, before the prize is paid. The
    // kill then checks that the result is told again from the start.
    auto const gems = Owned("hard_currency");
    game->Kill();
    Until("LeagueSeasonResultsModal");
    EXPECT_GT(Owned("hard_currency"), gems);
    EXPECT_EQ(Tier(), "apprentice");
    auto const paid = Owned("hard_currency");
    // The second kill comes after the payment: a result that was still waiting would be paid a
    // second time here.
    game->Kill();
    game->ReachLobby();
    EXPECT_FALSE(LeaguesHelper::PendingSeasonResult());
    EXPECT_EQ(Owned("hard_currency"), paid);
}

TEST_F(LeagueScreenTest, WhoIsMovedDownStaysForGems) {
    ClimbAndFall();
    auto const gems = Owned("hard_currency");
    game->Tap("buy");
    game->Tap("ok");
    Await("LeagueSeasonResultsModal");
    // Checks that the gems went down and not by how much.
    EXPECT_LT(Owned("hard_currency"), gems);
    EXPECT_EQ(Tier(), "apprentice");
    game->WaitFor("You stay");
}

TEST_F(LeagueScreenTest, ATierThatWasBoughtIsPaidAlsoAfterAKill) {
    ClimbAndFall();
    auto const gems = Owned("hard_currency");
    // The answer takes three seconds and the game is killed after one, so the request is under way
    // and the game has not yet heard whether it worked.
    game->Interfere("restore_previous_tier", {.DelaySeconds = 3});
    game->Tap("buy");
    game->Wait(1);
    game->Kill();
    Until("LeagueSeasonResultsModal");
    EXPECT_EQ(Tier(), "apprentice");
    auto const paid = Owned("hard_currency");
    EXPECT_LT(paid, gems);
    // Another start must not charge for the same tier again.
    game->Kill();
    game->ReachLobby();
    EXPECT_EQ(Owned("hard_currency"), paid);
}

TEST_F(LeagueScreenTest, ATierIsPaidAlsoWhenItsAnswerIsLost) {
    ClimbAndFall();
    auto const gems = Owned("hard_currency");
    // The answer to the purchase is lost, but the league can still be asked. The game has to find
    // out from there that the tier was restored, and then charge for it.
    game->Fault("restore_previous_tier", "cut");
    game->Tap("buy");
    game->Tap("ok");
    Await("LeagueSeasonResultsModal");
    EXPECT_LT(Owned("hard_currency"), gems);
    EXPECT_EQ(Tier(), "apprentice");
}

TEST_F(LeagueScreenTest, TheBackKeyDoesNotDeclineATierThatIsBeingBought) {
    ClimbAndFall();
    game->Interfere("restore_previous_tier", {.DelaySeconds = 3});
    game->Tap("buy");
    // The request is still on its way, so the key must not close the offer: the player would have
    // declined a tier that he then gets.
    game->Back();
    game->Wait(1);
    EXPECT_TRUE(game->See().Shows("LeagueSaverModal"));
    game->Tap("ok");
    game->WaitFor("You stay");
}

TEST_F(LeagueScreenTest, WhoLostTheConnectionIsAskedToPayLater) {
    ClimbAndFall();
    auto const gems = Owned("hard_currency");
    game->Fault("restore_previous_tier", "cut");
    // Now the question about the league fails as well, and the game can't learn how the purchase
    // ended. It takes no gems until the faults are cleared and an answer comes.
    game->Fault("league/api/leagues", "500", 99);
    game->Tap("buy");
    game->Tap("ok");
    game->ReachLobby();
    EXPECT_EQ(Owned("hard_currency"), gems);
    game->ClearFaults();
    Return();
    Until("LeagueSeasonResultsModal");
    EXPECT_LT(Owned("hard_currency"), gems);
    EXPECT_EQ(Tier(), "apprentice");
}

TEST_F(LeagueScreenTest, ABoardThatGotLostIsAskedForAgain) {
    Start("veteran");
    game->Fault("get_entities_score", "500", 9);
    Return();
    game->ReachLobby();
    game->Tap("leagues/button");
    game->Tap("fameTab");
    game->WaitFor("This ranking isn’t here yet");
    // The fault lasts for nine requests, and each change of tabs gives the game a chance to ask
    // again. The loop ends early once the scores are there.
    for (int look = 0; look < 9 && !LeaderboardHelper::LeaderboardScores(); ++look) {
        game->Tap("leagueTab");
        game->Tap("fameTab");
        game->Wait(1);
    }
    EXPECT_FALSE(game->See().Shows("This ranking isn’t here yet"));
}

TEST_F(LeagueScreenTest, WhoseRequestWasRefusedMayDecline) {
    ClimbAndFall();
    auto const gems = Owned("hard_currency");
    // Here the server refuses, unlike a lost answer, so the tier is not restored. The offer comes
    // back, and the back key now declines it.
    game->Fault("restore_previous_tier", "500");
    game->Tap("buy");
    game->Tap("ok");
    Await("LeagueSaverModal");
    game->Back();
    Until("LeagueSeasonResultsModal");
    EXPECT_EQ(Tier(), "newcomer");
    EXPECT_GE(Owned("hard_currency"), gems);
}

}
