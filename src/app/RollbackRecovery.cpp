#include "app/RollbackRecovery.h"

#include "app/Quizora.h"
#include "data/local/Database.h"
#include "data/local/PlayerData.h"
#include "data/local/PlayerDataHelper.h"
#include "engine/frame/Guard.h"
#include "engine/frame/RunState.h"
#include "engine/frame/Time.h"
#include "player/User.h"

namespace {

struct Recovery {
    bool running = false;
    double waitUntil = 0;
};

// The user stays the same object with the same listeners, for whoever holds it.
void ReloadForSamePlayer() {
    auto const user = Quizora::User;
    PlayerDataHelper::FullReload();
    if (!user) return;
    Quizora::User->OnItemUpdate = user->OnItemUpdate;
    *user = *Quizora::User;
    Quizora::User = user;
}
}

void RollbackRecovery::RunInTime() {
    if (Time::RealNow() >= RunState<Recovery>().waitUntil) Run();
}

void RollbackRecovery::Run() {
    namespace Database = Com::Tarv::Sqlite::Database;
    auto& recovery = RunState<Recovery>();
    if (recovery.running || !Database::TakeRolledBack()) return;
    recovery.running = true;
    if (!PlayerData::CanBeRead()) {
        // What stands in memory is all that the player has left.
        recovery.running = false;
        return;
    }
    // Loading writes as well. When that fails too, the disk is full, and another try at once would only do the same.
    Guard("reading the player's data again", [] {
        ReloadForSamePlayer();
        Database::Flush();
    });
    constexpr double secondsUntilNextTry = 5;
    if (Database::TakeRolledBack()) recovery.waitUntil = Time::RealNow() + secondsUntilNextTry;
    recovery.running = false;
}
