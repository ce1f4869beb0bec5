/*
 * Plays whole seasons against the league and scoreboard services over loopback HTTP, with guests
 * who really sign in. Time passes only when a test changes now, which the replaced device clock
 * reads on each call. Win sends points, while Standing and Table ask for the result, and it is
 * through such requests that the tests see players moved between tiers. The requests of the
 * helpers go through Post and Get, which sign the player in and check the status.
 */
#include "backend/leagues/LeagueService.h"
#include "backend/Loopback.h"
#include "backend/leagues/ScoreboardService.h"
#include "backend/login/LoginService.h"
#include "core/time/DeviceClock.h"
#include "core/time/TimeTools.h"
#include "engine/services/Crypto.h"
#include "engine/values/JsonRecords.h"
#include "events/leagues/LeaguesService.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <set>

using LeaguesService::Entity;
using LeaguesService::LeagueEntitiesResponse;
using LeaguesService::LeagueResponse;
using testing::ElementsAre;

namespace {

// Players who ask the league service by hand, and a clock that is moved on.
class LeagueServiceTest : public testing::Test {
protected:
    // The first player is made last, because signing in already needs the running server and its
    // login routes.
    LeagueServiceTest() {
        DeviceClock::Replace([this] { return now; });
        login.Serve(server.Routes());
        leagues.Serve(server.Routes());
        boards.AddCrowd(CrowdOfShippedBoard);
        boards.Serve(server.Routes());
        server.Start();
        anna = NewPlayer();
    }
    // The clock function reads now from this fixture and must not outlive it.
    ~LeagueServiceTest() override { DeviceClock::Replace({}); }

    // The id is what the services know the player by, and the credential lets him sign in again.
    // An empty id stands for a caller who is not signed in.
    struct Player {
        std::string Id, Credential;
    };
    // An empty credential asks for a new guest. The id comes from the token, whose parts are
    // joined by dots: from "a.b.c" the first cut leaves "b.c" and the second "b", which is
    // Base64Url text holding JSON with the id under "sub".
    Player NewPlayer() {
        auto const answer = Post({}, "/pelm/api/login/guest", Json::Object().Set("credential", ""));
        auto const token = answer["access_token"].AsText();
        auto const claims = token.substr(token.find('.') + 1);
        return {Json::Parse(*Crypto::FromBase64Url(claims.substr(0, claims.find('.'))))["sub"].AsText(),
                answer["credential"].AsText()};
    }

    Json Post(Player const& player, std::string const& path, Json const& body, int status = 200) {
        httplib::Client client(server.Address());
        return Read(client.Post(path, HeadersOf(player), body.Write(), "application/json"), status);
    }
    Json Get(Player const& player, std::string const& path, int status = 200) {
        httplib::Client client(server.Address());
        return Read(client.Get(path, HeadersOf(player)), status);
    }

    // Names no kind of points, so they count for the main league. The service adds them to what he
    // has this season.
    void Win(Player const& player, std::int64_t points) {
        Post(player, "/league/api/entities/" + player.Id,
             Json::Object().Set("entityData", "{}").Set("entityId", player.Id).Set("point", points));
    }
    LeagueResponse Standing(Player const& player, bool previous = false) {
        return FromJson<LeagueResponse>(Get(player, "/league/api/leagues/main/entities/" + player.Id +
                                                        "?previous=" + (previous ? "True" : "False")));
    }
    // Fifty places in both directions cover a table of fifty wherever the player stands in it.
    LeagueEntitiesResponse Table(Player const& player, bool previous = false) {
        LeaguesService::LeagueEntitiesRequest const asked{
            .Above = 50, .Below = 50, .EntityId = player.Id, .LeagueId = "main", .PreviousSeason = previous};
        return FromJson<LeagueEntitiesResponse>(
            Post(player, "/league/api/leagues/main/entities/" + player.Id, ToJson(asked)));
    }
    // Above, himself, below is the order of rank, which the checks on ranks rely on. The answer
    // must contain the player himself.
    static std::vector<Entity> Everybody(LeagueEntitiesResponse const& table) {
        auto all = table.AboveEntities;
        all.push_back(*table.SelfEntity);
        all.insert(all.end(), table.BelowEntities.begin(), table.BelowEntities.end());
        return all;
    }

    static constexpr auto season = 7 * 24h;

