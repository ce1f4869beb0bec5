// Two teams pull on a rope: every point a player earns counts for the team.
#pragma once
#include "data/refdata/Models.h"
#include "engine/values/Describe.h"
#include "rewards/records/ItemAmountWithData.h"

#include <string>
#include <vector>

namespace Model {

struct TugOfWarRewardTier {
    int MaxRank = 0;                // down to this place in the team's table
    ItemAmountWithData TeamAReward; // if the player's team is A
    ItemAmountWithData Reward;      // the player's own
    ItemAmountWithData TeamBReward; // if the player's team is B
    std::string IconType;
};

// Where the rope stands at a given time, for an event that follows a script.
struct TugOfWarProgressionInfo {
    float Interval = 0; // a fraction of the event
    float Score = 0;    // the share of team A, 0 to 1
};

struct TugOfWarBoardInfo {
    int TeamScrambler = 0;                       // splits the players anew for each event
    std::vector<TugOfWarRewardTier> RewardTiers; // the best first
    std::vector<TugOfWarProgressionInfo> ProgressionInfo;
};

}

template <> struct Describe<Model::TugOfWarRewardTier> {
    static constexpr std::string_view name = "TugOfWarRewardTier";
    static constexpr FieldList fields{
        Member<&Model::TugOfWarRewardTier::MaxRank>,  Member<&Model::TugOfWarRewardTier::TeamAReward>,
        Member<&Model::TugOfWarRewardTier::Reward>,   Member<&Model::TugOfWarRewardTier::TeamBReward>,
        Member<&Model::TugOfWarRewardTier::IconType>,
    };
};

template <> struct Describe<Model::TugOfWarProgressionInfo> {
    static constexpr std::string_view name = "TugOfWarProgressionInfo";
    static constexpr FieldList fields{
        Member<&Model::TugOfWarProgressionInfo::Interval>,
        Member<&Model::TugOfWarProgressionInfo::Score>,
    };
};

template <> struct Describe<Model::TugOfWarBoardInfo> {
    static constexpr std::string_view name = "TugOfWarBoardInfo";
    static constexpr FieldList fields{
        Member<&Model::TugOfWarBoardInfo::TeamScrambler>,
        Member<&Model::TugOfWarBoardInfo::RewardTiers>,
        Member<&Model::TugOfWarBoardInfo::ProgressionInfo>,
    };
};
