/*
 * Works out which gift of the monthly calendar is due and grants it. The day number counts claims
 * and not dates, so a missed day delays the gifts instead of skipping one. The state lives in the
 * user data store: the last claim, the one before it, the month's count, and counts put aside for
 * other months. Display, next reward and claiming all derive from these, and MarkCurrentDayClaimed
 * is the one place that writes them.
 */
#include "events/calendar/DailyCalendarHelper.h"

#include "app/Quizora.h"
#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "data/local/Transaction.h"
#include "data/local/UserDataStore.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "events/calendar/records/Calendar.h"
#include "lobby/cosmetics/CosmeticItemSources.h"
#include "player/User.h"
#include "services/language/records/Translation.h"

std::string CalendarDisplayData::CalendarSourceReference() const {
    // The rollover time sets the months apart: the default calendar can serve several of them
    // under one Reference.
    return CalendarReference + CalendarRolloverTime.ToString("MM/dd/yyyy HH:mm:ss");
}

CalendarDisplayDataDay CalendarDisplayData::GetDayByNumber(int day) const {
    auto const found = std::ranges::find(Days, day, &CalendarDisplayDataDay::Day);
    if (found != Days.end()) return *found;
    // The last days of the month share their gift, but each is claimed by itself.
    auto beyond = DefaultDay;
    // With 25 listed days, 27 claims and day 28 as the current one, 26 comes out as claimed and 28
    // as current and open. Day itself stays -1, as in DefaultDay.
    beyond.IsCurrentDay = day == CurrentDay;
    beyond.IsClaimed = day <= ClaimedDays;
    return beyond;
}

