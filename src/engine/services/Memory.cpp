#include "engine/services/Memory.h"

#include <malloc.h>

void Memory::KeepCompact() {
    mallopt(M_ARENA_MAX, 1);
    mallopt(M_MMAP_THRESHOLD, 128 << 10);
    // A fixed threshold would else have the heap shrink and grow again in every frame.
    mallopt(M_TRIM_THRESHOLD, 16 << 20);
}

void Memory::ReturnUnused() { malloc_trim(0); }
