// The daily calendar: the n-th visit of a month pays the reward of day n.
#pragma once
#include "core/time/DateTime.h"
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"
#include "rewards/records/ItemAmountWithData.h"

namespace Model {

struct CalendarDay;

struct Calendar {
    std::string Reference;
    DateTime Date;          // the first moment of its month; the zero date: for every month without a calendar
    std::string DayGroupId; // its days
    ItemAmountWithData DefaultReward;                                  // once all days are claimed
    std::optional<ItemAmountWithData> OverrideEventPointDefaultReward; // instead, while its event runs

    // The rows of its days, in their order.
    std::vector<std::shared_ptr<CalendarDay const>> DayGroup() const;
    bool IsDefaultCalendar() const { return Date == DateTime(); }
    // For every gift beyond its days.
    ItemAmountWithData GetCorrectDefaultReward() const;
    ItemAmountWithData GetRewardByDayNumber(int day) const;
};

struct CalendarDay {
    std::string Reference;
    std::string DayGroupId;
    int Day = 0; // from 1
    ItemAmountWithData DefaultReward;
    std::optional<ItemAmountWithData> OverrideEventPointReward; // instead, while its event runs

    ItemAmountWithData GetCorrectReward() const;
};

}

template <> struct Describe<Model::Calendar> {
    static constexpr std::string_view name = "Calendar";
    static constexpr FieldList fields{
        Member<&Model::Calendar::Reference>,
        Member<&Model::Calendar::Date>,
        Member<&Model::Calendar::DayGroupId>,
        Member<&Model::Calendar::DefaultReward>,
        Member<&Model::Calendar::OverrideEventPointDefaultReward>,
    };
};

template <> struct Describe<Model::CalendarDay> {
    static constexpr std::string_view name = "CalendarDay";
    static constexpr FieldList fields{
        Member<&Model::CalendarDay::Reference>,
        Member<&Model::CalendarDay::DayGroupId>,
        Member<&Model::CalendarDay::Day>,
        Member<&Model::CalendarDay::DefaultReward>,
        Member<&Model::CalendarDay::OverrideEventPointReward>,
    };
};

struct CalendarStore : ReferenceStore<Model::Calendar> {};
struct CalendarDayStore : ReferenceStore<Model::CalendarDay> {};
