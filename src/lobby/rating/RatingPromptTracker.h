// How often the player was asked to rate the game, and when last. Each version of the game may ask again.
#pragma once

namespace RatingPromptTracker {

void Load(bool force = false);
void Unload();

int RatingPromptAppearanceCount();
// Waits until the record is loaded.
void ResetRatingPromptAppearanceCount();

}
