/*
 * Turns a final place into rewards. The place becomes a percentile, the percentile picks one
 * reward tier, and that tier's references are resolved to rewards. References without a row are
 * dropped on the way, so the lists can be shorter than the stored ones.
 */
#include "events/collection/records/ExpertEventLeaderboard.h"

#include "core/collections/ListExtensions.h"
#include "core/numbers/MathTools.h"
#include "rewards/records/ScalableReward.h"

namespace Model {

std::vector<std::shared_ptr<ScalableReward const>> ExpertEventLeaderboardRewardTier::Rewards() const {
    return ListExtensions::WithoutNullElements(ListExtensions::Map(RewardsReference, ScalableRewardStore::Get));
}

std::vector<std::shared_ptr<ExpertEventLeaderboardRewardTier const>> ExpertEventLeaderboard::RewardTiers() const {
    return ListExtensions::WithoutNullElements(
        ListExtensions::Map(RewardTiersReference, ExpertEventLeaderboardRewardTierStore::Get));
}

static int RankPercentile(int rank, int players) {
    // The leader is 0 in a group of any size; by the formula, first of four would be 25.
    if (rank <= 1) return 0;
    float const share = static_cast<float>(rank) / static_cast<float>(players) * 100;
    // Third of eight is 37.5 and becomes 38. A rank beyond the number of players is held at 100.
    return ToInteger<int>(RoundHalfToEven(std::clamp(share, 0.0f, 100.0f)));
}

// Where bands overlap, the narrower one further down counts.
std::vector<std::shared_ptr<ScalableReward const>>
ExpertEventLeaderboard::GetRewardsForPlayer(std::int64_t playerScore, int playerRank,
                                            int totalNumPlayersInBucket) const {
    if (playerScore <= 0 || playerRank < 1) return {};
    int const percentile = RankPercentile(playerRank, totalNumPlayersInBucket);
    std::shared_ptr<ExpertEventLeaderboardRewardTier const> best;
    // With bands 0 to 50 and 10 to 20, percentile 15 takes the second. At equal lower bounds the
    // earlier tier stays.
    for (auto const& tier : RewardTiers())
        if (tier->RankMinPercentInclusive <= percentile && percentile <= tier->RankMaxPercentInclusive &&
            (!best || tier->RankMinPercentInclusive > best->RankMinPercentInclusive))
            best = tier;
    return best ? best->Rewards() : std::vector<std::shared_ptr<ScalableReward const>>();
}

}

// Returns each row's Reference, not its BackendReference.
std::vector<std::string> ExpertEventLeaderboardStore::AllDebugLeaderboardKeys() {
    return ListExtensions::Map(All([](auto const& row) { return row.IsDebug; }),
                               &Model::ExpertEventLeaderboard::Reference);
}
