#include "match/powerups/PowerUpNudges.h"

// Not yet: events. match fills these in when the criteria are there.
namespace Game {
PowerUpNudges::PowerUpNudges(Model::PowerUpTracker const& prices)
    : tracker(prices) {}
NudgeChanges PowerUpNudges::NudgeEligiblePowerUps(int, int) { return {}; }
NudgeChanges PowerUpNudges::StopNudgeInProgressPowerUps() { return {}; }
}
