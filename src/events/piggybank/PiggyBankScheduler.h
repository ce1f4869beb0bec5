// Gives the player a piggy bank whenever he has none, and ends those whose time is over. There are two ways: banks that
// expire for each player alone, some hours after their timer began, and banks with the same dates for all. The test
// "piggy_bank_expire" says which. Without the server's time nothing changes.
#pragma once
#include "core/Callback.h"

namespace Model {

struct PiggyBank;

namespace PiggyBankScheduler {

// `Update`, and then the popup of a new bank; `onComplete` follows in any case.
void Schedule(Callback onComplete);
void Update();
// Each new bank is announced once, also after a restart. Without one `onComplete` runs at once.
void ShowNewPiggyBank(Callback onComplete);
// Whether a full bank may open by itself again: at once, and then every few days. It fills more slowly from now on.
bool TakeTurnOfFullBank();

// After the player has got points.
void BeginTimerIfDue();

}

}
