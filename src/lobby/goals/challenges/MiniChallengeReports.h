// What the analytics hear of mini challenges.
#pragma once
#include "lobby/goals/challenges/GameMiniChallenge.h"

namespace QuizoraLogger {
// Declares the events for a challenge that is handed out, met or missed; the last also takes the
// tiers, to work out the progress.
void MiniChallengeReceive(Model::GameMiniChallenge const& challenge, Model::Stage const& stage);
void MiniChallengeComplete(Model::GameMiniChallenge const& challenge, Model::Stage const& stage);
void MiniChallengeIncomplete(Model::GameMiniChallenge const& challenge, Model::Stage const& stage,
                             Model::GameMiniChallenge::Tiers const& tiers);
}
