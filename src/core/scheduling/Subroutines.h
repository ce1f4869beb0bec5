// The older way of doing something over several frames: a subroutine is a function that is called once a frame until it
// answers that it is done. New code writes a Routine.
#pragma once
#include "core/Callback.h"

#include <memory>
#include <vector>

namespace Tarv::Core {

// Something that lives as long as the application and is updated each frame.
class TarvController {
public:
    virtual ~TarvController() = default;

    virtual void Initialize() { initialized = true; }
    virtual void LoadContent() {}
    virtual void Update(float) {}
    virtual void Cleanup() { initialized = false; }
    virtual void OnDataUpdated() {}
    bool IsInitialized() const { return initialized; }

private:
    bool initialized = false;
};

// One step; true while there are more.
using TarvSubroutine = std::function<bool()>;

class TarvSubroutineController : public TarvController {
public:
    // The newest one is the one that `StartRoutine` uses.
    TarvSubroutineController();
    ~TarvSubroutineController() override;
    static TarvSubroutineController* Get();
    static bool IsAvailable() { return Get() != nullptr; }

    // The first step comes with the next update.
    void Start(TarvSubroutine routine);
    static void StartRoutine(TarvSubroutine routine);

    // Steps the newest first. One that throws is reported and ends.
    void Update(float deltaTime) override;
    void Cleanup() override;

private:
    std::vector<std::shared_ptr<TarvSubroutine>> activeSubroutines;
};

// Counts time inside a subroutine: `Run` once a step, it answers true until the time is over.
class TarvDelay {
public:
    // Real time goes on while the game is paused or slowed.
    TarvDelay(float seconds, bool realTime);
    bool Run();

private:
    float secondsLeft;
    bool isRealTime;
    double deadline = -1;
};

// On the subroutines above. `InvokeRepeating` calls once like the others, whatever its name says.
namespace TarvTimer {

void SetTimeout(float waitTime, Callback callback);
void SetRealTimeTimeout(float waitTime, Callback callback);
void InvokeRepeating(float waitTime, Callback callback);
}
}
