#include "match/versus/PvpData.h"

#include "core/collections/ListExtensions.h"
#include "core/diagnostics/Log.h"
#include "core/numbers/Numbers.h"
#include "data/local/PlayerDataDictionary.h"
#include "data/settings/SettingsStore.h"
#include "lobby/stages/StageUnlockHelper.h"

using Com::Tarv::Utilities::Log::Exception;

namespace Model::PvpData {
namespace {

std::shared_ptr<PlayerPvpData> playerData;
std::shared_ptr<PlayerDataDictionary<float>> winRatesByStage;

float DefaultWinRate() { return SettingsStore::GetFloat(Settings::PVP_PLAYER_DEFAULT_WIN_RATE); }

void InitForFirstPlay() {
    if (auto const first = StageStore::GetFirstCampaignStage())
        SetStageWinRate(first->Reference, DefaultWinRate(), first->UnlockLevel);
}

void ResetPvpStats() {
    playerData->LifetimePvpPlayerWinRate = DefaultWinRate();
    playerData->RawPvpAvgCorrectQuestions =
        std::clamp(SettingsStore::GetFloat(Settings::PVP_DEFAULT_AVERAGE_CORRECT_ANSWERS_PERCENT) * 15, 0.0f, 15.0f);
    playerData->PvpWinLoseStreak = 0;
    playerData->Write();
    for (auto const& [stage, winRate] : *winRatesByStage) winRatesByStage->Set(stage, DefaultWinRate());
    winRatesByStage->Write();
}

// A stage begins with the rate of the one before it.
float WinRateBefore(Stage const& stage) {
    auto const before = StageUnlockHelper::GetMaxUnlockedStageByLevel(stage.UnlockLevel - 1);
    auto const* winRate = before ? winRatesByStage->TryGetValue(before->Reference) : nullptr;
    return winRate ? *winRate : playerData->LifetimePvpPlayerWinRate;
}

}

void Load(bool force) {
    if (playerData && !force) return;
    SettingsStore::Load(force);
    StageStore::Load();
    playerData = PlayerData::Read("pvp_data", std::make_shared<PlayerPvpData>());
    winRatesByStage = PlayerDataDictionary<float>::ReadOrCreate("pvp_player_stage_win_rate");
    if (playerData->PvpGamesPlayed > 0) return;
    InitForFirstPlay();
    ResetPvpStats();
}

void Unload() {
    playerData = nullptr;
    winRatesByStage = nullptr;
}

float PlayerLifetimeWinRate() { return playerData->LifetimePvpPlayerWinRate; }

float GetStageWinRate(std::string const& stageReference) {
    if (auto const* winRate = winRatesByStage->TryGetValue(stageReference)) return *winRate;
    Exception("PvpData", "Trying to access the win rate of a locked stage " + stageReference + "\nDefaulting to " +
                             NumberText(DefaultWinRate()));
    return DefaultWinRate();
}

bool StageWinRateExist(std::string const& stageReference) { return winRatesByStage->ContainsKey(stageReference); }

void SetStageWinRate(std::string const& stageReference, float winRate, int userLevel) {
    auto const stage = StageStore::Get(stageReference);
    if (!StageWinRateExist(stageReference) && (!stage || userLevel < stage->UnlockLevel))
        return Exception("PvpData", "Trying to set a win rate for a stage that is locked " + stageReference);
    winRatesByStage->Set(stageReference, winRate);
    winRatesByStage->Write();
}

void ValidateWinRateByStage() {
    if (winRatesByStage->Count() == 0) return;
    int const before = winRatesByStage->Count();
    auto const unlockLevel = [](auto const& stage) { return stage->UnlockLevel; };
    for (auto const& stage : ListExtensions::OrderedBy(StageUnlockHelper::GetUserUnlockedActiveStages(), unlockLevel))
        if (!StageWinRateExist(stage->Reference)) winRatesByStage->Set(stage->Reference, WinRateBefore(*stage));
    if (winRatesByStage->Count() != before) winRatesByStage->Write();
}

void MigrateToPerStageWinRate(float playerWinRate) {
    for (auto const& stage : StageUnlockHelper::GetUserUnlockedActiveStages())
        winRatesByStage->Set(stage->Reference, playerWinRate);
    winRatesByStage->Write();
}

}
