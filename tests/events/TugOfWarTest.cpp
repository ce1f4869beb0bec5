// Two teams pull on a rope: who is in which, how points reach the boards, and that the result is paid once.
#include "events/tugofwar/TugOfWar.h"
#include "backend/leagues/ScoreboardService.h"
#include "backend/leagues/TugOfWarCrowd.h"
#include "core/flow/EventListeningBehaviour.h"
#include "data/settings/SettingsStore.h"
#include "events/EventService.h"
#include "events/leagues/LeaderboardHelper.h"
#include "events/leagues/ScorePosts.h"
#include "events/tugofwar/RiggedTugOfWarHelper.h"
#include "events/tugofwar/TugOfWarRewards.h"
#include "rewards/mailbox/MailboxMessageStore.h"
#include "tests/events/OnlinePlayer.h"

namespace {

// Both teams have the same prizes, so the amounts do not depend on the team the player's id falls
// into. The coins are for his own place, and the gems come on top if his team wins. The two steps
// of progression_info are read only by the test of the scripted rope.
constexpr char const* oneEvent = R"({"collection_event": [
    {"reference": "pull", "type": "TugOfWar", "start_time": "2027-03-01T00:00:00Z", "end_time": "2027-03-03T00:00:00Z",
     "collection_point": "cats_vs_dogs_point", "affects_all_campaign_stages": true, "tug_of_war_boards": {
         "reward_tiers": [
             {"max_rank": 1, "reward": {"item": "soft_currency", "base_amount": 900},
              "team_a_reward": {"item": "hard_currency", "base_amount": 9}, "team_b_reward": {"item": "hard_currency", "base_amount": 9}},
             {"max_rank": 10, "reward": {"item": "soft_currency", "base_amount": 500},
              "team_a_reward": {"item": "hard_currency", "base_amount": 5}, "team_b_reward": {"item": "hard_currency", "base_amount": 5}},
             {"max_rank": 50, "reward": {"item": "soft_currency", "base_amount": 100},
              "team_a_reward": {"item": "hard_currency", "base_amount": 1}, "team_b_reward": {"item": "hard_currency", "base_amount": 1}}],
         "progression_info": [{"interval": 0.5, "score": 0.6}, {"interval": 1, "score": 0.4}]}}]})";

// The client talks to a scoreboard service that runs inside the test, so points make the whole way
// as posts, over the network and back. Time does not pass by itself for the posts: a test moves
// them on with PassSecond or DeliverAll. Results of a finished event are not awaited but handed in
// through End.
struct TugOfWarTest : OnlinePlayer {
    TugOfWarTest()
        : OnlinePlayer(oneEvent) {
        boards.Serve(server.Routes());
        GoOnline();
        EventService::CheckContentReadinessForEvents();
    }
    static LiveCollectionEvent& Event() { return *EventService::GetCollectionEvent("pull"); }
    static int Waiting() { return static_cast<int>(Model::PlayerScorePosts::Instance()->Waiting.size()); }
    static void PassSecond() {
        EventService::CheckForEventChanges();
        ScorePosts::Deliver();
    }
    static bool DeliverAll() {
        // The comma runs one round of delivery before each look at the queue, so waiting is also
        // what moves the posts. The result is false if some are still there when the time is up.
        return WaitUntil([] { return PassSecond(), Waiting() == 0; });
    }
    // What stands on the boards: the player's points and his team's.
    std::pair<std::int64_t, std::int64_t> Fetch() {
        bool known = false;
        // The scores come through a callback, so the boards are read only after it has run. A
        // board without an entry for the player or his team counts as 0.
        TugOfWar::GetScores(Event(), [&] { known = true; });
        EXPECT_TRUE(WaitUntil([&] { return known; }));
        auto const pointsIn = [](auto const* board) {
            return board && board->SelfEntity ? board->SelfEntity->Score : 0;
        };
        return {pointsIn(TugOfWar::TeamBoardScore(Event())), pointsIn(TugOfWar::VsBoardScore(Event()))};
    }
    static void End(std::string const& board, std::string const& entity, int rank) {
        LeaderboardHelper::ProcessLeaderboardResults(
            {.Leaderboards = {{{board, "TIME", "shard_1", 0}, {.EntityId = entity, .Rank = rank}}}});
    }
    // The team stands as an entity on the board of the two teams, and the player on the board
    // within his team. A full result needs both.
    static void EndOfTeam(int rank) { End(TugOfWar::VsBoard(Event()).Name, TugOfWar::Team(Event()), rank); }
    static void EndOfPlayer(int rank) { End(TugOfWar::TeamBoard(Event()).Name, AuthUserData::UserId(), rank); }
    static std::vector<MailboxMessageStore::Message> Letters() {
        auto letters = MailboxMessageStore::All();
        std::erase_if(letters,
                      [](auto const& letter) { return letter->MessageType != Model::MailboxMessage::TUG_OF_WAR; });
        return letters;
    }

