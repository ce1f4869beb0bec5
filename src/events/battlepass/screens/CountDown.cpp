/*
 * Runs a clock towards an end date and calls back once when no time is left.
 */
#include "events/battlepass/screens/CountDown.h"

#include "core/time/TimeTools.h"
#include "ui/progress/SimpleClock.h"

void View::CountDown(SimpleClock& clock, DateTime end, Callback onTimeUp,
                     std::function<std::string(TimeSpan)> formatter) {
    // Copies of the lambda share this one callback, so emptying it through one empties it for all.
    auto const tellOnce = std::make_shared<Callback>(std::move(onTimeUp));
    clock.Initialize(
        [end, tellOnce] {
            TimeSpan const left = TimeTools::TimeUntil(end);
            // The exchange empties the callback before it runs, so later ticks find nothing left
            // to call.
            if (left <= TimeSpan::zero()) SafeInvoke(std::exchange(*tellOnce, {}));
            return left;
        },
        {}, false, std::move(formatter));
    clock.StartTicking();
}
