/*
 * Finds the running discount event that covers a stage and works out the lowered price.
 * GetDiscountedCostIfApplicable looks up the row, reads the rounding settings and passes both to
 * GetDiscountedCost, which is plain arithmetic on its arguments. Nothing is kept between calls.
 */
#include "events/flash/DiscountDaysEventService.h"

#include "core/numbers/MathTools.h"
#include "core/numbers/Numbers.h"
#include "data/settings/SettingsStore.h"
#include "events/EventService.h"

namespace DiscountDaysEventService {

std::optional<DiscountEventAndStageCostData> GetRelatedDiscountDaysEventData(Model::Stage const& stage) {
    auto const event = EventService::GetActiveDynamicEventOfType(Model::DynamicEvent::Types::DiscountDays);
    // An event can apply to the stage and still yield no row; that counts as no discount.
    auto const* const row = event && event->AppliesToStage(stage) ? event->StageCostFor(stage) : nullptr;
    if (!row) return std::nullopt;
    return DiscountEventAndStageCostData{event, *row};
}

Model::ItemAmount GetDiscountedCostIfApplicable(Model::ItemAmount const& baseCost, Model::Stage const& stage,
                                                float replayDiscount) {
    auto const discount = GetRelatedDiscountDaysEventData(stage);
    std::string const& currency = baseCost.ItemReference;
    // The replay discount is not applied either when this returns early.
    if (!discount || (currency != ItemStore::SOFT_CURRENCY && currency != ItemStore::HARD_CURRENCY)) return baseCost;
    // The setting's name ends in the currency, so coins and gems are rounded by their own values.
    auto const setting = [&](std::string const& name) { return SettingsStore::GetInt(name + "." + currency); };
    return GetDiscountedCost(baseCost, discount->DiscountStageCostData, setting("discount_days.rounding_resolution"),
                             setting("discount_days.rounding_threshold_price"), replayDiscount);
}

Model::ItemAmount GetDiscountedCost(Model::ItemAmount const& baseCost, Model::DiscountDaysStageCost const& row,
                                    int roundingResolution, int roundingThreshold, float replayDiscount) {
    // With a price of 100, fractions 0.25 and 0.1 and a fixed 5, this is 0.65 * 100 - 5 = 60.
    float const raw = (1 - (row.PercentageDiscountAmount + replayDiscount)) * static_cast<float>(baseCost.Amount) -
                      static_cast<float>(row.FixedDiscountAmount);
    // The undiscounted price is held against the threshold. A resolution below 1 turns rounding
    // off, which also keeps the division below from dividing by zero.
    bool const rounds = roundingResolution >= 1 && roundingThreshold >= 1 && baseCost.Amount >= roundingThreshold;
    std::int64_t const amount =
        rounds
            ? std::int64_t{roundingResolution} *
                  MathTools::CorrectFloatingPointImprecisionCeil(raw / static_cast<float>(roundingResolution), 0.001f)
        : baseCost.ItemReference == ItemStore::HARD_CURRENCY
            ? MathTools::CorrectFloatingPointImprecisionFloor(raw, 0.001f) // a gem is too much for a hair's breadth
            : ToInteger<int>(raw);
    // Rounding up can overshoot: 110 at a resolution of 50 becomes 150, which a base price of 120
    // caps at 120. The inner max keeps the upper bound from falling below 0, as std::clamp
    // requires.
    return {baseCost.ItemReference,
            static_cast<int>(std::clamp<std::int64_t>(amount, 0, std::max(baseCost.Amount, 0)))};
}

}
