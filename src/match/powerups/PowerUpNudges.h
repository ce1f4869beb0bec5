// Which power-up buttons should move to catch the eye of a player who hesitates. It runs all nudge rules of one match.
#pragma once
#include "match/records/PowerUp.h"

namespace Model {
class PowerUpNudgingController;
class PowerUpTracker;
struct PowerUpNudging;
}

namespace Game {

// Start these first, then stop those: a stop wins.
struct NudgeChanges {
    struct Nudge {
        std::shared_ptr<Model::PowerUp const> PowerUp;
        std::shared_ptr<Model::PowerUpNudging const> Rule;
    };
    std::vector<Nudge> Start;
    std::vector<std::shared_ptr<Model::PowerUp const>> Stop;
};

class PowerUpNudges {
public:
    explicit PowerUpNudges(Model::PowerUpTracker const& tracker);

    // Each time that the whole seconds spent on a question change.
    NudgeChanges NudgeEligiblePowerUps(int secondsOnQuestion, int questionIndex);
    // When a question is complete, or its time is up.
    NudgeChanges StopNudgeInProgressPowerUps();

private:
    std::vector<PowerUpStore::Row> PowerUpsOf(Model::PowerUpNudgingController const& controller) const;

    Model::PowerUpTracker const& tracker;
    std::vector<std::shared_ptr<Model::PowerUpNudgingController>> controllers;
};

}
