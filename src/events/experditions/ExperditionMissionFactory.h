// Draws a player's missions for an experdition.
#pragma once
#include "core/chance/Random.h"
#include "events/experditions/PlayerExperdition.h"

namespace ExperditionMissionFactory {

// First those that always come, then others by weight until there are enough; each draws a category, and that a reward.
// Where nothing is left to draw, the set stays short.
std::vector<PlayerExperditionMission> ConstructMissions(Model::Experdition const& experdition,
                                                        Random& rand = Torvick::Rand());

}
