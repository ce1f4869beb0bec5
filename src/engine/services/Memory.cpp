#include "engine/services/Memory.h"

#include <malloc.h>

void Memory::ReturnUnused() { malloc_trim(0); }
