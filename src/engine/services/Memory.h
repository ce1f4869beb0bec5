// By itself the allocator keeps what was freed, and with pictures that come and go this grows to as much again as is in
// use.
#pragma once

namespace Memory {
// From now on blocks of a picture's size go back to the system as they are freed.
void KeepNoLargeBlocks();
// Hands back the small ones, too. It takes a moment.
void ReturnUnused();
}
