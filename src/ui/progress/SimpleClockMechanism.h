// Asks once a second how much time is left, and tells whoever derives from it. It never stops by itself at zero.
#pragma once
#include "core/time/TimeSpan.h"
#include "engine/frame/Waiting.h"
#include "engine/objects/Component.h"

class SimpleClockMechanism : public Component {
public:
    static constexpr float UPDATE_INTERVAL = 1;

    void Initialize(std::function<TimeSpan()> timeRemaining, std::function<bool()> shouldStop = {});
    // The first tick comes with the next frame.
    void StartTicking();
    void StopTicking();
    bool Ticking() const { return ticking; }
    void SetTicking(bool on) { ticking = on; }

protected:
    // Never less than zero.
    virtual void OnTick(TimeSpan) {}

private:
    void Tick();

    std::function<TimeSpan()> getTimeRemaining;
    std::function<bool()> shouldStopTicking;
    WaitHandle ticks;
    bool ticking = false;
};
