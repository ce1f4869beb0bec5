/*
 * Moves player data and reference data between the server and this device. BulkUpdate runs the
 * sign-in: it fetches both, then BulkUpdateComplete writes the server's rows, reloads the stores,
 * migrates and applies revisions, in that order. UploadPlayerData goes the other way, sending
 * dirty rows and, in batches, the deleted ones. UpdateReferenceData fetches test assignments
 * before the reference data, and flags shared by the file keep updates and deletions from
 * overlapping.
 */
#include "app/player/RemoteDataUpdater.h"

#include "app/Quizora.h"
#include "app/flow/ActionQueue.h"
#include "app/player/PlayerDataMigrator.h"
#include "app/player/PlayerDataReviser.h"
#include "app/player/PlayerStats.h"
#include "app/player/User.h"
#include "core/scheduling/GroupLock.h"
#include "core/texts/Language.h"
#include "core/time/DeviceClock.h"
#include "data/PlayerDataEvents.h"
#include "data/local/PlayerDataHelper.h"
#include "data/local/UserDataStore.h"
#include "data/refdata/RefDataService.h"
#include "data/settings/SettingsStore.h"
#include "data/sync/RemotePlayerDataManager.h"
#include "data/targeting/ABAssignments.h"
#include "engine/frame/Guard.h"
#include "engine/services/Device.h"
#include "rewards/PlayerItemStore.h"
#include "services/authentication/QzoAuthService.h"

namespace Remote = RemotePlayerDataManager;
using Com::Tarv::RefData::RefDataService;
using Com::Tarv::Trebbit::ABAssignment;

