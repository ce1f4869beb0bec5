/*
 * Compares the version stored with the player's data to the version of the running game and runs
 * the steps of the table that are newer, from its top to its bottom. Migrate() decides whether
 * there is anything to do, ApplyMigrations() picks the steps, and Run() saves each step together
 * with its version number. A step that fails leaves the loop by an exception, so no later step
 * runs on data that was not prepared for it. Only after the last step is the version of the
 * running game itself stored.
 */
#include "player/PlayerDataMigrator.h"

#include "core/diagnostics/Log.h"
#include "core/numbers/VersionNumber.h"
#include "core/time/QzoSystemTime.h"
#include "data/local/Database.h"
#include "data/local/PlayerDataDictionary.h"
#include "data/local/PlayerDataHelper.h"
#include "data/local/Transaction.h"
#include "data/local/UserDataStore.h"
#include "engine/services/Device.h"
#include "events/collection/PlayerCollectionEventSegmentation.h"
#include "events/giftboxes/GiftBoxForcedDrawTracker.h"
#include "events/giftboxes/free/MoneyPot.h"
#include "lobby/goals/GoalPlacementSchedulers.h"
#include "lobby/goals/PlayerAchievementStore.h"
#include "lobby/rating/RatingPromptTracker.h"
#include "lobby/stages/CarouselStageViewHelper.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "lobby/tutorial/FtueEventScheduler.h"
#include "lobby/tutorial/records/FTUE.h"
#include "match/questions/PlayerChooseQuestionCategories.h"
#include "match/versus/PvpData.h"
#include "player/PlayerStats.h"
#include "player/PlayerStreaksProgress.h"