    // The boards are held in memory, so each test starts with empty ones, while a restart of the
    // game leaves them as they are. They are built before the constructor's body runs, which needs
    // their routes.
    ScoreboardService boards{":memory:", login};
};

TEST_F(TugOfWarTest, TheLastDigitOfAnIdSaysWhichTeam) {
    // The sixteen hex digits are split in halves, not into odd and even: 7 goes to team_a, while 8
    // and F go to team_b. A scrambler of 1 turns 7 and f round. An empty id or a sign that is no
    // digit still gets a team, team_a.
    for (auto const& [id, scrambler, team] : std::vector<std::tuple<char const*, int, char const*>>{{"a7", 0, "team_a"},
                                                                                                    {"a8", 0, "team_b"},
                                                                                                    {"aF", 0, "team_b"},
                                                                                                    {"af", 1, "team_a"},
                                                                                                    {"a7", 1, "team_b"},
                                                                                                    {"a?", 0, "team_a"},
                                                                                                    {"", 0, "team_a"}})
        EXPECT_EQ(Model::TugOfWarBoardInfo{.TeamScrambler = scrambler}.TeamOf(id), team) << id;
    std::set const teams{TugOfWar::Team(Event()), TugOfWar::OtherTeam(Event())};
    EXPECT_EQ(teams.size(), 2u);
}

TEST_F(TugOfWarTest, ASmallLeadIsSeenOnTheRope) {
    using namespace TugOfWar;
    // 300 of 400 points are three quarters. The rope shows about 0.815 instead, and the mirrored
    // score 0.185, so both teams see the same picture from their own side.
    EXPECT_FLOAT_EQ(UnSkewedTeamAPercentage(300, 100), 0.75f);
    EXPECT_NEAR(SkewedTeamAPercentage(300, 100), 0.815f, 0.001f);
    EXPECT_NEAR(SkewedTeamAPercentage(100, 300), 0.185f, 0.001f);
    // With no points at all the share would be 0 divided by 0, so an even score of 0 must give the
    // middle like any other.
    for (std::int64_t const even : {0, 70}) {
        EXPECT_EQ(UnSkewedTeamAPercentage(even, even), 0.5f);
        EXPECT_EQ(SkewedTeamAPercentage(even, even), 0.5f);
    }
    EXPECT_EQ(CurrentTeamPercentage(Event()), 0.5f) << "nothing is known yet";
}

TEST_F(TugOfWarTest, AScriptMayLeadTheRope) {
    SettingsStore::SetValue("enable_rigged_tow", "1");
    auto const shareOfA = [&] {
        float const share = TugOfWar::CurrentTeamPercentage(Event());
        // CurrentTeamPercentage speaks for the player's own team, so it is turned round when he is
        // not in the first one.
        return TugOfWar::TeamIndex(Event()) == 1 ? share : 1 - share;
    };
    // The script goes in straight lines from 0.5 through 0.6 at half time to 0.4 at the end. After
    // 12 of 48 hours it is half way to 0.6, at 0.55, and after 36 hours half way from 0.6 to 0.4.
    // Past the end it stays at 0.4, which makes team_b the winner.
    for (auto const& [time, share] : {std::pair{12h, 0.55f}, {36h, 0.5f}, {48h, 0.4f}, {60h, 0.4f}}) {
        game.now = Event().StartTime() + time;
        QzoSystemTime::SetServerTime(game.now);
        EXPECT_NEAR(shareOfA(), share, 0.0001f);
    }
    auto const& info = *Event().Row().TugOfWarBoards;
    EXPECT_EQ(RiggedTugOfWarHelper::GetFinalRankOfTeam(info, "team_a"), 2);
    EXPECT_EQ(RiggedTugOfWarHelper::GetFinalRankOfTeam(info, "team_b"), 1);
}

