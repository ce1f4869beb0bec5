/*
 * Looks up boxes and coins on a ladder whose rungs are ordered from the lowest to the highest. The
 * PvP functions turn a match result into one of the plain lookups, and these walk down from a rung
 * for a box or add up from the bottom for coins. An index above the top is cut to the top, and a
 * negative one or an empty ladder yields no box and no coins.
 */
#include "match/payout/RewardSupplierHelper.h"

namespace Game::RewardSupplierHelper {
namespace {

// The cast comes before the subtraction, so an empty ladder gives -1 and not a huge unsigned
// number.
int TopOf(Ladder const& ladder) { return static_cast<int>(ladder.size()) - 1; }

}

std::string GetPvPGiftBoxReward(BasePvPMode::MatchResult result, int lastCorrectIndex, Ladder const& ladder) {
    using enum BasePvPMode::MatchResult;
    switch (result) {
    case VersusLoss: return "";
    case VersusTie: return GetTieGiftBoxRewardReference(lastCorrectIndex, ladder);
    case VersusCorrectTieOnLastQuestion:
    case VersusWinOnLastQuestion: return GetTopGiftBoxRewardReference(ladder);
    default: return GetGiftBoxRewardReferenceFromRewardTierProgress(lastCorrectIndex, ladder);
    }
}

std::string GetPvPOpponentGiftBoxReward(BasePvPMode::MatchResult result, int lastCorrectIndex, Ladder const& ladder) {
    auto const box = GetPvPGiftBoxReward(result, lastCorrectIndex, ladder);
    return box.empty() ? GetBottomGiftBoxRewardReference(ladder) : box;
}

std::string GetGiftBoxRewardReferenceFromRewardTierProgress(int tierIndex, Ladder const& ladder) {
    // With boxes on rungs 4 and 9, index 7 walks down to rung 4 and takes its box, while index 3
    // finds none.
    for (int index = std::min(tierIndex, TopOf(ladder)); index >= 0; --index)
        if (ladder[index].RewardTier) return ladder[index].RewardTier->GiftBoxReference;
    return "";
}

std::string GetTopGiftBoxRewardReference(Ladder const& ladder) {
    return GetGiftBoxRewardReferenceFromRewardTierProgress(TopOf(ladder), ladder);
}

std::string GetTieGiftBoxRewardReference(int tierIndex, Ladder const& ladder) {
    auto const reached = GetGiftBoxRewardReferenceFromRewardTierProgress(tierIndex, ladder);
    // The next rung is tried only if nothing was reached. With the lowest box on rung 4, a last
    // correct index of 3 still wins it, and an index of 2 does not.
    return reached.empty() ? GetGiftBoxRewardReferenceFromRewardTierProgress(tierIndex + 1, ladder) : reached;
}

std::string GetBottomGiftBoxRewardReference(Ladder const& ladder) {
    for (auto const& rung : ladder)
        if (rung.RewardTier) return rung.RewardTier->GiftBoxReference;
    return "";
}

int GetIndexOfBoxWithinRewardTiers(std::string const& boxReference, Ladder const& ladder) {
    // Rungs without a box are not counted: with boxes on rungs 4, 9 and 14, the box of rung 9 has
    // index 1. If a box occurs twice, the lower one decides.
    int below = 0;
    for (auto const& rung : ladder) {
        if (!rung.HasGiftBox()) continue;
        if (rung.RewardTier->GiftBoxReference == boxReference) return below;
        ++below;
    }
    return -1;
}

int GetSoftCurrencyRewardFromTierProgress(int tierIndex, Ladder const& ladder) {
    // Each rung holds only its own amount, so amounts of 10, 20 and 30 pay 30 at index 1. The sum
    // is kept in 64 bits and cut to the range of int at the end.
    std::int64_t sum = 0;
    for (int index = 0; index <= std::min(tierIndex, TopOf(ladder)); ++index) sum += ladder[index].SoftCurrencyAmount;
    return Clamped<int>(sum);
}

int GetTopSoftCurrencyReward(Ladder const& ladder) {
    return GetSoftCurrencyRewardFromTierProgress(TopOf(ladder), ladder);
}

}
