// Experienced players see some rewards arrive sooner. A speed multiplies durations, so faster is below 1. The player's
// level counts as it is when the handler is made.
#pragma once
#include "lobby/records/FasterAnimationSettings.h"

class FasterAnimationsSettingsHandler {
public:
    FasterAnimationsSettingsHandler();

    float ResultsAnimationSpeed() const { return SpeedOf(resultsAnimationSettings); }
    float CollectionEventAnimationSpeed() const { return SpeedOf(collectionEventAnimationSettings); }
    float GoalsAnimationSpeed() const { return SpeedOf(goalAnimationSettings); }

    bool ResultsAnimationsActive() const { return IsActive(resultsAnimationSettings); }
    bool CollectionEventAnimationsActive() const { return IsActive(collectionEventAnimationSettings); }
    bool GoalsAnimationsActive() const { return IsActive(goalAnimationSettings); }

    static bool AbTestActive();
    // From the level after the row's own.
    static bool AnimationSettingsActive(Model::FasterAnimationSettings const& settings, int level) {
        return settings.Enabled && settings.UnlockLevel < level;
    }

private:
    using Row = FasterAnimationSettingsStore::Row;
    bool IsActive(Row const& row) const { return AbTestActive() && row && AnimationSettingsActive(*row, userLevel); }
    float SpeedOf(Row const& row) const { return IsActive(row) ? row->SpeedMultiplier : 1; }

    Row resultsAnimationSettings;
    Row collectionEventAnimationSettings;
    Row goalAnimationSettings;
    int userLevel;
};
