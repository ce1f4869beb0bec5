/*
 * Builds the two analytics events about a finished season, one for its result and one for the
 * offer to buy the tier back. Both start from SeasonData and then add their own fields.
 */
#include "events/leagues/LeagueReports.h"

#include "events/leagues/LeagueSeason.h"
#include "services/analytics/QuizoraLogger.h"

namespace QuizoraLogger {

// Tiers count from 1 in the reports, so index 0 is sent as 1, and 0 is left for a tier that can't
// be found. Clamped narrows the 64-bit rank to an int.
static EventData SeasonData(LeagueSeasonRolloverData const& result) {
    auto const tier = result.PrevTier();
    return EventData()
        .SetPlacement(NumberText(result.PrevTierBucketIndex))
        .SetTier(tier ? tier->Index + 1 : 0)
        .SetRank(Clamped<int>(result.PrevEndingRank));
}

void LeagueSeasonRollover(LeagueSeasonRolloverData const& data) {
    UIEvent("league_postseason_modal_appear", SeasonData(data)
                                                  .SetType(data.PrevSeasonLoggingReference())
                                                  .SetQuantity(Clamped<int>(data.PrevEndingScore))
                                                  .SetStatus(data.WasPromoted()  ? "promoted"
                                                             : data.WasDemoted() ? "demoted"
                                                                                 : "no_change"));
}

void LeagueSaverModalAppear(LeagueSeasonRolloverData const& rolloverData) {
    UIEvent("league_saver_modal_appear", SeasonData(rolloverData)
                                             .SetSource(rolloverData.PrevSeasonLoggingReference())
                                             .SetStock(NumberText(rolloverData.PrevTierNumUsersInBucket)));
}

}
