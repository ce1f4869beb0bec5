/*
 * Takes a run apart from the top down: the engine stops first, so that nothing runs on data that
 * is going, and the database closes only after its users are gone.
 */
#include "app/Shutdown.h"

#include "app/Quizora.h"
#include "core/web/ServiceConfig.h"
#include "data/local/Database.h"
#include "data/local/PlayerDataHelper.h"
#include "data/local/SessionData.h"
#include "data/refdata/RefDataService.h"
#include "engine/Engine.h"
#include "engine/frame/RunState.h"
#include "services/language/LocaleManager.h"

void ForgetRunningGame() {
    Engine::Stop();
    PlayerDataHelper::UnloadAll();
    Quizora::User = nullptr;
    SessionData::ResetData();
    Com::Tarv::RefData::RefDataService::Instance().Forget();
    LocaleManager::Cleanup();
    RunStates::DropAll();
    // What was dropped may have made objects or requests as it went.
    Engine::Stop();
    RunStates::DropAll();

    Com::Tarv::Sqlite::Database::Close();
    // The answers are ignored; taking them keeps this run's marks from the next.
    Com::Tarv::Sqlite::Database::TakeRolledBack();
    Com::Tarv::Sqlite::Database::TakeCannotSave();
    ServiceConfig::Connect({});
}