namespace RemoteDataUpdater {
namespace {

constexpr char const* INVENTORY_TOKEN = "inventory_token";

bool refDataUpdateInProgress = false;
bool deleteInProgress = false;
// Set when a fetch changes the player's groups, and kept until OnRefDataReloaded.
bool abTestsUpdated = false;

// What the branches of a sign-in bring along for its end.
struct SignIn {
    // Null means there is nothing to apply, while a copy without items marks a new player in
    // BulkUpdate.
    Remote::Copy downloadedPlayerData;
    std::string createdAtDate;
};

void MarkAsNewPlayer(SignIn& signIn) {
    signIn.createdAtDate = DeviceClock::UtcNow().ToString("yyyy-MM-ddTHH:mm:ss.fffffffK");
    // Stored at once because GetABTestFilterCriteria reads it for the fetch that follows.
    // BulkUpdateComplete sets it again from signIn once the stores have been reloaded.
    UserDataStore::Set(Model::User::START_DATE_KEY, signIn.createdAtDate);
}

// The server's copy always wins over what this device has, also over what it never sent.
bool ApplyDownloadedPlayerData(Remote::Copy const& copy) {
    if (!copy) return false;
    PlayerDataEvents::Synchronisation("remote_data_apply", std::nullopt);
    PlayerData::WriteEntries(copy->Items);
    return true;
}

void BulkUpdateComplete(SignIn const& signIn) {
    // The rows must be written before Reload, which fills the stores from them. The result is true
    // for any copy that arrived, even one for the same player, and then forces a new
    // Quizora::User.
    bool const anotherPlayer = ApplyDownloadedPlayerData(signIn.downloadedPlayerData);
    RefDataService::Instance().Reload();
    OnRefDataReloaded();
    PlayerDataHelper::Reload();
    PlayerDataHelper::SetupPlayerDataReliantServices(anotherPlayer);
    if (!signIn.createdAtDate.empty()) UserDataStore::Set(Model::User::START_DATE_KEY, signIn.createdAtDate);
    // Comes after the reload because the copy may stem from an older version of the game.
    // Revisions follow, so they meet data that is already migrated.
    PlayerDataMigrator::Migrate();
    if (PlayerDataReviser::ApplyRevisions(Remote::Revisions(), *Quizora::User)) PlayerDataHelper::FullReload();
    // Comes last, so that an exception in a step above skips it.
    UserDataStore::Set(INVENTORY_TOKEN, Remote::InventoryToken(), false);
}

using Assignments = std::shared_ptr<std::vector<ABAssignment> const>;

bool SameGroups(std::vector<ABAssignment> const& one, std::vector<ABAssignment> const& other) {
    auto const same = [](ABAssignment const& a, ABAssignment const& b) {
        return a.TestName == b.TestName && a.AssignedGroup == b.AssignedGroup;
    };
    // Order doesn't count: A in group 1 and B in group 2 equals the same pairs listed B first. A
    // test added, dropped or moved to another group makes the lists differ.
    return std::ranges::is_permutation(one, other, same);
}

void UpdateABAssignments(Callback const& onComplete) {
    namespace Trebbit = Com::Tarv::Trebbit::ABTests;
    auto const before = Trebbit::ABAssignments();
    Trebbit::FetchAssignments(QzoAuthService::Instance().UserId(), GetABTestFilterCriteria(),
                              [before, onComplete](bool success) {
                                  // A failed fetch leaves the flag as it was, and onComplete still
                                  // runs so that the queue in UpdateReferenceData can go on.
                                  if (success && !SameGroups(*before, *Trebbit::ABAssignments())) abTestsUpdated = true;
                                  SafeInvoke(onComplete);
                              });
}

// One batch after the other, until nothing is left or one fails; what is left goes with the next upload.
void SendInventoryItemsToDelete() {
    deleteInProgress = false;
    // With the setting off the server is not asked, and all rows marked as deleted are removed
    // here at once.
    if (!SettingsStore::GetBool(Model::Settings::SERVER_SIDE_INVENTORY_DELETE_ENABLED))
        return PlayerData::DeleteLocal(PlayerData::ReadAllDeleted());
    // With a limit of 50, 120 deleted rows go as 50, 50 and 20; the next read is empty and ends
    // the chain.
    auto const batch = PlayerData::ReadDeleted(
        SettingsStore::GetInt(Model::Settings::SERVER_SIDE_INVENTORY_DELETE_MAX_SIMULTANEOUS_DELETES));
    if (batch.empty()) return;
    deleteInProgress = true;
    Remote::SendInventoryItemsToDelete(batch, [batch](bool success) {
        deleteInProgress = false;
        if (!success) return;
        // The rows must be gone before the next call, or ReadDeleted would find them again. After
        // a failure they stay for a later upload.
        PlayerData::DeleteLocal(batch);
        SendInventoryItemsToDelete();
    });
}

// A row that can't be read stays here: it must never replace a good one on the server.
std::vector<PlayerData::DatabaseRecord> ReadableDirtyRows(Json& updates) {
    auto rows = PlayerData::ReadAllDirty();
    // The predicate also fills updates, so the rows returned are exactly those being sent.
    // UploadPlayerData relies on this when it marks them clean.
    std::erase_if(rows, [&](auto const& row) {
        auto const content = row.Content();
        if (content) updates.Set(row.Key(), *content);
        return !content;
    });
    return rows;
}

}

void BulkUpdate(bool potentialNewUser, Callback ready) {
    auto const signIn = std::make_shared<SignIn>();
    GroupLock everything([signIn, ready] {
        Guard("the end of a sign-in", [&] { BulkUpdateComplete(*signIn); });
        SafeInvoke(ready);
    });
    // Both keys are taken before either branch starts, since the end of the sign-in has to wait
    // for both.
    auto const referenceDataDone = everything.GetNewKey();
    auto const playerDataDone = everything.GetNewKey();

    // For a known player both downloads run side by side. For a possibly new one the reference
    // data waits for the sync, because the start date set there is part of the test criteria.
    if (!potentialNewUser) UpdateReferenceData(referenceDataDone);
    Remote::SyncData([=](Remote::Copy copy) {
        signIn->downloadedPlayerData = std::move(copy);
        if (potentialNewUser) {
            auto const& data = signIn->downloadedPlayerData;
            if (data && data->Items.empty()) MarkAsNewPlayer(*signIn);
            UpdateReferenceData(referenceDataDone);
        }
        playerDataDone();
    });
}

bool IsReadyForUpdate() {
    auto const& referenceData = RefDataService::Instance();
    return referenceData.Initialized() && referenceData.Loaded() && QzoAuthService::Instance().IsAuthenticated();
}

void UploadPlayerData(Callback callback) {
    PlayerDataEvents::Synchronisation("remote_data_send", std::nullopt);
    Json updates = Json::Object();
    auto const rows = ReadableDirtyRows(updates);
    // Noted before sending, so that revisions applied while the request is under way are not
    // forgotten with these.
    auto const consumed = PlayerDataReviser::AppliedRevisions();
    Remote::SendInventory(std::move(updates), consumed, [=](Remote::Upload result) {
        PlayerDataEvents::Synchronisation("remote_data_send_response", result != Remote::Upload::Failed);
        // The rows stay dirty and go with the next upload. The callback is not called in this
        // case.
        if (result == Remote::Upload::Failed) return;
        if (result == Remote::Upload::Sent && !Remote::RevisionsAreOnTheWay())
            PlayerDataReviser::ForgetConfirmed(consumed);
        PlayerData::SetClean(rows);
        SafeInvoke(callback);
    });
    // Doesn't wait for the upload's answer. A chain of batches still running picks up newly
    // deleted rows by itself.
    if (!deleteInProgress) SendInventoryItemsToDelete();
}

void GetInventoryRevisions() {
    if (!Remote::TokenIsValid()) return;
    Remote::QueryRevision([] {
        // The user is checked when the answer arrives, as Wipe may have cleared it since the
        // request.
        if (Quizora::User) PlayerDataReviser::ApplyMailRevisions(Remote::Revisions(), *Quizora::User);
    });
}

void UpdateReferenceData(Callback onComplete) {
    // A second caller doesn't wait for the running update: its callback is called at once.
    if (refDataUpdateInProgress) return SafeInvoke(onComplete), void();
    refDataUpdateInProgress = true;
    ActionQueue queue;
    queue.Enqueue([](Callback resume) { UpdateABAssignments(resume); });
    queue.Enqueue([](Callback resume) { RefDataService::Instance().DownloadUpdates(resume); });
    queue.EnqueueImmediateConsuming([onComplete] {
        // Cleared before onComplete, so that the callback can start another update.
        refDataUpdateInProgress = false;
        SafeInvoke(onComplete);
    });
    queue.Start();
}

OrderedMap<std::string, std::optional<std::string>> GetABTestFilterCriteria() {
    return {{"app_version", Device::ProductVersion},
            {"created_at", UserDataStore::GetString(Model::User::START_DATE_KEY, "2010-01-01T01:01:00+05:00")},
            {"xp", NumberText(PlayerItemStore::GetQuantity(ItemStore::XP))},
            {"user_id", QzoAuthService::Instance().UserId()},
            {"platform", "android"},
            {"locale", Device::Language() + "_" + Device::Country()},
            {"language", Language::Key()},
            {"region", Language::Region()}};
}

bool ABTestsUpdated() { return abTestsUpdated; }
void OnRefDataReloaded() { abTestsUpdated = false; }

void ApplyUserProfileFields(OrderedMap<std::string, std::string> const& profile) {
    auto const field = [&](char const* setting) {
        // The setting holds the name of the profile field, not its value, so the lookup takes two
        // steps.
        return profile.get_if(SettingsStore::GetString(setting).value_or(""));
    };
    auto const stats = PlayerStats::GetUserInstance();
    if (auto const* offer = field("player_stats.predicted_lto.source")) stats->PredictedLto = *offer;
    auto const* segment = field("player_stats.predicted_segment.source");
    // Kept as text, but only if it reads as a whole number: "12" is taken, while "gold" leaves the
    // earlier value in place.
    if (segment && ReadNumber<int>(*segment)) stats->PredictedSegmentText = *segment;
    auto const* segment2 = field("player_stats.predicted_segment_2.source");
    if (segment2 && ReadNumber<int>(*segment2)) stats->PredictedSegment2Text = *segment2;
    stats->Write();
}

}
