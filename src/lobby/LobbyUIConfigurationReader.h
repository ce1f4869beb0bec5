// Where the home panel puts the banner of the battle pass, and with it the free box.
#pragma once
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"

namespace LobbyUIConfigurationReader {
enum class BattlePassBannerPositions { TopCenter, MiddleCenter };
enum class FreeBoxBannerPositions { TopCenter, RightColumnStandaloneButton };

// The banner moves to the top only if the setting asks for it, the battle pass is active and the
// free box streak is inactive. Otherwise it stays in the middle.
inline BattlePassBannerPositions BattlePassBannerPosition() {
    bool const replacesFreeBox =
        SettingsStore::GetBool(Model::Settings::LOBBY_IMPROVEMENTS_REPLACE_FREE_BOX_BANNER_WITH_BP) &&
        ABTests::IsActive(ABTests::BATTLE_PASS) && ABTests::IsInactive(ABTests::FREE_BOX_STREAK);
    return replacesFreeBox ? BattlePassBannerPositions::TopCenter : BattlePassBannerPositions::MiddleCenter;
}

// Follows from the other banner's position, so the two never share TopCenter.
inline FreeBoxBannerPositions FreeBoxBannerPosition() {
    return BattlePassBannerPosition() == BattlePassBannerPositions::TopCenter
               ? FreeBoxBannerPositions::RightColumnStandaloneButton
               : FreeBoxBannerPositions::TopCenter;
}
}
