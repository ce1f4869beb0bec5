/*
 * Reports the points that a match added to a first event as a transaction under the name of the
 * event's goal.
 */
#include "events/streaks/firststeps/EarlyEngagementReports.h"

#include "core/texts/EnumNames.h"
#include "rewards/TransactionData.h"
#include "services/analytics/QuizoraLogger.h"

namespace QuizoraLogger {

void EarlyEngagementEventAddPoints(int pointsBeforeAdd, int pointsEarned, std::string const& stageReference,
                                   Model::EarlyEngagementEvent::GoalTypes goalType) {
    // The earned points come before the earlier count here, the reverse of this function's own
    // parameters.
    Transaction(EnumExtensions::MemberName(goalType), pointsEarned, pointsBeforeAdd,
                TransactionData("early_engagement_add_pts", stageReference, EventData().SetMatchId(MatchId())));
}

}
