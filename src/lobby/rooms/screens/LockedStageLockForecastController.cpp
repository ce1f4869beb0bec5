/*
 * Shows one of two forecasts for a room, a countdown or the number of matches left, or hides
 * itself when there is neither. Each update starts from the hidden state, so nothing of an earlier
 * room remains. The countdown reads the system time at each call and does not count down a stored
 * number.
 */
#include "lobby/rooms/screens/LockedStageLockForecastController.h"

#include "core/time/QzoSystemTime.h"
#include "lobby/rooms/LockedStageSchedule.h"
#include "ui/ScreenKit.h"
#include "ui/progress/SimpleClock.h"

template <> struct Describe<View::LockedStageLockForecastController> {
    using Self = View::LockedStageLockForecastController;
    static constexpr std::string_view name = "LockedStageLockForecastController";
    static constexpr FieldList fields{Member<&Self::timer>, Member<&Self::lockReason>};
};
template struct Registered<View::LockedStageLockForecastController>;

namespace View {

void LockedStageLockForecastController::UpdateLockForecast(Model::LockedStageController const& room,
                                                           Callback onRelock) {
    HideAll();
    auto const forecast = LockedStageSchedule::ForecastOf(room);
    if (!forecast.LockTime && !forecast.MatchesLeft) return;
    Owner().SetActive(true);
    // A time limit goes before a match limit: a room with both shows the countdown alone, and only
    // this branch uses the callback.
    if (forecast.LockTime) return ShowTimer(*forecast.LockTime, std::move(onRelock));
    lockReason->Owner().SetActive(true);
    lockReason->SetText(TranslationStore::Format("dynamic_criteria.play_games", {*forecast.MatchesLeft}));
}

void LockedStageLockForecastController::ShowTimer(DateTime lockTime, Callback onRelock) {
    timer->Owner().SetActive(true);
    timer->Initialize([this, lockTime, onRelock = std::move(onRelock)] {
        TimeSpan const left = lockTime - QzoSystemTime::Now();
        // HideAll stops the clock before the callback runs, so a further call finds it not ticking
        // and does not report the end twice. Hiding first also keeps what the callback may show
        // here from being hidden again.
        if (left <= TimeSpan() && timer->Ticking()) {
            HideAll();
            SafeInvoke(onRelock);
        }
        return left;
    });
    // A closing time 5 seconds ago would give -5 seconds; the text starts at zero instead.
    timer->SetText(std::max<TimeSpan>(lockTime - QzoSystemTime::Now(), {}));
    timer->StartTicking();
}

void LockedStageLockForecastController::HideAll() {
    timer->StopTicking();
    timer->Owner().SetActive(false);
    lockReason->Owner().SetActive(false);
    Owner().SetActive(false);
}

}
