// A place in the game where an ad can be watched for a reward, and how often.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"

namespace Model {

struct AdPlacement {
    std::string Reference;
    int UnlockLevel = 0;
    int PeriodLengthMinutes = 0;  // below 1: there are no periods
    int MaxAdsPerPeriod = 0;      // below 1: no limit
    bool SpendRestricted = false; // only for players who never paid
    bool Enabled = false;
    bool CountForGlobal = false; // counts for the placement "global" too, whose limits hold as well
    bool CountForRewardedAdGoal = false;
    int CollectionPointsRequired = 0; // between two offers: in collection events, and after matches
    int GamesInterval = 0;            // since the last offer, in collection events
    int DailyLimit = 0;               // negative: no limit
    int WeeklyLimit = 0;              // negative: no limit

    static std::shared_ptr<AdPlacement const> GlobalPlacement();

    // For the signed-in player, now.
    bool IsEligible() const;
    bool IsBelowMinUnlockLevel() const;
    bool IsRestrictedBySpending() const;
    bool HasReachedMaxAds() const;
};

}

template <> struct Describe<Model::AdPlacement> {
    static constexpr std::string_view name = "AdPlacement";
    static constexpr FieldList fields{
        Field{"reference", &Model::AdPlacement::Reference},
        Field{"unlock_level", &Model::AdPlacement::UnlockLevel},
        Field{"period_length_minutes", &Model::AdPlacement::PeriodLengthMinutes},
        Field{"max_ads_per_period", &Model::AdPlacement::MaxAdsPerPeriod},
        Field{"spend_restricted", &Model::AdPlacement::SpendRestricted},
        Field{"enabled", &Model::AdPlacement::Enabled},
        Field{"count_for_global", &Model::AdPlacement::CountForGlobal},
        Field{"count_for_rewarded_ad_goal", &Model::AdPlacement::CountForRewardedAdGoal},
        Field{"collection_points_required", &Model::AdPlacement::CollectionPointsRequired},
        Field{"games_interval", &Model::AdPlacement::GamesInterval},
        Field{"daily_limit", &Model::AdPlacement::DailyLimit},
        Field{"weekly_limit", &Model::AdPlacement::WeeklyLimit},
    };
};

struct AdPlacementStore : ReferenceStore<Model::AdPlacement> {};