    // Two hours into a season, with ten full seasons behind it, so that a previous season exists
    // to ask about.
    DateTime now = LeagueRules::OfMainLeague().FirstSeason + 10 * season + 2h;
    // Read through a function at the time of each call, so a change in a test takes effect at
    // once.
    int level = 5;
    // Stands before the leagues and the scoreboards, which are built with a reference to it or its
    // value and so need it finished.
    LoginService login{":memory:"};
    LeagueService leagues{":memory:", login, [this](auto&) { return level; }};
    ScoreboardService boards{":memory:", login};
    // Comes after the services, so it is destroyed before them and does not call into a service
    // that is gone.
    Loopback server;
    Player anna;

private:
    // Signs in anew for each request, so a clock moved by weeks does not leave the player with an
    // old token. The sign-in itself goes through Post with an empty player, and the empty id ends
    // the recursion here.
    httplib::Headers HeadersOf(Player const& player) {
        if (player.Id.empty()) return {};
        auto const answer = Post({}, "/pelm/api/login/guest", Json::Object().Set("credential", player.Credential));
        return {{"Authorization", "Bearer " + answer["access_token"].AsText()}};
    }
    // Only a 200 is parsed. A refusal gives an empty value, since its body need not be JSON.
    static Json Read(httplib::Result const& answer, int status) {
        EXPECT_TRUE(answer);
        if (!answer) return {};
        EXPECT_EQ(answer->status, status) << answer->body;
        return status == 200 ? Json::Parse(answer->body) : Json();
    }
};

}

TEST_F(LeagueServiceTest, GivesEveryPlayerAWholeTable) {
    for (bool const previous : {false, true}) {
        auto const standing = Standing(anna, previous);
        // Now less two hours is the start of this season and so also the end of the previous one;
        // the current one ends a season later.
        EXPECT_EQ(standing.League.CurEndTime,
                  DateTimeExtensions::SecondsSinceEpoch(now - 2h + (previous ? TimeSpan{} : TimeSpan(season))));
        EXPECT_EQ(standing.Tier.Name, "newcomer");
        EXPECT_EQ(standing.LatestScore, 0);
        EXPECT_EQ(standing.Tier.StrategyOptions.at("RANK_PERCENTAGE_STRATEGY_TOP"), "20");
        EXPECT_EQ(standing.Tier.StrategyOptions.at("RANK_PERCENTAGE_STRATEGY_BOTTOM"), "0");
    }
    // Rank 0 means that he has no place in a season he did not play.
    EXPECT_EQ(Standing(anna, true).LatestRank, 0);

    // Nobody has points before he has.
    now += 24h;
    for (Entity const& entity : Everybody(Table(anna))) EXPECT_EQ(entity.Points, 0);
    // 120 and 30 make 150; the negative amount is expected to change nothing.
    Win(anna, 120);
    Win(anna, 30);
    Win(anna, -90);
    now += 24h;
    auto const table = Table(anna);
    auto const all = Everybody(table);
    ASSERT_EQ(all.size(), 50U);
    EXPECT_EQ(table.TotalEntityNumber, 50);
    EXPECT_EQ(table.SelfEntity->Points, 150);
    EXPECT_EQ(table.SelfEntity->Rank, Standing(anna).LatestRank);
    std::set<std::string> names;
    for (std::size_t i = 0; i < all.size(); ++i) {
        // Ranks run from 1 to 50 without gaps or shared places, even where two entities have equal
        // points.
        EXPECT_EQ(all[i].Rank, static_cast<int>(i) + 1);
        if (i > 0) EXPECT_LE(all[i].Points, all[i - 1].Points);
        names.insert(all[i].EntityId);
    }
    // The set holds ids, so this says that nobody appears twice in the table.
    EXPECT_EQ(names.size(), 50U);

    Player const ben = NewPlayer();
    // Points can be sent only for oneself, and a league that does not exist is answered with 404.
    Post(ben, "/league/api/entities/" + anna.Id, Json::Object().Set("point", 1000), 403);
    Get(ben, "/league/api/leagues/chess/entities/" + ben.Id, 404);
}

