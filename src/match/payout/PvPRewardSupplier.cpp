/*
 * Works out what a race pays without granting any of it. GetGameEndRewards first adds coins and
 * the box, then finds the rank of that box on the ladder, and this rank picks the multiplier for
 * the XP. The box therefore has to be settled before the XP. A tie splits the coins by a portion
 * from the settings and gives both sides the same box. Flash event bonuses are added on top of the
 * player's coins and XP.
 */
#include "match/payout/PvPRewardSupplier.h"

#include "app/Quizora.h"
#include "data/settings/SettingsStore.h"
#include "events/flash/FlashEventGameRewardService.h"
#include "match/Logic.h"
#include "match/bets/HardCurrencyBet.h"
#include "match/payout/RewardSupplierHelper.h"
#include "player/User.h"

namespace Game {

namespace PvPTieGameRewardsDistributor {

float PlayerTiePortion() { return SettingsStore::GetFloat(Model::Settings::PVP_PLAYER_TIE_SCORE); }
// Derived from the player's portion, so that the two add up to 1: a setting of 0.6 leaves 0.4, and
// of 100 coins the player gets 60 and the opponent 40.
float OpponentTiePortion() { return 1 - PlayerTiePortion(); }
int GetPlayerPortionOfSoftCurrency(int total) { return ToInteger<int>(PlayerTiePortion() * static_cast<float>(total)); }
int GetOpponentPortionOfSoftCurrency(int total) {
    return ToInteger<int>(OpponentTiePortion() * static_cast<float>(total));
}

}

namespace {

// The better the box, the more XP.
float GetMatchProgressionXpMultiplier(int boxIndex) {
    using Model::Settings;
    // Below the unlock level the multiplier is 1 whatever the box, so neither a loss nor a good
    // box changes the XP.
    if (Quizora::User->Level < SettingsStore::GetInt(Settings::PVP_MODE_XP_MULTIPLIER_FEATURE_UNLOCK_LEVEL)) return 1;
    // The index counts boxes and not rungs, and is -1 when the player's box is not on the ladder,
    // as after a loss. From index 2 upwards all boxes share the top multiplier.
    if (boxIndex < 0) return SettingsStore::GetFloat(Settings::PVP_MODE_XP_MULTIPLIER_LOSS);
    if (boxIndex == 0) return SettingsStore::GetFloat(Settings::PVP_MODE_XP_MULTIPLIER_LOWEST_BOX);
    if (boxIndex == 1) return SettingsStore::GetFloat(Settings::PVP_MODE_XP_MULTIPLIER_MIDDLE_BOX);
    return SettingsStore::GetFloat(Settings::PVP_MODE_XP_MULTIPLIER_TOP_BOX);
}

}

RewardSupplierOutput PvPRewardSupplier::GetGameEndRewards(Logic const& logic) const {
    RewardSupplierOutput output;
    AddSoftCurrencyAndBox(logic, output);
    float const multiplier = GetMatchProgressionXpMultiplier(
        RewardSupplierHelper::GetIndexOfBoxWithinRewardTiers(output.PlayerRewards.GiftBoxReference, logic.TierInfos()));
    // The number of correct answers is what picks the tier of the hard currency bet.
    AddPlayerXpRewards(output.PlayerRewards, multiplier, logic.NumberOfQuestionsAnsweredCorrectly());
    output.PvPMatchProgressionXpMultiplierForLogging = multiplier;
    return output;
}

void PvPRewardSupplier::AddSoftCurrencyAndBox(Logic const& logic, RewardSupplierOutput& output) const {
    using enum BasePvPMode::MatchResult;
    auto const& ladder = logic.TierInfos();
    auto const result = mode.Result();
    auto const box =
        RewardSupplierHelper::GetPvPGiftBoxReward(result, logic.LastCorrectlyAnsweredQuestionIndex(), ladder);
    // A match decided by a correct answer to the last question pays the whole ladder. Any other
    // result, a loss too, pays the rungs up to the final safe index.
    int coins = result == VersusCorrectTieOnLastQuestion || result == VersusWinOnLastQuestion
                    ? RewardSupplierHelper::GetTopSoftCurrencyReward(ladder)
                    : RewardSupplierHelper::GetSoftCurrencyRewardFromTierProgress(logic.GetFinalSafeIndex(), ladder);

    if (result == VersusTie || result == VersusCorrectTieOnLastQuestion) {
        output.OpponentRewards.GiftBoxReference = box;
        output.OpponentRewards.Amounts.BaseItemAmounts.emplace_back(
            ItemStore::SOFT_CURRENCY, PvPTieGameRewardsDistributor::GetOpponentPortionOfSoftCurrency(coins));
        // Overwrites the total, so it must come after the opponent's share was taken from it. The
        // flash event bonus below then builds on the player's share and not on the whole sum.
        coins = PvPTieGameRewardsDistributor::GetPlayerPortionOfSoftCurrency(coins);
    }
    output.PlayerRewards.GiftBoxReference = box;
    output.PlayerRewards.Amounts.BaseItemAmounts.emplace_back(ItemStore::SOFT_CURRENCY, coins);
    FlashEventGameRewardService::AddBonusSoftCurrencyFromFlashEvent(output.PlayerRewards, *mode.Stage(), coins);
}

void PvPRewardSupplier::AddPlayerXpRewards(Rewards& rewards, float progressionMultiplier, int questionNumber) const {
    auto const bet = mode.HardCurrencyBet();
    float const betMultiplier = bet ? bet->GetXpMultiplierForQuestionTier(questionNumber) : 1;
    float const exact = betMultiplier * (static_cast<float>(mode.BaseXpReward()) * progressionMultiplier);
    // Rounded down, but never below 1. A base of 5 with a progression multiplier of 1.5 and no bet
    // gives 7.5 and so 7 XP; a base of 1 with 0.5 gives 0 and is lifted to 1.
    int const xp = std::max(1, ToInteger<int>(std::floor(exact)));
    rewards.Amounts.BaseItemAmounts.emplace_back(ItemStore::XP, xp);
    FlashEventGameRewardService::AddBonusXpFromFlashEvent(rewards, *mode.Stage(), xp);
}

}
