// What is reported of the events of a new player's first days.
#pragma once
#include "events/streaks/records/EarlyEngagementEvent.h"

namespace QuizoraLogger {

void EarlyEngagementEventAddPoints(int pointsBeforeAdd, int pointsEarned, std::string const& stageReference,
                                   Model::EarlyEngagementEvent::GoalTypes goalType);

}
