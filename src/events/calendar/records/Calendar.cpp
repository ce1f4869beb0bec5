/*
 * Decides which reward belongs to a day of a calendar. A calendar finds its rows in the day store
 * by their common group id, and rows and calendar choose between usual and override reward by the
 * same rule.
 */
#include "events/calendar/records/Calendar.h"

#include "core/collections/ListExtensions.h"

namespace Model {

// Points of an event are only given while it runs.
static ItemAmountWithData ChooseCorrectRewardBasedOnCircumstances(ItemAmountWithData const& usual,
                                                                  std::optional<ItemAmountWithData> const& special) {
    return special && special->IsValid() ? *special : usual;
}

std::vector<std::shared_ptr<CalendarDay const>> Calendar::DayGroup() const {
    return CalendarDayStore::All([this](CalendarDay const& day) { return day.DayGroupId == DayGroupId; });
}

ItemAmountWithData Calendar::GetCorrectDefaultReward() const {
    return ChooseCorrectRewardBasedOnCircumstances(DefaultReward, OverrideEventPointDefaultReward);
}

ItemAmountWithData Calendar::GetRewardByDayNumber(int day) const {
    // A day without a row, such as 32 in a group that ends at 31, gets the default reward.
    auto const row = ListExtensions::Find(DayGroup(), [&](auto const& one) { return one->Day == day; });
    return row ? row->GetCorrectReward() : GetCorrectDefaultReward();
}

ItemAmountWithData CalendarDay::GetCorrectReward() const {
    return ChooseCorrectRewardBasedOnCircumstances(DefaultReward, OverrideEventPointReward);
}

}
