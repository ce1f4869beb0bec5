// A league: players of one tier compete for a season, the best move up and the last move down.
#pragma once
#include "core/time/DateTime.h"
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"
#include "rewards/records/ItemAmountWithData.h"

namespace Model {

// Pays the places between two percentages of the table, 0 being the top.
struct LeagueTierReward {
    int RankMinPercent = 0;
    int RankMaxPercent = 0;
    std::vector<ItemAmountWithData> ItemRewards;

    // Below 0 when this band is the better one.
    int CompareTo(LeagueTierReward const& other) const;
};

struct LeagueTier {
    std::string Reference;
    int Index = 0; // from 0, the lowest
    std::string NameReference;
    std::string IconReference;
    std::vector<LeagueTierReward> Rewards;
    int LeagueSaverCostHardCurrency = 0; // to stay here after a bad season
    int MaxBucketSize = 0;               // players in one table

    std::string Name() const;
    ItemAmount GetLeagueSaverCost() const;

    // The bands that a place lies in, be it at their edge.
    std::vector<LeagueTierReward> GetRewardsForRank(std::int64_t rank, std::int64_t numUsersInBucket) const;
    // Of each item the best that any band pays, and one gift box. Without points there is nothing, unless that is
    // passed over.
    std::vector<ItemAmountWithData> GetRewards(std::int64_t rank, std::int64_t score, std::int64_t numUsersInBucket,
                                               bool bypassZeroScoreRestriction) const;
    std::vector<ItemAmountWithData> GetRewardsWithoutConsideringPlayerScore(std::int64_t rank,
                                                                            std::int64_t numUsersInBucket) const {
        return GetRewards(rank, 0, numUsersInBucket, true);
    }
    // That of the best band; empty when none has one.
    std::string GetBestGiftBoxRewardRefForRank(std::int64_t rank, std::int64_t numUsersInBucket) const;
    static std::vector<ItemAmountWithData>
    StripDuplicateRewardsWithLowerQuantities(std::vector<ItemAmountWithData> const& rewards);
};

struct League {
    std::string Reference;
    std::string FriendlyReference; // a second name that people can read
    bool IsDebug = false;          // never chosen for players
    int MinLevel = 0;
    std::vector<LeagueTier> Tiers; // found by their Index
    DateTime InitTime;
    int SeasonDurationSeconds = 0;

    TimeSpan SeasonDuration() const { return std::chrono::seconds(SeasonDurationSeconds); }
    LeagueTier const* GetTierByReference(std::string_view reference) const;
    LeagueTier const* GetTierByIndex(int index) const;
};

}

template <> struct Describe<Model::LeagueTierReward> {
    static constexpr std::string_view name = "LeagueTierReward";
    static constexpr FieldList fields{
        Member<&Model::LeagueTierReward::RankMinPercent>,
        Member<&Model::LeagueTierReward::RankMaxPercent>,
        Member<&Model::LeagueTierReward::ItemRewards>,
    };
};

template <> struct Describe<Model::LeagueTier> {
    static constexpr std::string_view name = "LeagueTier";
    static constexpr FieldList fields{
        Member<&Model::LeagueTier::Reference>,
        Member<&Model::LeagueTier::Index>,
        Field{"name", &Model::LeagueTier::NameReference, To<Model::Translation>},
        Member<&Model::LeagueTier::IconReference>,
        Member<&Model::LeagueTier::Rewards>,
        Member<&Model::LeagueTier::LeagueSaverCostHardCurrency>,
        Member<&Model::LeagueTier::MaxBucketSize>,
    };
};

template <> struct Describe<Model::League> {
    static constexpr std::string_view name = "League";
    static constexpr FieldList fields{
        Member<&Model::League::Reference>,
        Member<&Model::League::FriendlyReference>,
        Member<&Model::League::IsDebug>,
        Member<&Model::League::MinLevel>,
        Member<&Model::League::Tiers>,
        Member<&Model::League::InitTime>,
        Member<&Model::League::SeasonDurationSeconds>,
    };
};

struct LeagueStore : ReferenceStore<Model::League> {
    static Row GetByFriendlyReference(std::string_view friendlyReference);
    static std::vector<std::string> AllFriendlyReferences();
};
