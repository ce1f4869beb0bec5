/*
 * Remembers the chosen bet level by storing its reference under one key, and works out the level a
 * new session begins with. Reading falls back to the session default when nothing usable is
 * stored.
 */
#include "match/bets/BetScaleLastSelectionTracker.h"

#include "data/local/UserDataStore.h"
#include "data/settings/SettingsStore.h"
#include "match/BetScaleUnlockPolicy.h"

namespace BetScaleLastSelectionTracker {
namespace {

constexpr char const* lastSelectedKey = "last_selected_bet_scale";

}

BetScaleStore::Row LastSelectedBetScale() { return BetScaleStore::Get(UserDataStore::GetString(lastSelectedKey, "")); }

BetScaleStore::Row GetLastSelectedBetScale() {
    auto const last = LastSelectedBetScale();
    return last ? last : GetNewSessionDefaultBetScale();
}

void SetLastSelectedBetScale(BetScaleStore::Row const& bet) {
    // A null bet leaves the earlier choice in place.
    if (bet) UserDataStore::Set(lastSelectedKey, bet->Reference);
}

// A missing or unknown name counts as Max, and case matters.
InitialBetPosition GetNewSessionBetPositionSetting() {
    auto const name = SettingsStore::GetString(Model::Settings::BET_SCALING_NEW_SESSION_BET_POSITION);
    if (name == "Min") return InitialBetPosition::Min;
    if (name == "Last") return InitialBetPosition::Last;
    if (name == "Mid") return InitialBetPosition::Mid;
    return InitialBetPosition::Max;
}

BetScaleStore::Row GetNewSessionDefaultBetScale() {
    auto const position = GetNewSessionBetPositionSetting();
    if (position == InitialBetPosition::Max) return BetScaleUnlockPolicy::GetMaxUnlockedBet();
    if (position == InitialBetPosition::Mid) return BetScaleUnlockPolicy::GetMiddleUnlockedBetRoundedUp();
    // This must call LastSelectedBetScale and not GetLastSelectedBetScale, which would call back
    // here without end when nothing is stored. Without a last choice, the lowest unlocked bet is
    // used.
    auto const last = position == InitialBetPosition::Last ? LastSelectedBetScale() : nullptr;
    return last ? last : BetScaleUnlockPolicy::GetMinUnlockedBet();
}

void SetLastSelectedBetScaleToNewSessionDefault() { SetLastSelectedBetScale(GetNewSessionDefaultBetScale()); }

}
