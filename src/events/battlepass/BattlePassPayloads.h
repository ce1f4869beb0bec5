// What the dialogs of the season pass are opened with.
#pragma once
#include "core/Callback.h"
#include "core/flow/EventKey.h"
#include "events/battlepass/PlayerBattlePass.h"

// Both sell the premium pass. The prompt comes by itself.
struct BattlePassPurchaseModalData {
    Model::PlayerBattlePass Pass;
    bool IsPrompt = false;
    Callback OnClose{};
};

// After a match they only tell; in the lobby they lead to the premium pass.
struct BattlePassPromptModalData {
    Model::PlayerBattlePass Pass;
    Callback OnClose{};
    Callback GoToPurchase{};
};

struct BattlePassExtraBoxSlotPerkModalData {
    Model::PlayerBattlePass PlayerBattlePass;
    std::string BoxReference;
    std::string StageReference;
    Callback OnClose{};
};

namespace EventKeys {
inline constexpr EventKey<BattlePassPromptModalData> ShowBattlePassLimitPrompt{"ShowBattlePassLimitPrompt"};
inline constexpr EventKey<BattlePassPromptModalData> ShowBattlePassPointsPrompt{"ShowBattlePassPointsPrompt"};
inline constexpr EventKey<BattlePassExtraBoxSlotPerkModalData> ShowBattlePassExtraBoxSlotPerkModal{
    "ShowBattlePassExtraBoxSlotPerkModal"};
}
