// What the lobby shows when a season has ended: the final table, the offer to stay after a bad season, the result with
// its prize, and the step on the ladder of leagues.
#pragma once
#include "events/leagues/LeagueSeason.h"

namespace LeagueSeasonResultsFlow {

void Begin(LeaguesHelper::SeasonResult const& rolloverData, Callback onComplete = {});
void ShowSeasonResultsModalAndGrantRewards(LeaguesHelper::SeasonResult const& rolloverData, Callback onComplete);

}
