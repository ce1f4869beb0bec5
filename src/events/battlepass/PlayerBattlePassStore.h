// The player's battle passes, one for each event. Their points stand in the records of the reward tracks.
#pragma once
#include "events/battlepass/PlayerBattlePass.h"

namespace Model::PlayerBattlePassStore {

// A pass whose event or tracks the data lacks stays in the table and out of sight.
void Load(bool force = false);
void Unload();

std::vector<PlayerBattlePass> All();
bool HasPlayerBattlePass(BattlePassEvent const& pass);
// It must be there.
PlayerBattlePass GetPlayerBattlePass(BattlePassEvent const& pass);
std::optional<PlayerBattlePass> Find(BattlePassEvent const& pass);
// The one that runs now; the features show no other.
std::optional<PlayerBattlePass> FirstActive();
// Those that run and collect such items as their points.
std::vector<PlayerBattlePass> WhereActiveAndUsesItemAsPoints(std::string_view itemReference);

void Write(PlayerBattlePass const& pass);
// The season of the last one, also where the data has forgotten it.
std::string LastSeason();
// False when the player has none of that season. What he had reached there, and bought, is his again then.
bool GoOnWith(BattlePassEvent const& pass);
// With its tracks.
void Delete(BattlePassEvent const& pass);
// All but those that run, also what the data has forgotten. Seasons share their tracks, and only one can have them.
void DeleteEnded();

}
