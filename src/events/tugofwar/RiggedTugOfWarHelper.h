// A tug of war that follows a script in place of the scores, when the server says so.
#pragma once
#include "events/tugofwar/records/TugOfWarBoardInfo.h"

#include <utility>

class LiveCollectionEvent;

namespace RiggedTugOfWarHelper {

bool UseRiggedProgressInfo(LiveCollectionEvent const& event);
// The part of the rope that the player's team holds now, from 0 to 1.
float GetScore(LiveCollectionEvent const& event);
// How much of the event has passed, from 0 to 1.
float GetTimePercentage(LiveCollectionEvent const& event);
// The points of the script before and after.
std::pair<Model::TugOfWarProgressionInfo, Model::TugOfWarProgressionInfo>
GetAdjacentScores(Model::TugOfWarBoardInfo const& boards, float timePercentage);
int GetFinalRankOfTeam(Model::TugOfWarBoardInfo const& boards, std::string_view team);

}
