/*
 * Sets the clock from an answer and tells the listeners of a change. The delta is stored before
 * they are called, so that they can read it through LastAdjustmentDelta.
 */
#include "services/login/ServerTimeAdjusterWithCallbacks.h"

#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "engine/frame/RunState.h"
#include "services/login/CallbackManager.h"
#include "services/login/Models.h"

namespace Com::Tarv::Pelm::ServerTimeAdjusterWithCallbacks {
namespace {

namespace SystemTime = Utilities::SystemTime;

struct LastAdjustment {
    TimeSpan delta{};
};

}

void UpdateServerTime(TarvAuthResponse const& response, bool forceCallback) {
    // Read before the time is set, or the first server time would look like a later one.
    bool const hadServerTime = SystemTime::HasServerTime();
    auto const jump = RunState<LastAdjustment>().delta =
        SystemTime::SetServerTime(SystemTime::ConvertMillisToDateTimeUtc(response.GetServerTimeMilliSeconds()));
    // A jump close to zero stays silent, though its delta is kept.
    if (!hadServerTime || forceCallback || !TimeSpanExtensions::IsApproximately(jump, {}))
        CallbackManager::CallCallbacksWithType(CallbackType::OnServerTimeStateChange);
}

void RemoveSystemTime() {
    RunState<LastAdjustment>().delta = {}; // the clock runs on, and listeners must not follow an old jump again
    if (SystemTime::RemoveServerTime()) CallbackManager::CallCallbacksWithType(CallbackType::OnServerTimeStateChange);
}

TimeSpan LastAdjustmentDelta() { return RunState<LastAdjustment>().delta; }

}
