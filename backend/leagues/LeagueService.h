// The leagues: every player has a table of his own, which he shares with rivals. When a season ends, the best of a
// table move up a tier and the last move down; who has no points stays.
//
// To add a league, for the ranking of an event:
//
//     server.Get<LeagueService>().AddLeagues([] { return std::vector{LeagueRules{.Id = "experts_1", ...}}; });
//
// A service adds its own in Services.cpp. They are asked for anew at every request, so they may come and go.
#pragma once
#include "backend/leagues/CountedPosts.h"
#include "backend/leagues/LeagueRules.h"
#include "backend/leagues/Rival.h"
#include "data/local/Connection.h"

#include <httplib.h>
#include <mutex>

class LoginService;

class LeagueService {
public:
    using LevelOf = std::function<int(std::string const& player)>;
    LeagueService(std::filesystem::path const& file, LoginService& login, LevelOf levelOf);
    void Serve(httplib::Server& server);

    // How he looks to others; his points stay.
    void ForgetPerson(std::string const& player);

    void AddLeagues(std::function<std::vector<LeagueRules>()> source);

private:
    using Request = httplib::Request;
    using Answer = Json (LeagueService::*)(std::string const& player, Request const& request);
    httplib::Server::Handler Handle(Answer answer);

    // What a player did in one season of a league.
    struct Season {
        std::int64_t Number = 0; // since the first one
        int Tier = 0;
        std::int64_t Points = 0;
        int Level = 0; // at its start
        // Nobody has points before: in the first season, a few hours before the player's own.
        std::optional<DateTime> RivalsSince;
        bool Restored = false; // he bought the tier back that he had lost
        // Since when its result was asked for, as the number of the season that ran then.
        std::optional<std::int64_t> ResultSeenIn;
    };
    struct Table {
        std::vector<std::pair<std::int64_t, Rival>> Rivals; // the best first
        int Rank = 0;                                       // the player's
        int Size() const { return static_cast<int>(Rivals.size()) + 1; }
    };

    Json AddPoints(std::string const& player, Request const& request);
    Json GetStanding(std::string const& player, Request const& request);
    Json GetTable(std::string const& player, Request const& request);
    Json RestorePreviousTier(std::string const& player, Request const& request);

    std::vector<LeagueRules> Leagues() const;
    LeagueRules League(std::string const& id) const;
    static DateTime StartOf(LeagueRules const& league, std::int64_t season);

    std::vector<Season> Seasons(std::string const& player, LeagueRules const& league);
    void Store(std::string const& player, LeagueRules const& league, Season const& season);
    Season Running(std::string const& player, LeagueRules const& league);
    void MoveBack(std::string const& player, LeagueRules const& league, std::int64_t runningNow);
    Season Previous(std::string const& player, LeagueRules const& league, Season const& running);
    int TierAfter(std::string const& player, LeagueRules const& league, Season const& season) const;
    Table TableOf(std::string const& player, LeagueRules const& league, Season const& season) const;
    Json Standing(std::string const& player, LeagueRules const& league, Season const& season);
    std::string EntityData(std::string const& player, LeagueRules const& league);

    LoginService& accounts;
    LevelOf levelOf;
    std::vector<std::function<std::vector<LeagueRules>()>> sources;
    std::mutex mutex;
    Com::Tarv::Sqlite::Connection data;
    CountedPosts countedPosts{data};
};