TEST_F(LeagueServiceTest, MovesPlayersAndKeepsTheirPrizes) {
    Win(anna, 1'000'000);
    // Kept to recognise the winning season later, when several others have passed.
    auto const won = Standing(anna).League.CurEndTime;
    // He rises by one tier for the season he won. The empty seasons after it neither raise nor
    // lower him.
    now += 3 * season; // away for weeks
    EXPECT_EQ(Standing(anna).Tier.Name, "apprentice");
    // Looks twice, a day apart: the result he missed must still be shown as the previous season,
    // not replaced by the empty ones in between, and looking must not use it up at once.
    for (int look = 0; look < 2; ++look) {
        EXPECT_EQ(Standing(anna, true).LatestRank, 1);
        EXPECT_EQ(Standing(anna, true).League.CurEndTime, won);
        EXPECT_EQ(Table(anna, true).SelfEntity->Points, 1'000'000);
        now += 24h;
    }

    // The result was seen. Without points he stays, and a clock that is set back changes nothing.
    now += season;
    EXPECT_EQ(Standing(anna, true).LatestScore, 0);
    EXPECT_EQ(Standing(anna).Tier.Name, "apprentice");
    auto const end = Standing(anna).League.CurEndTime;
    // The end stays that of the later season, so a clock set back by a week does not reopen a
    // season that is over.
    now -= season;
    EXPECT_EQ(Standing(anna).League.CurEndTime, end);
    now += season;

    // He who was moved down may come back, with the points of this season.
    Post(anna, "/league/api/leagues/main/restore_previous_tier", Json::Object(), 409);
    // A single point makes this a season he took part in, so unlike the empty ones it can move him
    // down.
    Win(anna, 1);
    now += season;
    ASSERT_EQ(Standing(anna).Tier.Name, "newcomer");
    Win(anna, 7);
    // Asking again gives the same answer: the tier is not raised a second time and the 7 points
    // stay.
    for (int again = 0; again < 2; ++again) {
        Json const restored = Post(anna, "/league/api/leagues/main/restore_previous_tier", Json::Object());
        EXPECT_EQ(restored["tier"]["name"].AsText(), "apprentice");
        EXPECT_EQ(restored["latestScore"].AsInteger(), 7);
    }
    EXPECT_EQ(Standing(anna).Tier.Name, "apprentice");
}

// Goes 30 seasons ahead to win, one more to see the result and earn 500 points, and then 31 back
// to where it began. The season in progress must come back with him, or he would wait months for
// it to end.
TEST_F(LeagueServiceTest, AClockThatRanAheadHoldsNobodyUp) {
    auto const end = Standing(anna).League.CurEndTime;
    now += 30 * season;
    Win(anna, 1'000'000);
    now += season;
    EXPECT_EQ(Table(anna, true).SelfEntity->Points, 1'000'000);
    Win(anna, 500);

    // Back to today: his season goes on, and ends with everybody's.
    now -= 31 * season;
    // The end is today's again, while the points and the tier earned under the wrong clock are
    // kept.
    auto const standing = Standing(anna);
    EXPECT_EQ(standing.League.CurEndTime, end);
    EXPECT_EQ(std::pair(standing.LatestScore, standing.Tier.Name),
              std::pair(std::int64_t{500}, std::string("apprentice")));
    now += 4 * 24h;
    EXPECT_GT(Everybody(Table(anna)).front().Points, 500) << "the others play on";
    // The season now closes at its ordinary end, and its 500 points take the place of the million
    // as the previous result.
    now += season;
    EXPECT_EQ(Table(anna, true).SelfEntity->Points, 500);
    now += season;
    EXPECT_EQ(Standing(anna, true).LatestScore, 0) << "the first result was seen long ago";
}

// Somebody who plays as often as that, and wins what is usual.
TEST_F(LeagueServiceTest, TakesPlayersWhereTheyBelong) {
    auto const usual = static_cast<std::int64_t>(CoinsOfMatch(level).Usual);
    // Gives the average tier of eight new players after ten seasons. With 3 matches a day, each
    // season brings 21 times the usual coins, with 9 it brings 63 times. The clock runs on from
    // player to player, so each meets different weeks, and the average evens out luck.
    auto const tierAfter = [&](int matchesADay) {
        constexpr int players = 8;
        double tiers = 0;
        for (int i = 0; i < players; ++i) {
            Player const player = NewPlayer();
            for (int week = 0; week < 10; ++week, now += season) Win(player, 7 * matchesADay * usual);
            tiers += Standing(player).Tier.Index;
        }
        return tiers / players;
    };
    // The tolerance of 0.7 allows for single players who end a tier higher or lower.
    EXPECT_NEAR(tierAfter(3), 1, 0.7);
    EXPECT_NEAR(tierAfter(9), 4, 0.7);
}