namespace {

constexpr char const* APP_VERSION_KEY = "app_version";

// Who played before there was a tutorial needs none.
void Migration_0_2_0() {
    for (auto const& step : FTUEStore::AllKeys()) PlayerAchievementStore::MarkComplete(std::string(step));
}

void Migration_11_0_0() { PlayerStats::GetUserInstance()->MigrateSubjectStatsV11(); }

void Migration_13_0_0() { FtueEventScheduler::CompleteAllFTUEEvents(); }

void Migration_14_0_0() { PlayerStats::GetUserInstance()->MigrateGlobalRtpV14(); }

void Migration_15_0_0() {
    // The two streaks move from the statistics to a record of their own. The deprecated fields
    // must therefore still be read from the stored statistics.
    auto const stats = PlayerStats::GetUserInstance();
    PlayerStreaksProgress::Instance()->ApplyMigrationFromPlayerStatsV15(
        stats->DeprecatedCurrentTopPrizeWinStreak, stats->LastLoginTime(), stats->DeprecatedCurrentLoginStreak);
}

void Migration_16_0_0() {
    PlayerAchievementStore::MarkComplete("ftue_first_event");
    PlayerAchievementStore::MarkComplete("ftue_event_points");
}

void Migration_17_0_0() {
    Model::GiftBoxForcedDrawTracker::HardSetBoxesOpened(Model::GiftBoxForcedDrawTracker::MAX_TO_TRACK);
    // The new record holds the time of the next claim, not of the last one, hence the interval on
    // top.
    Model::MoneyPot::SetReadyTime(Model::MoneyPot::DeprecatedLastClaimTime() + Model::MoneyPot::Interval());
}

void Migration_22_0_0() {
    for (auto const& migrator : Model::GoalPlacementSchedulerStore::Migrators())
        migrator->MigrateAllAssociatedPlayerGoalsIfNecessary();
}

void Migration_25_0_0() { Model::PvpData::MigrateToPerStageWinRate(Model::PvpData::PlayerLifetimeWinRate()); }

void Migration_27_0_0() {
    PlayerAchievementStore::MigratePlayerAchievementsToHaveProgressRequiredForTier();
    CarouselStageViewHelper::MigrateLastUnlockedStageToNewPlayerData();
    StageUnlockHelper::MigrateLastUnlockedStage();
}

// A player's tier follows the event that runs now.
void Migration_31_0_0() {
    // Read once, so that all segmentations are judged by the same moment.
    auto const now = QzoSystemTime::Now();
    for (auto const& segmentation : PlayerCollectionEventSegmentationStore::AllValues()) {
        // Who is already assigned to an event stays there.
        if (!segmentation->CurrentEventReference.empty()) continue;
        auto const running = CollectionEventStore::Find([&](auto const& event) {
            // Both ends belong to the event: it still counts as running at exactly EndTime.
            return event.Type == segmentation->EventType && event.StartTime <= now && now <= event.EndTime;
        });
        if (running) segmentation->UpdateToNewEvent(running->Reference);
    }
}

void Migration_33_0_0() { Model::PlayerChooseQuestionCategories::Instance()->MigrateForPreM33Players(); }

void Migration_36_0_0() {
    using Types = Model::CollectionEvent::Types;
    if (auto const expert = PlayerCollectionEventSegmentationStore::GetPlayerSegmentationForType(Types::Expert))
        expert->UpdateToNewTier(0);
}

// The first tracker of ads left its pages behind.
void Migration_52_0_0() {
    // Pages may be missing, as for players who never had the tracker; those are passed over.
    for (auto const* reference : {"ad_tracker", "ad_tracker_keys", "ad_tracker#2", "ad_tracker#2_keys"})
        if (auto const page = PlayerData::Read<PlayerDataDictionary<Json>>(reference)) page->Delete();
}

struct Migration {
    std::string_view Version; // for data that is older
    void (*Migrate)();
};

// The rows must stand in ascending order, because each step notes its own version as the state of
// the data. Data of 16.0.0 runs 17.0.0 up to 52.0.0; if 27.0.0 fails, 25.0.0 is the last version
// noted, and the next attempt begins with 27.0.0. A row out of order could be skipped for good
// after such a stop.
constexpr Migration migrations[]{
    {"0.2.0", Migration_0_2_0},   {"11.0.0", Migration_11_0_0}, {"13.0.0", Migration_13_0_0},
    {"14.0.0", Migration_14_0_0}, {"15.0.0", Migration_15_0_0}, {"16.0.0", Migration_16_0_0},
    {"17.0.0", Migration_17_0_0}, {"22.0.0", Migration_22_0_0}, {"25.0.0", Migration_25_0_0},
    {"27.0.0", Migration_27_0_0}, {"31.0.0", Migration_31_0_0}, {"33.0.0", Migration_33_0_0},
    {"36.0.0", Migration_36_0_0}, {"52.0.0", Migration_52_0_0},
};

// The migration and the note that it is done are one change: none could stand being run twice.
void Run(Migration const& migration) {
    Com::Tarv::Sqlite::Transaction transaction;
    migration.Migrate();
    UserDataStore::Set(APP_VERSION_KEY, std::string(migration.Version));
    transaction.Commit();
    // Writes are refused later than they are made, and the next migration would note this one as done.
    if (!Com::Tarv::Sqlite::Database::Flush())
        throw Failure("The migration to " + std::string(migration.Version) + " could not be saved");
}

void ApplyMigrations(VersionNumber const& lastAppVersion) {
    // Happens with every update, also when no row of the table applies, and again when a failed
    // attempt is repeated.
    RatingPromptTracker::ResetRatingPromptAppearanceCount();
    // The comparison is strict: data noted as 27.0.0 has had that step already.
    for (auto const& migration : migrations)
        if (lastAppVersion < VersionNumber::Parse(migration.Version)) Run(migration);
}

}

void PlayerDataMigrator::Migrate() {
    auto const stored = VersionNumber::Read(UserDataStore::GetString(APP_VERSION_KEY, ""));
    // Data from a newer game keeps its higher version, so its steps don't run a second time after
    // a return to that game.
    if (stored && *stored >= VersionNumber::Parse(Device::ProductVersion)) return;
    try {
        // Without a readable version no step runs; the data just receives the current one.
        if (stored) ApplyMigrations(*stored);
        // Usually higher than the last row, and needed for the early return at the next sign-in. A
        // failed step jumps over this line.
        UserDataStore::Set(APP_VERSION_KEY, Device::ProductVersion);
    } catch (std::exception const& error) {
        Com::Tarv::Utilities::Log::Exception("PlayerDataMigrator", error);
        PlayerDataHelper::RestoreAfterRollback();
    }
}
