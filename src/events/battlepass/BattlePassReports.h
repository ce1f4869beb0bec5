// What is reported of the battle pass.
#pragma once
#include "events/battlepass/PlayerBattlePass.h"

namespace QuizoraLogger {

// The location is where the points come from: a stage, a goal, the mailbox.
void BattlePassAddPoints(Model::PlayerBattlePass const& pass, std::int64_t pointsToAdd, std::string const& location,
                         bool includeMatchId);

// The pass must have its BattlePassEvent row, since each report from here on reads the Reference
// in it.
void BattlePassEventEnterActive(Model::PlayerBattlePass const& pass);
void BattlePassInfoModalOpen(Model::PlayerBattlePass const& pass);
// Sent before the reward flow checks whether the premium track can still be bought, so it also
// counts attempts that don't reach the shop.
void BattlePassIAPAttempt(Model::PlayerBattlePass const& pass);

void BattlePassPerksModalOpen(Model::PlayerBattlePass const& pass);
void BattlePassPerksModalLeave(Model::PlayerBattlePass const& pass);
void BattlePassPerksModalButton(Model::PlayerBattlePass const& pass);
void BattlePassLimitModalOpen(Model::PlayerBattlePass const& pass);
void BattlePassLimitModalLeave(Model::PlayerBattlePass const& pass);
void BattlePassLimitModalButton(Model::PlayerBattlePass const& pass);
void BattlePassExtraPointModalOpen(Model::PlayerBattlePass const& pass);
void BattlePassExtraPointModalLeave(Model::PlayerBattlePass const& pass);
// Reports the status yes, where the buttons of the perks and limit dialogs report purchase.
void BattlePassExtraPointModalButton(Model::PlayerBattlePass const& pass);
void BattlePassBoxLimitModalAppear(Model::PlayerBattlePass const& pass);
void BattlePassBoxLimitModalButtonClick(Model::PlayerBattlePass const& pass);

}
