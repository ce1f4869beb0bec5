// The daily calendar: one gift a day, by the server's clock. The n-th gift that is claimed in a month is that of day n,
// so nobody loses one by staying away; a new month begins at the first. What is shown is worked out from two dates, and
// only a claim writes them.
#pragma once
#include "core/time/DateTime.h"
#include "rewards/GrantedRewards.h"

namespace Model {
class User;
}

struct CalendarDisplayDataDay {
    int Day = 0; // -1 for the gift beyond the last day
    bool IsCurrentDay = false;
    bool IsClaimed = false;
    bool IsDefaultDay = false;
    Model::ItemAmountWithData Reward;
};

struct CalendarDisplayData {
    std::string ModalName;
    std::string CalendarReference;
    int CurrentDay = 0; // today's gift, also once it is claimed
    int ClaimedDays = 0;
    DateTime CalendarRolloverTime;
    DateTime DayRolloverTime;
    std::vector<CalendarDisplayDataDay> Days;
    CalendarDisplayDataDay DefaultDay;
    Model::ItemAmountWithData TodaysReward;
    Model::ItemAmountWithData TomorrowsReward;

    // Names the calendar and its month, as the place where a cosmetic was won.
    std::string CalendarSourceReference() const;
    CalendarDisplayDataDay GetDayByNumber(int day) const;
};

namespace DailyCalendarHelper {

inline constexpr char const* LAST_CLAIM_KEY = "daily_calendar_last_claim";
inline constexpr char const* CLAIM_BEFORE_KEY = "daily_calendar_claim_before";
inline constexpr char const* LAST_CLAIM_DAY_NUM_KEY = "daily_calendar_last_claimed_day_num";

enum class Eligibility { NotEligible, EligibleButOffline, Eligible };

int UnlockLevel();
Eligibility EligibleForCalendar(Model::User const& user);
bool EligibleToClaimToday();
int CurrentDayNum();
CalendarDisplayData GetDisplayData();
// What the next visit that claims is going to bring.
Model::ItemAmountWithData NextReward();

// None when today's gift was claimed, or while nobody knows what day it is.
std::optional<GrantedRewards> ClaimAndGrantCurrentDayReward();

}
