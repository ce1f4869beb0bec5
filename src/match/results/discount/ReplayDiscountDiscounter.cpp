/*
 * Keeps the replay discount and its chance in a stored player record, and rolls to raise it. The
 * constructor joins the run that is going on or begins one; without a record, the instance methods
 * change nothing and read 0. IsActive marks a run, and the accessors hide the stored values
 * outside of it. The static methods read the stored record directly, whatever its run. Changes
 * reach storage only through Write.
 */
#include "match/results/discount/ReplayDiscountDiscounter.h"

#include "core/numbers/Numbers.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "lobby/features/FeatureManager.h"

namespace {

std::shared_ptr<PlayerReplayDiscountData> StoredDiscount() {
    return PlayerData::Read<PlayerReplayDiscountData>(PlayerReplayDiscountData::RECORD_REFERENCE);
}

float RaisedDiscount(float discount) {
    using Model::Settings;
    // The first success gives the base, later ones add the step: with a base of 0.1 and a step of
    // 0.05, 0 becomes 0.1 and then 0.15. The caller applies the cap.
    return discount == 0 ? SettingsStore::GetFloat(Settings::REPLAY_DISCOUNT_DISCOUNT_BASE)
                         : discount + SettingsStore::GetFloat(Settings::REPLAY_DISCOUNT_DISCOUNT_MOD);
}

float ChanceAfterRoll(float chance, bool success) {
    using Model::Settings;
    float const base = SettingsStore::GetFloat(Settings::REPLAY_DISCOUNT_DISCOUNT_CHANCE_BASE);
    // With a base of 1 or more, a success keeps the next roll certain; this must come before the
    // decrease below.
    if (success && base >= 1) return 1;
    // A reset goes to the base chance, which is a different setting from the initial chance of a
    // new run. Otherwise the chance moves by a step: 0.5 with a decrease of 0.2 becomes 0.3.
    if (SettingsStore::GetBool(success ? Settings::REPLAY_DISCOUNT_RESET_CHANCE_ON_SUCCESS
                                       : Settings::REPLAY_DISCOUNT_RESET_CHANCE_ON_FAILURE))
        return base;
    return success ? chance - SettingsStore::GetFloat(Settings::REPLAY_DISCOUNT_DISCOUNT_CHANCE_DECREASE_MOD)
                   : chance + SettingsStore::GetFloat(Settings::REPLAY_DISCOUNT_DISCOUNT_CHANCE_INCREASE_MOD);
}

}

ReplayDiscountDiscounter::ReplayDiscountDiscounter(bool matchGivesDiscount)
    : random(DataStructureTools::GetRandomSeed()) {
    if (!matchGivesDiscount || !IsEnabled()) return;
    record = StoredDiscount();
    // A run that is going on keeps its discount and chance from the previous results screen.
    if (InRun()) return;
    if (!record) record = std::make_shared<PlayerReplayDiscountData>(PlayerReplayDiscountData::RECORD_REFERENCE);
    ResetPlayerDiscountData();
    // Must follow the reset, which clears the flag.
    record->IsActive = true;
    record->Write();
}

bool ReplayDiscountDiscounter::IsEnabled() {
    return ABTests::IsActive(ABTests::REPLAY_DISCOUNT) && FeatureManager::IsAvailable("replay_discount");
}

bool ReplayDiscountDiscounter::ResetDiscountOnExit() {
    return SettingsStore::GetBool(Model::Settings::REPLAY_DISCOUNT_DISCOUNT_LOST_ON_EXIT);
}

bool ReplayDiscountDiscounter::UpdateDiscounter(bool forceTrigger, bool forceNoTrigger) {
    float const highest = SettingsStore::GetFloat(Model::Settings::REPLAY_DISCOUNT_DISCOUNT_MAX);
    if (!record || !IsEnabled() || CurrentDiscountPercent() >= highest) return false;
    // forceTrigger wins if both flags are set, and either flag skips the random draw.
    bool const success = forceTrigger || (!forceNoTrigger && random.NextDouble() < CurrentDiscountChance());
    // Capped at the highest discount: 0.45 raised by 0.1 stops at 0.5 if that is the maximum.
    if (success) record->CurrentDiscountPercent = std::min(RaisedDiscount(CurrentDiscountPercent()), highest);
    // Still the chance that was just rolled against, now moved for the next screen and held at the
    // minimum.
    record->CurrentDiscountChance =
        std::max(ChanceAfterRoll(CurrentDiscountChance(), success),
                 SettingsStore::GetFloat(Model::Settings::REPLAY_DISCOUNT_DISCOUNT_CHANCE_MIN));
    record->Write();
    return success;
}

void ReplayDiscountDiscounter::IncrementNumOfConsecutivePlays() {
    if (!record) return;
    // The accessor reads 0 outside of a run, so counting after an ended run starts again at 1.
    record->NumOfConsecutiveReplays = NumOfConsecutiveReplays() + 1;
    record->Write();
}

void ReplayDiscountDiscounter::ResetDiscountPercent() {
    if (!record || !IsEnabled()) return;
    ResetPlayerDiscountData();
    record->Write();
}

// Needs a record and does not store it; the callers write. The replay count is left as it is.
void ReplayDiscountDiscounter::ResetPlayerDiscountData() {
    record->CurrentDiscountChance = SettingsStore::GetFloat(Model::Settings::REPLAY_DISCOUNT_DISCOUNT_CHANCE_INITIAL);
    record->CurrentDiscountPercent = 0;
    record->IsActive = false;
}

void ReplayDiscountDiscounter::ResetPlayerDataForFirstReplay() {
    auto const stored = StoredDiscount();
    if (!stored) return;
    // With the flag cleared, the next discounter begins a new run instead of joining the old one.
    stored->IsActive = false;
    if (ResetDiscountOnExit()) stored->CurrentDiscountPercent = 0;
    stored->NumOfConsecutiveReplays = 0;
    stored->Write();
}

int ReplayDiscountDiscounter::GetLoggingRank() {
    auto const stored = StoredDiscount();
    return stored ? stored->NumOfConsecutiveReplays : 0;
}

int ReplayDiscountDiscounter::GetLoggingAmount() {
    auto const stored = StoredDiscount();
    return stored ? ToInteger<int>(AsPercent(stored->CurrentDiscountPercent)) : 0;
}

double ReplayDiscountDiscounter::AsPercent(float fraction) {
    // Rounds in tenths of a percent: 0.3333 becomes 333.3, then 333, then 33.3.
    return RoundHalfToEven(static_cast<double>(fraction * 100) * 10) / 10;
}
