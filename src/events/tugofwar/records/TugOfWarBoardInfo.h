// Two teams pull on a rope: every point a player earns counts for the team.
#pragma once
#include "data/refdata/Models.h"
#include "engine/values/Describe.h"
#include "rewards/records/ItemAmountWithData.h"

#include <optional>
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
    static constexpr char const* TEAM_A = "team_a";
    static constexpr char const* TEAM_B = "team_b";

    int TeamScrambler = 0;                       // splits the players anew for each event
    std::vector<TugOfWarRewardTier> RewardTiers; // the best first
    std::vector<TugOfWarProgressionInfo> ProgressionInfo;

    // A player's team follows from the last digit of his id.
    std::string TeamOf(std::string_view userId) const;

    // Places beyond the last tier belong to it; none where there are no tiers at all.
    TugOfWarRewardTier const* RewardTierForRank(int rank) const;
    std::optional<ItemAmountWithData> TeamRewardForRank(int rank, std::string_view team) const;

    // What the list of prizes says of a tier.
    struct RewardTierData {
        int MinRank = 0;
        int MaxRank = 0; // negative: everybody from there on
        ItemAmountWithData TeamReward;
        ItemAmountWithData UserReward;
        std::string IconType;

        bool RankIsWithinRange(int rank) const { return rank >= MinRank && (rank <= MaxRank || MaxRank < 0); }
    };
    std::vector<RewardTierData> GetRewardTierData(std::string_view team) const;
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
