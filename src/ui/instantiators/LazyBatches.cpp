/*
 * Hands out index ranges one after another, the first within the call and the others from waits at
 * the end of a frame. The shared plan keeps the callbacks alive between batches.
 */
#include "ui/instantiators/LazyBatches.h"

#include "core/flow/EventListeningBehaviour.h"
#include "engine/frame/RunState.h"
#include "engine/frame/Waiting.h"

namespace {
// The waits need an object that stays on: a list is often filled before its dialog is shown.
struct BatchHost {
    HiddenListener object{"LazyBatches"};
};

struct BatchPlan {
    int count;
    int batchSize;
    std::function<void(int, int)> make;
    Callback onComplete;
};

// With a count of 10, a first batch of 4 and then 3, the ranges are 0 to 4, 4 to 7 and 7 to 10.
void MakeBatch(std::shared_ptr<BatchPlan const> const& plan, int begin, int size) {
    int const end = begin + std::min(size, plan->count - begin);
    // Queued before `make` runs, so the chain goes on even if that throws.
    Waiting::AtFrameEnd(RunState<BatchHost>().object.Get(), 1, [plan, end] {
        if (end < plan->count)
            MakeBatch(plan, end, plan->batchSize);
        else
            SafeInvoke(plan->onComplete);
    });
    if (end > begin) plan->make(begin, end);
}
}

void LazyBatches::Run(int count, int initialBatchSize, int batchSize, std::function<void(int, int)> make,
                      Callback onComplete) {
    // A later batch of size 0 would never reach the count, hence at least 1. The first may be
    // empty.
    BatchPlan plan{std::max(count, 0), std::max(batchSize, 1), std::move(make), std::move(onComplete)};
    MakeBatch(std::make_shared<BatchPlan const>(std::move(plan)), 0, std::max(initialBatchSize, 0));
}
