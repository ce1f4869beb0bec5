// Some gems for a new player who has played a few matches: a taste of what a piggy bank is going to hold. Whoever had
// played more than that when the game first asked gets none.
#pragma once
#include "core/Callback.h"
#include "rewards/GrantedRewards.h"

namespace PiggyBankPreWarmerScheduler {

// `onComplete` runs when the gift's dialog has closed, or at once.
void ShowPreWarmerIfQualified(Callback onComplete);
// For the console: also for a player who has had it.
void ForceShowPreWarmerIfOtherCriteriaMet();

// None when the player has it already.
std::optional<GrantedRewards> GrantOnce(Model::ItemAmountWithData const& reward);

}
