/*
 * Keeps the scores sent for the game's boards and answers with ranked lists in which they stand
 * among invented ones. AddScore writes the table; the other requests read it through Standings,
 * which asks the crowds from AddCrowd for their entities, merges the stored rows and gives out
 * ranks. Handle holds the mutex during a request, so neither a crowd nor PaysNothing may call
 * AddCrowd or ForgetPerson. CrowdOfShippedBoard makes the crowd for boards found in the shipped
 * rows: coin winners who play match by match, or the latest winners of a top prize.
 */
#include "backend/leagues/ScoreboardService.h"

#include "backend/Refusal.h"
#include "backend/leagues/LeagueRules.h"
#include "backend/leagues/Rival.h"
#include "backend/leagues/ShippedRows.h"
#include "backend/login/LoginService.h"
#include "core/time/DeviceClock.h"
#include "core/time/TimeTools.h"

#include <cmath>

using DateTimeExtensions::SecondsSinceEpoch;
using LeaderboardService::LeaderboardScores;

namespace {

// Where a score lies among people of whom only the number is known: few are near the top.
int RankAmong(int others, std::int64_t score, std::int64_t lowestKnown) {
    // Says how many of the unnamed others stand above a score. At or above the lowest known score
    // that is nobody; at half of it, 0.5 to the third power of 40,000 is 5,000; at 0 or less it is
    // all of them. With no known score to compare, nobody is put above.
    double const gap = lowestKnown > 0 ? 1 - static_cast<double>(score) / static_cast<double>(lowestKnown) : 0;
    return static_cast<int>(others * std::pow(std::clamp(gap, 0.0, 1.0), 3));
}

std::vector<ScoreboardService::Board> BoardsIn(Json const& asked) {
    return FromJson<std::vector<ScoreboardService::Board>>(asked["leaderboards"]);
}
std::vector<std::string> EntitiesIn(Json const& asked) {
    return FromJson<std::vector<std::string>>(asked["entityIDs"]);
}

}

ScoreboardService::ScoreboardService(std::filesystem::path const& file, LoginService& login)
    : accounts(login)
    , data(file) {
    // Each row also keeps its board as JSON and the board's end, so that GetResults can find the
    // boards that have ended without being given their names.
    data.Execute("CREATE TABLE IF NOT EXISTS scores (board TEXT NOT NULL, entity TEXT NOT NULL, data TEXT NOT NULL, "
                 "score INTEGER NOT NULL, json TEXT NOT NULL, ends INTEGER NOT NULL, PRIMARY KEY (board, entity));");
}

void ScoreboardService::Serve(httplib::Server& server) {
    server.Post(std::string(LeaderboardService::POST_SCORE_URL), Handle(&ScoreboardService::AddScore));
    server.Post(std::string(LeaderboardService::GET_SCORE_URL), Handle(&ScoreboardService::GetScores));
    server.Post(std::string(LeaderboardService::GET_ENTITIES_SCORES_URL), Handle(&ScoreboardService::GetEntityScores));
    server.Post(std::string(LeaderboardService::GET_RESULT_URL), Handle(&ScoreboardService::GetResults));
}

httplib::Server::Handler ScoreboardService::Handle(Answer answer) {
    return [this, answer](Request const& request, httplib::Response& response) {
        std::lock_guard const lock(mutex);
        // The player is looked up inside the transaction, so what RequirePlayer throws is handled
        // like a Refusal from the answer.
        AnswerInTransaction(data, response, [&] { return (this->*answer)(accounts.RequirePlayer(request), request); });
    };
}

// Scores stay on their boards. Rows of a team have another entity and are not touched.
void ScoreboardService::ForgetPerson(std::string const& player) {
    std::lock_guard const lock(mutex);
    data.Execute({"UPDATE scores SET data = '' WHERE entity = @0;", {player}});
}

// Standings calls this for whatever board is asked for, so it has to return an empty Crowd for
// boards that are not its own.
void ScoreboardService::AddCrowd(std::function<Crowd(Board const&, DateTime)> crowd) {
    std::lock_guard const lock(mutex);
    crowds.push_back(std::move(crowd));
}

Json ScoreboardService::AddScore(std::string const& player, Request const& request) {
    Json const sent = Json::Parse(request.body);
    auto const entity = FromJson<Entity>(sent["entity"]);
    if (entity.EntityId != player && !entity.EntityId.starts_with("team_"))
        throw Refusal{403, "This score is somebody else's"};
    // Comes after the check of the entity, so a refused post is not noted as counted, and before
    // the scores, so a repeated one adds nothing.
    if (!countedPosts.IsNew(player, request)) return Json::Object();
    for (Board const& board : BoardsIn(sent)) {
        // With 300 stored and 50 sent, the board gets 350, or 50 if the score is absolute.
        std::int64_t const before = sent["absolute"].AsBool()
                                        ? 0
                                        : data.Number({"SELECT score FROM scores WHERE board = @0 AND entity = @1;",
                                                       {board.Name, entity.EntityId}});
        constexpr std::int64_t most = 1'000'000'000'000'000;
        // The inner clamp keeps the sum from overflowing, the outer one keeps what is stored
        // within the same limits for the next post. The row is replaced whole, so the latest post
        // also decides its data, its board and its end.
        data.Execute({"INSERT OR REPLACE INTO scores (board, entity, data, score, json, ends) "
                      "VALUES (@0, @1, @2, @3, @4, @5);",
                      {board.Name, entity.EntityId, entity.Data,
                       std::clamp(before + std::clamp(entity.Score, -most, most), -most, most), ToJson(board).Write(),
                       board.EndTime}});
    }
    return Json::Object();
}

