// What is reported of a season's end.
#pragma once

struct LeagueSeasonRolloverData;

namespace QuizoraLogger {

void LeagueSeasonRollover(LeagueSeasonRolloverData const& data);
void LeagueSaverModalAppear(LeagueSeasonRolloverData const& rolloverData);

}
