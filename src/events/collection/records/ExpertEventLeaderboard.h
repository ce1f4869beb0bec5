// The ranking of an expert event. Its seasons follow one another; the reward depends on how far up a player ends.
#pragma once
#include "core/time/DateTime.h"
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"

#include <chrono>

namespace Model {

struct ExpertEventLeaderboardRewardTier;
struct ScalableReward;

struct ExpertEventLeaderboard {
    std::string Reference;
    std::string BackendReference; // the name that the league service knows it by
    std::string BackendPointType;
    int Segment = 0; // the tier of players it serves
    bool IsDefaultWhenNoMatchingSegment = false;
    bool IsDebug = false;
    DateTime InitTime; // of the first season
    int SeasonDurationSeconds = 0;
    std::vector<std::string> RewardTiersReference; // tested in this order

    TimeSpan SeasonDuration() const { return std::chrono::seconds(SeasonDurationSeconds); }
    std::vector<std::shared_ptr<ExpertEventLeaderboardRewardTier const>> RewardTiers() const;
    // What a final place earns; without points nothing does.
    std::vector<std::shared_ptr<ScalableReward const>> GetRewardsForPlayer(std::int64_t playerScore, int playerRank,
                                                                           int totalNumPlayersInBucket) const;
};

// In percent from the top: the first place is 0, the last 100.
struct ExpertEventLeaderboardRewardTier {
    std::string Reference;
    int RankMinPercentInclusive = 0;
    int RankMaxPercentInclusive = 0;
    std::vector<std::string> RewardsReference;

    std::vector<std::shared_ptr<ScalableReward const>> Rewards() const;
};

}

template <> struct Describe<Model::ExpertEventLeaderboard> {
    static constexpr std::string_view name = "ExpertEventLeaderboard";
    static constexpr FieldList fields{
        Member<&Model::ExpertEventLeaderboard::Reference>,
        Member<&Model::ExpertEventLeaderboard::BackendReference>,
        Member<&Model::ExpertEventLeaderboard::BackendPointType>,
        Member<&Model::ExpertEventLeaderboard::Segment>,
        Member<&Model::ExpertEventLeaderboard::IsDefaultWhenNoMatchingSegment>,
        Member<&Model::ExpertEventLeaderboard::IsDebug>,
        Member<&Model::ExpertEventLeaderboard::InitTime>,
        Member<&Model::ExpertEventLeaderboard::SeasonDurationSeconds>,
        Field{"reward_tiers", &Model::ExpertEventLeaderboard::RewardTiersReference,
              To<Model::ExpertEventLeaderboardRewardTier>},
    };
};

template <> struct Describe<Model::ExpertEventLeaderboardRewardTier> {
    using Row = Model::ExpertEventLeaderboardRewardTier;
    static constexpr std::string_view name = "ExpertEventLeaderboardRewardTier";
    static constexpr FieldList fields{
        Member<&Row::Reference>,
        Member<&Row::RankMinPercentInclusive>,
        Member<&Row::RankMaxPercentInclusive>,
        Field{"rewards", &Row::RewardsReference, To<Model::ScalableReward>},
    };
};

struct ExpertEventLeaderboardStore : ReferenceStore<Model::ExpertEventLeaderboard> {
    // For tests of the service.
    static std::vector<std::string> AllDebugLeaderboardKeys();
};
struct ExpertEventLeaderboardRewardTierStore : ReferenceStore<Model::ExpertEventLeaderboardRewardTier> {};
