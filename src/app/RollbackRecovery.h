// After something was undone in the database, or could not be written, memory is brought back to what the tables hold.
#pragma once

namespace RollbackRecovery {
// Between two callbacks; does nothing while all is well.
void Run();
// The same after each callback of the frame: when the last time was in vain, it waits a little.
void RunInTime();
}
