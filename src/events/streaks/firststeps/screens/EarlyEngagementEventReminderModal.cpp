/*
 * Fills the reminder from the data it is given: two ways out, a countdown, a progress bar and the
 * next prize. The timer is handed functions rather than a fixed duration, so the time left is
 * worked out afresh whenever it asks.
 */
#include "events/streaks/firststeps/screens/EarlyEngagementEventReminderModal.h"

#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "services/analytics/reports/LiveEventReports.h"
#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"
#include "ui/progress/ProgressBar.h"
#include "ui/progress/SimpleClock.h"

template <> struct Describe<EarlyEngagementEventReminderModal> {
    using Self = EarlyEngagementEventReminderModal;
    using Base = GenericModal;
    static constexpr std::string_view name = "EarlyEngagementEventReminderModal";
    static constexpr FieldList fields{
        Member<&Self::goButton>,
        Member<&Self::timer>,
        Member<&Self::progressBar>,
        Member<&Self::rewardDisplay>,
    };
};
template struct Registered<EarlyEngagementEventReminderModal>;

void EarlyEngagementEventReminderModal::Initialize(Data const& data) {
    // Both ways out dismiss the modal and differ in the callback they pass. The callbacks are
    // copied into the actions, which may run long after data is gone.
    SetCloseAndBackButtonAction([this, onComplete = data.OnComplete] { Dismiss(onComplete); });
    goButton->SetAction([this, go = data.GoButtonAction] { Dismiss(go); });
    SetupTimer(data.EndTime);
    // The amount needed is set first, then the progress within it: 3 of 10 matches, for example.
    progressBar->Initialize(static_cast<float>(data.ProgressNeeded));
    progressBar->SetProgress(static_cast<float>(data.CurrentProgress));
    rewardDisplay->Initialize(data.Reward, {.HideAmountTextIfOneOrLess = true});
    QuizoraLogger::EarlyEngagementEventModalAppear();
}

void EarlyEngagementEventReminderModal::SetupTimer(DateTime end) {
    // Held at zero: 5 seconds past the end it gives 0, not -5. The end counts as passed only when
    // now is later than it, so at the exact moment the time left is 0 and the second function
    // still says no.
    timer->Initialize([end] { return std::max(TimeTools::TimeUntil(end), TimeSpan::zero()); },
                      [end] { return QzoSystemTime::Now() > end; }, false,
                      [](TimeSpan left) {
                          return TranslationStore::Format("early_engagement_event.reminder_modal.timer",
                                                          {TextFormatter::LongDuration(left)});
                      });
    timer->StartTicking();
}
