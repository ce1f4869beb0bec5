// The points of live events that a player has when he has climbed a rung.
#pragma once
#include "events/collection/CollectionEventHelper.h"
#include "match/IMode.h"

// In the order in which they are shown; none without a collection event.
std::vector<CollectionPointsDisplayData> PointsAtStake(Game::IMode const& mode, Model::QuestionTierInfo const& rung);
