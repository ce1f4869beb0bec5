// What the analytics hear of the limited-time rooms.
#pragma once
#include <string>

namespace Model {
struct LockedStage;
}

namespace QuizoraLogger {
void LockedStageUnlocked(Model::LockedStage const& stage);
void LockedStageRoomEnter(Model::LockedStage const& stage, std::string const& location);
void LockedStageAppear(Model::LockedStage const& stage);
void LockedStageRoomButtonClicked(Model::LockedStage const& stage, std::string const& status);
// The amount before is the track's progress without the new points: 30 and 12 tell of a track that
// holds 42 once they are added.
void LockedStageAddPoints(Model::LockedStage const& stage, int amountBefore, int pointsAdded,
                          std::string const& matchId);
}
