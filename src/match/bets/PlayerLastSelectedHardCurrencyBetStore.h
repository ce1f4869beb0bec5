// With which bet the player last played each stage.
#pragma once
#include "match/records/HardCurrencyBet.h"

namespace Model {

struct Stage;

struct LastSelectedHardCurrencyBet {
    enum class LastSelectedTypes { HardCurrencyBet, SoftCurrencyBet, None };

    LastSelectedTypes LastSelectedType = LastSelectedTypes::None;
    std::shared_ptr<HardCurrencyBetTier const> LastHardCurrencyBetIfApplicable;
};

}

namespace PlayerLastSelectedHardCurrencyBetStore {

// Choices beyond these are forgotten at the next load.
inline constexpr int MaxEntriesSupported = 50;

// Drops choices whose stage or tier is gone.
void Load(bool force = false);
void Unload();

// No tier for a match without a bet.
void UpdateLastSelectedBetForStage(Model::Stage const& stage, Model::HardCurrencyBetTier const* tier);
Model::LastSelectedHardCurrencyBet GetLastSelectedBetForStage(Model::Stage const& stage);
void Reset();

}
