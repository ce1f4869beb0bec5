#pragma once

namespace Memory {
// Hands what was freed back to the system. By itself the allocator keeps it, and with pictures that come and go this
// grows to as much again as is in use.
void ReturnUnused();
}
