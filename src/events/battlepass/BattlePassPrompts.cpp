/*
 * Remembers under each prompt's key the reference of the pass it is about. The key's presence
 * alone means that a prompt waits; whether its pass still counts is checked only in PassOf.
 */
#include "events/battlepass/BattlePassPrompts.h"

#include "engine/services/Preferences.h"
#include "events/battlepass/PlayerBattlePassStore.h"

namespace BattlePassPrompts {

void ShowInLobby(std::string_view prompt, Model::PlayerBattlePass const& pass) {
    Preferences::SetText(prompt, pass.BattlePassEvent->Reference);
}

void Forget(std::string_view prompt) { Preferences::Delete(prompt); }

bool AnyWaitsForLobby() {
    return Preferences::Has(SHOW_BATTLE_PASS_EXTRA_POINTS_ON_LOBBY) ||
           Preferences::Has(SHOW_BATTLE_PASS_LIMIT_PERK_ON_LOBBY);
}

std::optional<Model::PlayerBattlePass> PassOf(std::string_view prompt) {
    // The row, the player's record and its activity are all checked anew, as the stored reference
    // may be outdated.
    auto const event = BattlePassEventStore::Get(Preferences::GetText(prompt));
    auto const pass = event ? Model::PlayerBattlePassStore::Find(*event) : std::nullopt;
    return pass && pass->IsActive() ? pass : std::nullopt;
}

}
