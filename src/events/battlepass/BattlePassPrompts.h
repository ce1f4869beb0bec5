// A dialog about the pass that the results screen had to show is offered once more in the lobby, where the pass can be
// bought. This device remembers which one.
#pragma once
#include "events/battlepass/PlayerBattlePass.h"

namespace BattlePassPrompts {

inline constexpr std::string_view SHOW_BATTLE_PASS_EXTRA_POINTS_ON_LOBBY = "show_battle_pass_extra_point_on_lobby";
inline constexpr std::string_view SHOW_BATTLE_PASS_LIMIT_PERK_ON_LOBBY = "show_battle_pass_limit_perk_on_lobby";

void ShowInLobby(std::string_view prompt, Model::PlayerBattlePass const& pass);
void Forget(std::string_view prompt);
inline void ForgetBoth() {
    Forget(SHOW_BATTLE_PASS_EXTRA_POINTS_ON_LOBBY);
    Forget(SHOW_BATTLE_PASS_LIMIT_PERK_ON_LOBBY);
}
bool AnyWaitsForLobby();
// The pass that a prompt is about, if it still runs.
std::optional<Model::PlayerBattlePass> PassOf(std::string_view prompt);

}
