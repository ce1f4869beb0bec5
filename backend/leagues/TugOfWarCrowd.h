// The players whom nobody plays, on the boards of a tug of war: some thirty in each team, who come and go as people do.
// Both teams end about equally strong, so that what the player adds can decide.
#pragma once
#include "backend/leagues/ScoreboardService.h"

// Empty for any other board.
ScoreboardService::Crowd CrowdOfTugOfWar(ScoreboardService::Board const& board, DateTime now, TimeSpan eventLength);
