// Leads a new player through the game, step by step.
#pragma once

namespace FTUEManager {

// Steps that belong together are stored together, when the last one is done.
inline bool TransactionInProgress = false;

}
