/*
 * Keeps the countdown on the button running while the button is enabled. The set is looked up anew
 * at each enabling, and without an active one the clock isn't started.
 */
#include "events/puzzles/screens/SetLtoButton.h"

#include "core/time/TimeTools.h"
#include "events/LiveDynamicEvent.h"
#include "events/puzzles/SetLtoProgressTracker.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/progress/SimpleClock.h"

template <> struct Describe<SetLtoButton> {
    static constexpr std::string_view name = "SetLtoButton";
    static constexpr FieldList fields{Member<&SetLtoButton::timer>, Member<&SetLtoButton::button>};
};
template struct Registered<SetLtoButton>;

void SetLtoButton::SetAction(Callback action) { button->SetAction(std::move(action)); }

// A set may have a second event, which follows the first.
void SetLtoButton::OnEnable() {
    auto const set = SetLtoStore::GetActive();
    if (!set) return;
    // Holds the set but asks for its event at each call, so the time follows whichever event is
    // active, and is zero without one.
    timer->Initialize([set] {
        auto const event = Model::SetLtoProgressTracker(set).ActiveEvent();
        return event ? TimeTools::TimeUntil(event->EndTime()) : TimeSpan::zero();
    });
    timer->StartTicking();
}

void SetLtoButton::OnDisable() { timer->StopTicking(); }