std::vector<LeaderboardService::Entity> ScoreboardService::Standings(Board const& board, bool withData) {
    // Rounded down to the five-minute step, so that requests within one step see the crowd at the
    // same moment.
    DateTime const now = LastMove(DeviceClock::UtcNow());
    Crowd all;
    for (auto const& crowd : crowds) {
        auto more = crowd(board, now);
        std::ranges::move(more.Entities, std::back_inserter(all.Entities));
        all.Others += more.Others;
    }
    // Taken from the crowd before the stored rows join it: a player's own low score would
    // otherwise become the mark he is measured by, and RankAmong would put nobody above him. 0
    // means that none was seen yet.
    std::int64_t lowestKnown = 0;
    for (Entity const& entity : all.Entities)
        lowestKnown = lowestKnown == 0 ? entity.Score : std::min(lowestKnown, entity.Score);

    auto rows = data.Query({"SELECT entity, data, score FROM scores WHERE board = @0;", {board.Name}});
    while (rows.Next()) {
        Entity const told{
            .EntityId = rows.Get<std::string>(0), .Data = rows.Get<std::string>(1), .Score = rows.Get<std::int64_t>(2)};
        auto const known = std::ranges::find(all.Entities, told.EntityId, &Entity::EntityId);
        // An id that the crowd has already brought gets the stored score on top of its own instead
        // of a second entry.
        known == all.Entities.end() ? all.Entities.push_back(told) : void(known->Score += told.Score);
    }
    std::ranges::stable_sort(all.Entities, std::greater(), &Entity::Score);
    for (int place = 0; Entity & entity : all.Entities) {
        // Needs the sorted order. With 60 known ahead of him and 5,000 of the others estimated
        // above, a player gets rank 5,061.
        entity.Rank = ++place + RankAmong(all.Others, entity.Score, lowestKnown);
        if (!withData) entity.Data.clear();
    }
    return all.Entities;
}

// The board as it was asked for, its best, and the player himself wherever he stands.
LeaderboardScores ScoreboardService::Excerpt(std::string const& player, Json const& asked, Board const& board,
                                             std::vector<Entity> const& standings) {
    // Keeps the range within the list: a negative number gives no entries, one too large gives
    // them all.
    auto const top = std::clamp<std::int64_t>(asked["top"].AsInteger(), 0, std::ssize(standings));
    LeaderboardScores scores{.Leaderboard = board, .TopEntities{standings.begin(), standings.begin() + top}};
    if (auto const self = std::ranges::find(standings, player, &Entity::EntityId); self != standings.end())
        scores.SelfEntity = *self;
    return scores;
}

Json ScoreboardService::GetEntityScores(std::string const& player, Request const& request) {
    Json const asked = Json::Parse(request.body);
    LeaderboardService::GetEntityScoresResponse answer;
    for (Board const& board : BoardsIn(asked)) {
        auto const standings = Standings(board, asked["userData"].AsBool());
        auto& scores = answer.Scores.emplace_back(Excerpt(player, asked, board, standings));
        // The entries follow the order of the ids asked for; an id that is not on the board adds
        // none.
        for (std::string const& id : EntitiesIn(asked))
            std::ranges::copy_if(standings, std::back_inserter(scores.Entities),
                                 [&](Entity const& entity) { return entity.EntityId == id; });
    }
    return ToJson(answer);
}

Json ScoreboardService::GetScores(std::string const& player, Request const& request) {
    Json const asked = Json::Parse(request.body);
    LeaderboardService::GetScoresResponse answer;
    for (Board const& board : BoardsIn(asked)) {
        // Worked out once for each board and shared by all the ids, as it runs every crowd.
        auto const standings = Standings(board, asked["userData"].AsBool());
        for (std::string const& id : EntitiesIn(asked)) {
            // Added before the search, so an id that is not on the board still gets the board and
            // its best.
            auto& scores = answer.Scores[id].emplace_back(Excerpt(player, asked, board, standings));
            auto const entity = std::ranges::find(standings, id, &Entity::EntityId);
            if (entity == standings.end()) continue;
            // The limits keep the iterators inside the list: for the fifth of 10 there are at most
            // 4 above and 5 below.
            auto const above = std::clamp<std::int64_t>(asked["above"].AsInteger(), 0, entity - standings.begin());
            auto const below = std::clamp<std::int64_t>(asked["below"].AsInteger(), 0, standings.end() - entity - 1);
            scores.Entities = {*entity};
            // Here the entity asked for takes the place of the player that Excerpt had put in.
            scores.SelfEntity = *entity;
            scores.AboveEntities.assign(entity - above, entity);
            scores.BelowEntities.assign(entity + 1, entity + 1 + below);
        }
    }
    return ToJson(answer);
}

