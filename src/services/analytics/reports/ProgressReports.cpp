/*
 * Reports level-ups, achievements and goals. Achievements and goals go through Send, each starting
 * from the facts that its helper puts together and adding what the step calls for, such as a
 * quantity or the amount before. A level-up takes another path: it is passed to the data
 * collection's FTUE tracking and to the app analytics logger, and no event goes through Send.
 */
#include "services/analytics/reports/ProgressReports.h"

#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "services/analytics/sdk/AppAnalyticsLogger.h"
#include "services/consent/DataCollection.h"

namespace QuizoraLogger {
namespace {

// The five goal reports share these slots, so a change here changes them all. The start date
// travels as the status and the requirement as the tier.
EventData GoalFacts(std::string const& reference, std::string const& startDate, int requirement,
                    EventData::Text const& stage, std::string const& type, int rank) {
    return EventData()
        .SetName(reference)
        .SetStatus(startDate)
        .SetTier(requirement)
        .SetStage(stage)
        .SetType(type)
        .SetRank(rank);
}

EventData AchievementFacts(std::string const& reference, int tierIndex) {
    // Tiers are counted from 0 in the code and from 1 in the reports: index 0 becomes rank 1.
    return EventData().SetName(reference).SetRank(tierIndex + 1);
}

}

void LevelUp(int newLevel) {
    // The tracker is given the level just finished and the logger the one just reached: on
    // reaching level 5 they get 4 and 5.
    Krev::DataCollection::TrackFtueProgress(newLevel - 1);
    Utilities::AppSdkUtils::AppAnalyticsLogger::Instance().SendLevelUpEvent(newLevel);
}

void AchievementReceive(std::string const& reference, int newTierIndex) {
    // The status slot holds the time of the report as text, taken from QzoSystemTime.
    Send("achievement", "achievement_receive",
         AchievementFacts(reference, newTierIndex).SetStatus(TimeTools::StringFromDate(QzoSystemTime::Now())));
}

void AchievementProgress(std::string const& reference, int tierIndex, int amountProgressed, int initialProgress) {
    // The quantity is what was gained and the other amount is where it started, so the new total
    // isn't sent itself.
    Send("achievement", "achievement_progress",
         AchievementFacts(reference, tierIndex).SetQuantity(amountProgressed).SetAmountBeforeEvent(initialProgress));
}

void AchievementComplete(std::string const& reference, int completedTierIndex) {
    // Expects the index of the tier that was finished, not of the next one: index 2 is reported as
    // rank 3.
    Send("achievement", "achievement_complete", AchievementFacts(reference, completedTierIndex));
}

void GoalsLogger::Receive(std::string const& reference, std::string const& startDate, int requirement,
                          EventData::Text const& stage, std::string const& type, int rank, int amountBefore) {
    // A goal just received has no quantity yet, only the amount it starts from.
    Send("goal", "goal_receive",
         GoalFacts(reference, startDate, requirement, stage, type, rank).SetAmountBeforeEvent(amountBefore));
}

void GoalsLogger::Progress(std::string const& reference, std::string const& startDate, int requirement, int progress,
                           int initialProgress, EventData::Text const& stage, std::string const& type, int rank) {
    // The only goal report that carries the match id, which is read at the time of the call.
    Send("goal", "goal_progress",
         GoalFacts(reference, startDate, requirement, stage, type, rank)
             .SetQuantity(progress)
             .SetAmountBeforeEvent(initialProgress)
             .SetMatchId(MatchId()));
}

void GoalsLogger::Complete(std::string const& reference, std::string const& startDate, int requirement, int gamesPlayed,
                           EventData::Text const& stage, std::string const& type, int rank, int amountBefore) {
    // The quantity is the number of games played here, while in the reports of progress, end and
    // discard it is the progress.
    Send("goal", "goal_complete",
         GoalFacts(reference, startDate, requirement, stage, type, rank)
             .SetQuantity(gamesPlayed)
             .SetAmountBeforeEvent(amountBefore));
}

void GoalsLogger::End(std::string const& reference, std::string const& startDate, int requirement, int progress,
                      EventData::Text const& stage, std::string const& type, int rank) {
    Send("goal", "goal_end", GoalFacts(reference, startDate, requirement, stage, type, rank).SetQuantity(progress));
}

void GoalsLogger::Discard(std::string const& reference, std::string const& startDate, int requirement, int progress,
                          EventData::Text const& stage, std::string const& type, int rank) {
    // Carries the same facts as End; only the event name tells a discarded goal from one that
    // ended.
    Send("goal", "goal_discard", GoalFacts(reference, startDate, requirement, stage, type, rank).SetQuantity(progress));
}
}
