/*
 * Sends two analytics events of a tug of war, with the index of the team written as text into the
 * placement.
 */
#include "events/tugofwar/TugOfWarReports.h"

#include "core/numbers/Numbers.h"
#include "events/IEvent.h"
#include "services/analytics/QuizoraLogger.h"

namespace QuizoraLogger {

void TeamPlacement(int teamIndex, IEvent const& event) {
    Send("application", "team_placement",
         EventData()
             .SetPlacement(NumberText(teamIndex))
             .SetSource(event.GetLoggingReference())
             .SetEventClass(event.GetLoggingClass()));
}

void EventRewardsModal(int teamIndex, int userRank, IEvent const& event) {
    // The player's rank has a field of its own, beside the index of his team.
    UIEvent("all_rewards_modal_appear",
            EventData().SetPlacement(NumberText(teamIndex)).SetRank(userRank).SetEventClass(event.GetLoggingClass()));
}

}
