// On discount days some stages cost less to play.
#pragma once
#include "events/EventFwd.h"
#include "events/flash/records/FlashEventData.h"
#include "rewards/records/ItemAmount.h"

namespace DiscountDaysEventService {

struct DiscountEventAndStageCostData {
    std::shared_ptr<LiveDynamicEvent> DiscountEvent;
    Model::DiscountDaysStageCost DiscountStageCostData;
};

std::optional<DiscountEventAndStageCostData> GetRelatedDiscountDaysEventData(Model::Stage const& stage);
inline bool DiscountDaysEventActive(Model::Stage const& stage) {
    return GetRelatedDiscountDaysEventData(stage).has_value();
}

// Only coins and gems get cheaper. The replay discount, a fraction, adds to that of the event.
Model::ItemAmount GetDiscountedCostIfApplicable(Model::ItemAmount const& baseCost, Model::Stage const& stage,
                                                float replayDiscount);
// From the threshold on a price is rounded up to the resolution, but never above what it was.
Model::ItemAmount GetDiscountedCost(Model::ItemAmount const& baseCost, Model::DiscountDaysStageCost const& row,
                                    int roundingResolution, int roundingThreshold, float replayDiscount);

}