namespace DailyCalendarHelper {
namespace {

using Day = Model::CalendarDay;
using Com::Tarv::Utilities::SystemTime::LastMidnight;

CalendarStore::Row CalendarFor(DateTime time) {
    DateTime const month = DateTimeExtensions::StartOfMonth(time);
    // A calendar made for this very month and year goes before the default one. Months without
    // their own need a default row, because callers use the result directly.
    if (auto const own = CalendarStore::Find([&](auto const& row) {
            return !row.IsDefaultCalendar() && row.Date.Year() == month.Year() && row.Date.Month() == month.Month();
        }))
        return own;
    return CalendarStore::Find([](auto const& row) { return row.IsDefaultCalendar(); });
}

DateTime LastClaimTime() { return UserDataStore::GetDateTime(LAST_CLAIM_KEY, DateTime()); }

std::string KeyOfClaimsIn(DateTime month) { return "daily_calendar_claims_" + month.ToString("yyyy-MM"); }

// A new month begins without gifts. If only the clock had begun it, the count of this one was put aside.
int ClaimsThisMonth() {
    DateTime const month = DateTimeExtensions::StartOfMonth(QzoSystemTime::Now()), last = LastClaimTime();
    int const claims = UserDataStore::GetInt(LAST_CLAIM_DAY_NUM_KEY, 0);
    // With 12 claims in May and the clock then set to June, a claim puts the 12 aside under May
    // and stores 1. Back in May the last claim lies in a later month, so the 12 are read from
    // May's key. If nothing was put aside, a last claim from an earlier month gives 0, one from a
    // later month the stored count.
    if (DateTimeExtensions::StartOfMonth(last) == month) return claims;
    return UserDataStore::GetInt(KeyOfClaimsIn(month), last < month ? 0 : claims);
}

void MarkCurrentDayClaimed() {
    // Must be read before the writes below, as it depends on the keys they change.
    int const claims = ClaimsThisMonth() + 1;
    DateTime const month = DateTimeExtensions::StartOfMonth(LastClaimTime());
    // The stored count belongs to the month of the last claim, so it is put aside before the new
    // one replaces it. A first claim ever has nothing to put aside.
    if (month != DateTime() && month != DateTimeExtensions::StartOfMonth(QzoSystemTime::Now()))
        UserDataStore::Set(KeyOfClaimsIn(month), UserDataStore::GetInt(LAST_CLAIM_DAY_NUM_KEY, 0));
    // Copies the last claim before the next line overwrites it; EligibleToClaimToday needs both.
    UserDataStore::Set(CLAIM_BEFORE_KEY, TimeTools::StringFromDate(LastClaimTime()));
    UserDataStore::Set(LAST_CLAIM_KEY, TimeTools::StringFromDate(QzoSystemTime::Now()));
    UserDataStore::Set(LAST_CLAIM_DAY_NUM_KEY, claims);
}

Model::ItemAmountWithData GetRewardForNextDay(DateTime time, int currentDay) {
    DateTime const next = DateTimeExtensions::StartOfNextDay(time);
    // Within the month, day 9 is followed by 10. If tomorrow is in a new month, it is day 1 of
    // that month's calendar.
    return CalendarFor(next)->GetRewardByDayNumber(next.Month() == time.Month() ? currentDay + 1 : 1);
}

}

int UnlockLevel() { return SettingsStore::GetInt(Model::Settings::DAILY_CALENDAR_MIN_LEVEL); }

Eligibility EligibleForCalendar(Model::User const& user) {
    using namespace ABTestsNonBoolean;
    // Level and test group decide first; missing server time merely turns an eligible player into
    // an offline one.
    if (user.Level < UnlockLevel() || GetState(DAILY_CALENDAR) == DAILY_CALENDAR_STATE_OFF)
        return Eligibility::NotEligible;
    return QzoSystemTime::HasServerTime() ? Eligibility::Eligible : Eligibility::EligibleButOffline;
}

// The last claim may belong to another day, on which only the clock was. Then the one before it tells.
bool EligibleToClaimToday() {
    auto const isToday = [](DateTime claim) {
        // Midnight at the start of today counts as today, the next one no longer. A claim dated
        // tomorrow by a wrong clock is thus not today's, and the claim before it is checked as
        // well.
        return claim >= LastMidnight() && claim < DateTimeExtensions::StartOfNextDay(QzoSystemTime::Now());
    };
    return !isToday(LastClaimTime()) && !isToday(UserDataStore::GetDateTime(CLAIM_BEFORE_KEY, DateTime()));
}

// After 4 claims an open day gives 4 + 1 = 5; once claimed it gives 5 + 0. The number therefore
// stays the same through the claim.
int CurrentDayNum() { return ClaimsThisMonth() + (EligibleToClaimToday() ? 1 : 0); }

CalendarDisplayData GetDisplayData() {
    DateTime const now = QzoSystemTime::Now();
    auto const calendar = CalendarFor(now);
    int const today = CurrentDayNum();
    int const claimed = ClaimsThisMonth();

    CalendarDisplayData data{.ModalName =
                                 TranslationStore::Format("daily_calendar.title", {TimeTools::GetMonthName(now)}),
                             .CalendarReference = calendar->Reference,
                             .CurrentDay = today,
                             .ClaimedDays = claimed,
                             .CalendarRolloverTime = DateTimeExtensions::StartOfMonth(now).AddMonths(1),
                             .DayRolloverTime = DateTimeExtensions::StartOfNextDay(now),
                             .TodaysReward = calendar->GetRewardByDayNumber(today),
                             .TomorrowsReward = GetRewardForNextDay(now, today)};
    for (auto const& day : calendar->DayGroup())
        data.Days.push_back({day->Day, day->Day == today, day->Day <= claimed, false, day->GetCorrectReward()});
    // Takes the listed days to be numbered from 1 without gaps: with 25 of them, day 26 is the
    // first to get the default gift.
    bool const beyond = today > std::ssize(data.Days);
    data.DefaultDay = {-1, beyond, beyond && !EligibleToClaimToday(), true, calendar->GetCorrectDefaultReward()};
    return data;
}

Model::ItemAmountWithData NextReward() {
    DateTime const now = QzoSystemTime::Now();
    // An open day gives today's gift, a claimed one tomorrow's.
    return EligibleToClaimToday() ? CalendarFor(now)->GetRewardByDayNumber(CurrentDayNum())
                                  : GetRewardForNextDay(now, CurrentDayNum());
}

std::optional<GrantedRewards> ClaimAndGrantCurrentDayReward() {
    // No server time or a day already claimed gives nullopt, before anything is written.
    if (!QzoSystemTime::HasServerTime() || !EligibleToClaimToday()) return std::nullopt;
    Com::Tarv::Sqlite::Transaction transaction;
    MarkCurrentDayClaimed();
    // Read after the marking, which works because CurrentDayNum does not change with the claim.
    auto const data = GetDisplayData();
    auto const day = data.GetDayByNumber(data.CurrentDay);
    TransactionData reason("calendar_reward_receive", data.CalendarReference);
    // A repeated gift is logged with tier -1, so the status is what tells it from a listed day.
    reason.Data.SetName(day.Reward.ItemReference)
        .SetTier(day.Day)
        .SetStatus(day.IsDefaultDay ? "eom_repeated" : "specified");
    auto granted = Quizora::User->Grant(day.Reward, reason, true);
    Model::CosmeticItemSources::RememberSource(granted.GrantedItems, data.CalendarSourceReference());
    // Comes after the mark, the grant and the remembered source, so that one commit covers them
    // together.
    transaction.Commit();
    return granted;
}

}
