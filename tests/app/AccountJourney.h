// A game at its splash, and the steps that the journeys through accounts share.
#pragma once
#include "app/Quizora.h"
#include "lobby/goals/PlayerAchievementStore.h"
#include "lobby/tutorial/FTUEManager.h"
#include "player/PlayerStats.h"
#include "player/User.h"
#include "rewards/PlayerItemStore.h"
#include "services/authentication/QzoAuthService.h"
#include "support/Support.h"
#include "tools/workshop/Driver.h"
#include "tools/workshop/TestPlatforms.h"

class AccountJourney : public testing::Test {
protected:
    // What can become of an answer, besides being slow.
    static constexpr char const* faults[]{"silence", "500", "broken", "wrong", "cut"};

    explicit AccountJourney(DriverOptions options = {})
        : game(std::move(options)) {}

    // The splash's button leads to the first match; from the next start on, this player goes to the lobby.
    void Begin(std::string const& button = "guest") {
        game.Tap(button);
        game.WaitFor("Game");
        FTUEManager::Abort();
        for (auto const& step : FTUEStore::All())
            if (step->MarkComplete) PlayerAchievementStore::MarkComplete(step->Reference);
        PlayerStats::GetUserInstance()->SetGameCount(1);
        Restart();
    }
    void Restart() {
        game.Restart();
        game.ReachLobby();
    }
    // The same services, and a device that has never seen the game.
    void TakeNewDevice() {
        Upload();
        Quizora::Instance().FullGameReset(nullptr);
        game.WaitFor("guest");
    }
    void Upload() {
        game.SetPaused(true);
        game.Wait(0.2);
        game.SetPaused(false);
        game.Wait(0.2);
    }
    static void Earn(std::string const& item, int count) {
        TransactionData data("debug_grant");
        Quizora::User->UnsafeGrant(item, &data, count, true);
    }
    static std::int64_t Gems() { return PlayerItemStore::GetQuantity(ItemStore::HARD_CURRENCY); }
    static bool SignedIn() { return QzoAuthService::Instance().AuthStatus() == QzoAuthService::Status::Authenticated; }
    httplib::Client ClientWith(std::string const& token) {
        httplib::Client client(game.Services().Address());
        client.set_bearer_token_auth(token);
        return client;
    }

    Driver game;
};
