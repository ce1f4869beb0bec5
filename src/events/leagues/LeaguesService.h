// The league service: it puts players of one tier into a table of some fifty for a season, and moves the best up and
// the last down when it ends. Nothing is retried here, and every call but `SendEntity` ends in exactly one of its
// callbacks.
//
// The ranking of an expert event is a league of its own: another id, and points of another type.
#pragma once
#include "core/Callback.h"
#include "engine/values/Describe.h"

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

namespace LeaguesService {

inline constexpr std::string_view LEAGUES_BASE_PATH = "/league/api/";
inline constexpr std::string_view SEND_ENTITY_POST_PATH = "/league/api/entities/{0}";
inline constexpr std::string_view GET_ENTITIES_POST_PATH = "/league/api/leagues/{0}/entities/{1}";
inline constexpr std::string_view GET_LEAGUE_GET_PATH = "/league/api/leagues/{0}/entities/{1}";
inline constexpr std::string_view RESTORE_PREV_TIER_POST_PATH = "/league/api/leagues/{0}/restore_previous_tier";

// One player.
struct Entity {
    std::string EntityId;    // his user id
    std::string EntityData;  // how he looks to others: LeaderboardHelper::EntityData as JSON
    std::int64_t Points = 0; // sent: what is added; received: all of the season
    int Rank = 0;            // from 1
};

struct SeasonSetting {
    int Duration = 0;
    int InitTime = 0;
    bool Repeat = false;
};

struct LeagueTier {
    std::int64_t BucketCapacity = 0;
    int Index = 0; // from 0, the lowest
    std::int64_t LowerBound = 0;
    std::string Name; // the Reference of its Model::LeagueTier
    std::string RuntimeDemote;
    std::string RuntimePromote;
    std::string SeasonEndDemote;
    std::string SeasonEndPromote;
    std::map<std::string, std::string> StrategyOptions;
    std::int64_t UpperBound = 0;
};
// Whose values are how many percent of a table move up and down.
inline constexpr char const* PERCENT_PROMOTE = "RANK_PERCENTAGE_STRATEGY_TOP";
inline constexpr char const* PERCENT_DEMOTE = "RANK_PERCENTAGE_STRATEGY_BOTTOM";

// A season of a league. Times are seconds since 1970.
struct League {
    std::int64_t CurEndTime = 0;
    std::int64_t CurStartTime = 0;
    std::string Id; // the Reference of its Model::League
    std::string LeagueType;
    std::string Name;
    std::string PostRolloverStrategy;
    std::string PreRolloverStrategy;
    SeasonSetting Season;
    std::vector<LeagueTier> Tiers;

    LeagueTier const* GetTierByIndex(int index) const;
};

struct LeagueEntitiesRequest {
    std::int64_t Above = 0; // how many players around the asking one, and from the top
    std::int64_t Below = 0;
    std::int64_t Top = 0;
    std::string EntityId;
    std::string LeagueId;
    bool PreviousSeason = false;
    bool WithEntityData = false;
};

struct LeagueEntitiesResponse {
    std::vector<Entity> AboveEntities; // best first
    std::vector<Entity> BelowEntities;
    std::vector<Entity> TopEntities;
    std::optional<Entity> SelfEntity;
    int TierIndex = 0;
    int TotalEntityNumber = 0;

    static std::optional<LeagueEntitiesResponse> Parse(std::string_view text);
};

// Where the player stands in one season.
struct LeagueResponse {
    std::string EntityData;
    std::string EntityId;
    std::int64_t LatestRank = 0; // below 1: none
    std::int64_t LatestScore = 0;
    LeaguesService::League League;
    LeagueTier Tier;
    std::int64_t BucketIndex = 0;

