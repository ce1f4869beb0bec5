// Counts what reaches the disk, and kills the process in between. A journal that is emptied or removed completes a
// transaction, of the game or of its services, and a renamed file takes the place of the old one: between two of these
// the stored state does not change, so who is killed after each has been killed at every moment.
//
// Only for programs with ENABLE_EXPORTS, so that libraries call the functions in the source, too.
#pragma once
#include <chrono>

namespace StoredChanges {
// Since the last `Count` or `KillAfter`.
void Count();
int Counted();

// With zero, before the next one. During the `delay` that change's thread hangs, as on a slow disk, and the others go
// on.
void KillAfter(int changes, std::chrono::microseconds delay = {});

// The end of this process, of which it hears nothing.
[[noreturn]] void Kill();
}
