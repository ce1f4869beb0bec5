// How often the player was asked to rate the game, and when last. Each version of the game may ask again.
#pragma once
#include "core/time/DateTime.h"

namespace RatingPromptTracker {

void Load(bool force = false);
void Unload();

int RatingPromptAppearanceCount();
// The earliest of all dates before the first time.
DateTime LastRatingPromptAppearanceDate();

// Both wait until the record is loaded.
void IncrementRatingPromptAppearanceCount();
void ResetRatingPromptAppearanceCount();

}
