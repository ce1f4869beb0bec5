// What is reported of the piggy bank, beside the moments of its dialogs.
#pragma once
#include "events/piggybank/PiggyBankPlayerDataStore.h"

namespace QuizoraLogger {

void PiggyBankStart(Model::PiggyBankPlayerData const& bank);
// Says when these points have made the bank ready to open, or full.
void PiggyBankLogStateTransition(Model::PiggyBankPlayerData const& bank, float currentPoints, float pointsBeforeGrant,
                                 float pointsGranted, Model::PiggyBankStorage const& storage);

}