    static std::optional<LeagueResponse> Parse(std::string_view text);
};

using OnLeague = std::function<void(LeagueResponse const&)>;
using OnEntities = std::function<void(LeagueEntitiesResponse const&)>;

// Adds points; with the first ones, be they 0, the player is enrolled. An empty type stands for the league's own.
// A post with an id counts once.
void SendEntity(Entity const& entity, std::string const& pointType, std::function<void(bool)> onComplete = {},
                std::string const& postId = {});
void GetEntities(LeagueEntitiesRequest const& requestData, OnEntities onSuccess, Callback onFail);
void GetLeague(std::string const& leagueId, std::string const& entityId, OnLeague onSuccess, Callback onFail,
               bool previousSeason);
// Back to the tier that the signed-in player was just moved down from.
void RestorePreviousHigherTier(std::string const& leagueId, OnLeague onSuccess, Callback onFail);

}

template <> struct Describe<LeaguesService::Entity> {
    using Record = LeaguesService::Entity;
    static constexpr FieldList fields{
        Field{"entityId", &Record::EntityId},
        Field{"entityData", &Record::EntityData},
        Field{"point", &Record::Points},
        Member<&Record::Rank>,
    };
};

template <> struct Describe<LeaguesService::SeasonSetting> {
    using Record = LeaguesService::SeasonSetting;
    static constexpr FieldList fields{
        Member<&Record::Duration>,
        Field{"initTime", &Record::InitTime},
        Member<&Record::Repeat>,
    };
};

template <> struct Describe<LeaguesService::LeagueTier> {
    using Record = LeaguesService::LeagueTier;
    static constexpr FieldList fields{
        Field{"bucketCapacity", &Record::BucketCapacity},   Member<&Record::Index>,
        Field{"lowerBound", &Record::LowerBound},           Member<&Record::Name>,
        Field{"runtimeDemote", &Record::RuntimeDemote},     Field{"runtimePromote", &Record::RuntimePromote},
        Field{"seasonEndDemote", &Record::SeasonEndDemote}, Field{"seasonEndPromote", &Record::SeasonEndPromote},
        Field{"strategyOptions", &Record::StrategyOptions}, Field{"upperBound", &Record::UpperBound},
    };
};

template <> struct Describe<LeaguesService::League> {
    using Record = LeaguesService::League;
    static constexpr FieldList fields{
        Field{"curEndTime", &Record::CurEndTime},
        Field{"curStartTime", &Record::CurStartTime},
        Member<&Record::Id>,
        Field{"leagueType", &Record::LeagueType},
        Member<&Record::Name>,
        Field{"postRolloverStrategy", &Record::PostRolloverStrategy},
        Field{"preRolloverStrategy", &Record::PreRolloverStrategy},
        Member<&Record::Season>,
        Member<&Record::Tiers>,
    };
};

template <> struct Describe<LeaguesService::LeagueEntitiesRequest> {
    using Record = LeaguesService::LeagueEntitiesRequest;
    static constexpr FieldList fields{
        Member<&Record::Above>,
        Member<&Record::Below>,
        Field{"entityId", &Record::EntityId},
        Field{"leagueId", &Record::LeagueId},
        Field{"previous", &Record::PreviousSeason},
        Member<&Record::Top>,
        Field{"withEntityData", &Record::WithEntityData},
    };
};

template <> struct Describe<LeaguesService::LeagueEntitiesResponse> {
    using Record = LeaguesService::LeagueEntitiesResponse;
    static constexpr FieldList fields{
        Field{"aboveEntities", &Record::AboveEntities}, Field{"belowEntities", &Record::BelowEntities},
        Field{"topEntities", &Record::TopEntities},     Field{"selfEntity", &Record::SelfEntity},
        Field{"tierIndex", &Record::TierIndex},         Field{"totalEntityNumber", &Record::TotalEntityNumber},
    };
};

template <> struct Describe<LeaguesService::LeagueResponse> {
    using Record = LeaguesService::LeagueResponse;
    static constexpr FieldList fields{
        Field{"entityData", &Record::EntityData},
        Field{"entityId", &Record::EntityId},
        Field{"latestRank", &Record::LatestRank},
        Field{"latestScore", &Record::LatestScore},
        Member<&Record::League>,
        Member<&Record::Tier>,
        Field{"bucketIndex", &Record::BucketIndex},
    };
};
