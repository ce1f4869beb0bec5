// What the tests of experts, cosmetics and the tutorial do to the player behind the screen's back.
#pragma once
#include "app/Quizora.h"
#include "engine/objects/Scene.h"
#include "lobby/goals/PlayerAchievementStore.h"
#include "lobby/tutorial/FTUEManager.h"
#include "player/PlayerStats.h"
#include "player/User.h"
#include "rewards/TransactionData.h"
#include "tools/workshop/Driver.h"

namespace LobbyPlayer {

inline std::int64_t Count(std::string const& item) { return Quizora::User->ItemCount(item); }

inline GrantedRewards Give(std::string const& item, std::int64_t amount = 1) {
    TransactionData data("debug_grant");
    return Quizora::User->UnsafeGrant(item, &data, amount, true);
}

inline void SpendAll(std::string const& item) {
    TransactionData const data("debug_grant");
    Quizora::User->Consume(item, &data, Count(item));
}

// A newcomer goes straight to the lobby: no match, no tutorial, no expert.
inline void EnterLobby(Driver& game) {
    auto const arrived = [](std::string_view scene) {
        return [scene] { return Scenes::Running().Name() == scene && !Quizora::Instance().SceneLoadInProgress(); };
    };
    game.Tap("guest");
    game.WaitUntil(arrived("Game"), "the first match");
    FTUEManager::Abort();
    for (auto const& step : FTUEStore::All()) PlayerAchievementStore::MarkComplete(step->Reference);
    FTUEManager::Initialize();
    PlayerStats::GetUserInstance()->SetGameCount(3);
    Quizora::Instance().TransitionToScene("Lobby", TransitionScene::Loader);
    game.WaitUntil(arrived("Lobby"), "the lobby");
    game.ReachLobby();
}

// Once everything has come to rest.
inline void Photograph(Driver& game, std::string const& name) {
    game.Wait(1);
    game.Picture("build/journeys/" + name + ".png");
}

}
