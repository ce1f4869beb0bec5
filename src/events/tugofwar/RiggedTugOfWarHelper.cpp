/*
 * Moves the rope along points given in the event's row, whatever the teams have earned. The share
 * of team A is interpolated between the two points around the elapsed time and mirrored for team
 * B, and the final ranks follow from the last point. Callers ask UseRiggedProgressInfo first,
 * since it checks that there are points at all.
 */
#include "events/tugofwar/RiggedTugOfWarHelper.h"

#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "data/settings/SettingsStore.h"
#include "events/collection/LiveCollectionEvent.h"
#include "events/tugofwar/TugOfWar.h"

#include <cmath>

namespace RiggedTugOfWarHelper {

using Model::TugOfWarBoardInfo;

bool UseRiggedProgressInfo(LiveCollectionEvent const& event) {
    return SettingsStore::GetBool(Model::Settings::ENABLE_RIGGED_TOW) &&
           !event.Row().TugOfWarBoards->ProgressionInfo.empty();
}

float GetScore(LiveCollectionEvent const& event) {
    float const time = GetTimePercentage(event);
    auto const [before, after] = GetAdjacentScores(*event.Row().TugOfWarBoards, time);
    float const length = after.Interval - before.Interval;
    // Past the last point both neighbours are the same, so the length is 0 and must not divide.
    // Between 0.5 at time 0 and 0.7 at time 0.4, time 0.1 is a quarter of the way: 0.55 for team
    // A, 0.45 for team B.
    float const passed = length == 0 ? 0 : std::clamp((time - before.Interval) / length, 0.f, 1.f);
    float const ofTeamA = std::lerp(before.Score, after.Score, passed);
    return TugOfWar::Team(event) == TugOfWarBoardInfo::TEAM_A ? ofTeamA : 1 - ofTeamA;
}

float GetTimePercentage(LiveCollectionEvent const& event) {
    double const passed = TotalSeconds(QzoSystemTime::Now() - event.StartTime()) / TotalSeconds(event.Duration());
    return static_cast<float>(std::clamp(passed, 0.0, 1.0));
}

// It begins in the middle, and stays where it ends.
std::pair<Model::TugOfWarProgressionInfo, Model::TugOfWarProgressionInfo>
GetAdjacentScores(TugOfWarBoardInfo const& boards, float timePercentage) {
    Model::TugOfWarProgressionInfo before{.Interval = 0, .Score = 0.5f};
    // Intervals have to ascend, for the first one later than now ends the search.
    for (auto const& after : boards.ProgressionInfo) {
        if (after.Interval > timePercentage) return {before, after};
        before = after;
    }
    return {before, before};
}

int GetFinalRankOfTeam(TugOfWarBoardInfo const& boards, std::string_view team) {
    // Needs at least one point. An exact 0.5 goes to team B.
    bool const wonByA = boards.ProgressionInfo.back().Score > 0.5f;
    return wonByA == (team == TugOfWarBoardInfo::TEAM_A) ? 1 : 2;
}

}