TEST_F(TugOfWarTest, PointsWaitForANetworkAndCountOnce) {
    WebController::Initialize("http://127.0.0.1:1"); // where nobody answers
    for (int match = 0; match < 2; ++match) EventService::GrantCollectionPoints(game.Player(), Event(), 20);
    // Failed attempts must neither drop a post nor add one: two matches with two posts each still
    // make 4.
    for (int second = 0; second < 3; ++second) PassSecond(), Frame();
    EXPECT_EQ(Waiting(), 4) << "each for the player and for his team";
    game.Restart();
    EventService::CheckContentReadinessForEvents();
    // The wallet counts the points even though no board has them yet, and both they and the posts
    // survive the restart.
    EXPECT_EQ(Event().ResultsWalletAmount(0), 40);

    WebController::Initialize(server.Address());
    ASSERT_TRUE(DeliverAll());
    EXPECT_EQ(Fetch(), std::pair(40L, 40L));

    // The answer was lost, so the same post comes again.
    int answers = 0;
    // Both posts carry the same key. Each is answered as arrived, so the sender can stop repeating
    // it, but its 2 points are added once: 40 + 2 = 42.
    for (int again = 0; again < 2; ++again)
        LeaderboardService::SendProgress({TugOfWar::TeamBoard(Event())}, LeaderboardHelper::SelfEntity(2, 0), false,
                                         "same", [&](bool arrived) { answers += arrived; });
    EXPECT_TRUE(WaitUntil([&] { return answers == 2; }));
    EXPECT_EQ(Fetch().first, 42);
}

TEST_F(TugOfWarTest, PointsThatWaitedWhenItEndedStillWinAPrize) {
    WebController::Initialize("http://127.0.0.1:1");
    EventService::GrantCollectionPoints(game.Player(), Event(), 20);
    PassSecond();
    // One hour more than the event lasts, so the points are still on the device when it ends.
    Pass(49h);
    WebController::Initialize(server.Address());
    for (int entries = 0; entries < 2; ++entries) {
        // The check for rewards is passed on to run after the late posts. Asked earlier, the
        // boards would not have the player's points yet. Going through it twice must still make a
        // single letter.
        ScorePosts::DeliverLate(LeaderboardHelper::CheckForRewards);
        EXPECT_TRUE(WaitUntil([] { return !Letters().empty(); }));
    }
    EXPECT_EQ(Waiting(), 0);
    EXPECT_EQ(Fetch(), std::pair(20L, 20L));
    EXPECT_EQ(Letters().size(), 1u);
}

TEST_F(TugOfWarTest, TheWalletNeitherForgetsPointsNorCountsThemTwice) {
    auto const fetch = [] {
        // The number of the request about to be made. Waiting for exactly this one keeps the
        // scores of an earlier request from being taken for the new ones.
        int const request = LeaderboardHelper::RequestsForScores() + 1;
        LeaderboardHelper::UpdateLeaderboardScores();
        EXPECT_TRUE(WaitUntil([&] { return LeaderboardHelper::RequestOfScores() == request; }));
    };
    Event().GrantPoints(500);
    ASSERT_TRUE(DeliverAll());
    EXPECT_EQ(Event().ResultsWalletAmount(0), 500);
    fetch();
    // The same 500 points are now known from the board as well as from the device, and must not
    // add up to 1000.
    EXPECT_EQ(Event().ResultsWalletAmount(0), 500);
    Event().GrantPoints(40);
    fetch();
    EXPECT_EQ(Event().ResultsWalletAmount(0), 540) << "still on their way when the scores were asked for";
    ASSERT_TRUE(DeliverAll());
    Event().GrantPoints(25);
    // The argument is held back from the total: 500 + 40 + 25 - 25 = 540. The 40 were delivered
    // after the last fetch and still count. Asking twice shows that reading changes nothing.
    for (int asked = 0; asked < 2; ++asked) EXPECT_EQ(Event().ResultsWalletAmount(25), 540);
    ASSERT_TRUE(DeliverAll());
    fetch();
    EXPECT_EQ(Event().ResultsWalletAmount(0), 565);
}

