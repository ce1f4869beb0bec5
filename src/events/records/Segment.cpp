/*
 * Decides whether a player belongs to a segment by holding the player's figures against ranges.
 * Where the segment asks for a prediction and the player has one, that criterion alone decides;
 * otherwise all the remaining criteria must hold.
 */
#include "events/records/Segment.h"

#include "app/Quizora.h"
#include "core/Failures.h"
#include "core/numbers/Numbers.h"
#include "events/piggybank/PiggyBankPlayerDataStore.h"
#include "player/PlayerStats.h"
#include "player/User.h"

namespace Model {
namespace {

using Statistic = SegmentCriteria::CriteriaType;

bool IsPrediction(Statistic type) { return type == Statistic::MLSegmentation || type == Statistic::MLSegmentation2; }

std::optional<int> Prediction(Statistic type, PlayerStats const& stats) {
    return type == Statistic::MLSegmentation ? stats.PredictedSegment() : stats.PredictedSegment2();
}

}

int SegmentCriteria::GetStatForCriteria(PlayerStats const& stats) const {
    switch (Criteria) {
    case Statistic::TotalSpend: return stats.TotalSpent;
    case Statistic::AvgIAP: return RoundToInt(stats.AverageSpend());
    case Statistic::LargestIAP: return stats.LargestPurchase;
    case Statistic::DaysSinceInstall: return Quizora::User->DaysSinceInstall();
    case Statistic::MLSegmentation:
    case Statistic::MLSegmentation2:
        if (auto const predicted = Prediction(Criteria, stats)) return *predicted;
        // IsFulfilledBy never gets here, as it tests a prediction only when there is one; a direct
        // caller can.
        throw InvalidOperation("The player has no predicted segment.");
    case Statistic::PiggyBankOpens: return PiggyBankPlayerDataStore::LifetimePiggyBankPurchaseCount();
    default: return 0;
    }
}

bool SegmentCriteria::FulfillsCriteria(PlayerStats const& stats) const {
    // Asked first, since None counts as 0 below and would fail a Min of 1.
    if (Criteria == Statistic::None) return true;
    int const value = GetStatForCriteria(stats);
    // Both ends are included and a negative bound is open: Min 10 with Max -1 takes 10 and above.
    return (Min < 0 || value >= Min) && (Max < 0 || value <= Max);
}

bool Segment::IsFulfilledBy(PlayerStats const& stats) const {
    // The order matters: with predictions of both types, MLSegmentation wins.
    for (auto const type : {Statistic::MLSegmentation, Statistic::MLSegmentation2}) {
        auto const asked = std::ranges::find(SegmentCriteria, type, &Model::SegmentCriteria::Criteria);
        if (asked != SegmentCriteria.end() && Prediction(type, stats)) return asked->FulfillsCriteria(stats);
    }
    return std::ranges::all_of(SegmentCriteria, [&](auto const& criterion) {
        // Predictions that the player lacks are passed over, as testing them would throw. An empty
        // list is fulfilled.
        return IsPrediction(criterion.Criteria) || criterion.FulfillsCriteria(stats);
    });
}

}
