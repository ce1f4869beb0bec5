/*
 * Cuts time from a first date into equal periods and finds the bounds of the one that holds an
 * instant.
 */
#include "events/battlepass/records/BattlePassPerks.h"

namespace Model {

DateTime BattlePassEventPointLimits::PeriodStartDateFor(DateTime time) const {
    TimeSpan const period = std::chrono::hours(LimitPeriodInHours);
    // A period of zero or less stops here, since the remainder below would divide by it.
    if (time <= InitialLimitBeginDate || period <= TimeSpan::zero()) return InitialLimitBeginDate;
    TimeSpan const elapsed = time - InitialLimitBeginDate;
    // With 24 hours, an instant 53 hours after the first date gives 53 - 5 = 48, the start of the
    // third period.
    return InitialLimitBeginDate + (elapsed - elapsed % period);
}

DateTime BattlePassEventPointLimits::PeriodEndDateFor(DateTime time) const {
    return PeriodStartDateFor(time) + std::chrono::hours(LimitPeriodInHours);
}

}
