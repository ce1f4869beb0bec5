// Spreads the making of many objects over frames: a first batch at once, then one at the end of each frame.
#pragma once
#include "core/Callback.h"

namespace LazyBatches {
// `make` gets the indexes from `begin` up to `end`. `onComplete` follows one frame after the last batch, whatever has
// become of the caller by then.
void Run(int count, int initialBatchSize, int batchSize, std::function<void(int begin, int end)> make,
         Callback onComplete);
}
