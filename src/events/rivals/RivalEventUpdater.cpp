/*
 * Hands a finished match's TotalSoftCurrency to RecordPlayerScore, which takes it as a delta.
 */
#include "events/rivals/RivalEventUpdater.h"

#include "events/rivals/RivalEventHelper.h"
#include "match/results/ResultsData.h"

namespace Game {

void RivalEventUpdater::GameEnd(Logic const&, ResultsData& results) {
    RivalEventHelper::RecordPlayerScore(*rivalEvent, results.TotalSoftCurrency());
}

}
