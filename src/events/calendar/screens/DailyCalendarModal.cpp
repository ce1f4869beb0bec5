/*
 * Shows the month's gifts and claims today's. UpdateCalendar takes a snapshot of the display data,
 * from which the cells, the next reward and both clocks are set up; whether today's gift can be
 * claimed is asked anew each time. When a clock has run out, its callback runs UpdateCalendar
 * again. A claim changes the next reward at once, while the cell gets its check mark only when the
 * rewards view closes.
 */
#include "events/calendar/screens/DailyCalendarModal.h"

#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "events/calendar/screens/DailyCalendarItem.h"
#include "rewards/RewardPayloads.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "services/analytics/reports/LiveEventReports.h"
#include "ui/ScreenKit.h"
#include "ui/dialogs/OfflineModalData.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"
#include "ui/progress/SimpleClock.h"
#include "ui/sound/SoundManager.h"
#include "ui/tween/TweenAnimator.h"

template <> struct Describe<DailyCalendarModal> {
    using Base = GenericModal;
    using Self = DailyCalendarModal;
    static constexpr std::string_view name = "DailyCalendarModal";
    static constexpr FieldList fields{
        Member<&Self::tweenAnimator>,   Member<&Self::rewardDisplay>,  Member<&Self::calendarItems>,
        Member<&Self::rewardTitleText>, Member<&Self::modalTitleText>, Member<&Self::nextRewardTimer>,
        Member<&Self::collectButton>,   Member<&Self::calendarClock>,  Member<&Self::nextRewardClock>,
    };
};
template struct Registered<DailyCalendarModal>;

void DailyCalendarModal::Initialize(Data const& newData, Callback closeAction) {
    data = newData;
    // Allows one report for each Initialize; UpdateCalendar also runs at rollovers and would
    // otherwise report again.
    logCompleted = false;
    SetCloseAndBackButtonAction([this, closeAction = std::move(closeAction)] { Dismiss(closeAction); });
    UpdateCalendar();
    collectButton->SetAction([this] { CollectReward(); });
}

void DailyCalendarModal::UpdateCalendar() {
    // The snapshot comes first because all the steps below read it, and the cells come before the
    // next reward, which selects one of them.
    calendarData = DailyCalendarHelper::GetDisplayData();
    InitializeItems();
    UpdateNextRewardItem();
    calendarClock->Initialize([this] { return TimeUntil(&CalendarDisplayData::CalendarRolloverTime); });
    calendarClock->StartTicking();
    nextRewardClock->Initialize([this] { return TimeUntil(&CalendarDisplayData::DayRolloverTime); });
    nextRewardClock->StartTicking();
    modalTitleText->SetText(calendarData.ModalName);
    LogModal();
}

// As many as the month has days.
void DailyCalendarModal::InitializeItems() {
    // With a rollover at 1 March, 00:00, 24 hours less falls on the last day of February, so 28 or
    // 29 cells are made.
    DateTime const lastDay = calendarData.CalendarRolloverTime - std::chrono::hours(24);
    calendarItems->DestroyAllObjects();
    // The list goes together with the objects, so CurrentItem can't reach a cell of the earlier
    // drawing.
    items.clear();
    for (int day = 1; day <= lastDay.Day(); ++day) {
        items.emplace_back(calendarItems->InstantiateOneOfMany<DailyCalendarItem>());
        items.back()->InitializeItem(calendarData.GetDayByNumber(day), calendarData.CalendarSourceReference());
    }
}

void DailyCalendarModal::UpdateNextRewardItem() {
    // Asked live, since a claim doesn't renew the snapshot: right after it the answer is no, and
    // tomorrow's reward and the timer take the place of today's and the button.
    bool const claimable = DailyCalendarHelper::EligibleToClaimToday();
    rewardDisplay->Initialize(claimable ? calendarData.TodaysReward : calendarData.TomorrowsReward,
                              {.HideAmountTextIfOneOrLess = true});
    rewardTitleText->SetText(
        TranslationStore::GetText(claimable ? "daily_calendar.todays_reward" : "daily_calendar.tomorrows_reward"));
    collectButton->SetActive(claimable);
    nextRewardTimer->SetActive(!claimable);
    if (claimable) CurrentItem().ToggleSelectedContent(true);
}

// More gifts than days: a clock that was wrong has counted some of another month.
DailyCalendarItem& DailyCalendarModal::CurrentItem() const {
    // Day 33 with 31 cells gives index 30, the last cell. CurrentDay must be at least 1 and the
    // list must not be empty, or the index wraps below zero and at() throws.
    return *items.at(std::min(static_cast<std::size_t>(calendarData.CurrentDay), items.size()) - 1);
}

TimeSpan DailyCalendarModal::TimeUntil(DateTime CalendarDisplayData::*end) {
    TimeSpan const left = calendarData.*end - QzoSystemTime::Now();
    // Exactly zero counts as over too. This call then returns zero, and the next one reads the new
    // end from the renewed snapshot.
    if (left > TimeSpan{}) return left;
    UpdateCalendar();
    return {};
}

void DailyCalendarModal::LogModal() {
    if (std::exchange(logCompleted, true)) return;
    QuizoraLogger::DailyCalendarAppear(data.AutoTrigger ? "auto" : "manual", calendarData.CurrentDay,
                                       "daily_calendar_" + calendarData.CalendarReference,
                                       DailyCalendarHelper::EligibleToClaimToday() ? "unclaimed" : "claimed");
}

void DailyCalendarModal::CollectReward() {
    if (!QzoSystemTime::HasServerTime()) return EventManager::Trigger(EventKeys::ShowOfflineModal, {"daily_calendar"});
    auto const granted = DailyCalendarHelper::ClaimAndGrantCurrentDayReward();
    // Nothing was granted, so the modal stays as it is.
    if (!granted) return;
    UpdateNextRewardItem();
    // The snapshot still has the claimed day as current. The reference is tested again in the
    // callback, because a rollover while the rewards view is open may have replaced the cells.
    Ref const claimed(CurrentItem());
    EventManager::Trigger(EventKeys::ShowObtainRewardsView,
                          {.GrantedRewards = *granted,
                           .OnClose = WhileAlive(*this,
                                                 [this, claimed] {
                                                     if (claimed) UpdateCurrentDayItem(*claimed);
                                                 }),
                           .CurrencyLayoutRect = claimed->RewardObject()});
}

void DailyCalendarModal::UpdateCurrentDayItem(DailyCalendarItem& item) {
    item.ClaimItem();
    SoundManager::PlaySound("calendar-check");
    tweenAnimator->PlayAnimationByName("checkmark", &item.GetCheckMark());
}
