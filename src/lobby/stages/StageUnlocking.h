// What happens once when a stage opens: the lobby takes note of it, and its celebration brings a gift.
#pragma once
#include "core/Callback.h"
#include "lobby/stages/records/Stage.h"
#include "rewards/GrantedRewards.h"

namespace Model {
class User;
}

namespace View {
// What travels with EventKeys::ShowStageUnlock.
struct StageUnlockData {
    StageStore::Row Stage;
    Callback OnClose{};
};
}

namespace StageUnlocking {
// Makes the highest stage of this level the player's last unlocked one. None when the carousel has shown it already.
StageStore::Row NoteNewStage(int userLevel);
// None when the stage has no gift, or has given it already.
std::optional<GrantedRewards> GrantUnlockReward(Model::User& user, Model::Stage const& stage);
}
