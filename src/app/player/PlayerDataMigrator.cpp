/*
 * Brings stored player data up to the running version by running the steps above the version kept
 * under APP_VERSION_KEY. Each step commits together with its own version, so after a failure the
 * next call resumes at the step that failed. When all have run, the version of the game itself is
 * stored.
 */
#include "app/player/PlayerDataMigrator.h"

#include "app/player/PlayerStats.h"
#include "app/player/PlayerStreaksProgress.h"
#include "core/numbers/VersionNumber.h"
#include "data/local/PlayerDataDictionary.h"
#include "data/local/PlayerDataHelper.h"
#include "data/local/Transaction.h"
#include "data/local/UserDataStore.h"
#include "engine/services/CrashReporter.h"
#include "engine/services/Device.h"
#include "lobby/stages/CarouselStageViewHelper.h"
#include "lobby/stages/StageUnlockHelper.h"

namespace {

constexpr char const* APP_VERSION_KEY = "app_version";

void MoveStreaksOutOfTheStatistics() {
    auto const stats = PlayerStats::GetUserInstance();
    PlayerStreaksProgress::Instance()->ApplyMigrationFromPlayerStatsV15(
        stats->DeprecatedCurrentTopPrizeWinStreak, stats->LastLoginTime(), stats->DeprecatedCurrentLoginStreak);
}

void FollowThePlayerThroughTheCampaign() {
    CarouselStageViewHelper::MigrateLastUnlockedStageToNewPlayerData();
    StageUnlockHelper::MigrateLastUnlockedStage();
}

void DeleteTheFirstAdTracker() {
    for (auto const* reference : {"ad_tracker", "ad_tracker_keys", "ad_tracker#2", "ad_tracker#2_keys"})
        if (auto const page = PlayerData::Read<PlayerDataDictionary<Json>>(reference)) page->Delete();
}

// The step and the note that it is done are one change: no step could stand being run twice.
void Run(PlayerDataMigrator::Step const& step) {
    // An exception from Migrate leaves before the version is set and before Commit.
    Com::Tarv::Sqlite::Transaction transaction;
    step.Migrate();
    UserDataStore::Set(APP_VERSION_KEY, step.Version);
    transaction.Commit();
}

}

// Migrate walks this list as it stands and doesn't sort it, so a new step belongs at the end.
std::vector<PlayerDataMigrator::Step>& PlayerDataMigrator::Steps() {
    static std::vector<Step> steps{
        {"11.0.0", [] { PlayerStats::GetUserInstance()->MigrateSubjectStatsV11(); }},
        {"14.0.0", [] { PlayerStats::GetUserInstance()->MigrateGlobalRtpV14(); }},
        {"15.0.0", MoveStreaksOutOfTheStatistics},
        {"27.0.0", FollowThePlayerThroughTheCampaign},
        {"52.0.0", DeleteTheFirstAdTracker},
    };
    return steps;
}

void PlayerDataMigrator::Migrate() {
    auto const stored = VersionNumber::Read(UserDataStore::GetString(APP_VERSION_KEY, ""));
    // Without a stored version no step runs below; only the current version is written.
    if (stored && *stored >= VersionNumber::Parse(Device::ProductVersion)) return;
    try {
        // The comparison is strict: data at 14.0.0 skips that step and runs 15.0.0, 27.0.0 and
        // 52.0.0.
        for (auto const& step : Steps())
            if (stored && *stored < VersionNumber::Parse(step.Version)) Run(step);
        UserDataStore::Set(APP_VERSION_KEY, Device::ProductVersion);
    } catch (std::exception const& error) {
        CrashReporter::Report("PlayerDataMigrator", error);
        // The loaded stores may still hold what the failed step changed, so they are read again if
        // a rollback took place.
        PlayerDataHelper::RestoreAfterRollback();
    }
}
