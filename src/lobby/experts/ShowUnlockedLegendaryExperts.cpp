/*
 * Queues one presentation for each new legendary expert, each waiting until the one before resumes
 * the queue, and calls onComplete last.
 */
#include "lobby/experts/ShowUnlockedLegendaryExperts.h"

#include "core/flow/ActionQueue.h"
#include "lobby/experts/PlayerExpertStore.h"

namespace PostRewardsAnimation {

bool ShowUnlockedLegendaryExperts::EligibleToShow() const { return !PlayerExpertStore::NewLegendaryExperts().empty(); }

void ShowUnlockedLegendaryExperts::Show(Callback onComplete) {
    ActionQueue queue;
    for (auto const& expert : PlayerExpertStore::NewLegendaryExperts())
        queue.Enqueue([present = showLegendaryExpertUpgradeView, expert](Callback resume) { present(expert, resume); });
    // The queue has its own copies of the references, so the list can be emptied now; left filled,
    // it would keep EligibleToShow true.
    PlayerExpertStore::ClearNewLegendaryExperts();
    queue.EnqueueImmediateConsuming([onComplete] { SafeInvoke(onComplete); });
    queue.Start();
}

}
