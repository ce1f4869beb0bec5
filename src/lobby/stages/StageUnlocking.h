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
    // The page was left, by whichever way.
    Callback OnClose{};
    // It was left before the gift was shown; told how to show it.
    std::function<void(std::function<void(Callback)>)> OnLeftBeforeGift{};
};
}

namespace StageUnlocking {
// Makes it the player's last unlocked one: he may play there, and his opponents, prizes and goals follow. Nothing
// happens for a room, or where he has come further already.
void Open(Model::Stage const& stage, int userLevel);
// Opens the highest stage of this level. None when the carousel has shown it already.
StageStore::Row NoteNewStage(int userLevel);
// None when the stage has no gift, or has given it already.
std::optional<GrantedRewards> GrantUnlockReward(Model::User& user, Model::Stage const& stage);
}