TEST_F(TugOfWarTest, BothHalvesOfTheResultMakeOneLetter) {
    Pass(48h);
    // A rank of 0 is no place. It neither makes a letter nor stands in the way of the real rank
    // that follows.
    EndOfPlayer(0);
    EndOfPlayer(2);
    EXPECT_TRUE(Letters().empty());
    // The player's half has to be stored, because the team's half may arrive in a later session.
    game.Restart();
    EndOfTeam(1);
    ASSERT_EQ(Letters().size(), 1u);
    EndOfTeam(1);
    EndOfPlayer(2);
    EXPECT_EQ(Letters().size(), 1u) << "the same results may come twice";

    auto const result = TugOfWarRewards::GetRewardData(*Letters().front());
    ASSERT_TRUE(result);
    EXPECT_TRUE(result->TeamWon());
    auto const gems = game.Player().ItemCount("hard_currency"), coins = game.Player().ItemCount("soft_currency");
    EXPECT_FALSE(result->Grant(game.Player()).IsEmpty());
    EXPECT_TRUE(result->Grant(game.Player()).IsEmpty()) << "claimed already";
    // Second place falls into the range from 2 to 10, which gives 500 coins for the place and 5
    // gems for the team's win.
    EXPECT_EQ(game.Player().ItemCount("hard_currency"), gems + 5);
    EXPECT_EQ(game.Player().ItemCount("soft_currency"), coins + 500);
    game.Restart();
    // The claim itself is stored, so result data obtained before the restart cannot be used to
    // collect again.
    EXPECT_TRUE(result->Grant(game.Player()).IsEmpty());
}

TEST_F(TugOfWarTest, WhoLostIsPaidForHisPlaceAlone) {
    // Here the team's half comes first. The letter appears with the second half, whichever that
    // is.
    EndOfTeam(2);
    EndOfPlayer(80);
    ASSERT_EQ(Letters().size(), 1u);
    auto const result = TugOfWarRewards::GetRewardData(*Letters().front());
    EXPECT_FALSE(result->TeamWon());
    // Rank 80 lies past the last max_rank of 50 and still gets the prize of that last range.
    EXPECT_EQ(result->UserReward->Amount(), 100) << "beyond the last range";
}

TEST_F(TugOfWarTest, PrizesBeginAtTheFirstPlace) {
    std::string ranges;
    // The rows name only max_rank. Each lowest rank is one more than the highest of the row
    // before, and the first row begins at 1.
    for (auto const& row : Event().Row().TugOfWarBoards->GetRewardTierData("team_a"))
        ranges += std::to_string(row.MinRank) + "-" + std::to_string(row.MaxRank) + " ";
    EXPECT_EQ(ranges, "1-1 2-10 11-50 ");
    // A MaxRank of -1 leaves the range open at the top.
    EXPECT_TRUE((Model::TugOfWarBoardInfo::RewardTierData{.MinRank = 11, .MaxRank = -1}).RankIsWithinRange(99));
}

// The teams that the server invents: neither wins without the other one pulling, and a keen player can turn it.
TEST_F(TugOfWarTest, InventedTeamsPullAboutAlike) {
    auto const end = DateTime::Utc(2027, 4, 4, 20);
    for (char const* const event : {"cats_vs_dogs_20270330", "cats_vs_dogs_20270511", "cats_vs_dogs_20270622"}) {
        LeaderboardService::Leaderboard const board(std::string("tow_vs_") + event, "TIME", "shard_1",
                                                    DateTimeExtensions::SecondsSinceEpoch(end));
        std::int64_t before = 0;
        for (TimeSpan const left : {100h, 50h, 0h}) {
            auto const teams = CrowdOfTugOfWar(board, end - left, 128h).Entities;
            ASSERT_EQ(teams.size(), 2u);
            // The crowd is worked out anew for each moment, yet a score must only grow as the end
            // comes nearer.
            EXPECT_GT(teams[0].Score, before);
            before = teams[0].Score;
            // At the end the gap must be under a seventh of the first team's score: with 7000
            // points, less than 1000.
            if (left == 0h) EXPECT_LT(std::abs(teams[0].Score - teams[1].Score), teams[0].Score / 7);
        }
        std::int64_t sum = 0;
        for (auto const& player :
             CrowdOfTugOfWar({std::string("tow_team_a_") + event, "TIME", "shard_1", board.EndTime}, end, 128h)
                 .Entities)
            sum += player.Score;
        // The last moment in the loop is the end itself, so `before` holds the final score of the
        // first team. The invented players of team_a must add up to exactly that, or the two
        // boards would contradict each other.
        EXPECT_EQ(sum, before);
    }
}

}
