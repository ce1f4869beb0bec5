/*
 * Derives a player's team from the last hexadecimal digit of his id, and finds prizes in tiers
 * that have to be sorted by rank.
 */
#include "events/tugofwar/records/TugOfWarBoardInfo.h"

#include "core/texts/StringExtensions.h"

namespace Model {
namespace {

ItemAmountWithData const& RewardOfTeam(TugOfWarRewardTier const& tier, std::string_view team) {
    return team == TugOfWarBoardInfo::TEAM_A ? tier.TeamAReward : tier.TeamBReward;
}

}

// An id that ends in no such digit counts as -1, and that is team A.
std::string TugOfWarBoardInfo::TeamOf(std::string_view userId) const {
    constexpr int digits = 16;
    int const digit = userId.empty() ? -1 : StringExtensions::ToHexValue(userId.back());
    // A last digit c is 12: with scrambler 0 it lies in the upper half, team B, while scrambler 5
    // makes it 17, which wraps to 1, team A. An empty id starts from -1.
    return (digit + TeamScrambler) % digits >= digits / 2 ? TEAM_B : TEAM_A;
}

TugOfWarRewardTier const* TugOfWarBoardInfo::RewardTierForRank(int rank) const {
    // With tiers that end at 1, 10 and -1, rank 5 finds the second, while rank 50 matches none and
    // falls to the last.
    for (auto const& tier : RewardTiers)
        if (tier.MaxRank >= rank) return &tier;
    return RewardTiers.empty() ? nullptr : &RewardTiers.back();
}

std::optional<ItemAmountWithData> TugOfWarBoardInfo::TeamRewardForRank(int rank, std::string_view team) const {
    auto const* tier = RewardTierForRank(rank);
    return tier ? std::optional(RewardOfTeam(*tier, team)) : std::nullopt;
}

std::vector<TugOfWarBoardInfo::RewardTierData> TugOfWarBoardInfo::GetRewardTierData(std::string_view team) const {
    std::vector<RewardTierData> rows;
    for (int first = 1; auto const& tier : RewardTiers) {
        // The same tiers give rows from 1 to 1, from 2 to 10, and from 11 with an open end.
        rows.push_back({first, tier.MaxRank, RewardOfTeam(tier, team), tier.Reward, tier.IconType});
        first = tier.MaxRank + 1;
    }
    return rows;
}

}
