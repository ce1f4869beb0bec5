// Tells the bets whether a stage is the highest one that the player's level has opened.
#pragma once
#include "lobby/stages/StageUnlockHelper.h"
#include "player/User.h"

struct StageHUSChecker {
    bool StageIsHUSForUser(Model::Stage const& stage, Model::User const& user) const {
        auto const highest = StageUnlockHelper::GetMaxUnlockedStageByLevel(user.Level);
        return highest && highest->Reference == stage.Reference;
    }
};
