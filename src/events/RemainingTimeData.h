// How long a gift box or a resting expert still takes, before and after whatever shortens the wait.
#pragma once
#include "core/time/TimeSpan.h"

#include <algorithm>
#include <vector>

// One cut from the wait, as an amount of time and not as a share, with what caused it.
struct TimeDiscount {
    enum class DiscountReason { None, Ad, DynamicEvent, BattlePass };

    TimeSpan Amount{};
    DiscountReason Reason = DiscountReason::None;
};

struct RemainingTimeData {
    explicit RemainingTimeData(TimeSpan beforeDiscount = {}, std::vector<TimeDiscount> discounts = {})
        : BeforeDiscount(std::max(beforeDiscount, TimeSpan::zero()))
        , Discounts(std::move(discounts)) {
        TimeSpan total{};
        // Reads the member, because the parameter of nearly the same name has been moved from.
        for (auto const& discount : Discounts) total += discount.Amount;
        // Discounts add up but cannot exceed the wait: 60 minutes with cuts of 45 and 30 leave 0,
        // not -15. A negative sum counts as no discount.
        AfterDiscount = BeforeDiscount - std::clamp(total, TimeSpan::zero(), BeforeDiscount);
    }
    RemainingTimeData(TimeSpan beforeDiscount, TimeDiscount discount)
        : RemainingTimeData(beforeDiscount, std::vector{discount}) {}

    // Neither is ever negative.
    TimeSpan BeforeDiscount;
    // Worked out once in the constructor; later changes to the other two fields do not reach it.
    TimeSpan AfterDiscount;
    std::vector<TimeDiscount> Discounts;

    bool IsDiscounted() const { return AfterDiscount != BeforeDiscount; }
    bool AffectedByDiscountReason(TimeDiscount::DiscountReason reason) const {
        // Looks at reasons alone, so a discount of zero length is found here although
        // `IsDiscounted` says false.
        return std::ranges::find(Discounts, reason, &TimeDiscount::Reason) != Discounts.end();
    }
    bool IsDiscountedByEvent() const {
        return AffectedByDiscountReason(TimeDiscount::DiscountReason::BattlePass) ||
               AffectedByDiscountReason(TimeDiscount::DiscountReason::DynamicEvent);
    }
};
