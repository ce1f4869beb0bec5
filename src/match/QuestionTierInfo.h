// One rung of a match's money ladder: its question, the prize it shows, and what reaching it is really worth.
#pragma once
#include "core/collections/OrderedMap.h"
#include "match/questions/records/Question.h"
#include "match/records/RewardTier.h"

namespace Model {

struct QuestionTierInfo {
    struct TierEventPoints {
        int Amount = 0;
        int Cumulative = 0; // with all rungs below
    };
    // By the reference of a collection event.
    using EventPoints = OrderedMap<std::string, int>;

    Model::Question Question;
    int CashAmount = 0; // the prize on show; it counts for mastery and rankings
    std::string CashAmountText;
    int TierIdx = 0;
    std::optional<Model::RewardTier> RewardTier; // its gift box, once the climb has begun
    bool IsSafe = false;
    bool IsLastQuestion = false;
    int SoftCurrencyAmount = 0;
    int CumulativeSoftCurrencyAmount = 0;
    OrderedMap<std::string, TierEventPoints> CollectionPoints;

    // One rung for each question, still worth nothing. They are filled in place: the active question points to its
    // rung.
    static void FillLadder(std::vector<QuestionTierInfo>& ladder, std::vector<Model::Question> questions);

    bool HasGiftBox() const { return RewardTier && !RewardTier->GiftBoxReference.empty(); }
    EventPoints GetCollectionPointsForTier() const;
    EventPoints GetCumulativeCollectionPoints() const;
    // 0 for the lowest safe rung of the ladder, 1 for the next; -1 for a rung that is not safe.
    int GetMilestoneIndex(std::vector<QuestionTierInfo> const& ladder) const;
};

}