TEST_F(LeagueServiceTest, HoldsLeaguesOfEvents) {
    // The beginning is captured as a value. Were it computed from now inside the function, the
    // seasons would move along with the clock.
    leagues.AddLeagues([first = now - 24h] {
        return std::vector{LeagueRules{.Id = "experts_1",
                                       .PointType = "expert_points",
                                       .FirstSeason = first,
                                       .SeasonLength = 72h,
                                       .PlayBegins = 48h,
                                       .Tiers = {{"all", 20, 10}},
                                       .PrizesOfMatch = [](int) {
                                           return LeagueRules::Prizes{5, 30};
                                       }}};
    });
    // The kind of points decides the league: these 12 reach the event's league and leave the main
    // one at 0.
    Post(anna, "/league/api/entities/" + anna.Id,
         Json::Object().Set("entityData", "").Set("point", 12).Set("pointType", "expert_points"));
    auto const standing = Get(anna, "/league/api/leagues/experts_1/entities/" + anna.Id + "?previous=False");
    EXPECT_EQ(standing["latestScore"].AsInteger(), 12);
    EXPECT_EQ(Standing(anna).LatestScore, 0);

    // Later seasons have points only from the event's beginning on.
    auto const bestOther = [&] {
        // The first entity above him is the leader, so if that one has 0 points, the others have
        // none either. It needs somebody ranked above the player.
        auto const table = Post(anna, "/league/api/leagues/experts_1/entities/" + anna.Id,
                                ToJson(LeaguesService::LeagueEntitiesRequest{.Above = 20, .EntityId = anna.Id}));
        return table["aboveEntities"].Items().front()["point"].AsInteger();
    };
    // The event started 24 hours ago, so this is hour 119, or hour 47 of the second season: one
    // hour before play begins at 48. Twenty hours more make it hour 67, when the others have
    // points.
    now += 48h + 47h;
    EXPECT_EQ(bestOther(), 0);
    now += 20h;
    EXPECT_GT(bestOther(), 0);
}

TEST_F(LeagueServiceTest, ScoreboardsShowTheBestAndThePlayer) {
    using LeaderboardService::Leaderboard;
    auto const end = DateTimeExtensions::SecondsSinceEpoch(now + 24h);
    // Two boards end in a day. The one in the middle ends at twice that number of seconds, far in
    // the future, and is still running at the end of the test.
    std::vector const asked{Leaderboard("week-7", "TIME", "shard_1", end),
                            Leaderboard("top_prize_01", "TIME", "shard_1", end * 2),
                            Leaderboard("tow_vs_spring", "TIME", "shard_1", end)};
    // Sends one score to the three boards at once. It is not absolute, so it is added: 100 and 20
    // make 120.
    auto const post = [&](Player const& player, std::string const& entity, std::int64_t score, int status = 200) {
        Post(player, "/scoreboard/api/score",
             Json::Object()
                 .Set("entity", ToJson(LeaderboardService::Entity{.EntityId = entity, .Score = score}))
                 .Set("leaderboards", ToJson(asked))
                 .Set("absolute", false),
             status);
    };
    Player const ben = NewPlayer();
    post(anna, anna.Id, 100);
    post(anna, anna.Id, 20);
    // A team's score can come from different players, and 5 and 6 make 11. A player's own entry
    // takes scores from nobody else.
    post(anna, "team_a", 5);
    post(ben, "team_a", 6);
    post(ben, anna.Id, 1000, 403);

    Json const question = Json::Object()
                              .Set("top", 10)
                              .Set("above", 0)
                              .Set("below", 0)
                              .Set("entityIDs", ToJson(std::vector{anna.Id, std::string("team_a")}))
                              .Set("leaderboards", ToJson(asked))
                              .Set("userData", true);
    auto const answer = FromJson<LeaderboardService::GetEntityScoresResponse>(
        Post(anna, "/scoreboard/api/get_entities_score", question));
    ASSERT_EQ(answer.Scores.size(), 3U);
    auto const& week = answer.Scores[0];
    EXPECT_EQ(week.TopEntities.size(), 10U);
    EXPECT_EQ(week.SelfEntity->Score, 120);
    // With 120 points he is far behind the crowd, and his rank is reported although he is not
    // among the ten shown.
    EXPECT_GT(week.SelfEntity->Rank, 60);
    EXPECT_EQ(week.Leaderboard->Name, "week-7");
    EXPECT_EQ(answer.Scores[1].TopEntities.size(), 10U);
    // Scores on this board are compared with times in seconds: the end less three days is two days
    // before now.
    for (auto const& winner : answer.Scores[1].TopEntities) EXPECT_GT(winner.Score, end - 3 * 86400);

    auto teams = FromJson<LeaderboardService::GetScoresResponse>(Post(anna, "/scoreboard/api/getscore", question));
    EXPECT_EQ(teams.GetScoresForBoard("team_a", "tow_vs_spring")->SelfEntity->Score, 11);

    Json const results = Json::Object().Set("lastResultTime", 0).Set("entityIDs", ToJson(std::vector{anna.Id}));
    EXPECT_EQ(Post(anna, "/scoreboard/api/getresult", results)["leaderboards"].Size(), 0U);
    now += 48h;
    // Two days on, the two boards that ended after one day have results, and the third is not
    // among them.
    EXPECT_EQ(Post(anna, "/scoreboard/api/getresult", results)["leaderboards"].Size(), 2U);
}
