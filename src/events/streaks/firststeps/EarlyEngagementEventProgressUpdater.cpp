/*
 * At the end of a match, adds one point to the recorded first event if the match meets its goal.
 * The record is read, raised and written back, and the step is then reported. Rewards are not paid
 * here.
 */
#include "events/streaks/firststeps/EarlyEngagementEventProgressUpdater.h"

#include "data/settings/ABTests.h"
#include "events/streaks/firststeps/EarlyEngagementReports.h"
#include "events/streaks/firststeps/PlayerEarlyEngagementEventProgress.h"
#include "lobby/stages/records/Stage.h"
#include "match/results/ResultsData.h"

namespace Game {

void EarlyEngagementEventProgressUpdater::GameEnd(Logic const&, ResultsData& results) {
    if (ABTests::IsInactive(ABTests::EARLY_ENGAGEMENT_EVENT)) return;
    RecordProgress(results.Won(), results.Stage->Reference);
}

void EarlyEngagementEventProgressUpdater::RecordProgress(bool won, std::string const& stageReference) {
    using GoalTypes = Model::EarlyEngagementEvent::GoalTypes;
    auto progress = Model::PlayerEarlyEngagementEventProgressStore::LastRecorded();
    if (!progress) return;
    GoalTypes const goal = progress->AssociatedEvent->GoalType;
    // A played match counts whatever its result, and a goal of neither kind counts nothing.
    if (goal != GoalTypes::GamesPlayed && !(goal == GoalTypes::MatchesWon && won)) return;
    // Keeps the old value for the report: 4 is reported with 1 earned, while 5 is stored.
    int const before = progress->CurrentProgress++;
    Model::PlayerEarlyEngagementEventProgressStore::Write(*progress);
    QuizoraLogger::EarlyEngagementEventAddPoints(before, 1, stageReference, goal);
}

}
