// When the game asks to be rated: after a happy moment, and never too early, too often, or again after a rating. A
// moment that passes is announced by `RatingPromptQualified`; the scene decides when its screen allows the question.
#pragma once
#include "lobby/rating/RatingPromptTrigger.h"

namespace Utilities::RatingPrompt {

inline constexpr char const* ALREADY_RATED = "rating_prompt.already_rated";

namespace RatingPromptManager {
bool PromptBlocked();
void NotifyTriggered(RatingPromptTrigger::Kinds kind);
}

// Listens for the moments while the player's data is loaded.
namespace RatingPromptRuleSet {
// Before the first change of scene: the player's data can be loaded in the midst of one, when the bus takes nobody on.
void MakeListener();
void Load(bool force = false);
void Unload();
}

}
