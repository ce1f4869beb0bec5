// Tells how long a room stays open: a countdown or, where no time limit holds, the matches that are left.
#pragma once
#include "core/Callback.h"
#include "core/time/DateTime.h"
#include "engine/objects/Component.h"
#include "engine/values/Describe.h"

class Text;
namespace Model {
class LockedStageController;
}

namespace View {

class SimpleClock;

class LockedStageLockForecastController : public Component {
public:
    // When the countdown ends, the forecast hides and `onRelock` runs.
    void UpdateLockForecast(Model::LockedStageController const& room, Callback onRelock = {});

private:
    friend struct Describe<LockedStageLockForecastController>;
    void ShowTimer(DateTime lockTime, Callback onRelock);
    void HideAll();

    Ref<SimpleClock> timer;
    Ref<Text> lockReason;
};

}