// A board that has ended stands as it stood then.
Json ScoreboardService::GetResults(std::string const&, Request const& request) {
    Json const asked = Json::Parse(request.body);
    auto const now = SecondsSinceEpoch(DeviceClock::UtcNow());
    // The game can send this time back as lastResultTime. As the query leaves out the lower bound
    // and includes the upper, a board that ends exactly now is reported in this answer and not in
    // the next.
    LeaderboardService::GetResultsResponse answer{.LastResultTime = now};
    std::vector<Board> ended;
    // A board has a row for each entity, and DISTINCT makes one of those with equal JSON. They are
    // collected first, since Standings runs queries of its own on this connection.
    for (auto rows = data.Query({"SELECT DISTINCT json FROM scores WHERE ends > @0 AND ends <= @1 ORDER BY ends;",
                                 {asked["lastResultTime"].AsInteger(), now}});
         rows.Next();)
        ended.push_back(FromJson<Board>(Json::Parse(rows.Get<std::string>(0))));
    for (Board const& board : ended) {
        // Without a PaysNothing, no board is left out.
        if (PaysNothing && PaysNothing(board)) continue;
        auto const standings = Standings(board, false);
        for (std::string const& id : EntitiesIn(asked))
            if (auto const entity = std::ranges::find(standings, id, &Entity::EntityId); entity != standings.end())
                answer.Leaderboards.push_back({board, *entity});
    }
    return ToJson(answer);
}

namespace {

ScoreboardService::Entity EntityOf(Rival const& rival, std::int64_t score) {
    return {.EntityId = rival.Id(), .Data = rival.EntityData("legend"), .Score = score};
}

// The best of the world play the last stages, and often.
ScoreboardService::Crowd Winnings(std::string const& board, std::optional<DateTime> begin, DateTime until) {
    constexpr int shown = 60;
    constexpr int players = 40'000;
    constexpr int level = 80;
    auto const prizes = CoinsOfMatch(level);
    ScoreboardService::Crowd best{.Others = players};
    // The board's name is the seed, so the same 60 people stand on it at each request.
    for (Rival const& rival : Rival::Draw(board, shown, level)) {
        // Without a beginning the fixed date stands in, and SteadyPoints spares the replay of each
        // day since then.
        Rival::Game const game{begin.value_or(DateTime::Utc(2026, 1, 5)), 25, prizes.Usual, prizes.Top, false};
        auto const points = begin ? rival.Points(game, until) : rival.SteadyPoints(game, until);
        // Those without points are left out, since Standings takes a lowest score of 0 for none at
        // all.
        if (points > 0) best.Entities.push_back(EntityOf(rival, points));
    }
    return best;
}

// Somebody wins it every half an hour or so. The score is the time.
ScoreboardService::Crowd TopPrizeWinners(std::string const& board, DateTime now) {
    constexpr int shown = 10;
    constexpr std::int64_t pace = 35 * 60;
    // Stays 1 if no stage names this board.
    int level = 1;
    for (Json const& stage : ShippedRows("stage"))
        if (stage.Find("leaderboard") && stage["leaderboard"].AsText() == board)
            level = static_cast<int>(NumberIn(stage, "unlock_level"));
    ScoreboardService::Crowd winners;
    auto const seconds = SecondsSinceEpoch(now);
    // Time is cut into slots of 35 minutes with one win in each, and the loop walks back from the
    // current one until it has 10.
    for (std::int64_t slot = seconds / pace; std::ssize(winners.Entities) < shown; --slot) {
        // The slot in the seed keeps a past win with the same person and time at later requests.
        std::string const seed = board + "/" + std::to_string(slot);
        auto const time = slot * pace + ChanceOf(seed).Next(pace);
        // The win of the current slot may still lie ahead and is then passed over, so the loop
        // looks at one slot more.
        if (time <= seconds) winners.Entities.push_back(EntityOf(Rival::Draw(seed, 1, level + 5).front(), time));
    }
    return winners;
}

}

ScoreboardService::Crowd CrowdOfShippedBoard(ScoreboardService::Board const& board, DateTime now) {
    Json const* row = ShippedRow("leaderboard", board.Reference());
    if (!row) return {};
    if ((*row)["objective"].AsText() != "win_coins") return TopPrizeWinners(board.Reference(), now);
    auto const end = TimeTools::DateTimeUtcFromSecondsSinceEpoch(board.EndTime);
    auto const interval = NumberIn(*row, "interval");
    // The interval is in minutes, so 10,080 make the board begin 7 days before its end. Without
    // one there is no beginning, and Winnings estimates.
    return Winnings(board.Name, interval > 0 ? std::optional(end - std::chrono::minutes(interval)) : std::nullopt,
                    std::min(now, end));
}
