// Crowns that a goal or a message brings go straight onto the pass that runs.
#pragma once
#include "events/battlepass/PlayerBattlePass.h"

namespace BattlePassPoints {

using Source = Model::BattlePassEvent::PointSource;

// Whether a running pass collects such items. If none does, they belong into the player's inventory.
bool AreCollected(std::string_view itemReference);
// How many of them a running pass still takes.
int Takeable(std::string_view itemReference, int quantity, Source source);
// What a running pass gets for winning a box among those of a stage; 0 without a pass.
int FromStageGiftBox(std::string const& giftBoxReference, Model::PlayerBattlePass::Boxes const& giftBoxesOnStage);
// What doesn't fit is lost. The location is where they come from, for the log.
void Add(std::string_view itemReference, int quantity, Source source, std::string const& location);

}
