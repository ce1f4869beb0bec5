// The scoreboard service: boards on which players, or the teams of an event, hold scores. A board is named by the game,
// so that one which repeats gets a new name for each interval: "week-12". A request that fails calls nobody back;
// whoever asked keeps what he had.
#pragma once
#include "core/Callback.h"
#include "engine/services/Http.h"
#include "engine/values/Describe.h"

#include <cstdint>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

namespace LeaderboardService {

inline constexpr std::string_view SCOREBOARD_BASE_URL = "/scoreboard/api/";
inline constexpr std::string_view POST_SCORE_URL = "/scoreboard/api/score";
inline constexpr std::string_view GET_SCORE_URL = "/scoreboard/api/getscore";
inline constexpr std::string_view GET_RESULT_URL = "/scoreboard/api/getresult";
inline constexpr std::string_view GET_ENTITIES_SCORES_URL = "/scoreboard/api/get_entities_score";
inline constexpr char const* POST_ID_HEADER = "Idempotency-Key";

struct Entity {
    std::string EntityId; // a player's user id, or a team such as "team_a"
    std::string Data;     // of a player: LeaderboardHelper::EntityData as JSON
    std::int64_t Score = 0;
    int DeltaRank = 0;
    int Rank = 0; // from 1

    // The same without its change of rank.
    Entity Clone() const { return {.EntityId = EntityId, .Data = Data, .Score = Score, .Rank = Rank}; }
};

struct Leaderboard {
    std::int64_t EndTime = 0; // in seconds since 1970, of a board of the type "TIME"
    std::int64_t FinalValue = 0;
    std::string Name;
    std::string ShardId;
    std::string TypeId;

    Leaderboard() = default;
    // The value is the end of a board of the type "TIME", and the final one of any other.
    Leaderboard(std::string name, std::string typeId, std::string shardId, std::int64_t value);

    // The name without the number of its interval.
    std::string Reference() const;
};

struct LeaderboardScores {
    std::vector<Entity> Entities; // those that were asked for
    std::vector<Entity> AboveEntities;
    std::vector<Entity> BelowEntities;
    std::optional<LeaderboardService::Leaderboard> Leaderboard;
    std::vector<Entity> TopEntities;
    std::optional<Entity> SelfEntity;

    // The signed-in player among these, or none. For the top of this board that is always the `SelfEntity`.
    Entity const* FindSelf(std::vector<Entity> const& entities) const;
    // 1, 2, 3, ... by the ranks that they came with.
    void RankEntities();
};
using ScoresByReference = std::map<std::string, LeaderboardScores, std::less<>>;

// The final standing on a board that has ended.
struct LeaderboardResult {
    LeaderboardService::Leaderboard Leaderboard;
    LeaderboardService::Entity Entity;
};

struct GetScoresResponse {
    std::map<std::string, std::vector<LeaderboardScores>> Scores; // by entity

    static std::optional<GetScoresResponse> Parse(std::string_view text);
    // None when nothing was said of the entity. Scores without a board are dropped.
    std::optional<ScoresByReference> GetScoresForEntity(std::string const& entityId);
    std::optional<LeaderboardScores> GetScoresForBoard(std::string const& entityId, std::string const& reference);
};

struct GetEntityScoresResponse {
    std::vector<LeaderboardScores> Scores;

    static std::optional<GetEntityScoresResponse> Parse(std::string_view text);
    LeaderboardService::ScoresByReference ScoresByReference();
};

struct GetResultsResponse {
    std::int64_t LastResultTime = 0;
    std::vector<LeaderboardResult> Leaderboards;

    static std::optional<GetResultsResponse> Parse(std::string_view text);
};

using EntityIds = std::optional<std::vector<std::string>>;

// Also for points of a league.
HttpHeaders HeadersOfPost(std::string const& id);
// Adds the score on each board, or sets it there when it is absolute. A post with an id counts once, so whoever doesn't
// hear that it has arrived may send it again.
void SendProgress(std::vector<Leaderboard> const& leaderboards, Entity const& entity, bool absolute,
                  std::string const& postId = {}, std::function<void(bool arrived)> onComplete = {});

struct Extent {
    int Top = 0; // how many of the best, and around each of the entities
    int Above = 0;
    int Below = 0;
    bool GetUserData = true;
};
// Without ids, those of the signed-in player.
void GetLeaderboardScores(std::function<void(GetScoresResponse)> callback, std::vector<Leaderboard> const& leaderboards,
                          EntityIds const& entityIds, Extent const& extent, Callback onFail = {});
// Of one entity on one board; none when the answer doesn't name it.
void GetLeaderboardScores(std::function<void(std::optional<LeaderboardScores>)> callback,
                          Leaderboard const& leaderboard, std::string const& entityId, Extent const& extent);
void GetLeaderboardEntityScores(std::function<void(GetEntityScoresResponse)> callback,
                                std::vector<Leaderboard> const& leaderboards, int top, EntityIds const& entityIds,
                                bool getUserData);
// What ended since then, for these and the signed-in player.
void GetLeaderboardResults(std::function<void(GetResultsResponse)> callback, std::int64_t lastResultTime,
                           std::vector<std::string> entityIds = {});

}

template <> struct Describe<LeaderboardService::Entity> {
    using Record = LeaderboardService::Entity;
    static constexpr FieldList fields{
        Field{"entityId", &Record::EntityId},   Member<&Record::Data>, Member<&Record::Score>,
        Field{"deltaRank", &Record::DeltaRank}, Member<&Record::Rank>,
    };
};

template <> struct Describe<LeaderboardService::Leaderboard> {
    using Record = LeaderboardService::Leaderboard;
    static constexpr FieldList fields{
        Field{"endTime", &Record::EndTime}, Field{"finalValue", &Record::FinalValue}, Member<&Record::Name>,
        Field{"shardId", &Record::ShardId}, Field{"typeId", &Record::TypeId},
    };
};

template <> struct Describe<LeaderboardService::LeaderboardScores> {
    using Record = LeaderboardService::LeaderboardScores;
    static constexpr FieldList fields{
        Member<&Record::Entities>,
        Field{"aboveEntities", &Record::AboveEntities},
        Field{"belowEntities", &Record::BelowEntities},
        Member<&Record::Leaderboard>,
        Field{"topEntities", &Record::TopEntities},
        Field{"selfEntity", &Record::SelfEntity},
    };
};

template <> struct Describe<LeaderboardService::LeaderboardResult> {
    using Record = LeaderboardService::LeaderboardResult;
    static constexpr FieldList fields{
        Member<&Record::Leaderboard>,
        Field{"selfEntity", &Record::Entity},
    };
};

template <> struct Describe<LeaderboardService::GetScoresResponse> {
    static constexpr FieldList fields{Field{"entityResults", &LeaderboardService::GetScoresResponse::Scores}};
};

template <> struct Describe<LeaderboardService::GetEntityScoresResponse> {
    static constexpr FieldList fields{Field{"leaderboardScores", &LeaderboardService::GetEntityScoresResponse::Scores}};
};

template <> struct Describe<LeaderboardService::GetResultsResponse> {
    using Record = LeaderboardService::GetResultsResponse;
    static constexpr FieldList fields{
        Field{"lastResultTime", &Record::LastResultTime},
        Member<&Record::Leaderboards>,
    };
};
