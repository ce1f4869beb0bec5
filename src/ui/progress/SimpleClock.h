// A countdown as a text: how long an event, an offer or a box has to go.
//
//     clock->Initialize([end] { return TimeTools::TimeUntil(end); });
//     clock->StartTicking();
#pragma once
#include "core/Callback.h"
#include "engine/text/Text.h"
#include "engine/values/Describe.h"
#include "ui/progress/SimpleClockMechanism.h"

namespace View {
class SimpleClock : public SimpleClockMechanism {
public:
    // Without a formatter it reads "3 days", and "05:10:00" on the last day.
    void Initialize(std::function<TimeSpan()> timeRemaining, std::function<bool()> shouldStop = {},
                    bool hidesWhenTimeUp = false, std::function<std::string(TimeSpan)> formatter = {});
    void SetText(TimeSpan span);
    // Runs the shown time to another one. A ticking clock keeps its own time and completes at once.
    void AnimateText(TimeSpan target, float animationTime, Callback onComplete = {});

protected:
    void OnTick(TimeSpan remaining) override { SetText(remaining); }

private:
    friend struct Describe<SimpleClock>;

    Ref<Text> time;
    TimeSpan currentlyDisplayedTime{};
    bool hideWhenTimeUp = false;
    std::function<std::string(TimeSpan)> timeFormatter;
};
}

template <> struct Describe<View::SimpleClock> {
    static constexpr std::string_view name = "SimpleClock";
    static constexpr FieldList fields{Member<&View::SimpleClock::time>};
};
