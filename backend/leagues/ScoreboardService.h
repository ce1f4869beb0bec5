// The scoreboards: whoever plays stands on them with the score that the game tells of him, among others that the server
// adds. Only the player himself and teams ("team_a") get scores from a player's game.
//
// To bring life to a board, such as the one on which two teams pull at a rope:
//
//     server.Get<ScoreboardService>().AddCrowd([](auto const& board, DateTime now) -> ScoreboardService::Crowd {
//         if (!board.Name.starts_with("tow_vs_")) return {};
//         return {.Entities = {{.EntityId = "team_a", .Score = PullOf("a", now)}, ...}};
//     });
//
// What players gave to the same entity is added to its score.
#pragma once
#include "backend/leagues/CountedPosts.h"
#include "core/time/DateTime.h"
#include "data/local/Connection.h"
#include "engine/values/Json.h"
#include "events/leagues/LeaderboardService.h"

#include <httplib.h>
#include <mutex>

class LoginService;

class ScoreboardService {
public:
    using Board = LeaderboardService::Leaderboard;
    using Entity = LeaderboardService::Entity;
    struct Crowd {
        std::vector<Entity> Entities;
        int Others = 0; // further down, without a name
    };

    ScoreboardService(std::filesystem::path const& file, LoginService& login);
    void Serve(httplib::Server& server);

    // How he looks to others; his scores stay.
    void ForgetPerson(std::string const& player);

    void AddCrowd(std::function<Crowd(Board const& board, DateTime now)> crowd);
    // Boards whose end is no news to a player. Set before it serves.
    std::function<bool(Board const& board)> PaysNothing;

private:
    using Request = httplib::Request;
    using Answer = Json (ScoreboardService::*)(std::string const& player, Request const& request);
    httplib::Server::Handler Handle(Answer answer);

    Json AddScore(std::string const& player, Request const& request);
    Json GetScores(std::string const& player, Request const& request);
    Json GetEntityScores(std::string const& player, Request const& request);
    Json GetResults(std::string const& player, Request const& request);

    // The best first, with their ranks.
    std::vector<Entity> Standings(Board const& board, bool withData);
    static LeaderboardService::LeaderboardScores Excerpt(std::string const& player, Json const& asked,
                                                         Board const& board, std::vector<Entity> const& standings);

    LoginService& accounts;
    std::vector<std::function<Crowd(Board const&, DateTime)>> crowds;
    std::mutex mutex;
    Com::Tarv::Sqlite::Connection data;
    CountedPosts countedPosts{data};
};

// The best players of the world, and those who won a stage's top prize in the last hours.
ScoreboardService::Crowd CrowdOfShippedBoard(ScoreboardService::Board const& board, DateTime now);
