/*
 * Keeps the player's record against opponents: one set of lifetime figures and a table of win
 * rates by stage, both held in the two shared pointers below. Load must run before anything reads
 * or changes them, and again after Unload. Each finished match goes through
 * UpdateStatsWithGameResult, which moves the running averages with one common weight and writes
 * them out. The rest fills gaps in the table when stages open, or sets the figures back.
 */
#include "match/versus/PvpData.h"

#include "core/collections/ListExtensions.h"
#include "core/diagnostics/Log.h"
#include "core/numbers/Numbers.h"
#include "data/local/PlayerDataDictionary.h"
#include "data/local/UserDataStore.h"
#include "data/settings/SettingsStore.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "match/PvPModeUtilities.h"
#include "player/PlayerStats.h"
#include "shop/store/StoreItemHelper.h"

float Utilities::PvpDataUtility::GetScoreRatioFromResult(ResultTypes result) {
    switch (result) {
    case ResultTypes::Won: return 1;
    case ResultTypes::Lost: return 0;
    case ResultTypes::Tie: return SettingsStore::GetFloat(Model::Settings::PVP_PLAYER_TIE_SCORE);
    default: throw InvalidArgument("A match without a result has no score");
    }
}

namespace Model::PvpData {
namespace {

using Com::Tarv::Utilities::Log::Exception;

std::shared_ptr<PlayerPvpData> playerData;
std::shared_ptr<PlayerDataDictionary<float>> winRatesByStage;

float DefaultWinRate() { return SettingsStore::GetFloat(Settings::PVP_PLAYER_DEFAULT_WIN_RATE); }

using Utilities::PvpDataUtility::CalculateUpdatedPvpStat;

// The average of right answers is stored as if every ladder had so many rungs.
constexpr float storedLadderHeight = 15;

// A result against the streak starts a new one instead of counting back: a win after three losses
// goes from -3 to 1, and a loss after two wins from 2 to -1. A tie ends either.
int StreakAfter(int streak, ResultTypes result) {
    if (result == ResultTypes::Won) return std::max(streak, 0) + 1;
    if (result == ResultTypes::Lost) return std::min(streak, 0) - 1;
    return 0;
}

// This rate is stored under the stage's index, apart from the table that is keyed by reference,
// and starts from the default when nothing is stored.
void RecordWinRateByStageIndex(std::string const& stageReference, float score, float weight) {
    auto const key = "playerStage" + NumberText(StageStore::GetIndex(stageReference)) + "WinRate";
    UserDataStore::Set(key, CalculateUpdatedPvpStat(UserDataStore::GetFloat(key, DefaultWinRate()), score, weight));
}

void RecordSpending(FinishedMatch const& match, float weight) {
    auto const stats = PlayerStats::GetUserInstance();
    auto const& cost = match.StageCost;
    stats->SetTotalStageSpendings(stats->StageTotalCoinsSpent + cost.Amount(ItemStore::SOFT_CURRENCY));
    stats->SetTotalStageWinnings(stats->StageTotalCoinsWon + match.CoinsWon);

    // Coins take precedence when a stage costs both currencies. A match that cost neither leaves
    // the return rate as it was, though the totals above have already counted it.
    std::string const paidIn =
        cost.contains(ItemStore::SOFT_CURRENCY) ? ItemStore::SOFT_CURRENCY : ItemStore::HARD_CURRENCY;
    if (!cost.contains(paidIn)) return;
    stats->UpdatePlayerRtp({.SoftCurrencyWon = match.CoinsWon,
                            .WonInHardCurrency = StoreItemHelper::GetEquivalentHardCurrencyValue(
                                {ItemStore::SOFT_CURRENCY, Clamped<int>(match.CoinsWon)}),
                            .Cost = {paidIn, cost.Amount(paidIn)},
                            .GemsSpentOnPowerUps = match.GemsUsedOnPowerups},
                           weight);
}

// A stage begins with the rate of the one before it.
float WinRateBefore(Stage const& stage) {
    // Looks for the stage open one level earlier; the lifetime rate stands in when there is none
    // or it has no rate.
    auto const before = StageUnlockHelper::GetMaxUnlockedStageByLevel(stage.UnlockLevel - 1);
    auto const* winRate = before ? winRatesByStage->TryGetValue(before->Reference) : nullptr;
    return winRate ? *winRate : playerData->LifetimePvpPlayerWinRate;
}

}

void Load(bool force) {
    if (playerData && !force) return;
    // Settings and stages come before the player's data, because the set-up for a first play below
    // reads both.
    SettingsStore::Load(force);
    StageStore::Load();
    playerData = PlayerData::Read("pvp_data", std::make_shared<PlayerPvpData>());
    winRatesByStage = PlayerDataDictionary<float>::ReadOrCreate("pvp_player_stage_win_rate");
    // Until a first match is counted, every load that gets this far sets the starting values
    // again, so changed settings still reach a player who has not played.
    if (playerData->PvpGamesPlayed > 0) return;
    InitForFirstPlay();
    ResetPvpStats();
}

void Unload() {
    playerData = nullptr;
    winRatesByStage = nullptr;
}

float PlayerLifetimeWinRate() { return playerData->LifetimePvpPlayerWinRate; }

int PvpWinLoseStreak() { return playerData->PvpWinLoseStreak; }

float PvpAvgCorrectQuestionsPercentage() {
    // A stored 7.5 of 15 comes out as 0.5, whatever the height of the ladder it is applied to.
    return std::clamp(playerData->RawPvpAvgCorrectQuestions / storedLadderHeight, 0.0f, 1.0f);
}

int PvpGamesPlayed() { return playerData->PvpGamesPlayed; }

// The count is that of matches already finished, and the limit is included: with a setting of 10,
// matches 1 to 11 get the early weight.
float AvgModifier() {
    bool const early =
        static_cast<float>(PvpGamesPlayed()) <= SettingsStore::GetFloat(Settings::PVP_GAMES_WITH_HIGHER_MULTIPLIER);
    return SettingsStore::GetFloat(early ? Settings::PVP_HIGHER_AVG_MODIFIER : Settings::PVP_REGULAR_AVG_MODIFIER);
}

void UpdateStatsWithGameResult(FinishedMatch const& match) {
    auto const& stage = match.StageReference;
    // Taken before the count goes up, and used for all averages of this match.
    float const weight = AvgModifier();
    // A match without a result throws here, before any record has changed.
    float const score = Utilities::PvpDataUtility::GetScoreRatioFromResult(match.Result);
    // At least 1, since the next line divides by it.
    int const rungs = std::max(PvPModeUtilities::GetNumQuestionsInPvPMode(stage), 1);
    float const share = std::clamp(static_cast<float>(match.QuestionsCorrect) / static_cast<float>(rungs), 0.0f, 1.0f);

    auto& record = *playerData;
    record.PvpWinLoseStreak = StreakAfter(record.PvpWinLoseStreak, match.Result);
    // Ladders of different heights share one scale: 6 right of 12 count as 7.5. With a weight of
    // 0.2, a stored 9 becomes 8.7.
    record.RawPvpAvgCorrectQuestions =
        CalculateUpdatedPvpStat(record.RawPvpAvgCorrectQuestions, share * storedLadderHeight, weight);
    record.LifetimePvpPlayerWinRate = CalculateUpdatedPvpStat(record.LifetimePvpPlayerWinRate, score, weight);
    ++record.PvpGamesPlayed;
    record.Write();

    RecordWinRateByStageIndex(stage, score, weight);
    RecordSpending(match, weight);
    // A stage without a rate starts here from the default, and the rate is kept only if the user's
    // level has unlocked the stage.
    SetStageWinRate(stage, CalculateUpdatedPvpStat(GetStageWinRate(stage), score, weight), match.UserLevel);
}

// The default is returned but not stored, so a stage without a rate is reported again on the next
// call.
float GetStageWinRate(std::string const& stageReference) {
    if (auto const* winRate = winRatesByStage->TryGetValue(stageReference)) return *winRate;
    Exception("PvpData", "Trying to access the win rate of a locked stage " + stageReference + "\nDefaulting to " +
                             NumberText(DefaultWinRate()));
    return DefaultWinRate();
}

bool StageWinRateExist(std::string const& stageReference) { return winRatesByStage->ContainsKey(stageReference); }

void SetStageWinRate(std::string const& stageReference, float winRate, int userLevel) {
    auto const stage = StageStore::Get(stageReference);
    // The level matters only for a first rate. A stage that already has one can be updated at any
    // level, and an unknown stage without one is refused.
    if (!StageWinRateExist(stageReference) && (!stage || userLevel < stage->UnlockLevel))
        return Exception("PvpData", "Trying to set a win rate for a stage that is locked " + stageReference);
    winRatesByStage->Set(stageReference, winRate);
    winRatesByStage->Write();
}

void SetWinRateForNewUnlockedStage(Stage const& stage, std::string const& previousHusStageReference, int userLevel) {
    float const before = GetStageWinRate(previousHusStageReference);
    bool const startsAtTarget =
        SettingsStore::GetBool(before > stage.WinRate ? Settings::SET_WIN_RATE_ON_STAGE_UNLOCK_IF_OVER
                                                      : Settings::SET_WIN_RATE_ON_STAGE_UNLOCK_IF_UNDER);
    SetStageWinRate(stage.Reference, startsAtTarget ? stage.WinRate : before, userLevel);
    // Comes after the new stage has its rate, so it fills only the other gaps and does not replace
    // the choice made above.
    ValidateWinRateByStage();
}

void ValidateWinRateByStage() {
    // An empty table is left alone; first play or migration puts in the first rates.
    if (winRatesByStage->Count() == 0) return;
    int const before = winRatesByStage->Count();
    auto const unlockLevel = [](auto const& stage) { return stage->UnlockLevel; };
    // In order of unlock level, so that a rate filled in here can serve the next stage: if only
    // the first of three has one, the second takes it over and the third takes it from the second.
    for (auto const& stage : ListExtensions::OrderedBy(StageUnlockHelper::GetUserUnlockedActiveStages(), unlockLevel))
        if (!StageWinRateExist(stage->Reference)) winRatesByStage->Set(stage->Reference, WinRateBefore(*stage));
    // The loop only adds entries, so an unchanged count means there is nothing to write.
    if (winRatesByStage->Count() != before) winRatesByStage->Write();
}

// Overwrites the rates of all unlocked active stages, including those that already differ.
void MigrateToPerStageWinRate(float playerWinRate) {
    for (auto const& stage : StageUnlockHelper::GetUserUnlockedActiveStages())
        winRatesByStage->Set(stage->Reference, playerWinRate);
    winRatesByStage->Write();
}

// The stage's own unlock level is passed as the user's, so the check for locked stages lets this
// first rate through.
void InitForFirstPlay() {
    if (auto const first = StageStore::GetFirstCampaignStage())
        SetStageWinRate(first->Reference, DefaultWinRate(), first->UnlockLevel);
}

void ResetPvpStats() {
    playerData->LifetimePvpPlayerWinRate = DefaultWinRate();
    playerData->RawPvpAvgCorrectQuestions =
        std::clamp(SettingsStore::GetFloat(Settings::PVP_DEFAULT_AVERAGE_CORRECT_ANSWERS_PERCENT), 0.0f, 1.0f) *
        storedLadderHeight;
    playerData->PvpWinLoseStreak = 0;
    playerData->Write();
    // Sets only stages already in the table, so stages without a rate still have none afterwards.
    for (auto const& [stage, winRate] : *winRatesByStage) winRatesByStage->Set(stage, DefaultWinRate());
    winRatesByStage->Write();
}

// Changes the lifetime rate alone; the rates by stage keep their values.
void TestOverrideLifetimePvpWinRate(float winRate) {
    playerData->LifetimePvpPlayerWinRate = winRate;
    playerData->Write();
}

void TestOverridePvpWinLoseStreak(int streak) {
    playerData->PvpWinLoseStreak = streak;
    playerData->Write();
}

}
