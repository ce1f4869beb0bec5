// By itself the allocator keeps what was freed, and with pictures that come and go this grows to as much again as is in
// use.
#pragma once

namespace Memory {
// From now on blocks of a picture's size go back to the system as they are freed, and all threads share one heap, so
// that none keeps a stock of its own. It must come before the first thread.
void KeepCompact();
// Hands back the small ones, too. It takes a moment.
void ReturnUnused();
}
