// A place in the game where an ad can be watched for a reward, and how often.
// `Spotrel::AdPlacement` is the slot of the ads library that shows it.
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
        Member<&Model::AdPlacement::Reference>,
        Member<&Model::AdPlacement::UnlockLevel>,
        Member<&Model::AdPlacement::PeriodLengthMinutes>,
        Member<&Model::AdPlacement::MaxAdsPerPeriod>,
        Member<&Model::AdPlacement::SpendRestricted>,
        Member<&Model::AdPlacement::Enabled>,
        Member<&Model::AdPlacement::CountForGlobal>,
        Member<&Model::AdPlacement::CountForRewardedAdGoal>,
        Member<&Model::AdPlacement::CollectionPointsRequired>,
        Member<&Model::AdPlacement::GamesInterval>,
        Member<&Model::AdPlacement::DailyLimit>,
        Member<&Model::AdPlacement::WeeklyLimit>,
    };
};

struct AdPlacementStore : ReferenceStore<Model::AdPlacement> {};
