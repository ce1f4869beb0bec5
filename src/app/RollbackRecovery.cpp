#include "app/RollbackRecovery.h"

#include "app/Quizora.h"
#include "core/flow/EventManager.h"
#include "data/local/Database.h"
#include "data/local/PlayerDataHelper.h"
#include "engine/frame/Guard.h"
#include "engine/frame/RunState.h"
#include "engine/frame/Time.h"
#include "player/User.h"
#include "services/language/records/Translation.h"
#include "ui/dialogs/ConfirmationModalData.h"

namespace {

struct Recovery {
    bool running = false;
    std::optional<double> lastWarning;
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

void WarnThatNothingIsSaved(Recovery& recovery) {
    constexpr double secondsBetweenWarnings = 60;
    if (recovery.lastWarning && Time::RealNow() - *recovery.lastWarning < secondsBetweenWarnings) return;
    recovery.lastWarning = Time::RealNow();
    EventManager::Trigger(EventKeys::ShowConfirmationModal,
                          {.Title = TranslationStore::GetText("cannot_save.title"),
                           .Description = TranslationStore::GetText("cannot_save.body"),
                           .OnOk = [] {}});
}
}

void RollbackRecovery::Run() {
    namespace Database = Com::Tarv::Sqlite::Database;
    auto& recovery = RunState<Recovery>();
    if (recovery.running || !Database::TakeRolledBack()) return;
    recovery.running = true;
    // Loading writes as well. When that fails too, another try would only do the same.
    Guard("reading the player's data again", [] {
        ReloadForSamePlayer();
        Database::Flush();
    });
    Database::TakeRolledBack();
    if (Database::TakeCannotSave()) Guard("the warning of a full disk", [&] { WarnThatNothingIsSaved(recovery); });
    recovery.running = false;
}
