/*
 * Reads the animation settings and the player's level once, at construction, while the AB test is
 * asked again at each query.
 */
#include "lobby/FasterAnimationsSettingsHandler.h"

#include "app/Quizora.h"
#include "data/settings/ABTests.h"
#include "player/User.h"

// Needs Quizora::User to be set already, because the level is read through it.
FasterAnimationsSettingsHandler::FasterAnimationsSettingsHandler()
    : userLevel(Quizora::User->Level) {
    using Families = Model::FasterAnimationSettings;
    resultsAnimationSettings = FasterAnimationSettingsStore::Get(Families::RESULTS_ANIMATIONS_REFERENCE);
    collectionEventAnimationSettings =
        FasterAnimationSettingsStore::Get(Families::COLLECTION_EVENTS_ANIMATIONS_REFERENCE);
    goalAnimationSettings = FasterAnimationSettingsStore::Get(Families::GOAL_ANIMATIONS_REFERENCE);
}

bool FasterAnimationsSettingsHandler::AbTestActive() { return ABTests::IsActive(ABTests::FASTER_ANIMATIONS); }
