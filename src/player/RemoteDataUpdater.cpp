/*
 * Drives the exchange of the player's data with the server. BulkUpdate gathers the server's copy,
 * reference data and questions; when all three are done, BulkUpdateComplete stores the copy, loads
 * the services on top of it and sends everything up if the server had nothing. Uploads go one at a
 * time, and calls made meanwhile wait in a list, while deletions run in batches beside them. The
 * callbacks share their state through Pending(). The inventory token says which version of the
 * records this device holds, so it must never get ahead of the rows in the database.
 */
#include "player/RemoteDataUpdater.h"

#include "app/Quizora.h"
#include "core/flow/ActionQueue.h"
#include "core/scheduling/GroupLock.h"
#include "core/texts/Language.h"
#include "core/time/QzoSystemTime.h"
#include "data/PlayerDataEvents.h"
#include "data/local/Database.h"
#include "data/local/PlayerDataHelper.h"
#include "data/local/StoredDate.h"
#include "data/local/Transaction.h"
#include "data/local/UserDataStore.h"
#include "data/refdata/RefDataService.h"
#include "data/settings/SettingsStore.h"
#include "data/sync/RemotePlayerDataManager.h"
#include "data/targeting/ABAssignments.h"
#include "engine/frame/Guard.h"
#include "engine/frame/RunState.h"
#include "engine/services/Device.h"
#include "lobby/tutorial/FTUEManager.h"
#include "match/questions/QuestionStore.h"
#include "player/PlayerDataMigrator.h"
#include "player/PlayerDataReviser.h"
#include "player/PlayerStats.h"
#include "player/User.h"
#include "rewards/PlayerItemStore.h"
#include "services/authentication/QzoAuthService.h"
#include "services/authentication/StandAloneAuthHelper.h"
#include "services/language/LocaleManager.h"
#include "services/profiles/QzoUserProfileService.h"
#include "services/purchases/library/IapManager.h"

namespace Remote = RemotePlayerDataManager;
using Com::Tarv::RefData::RefDataService;
using Com::Tarv::Trebbit::ABAssignment;

namespace RemoteDataUpdater {
namespace {

// What the branches of a sign-in bring along for its end.
struct SignIn {
    // Empty when no copy came, and again once ApplyDownloadedPlayerData has taken it.
    Remote::Copy downloadedPlayerData;
    std::string createdAtDate; // only for a new player
    bool byHand = false;
    // Set by StoreCopy, and used up at the end of BulkUpdateComplete, which then uploads.
    bool serverHasNothing = false;
};

struct Updates {
    bool refDataUpdateInProgress = false;
    // Rows whose deletion the server has not answered yet. Uploads leave them out, and while there
    // are some, no second chain of deletions starts.
    PlayerData::RowKeys beingDeleted;
    // A weak pointer, so that a request whose callback is dropped without an answer doesn't block
    // later uploads: the flag expires along with the callback.
    std::weak_ptr<bool> uploadUnderWay; // held by whoever waits for its answer
    std::vector<std::pair<Callback, Callback>> laterUploads;
    SignIn signIn;

    // Both flags are globals from the header and would outlive this state, so they are lowered
    // with it.
    ~Updates() { DataConflictPresent = ABTestsUpdated = false; }
};
Updates& Pending() { return RunState<Updates>(); }

void MarkAsNewPlayer() {
    // Kept in memory besides being stored, because BulkUpdateComplete writes it once more after
    // the server's copy and the account's data have been applied.
    Pending().signIn.createdAtDate = QzoSystemTime::Now().ToString("yyyy-MM-ddTHH:mm:ss.fffffffK");
    UserDataStore::Set(Model::User::START_DATE_KEY, Pending().signIn.createdAtDate);
}

// Runs only near the end of a sign-in. Until then the stored owner is still the one from before,
// which is what RecordsAreThisPlayers has to compare with.
void StoreInventoryToken() {
    UserDataStore::Set(Remote::INVENTORY_TOKEN, Remote::InventoryToken(), false);
    UserDataStore::Set(Remote::INVENTORY_OWNER, QzoAuthService::Instance().UserId(), false);
}

// Devices from before the owner was noted: whoever signed in by hand may be somebody else.
bool RecordsAreThisPlayers() {
    auto const owner = PlayerData::Read<Model::UserData>(Remote::INVENTORY_OWNER);
    return owner ? owner->Value == QzoAuthService::Instance().UserId() : !Pending().signIn.byHand;
}

// The token says which version this device holds, so it is stored with the copy and counts only once both are in the
// file. Otherwise this device's older data would go up under the new token.
bool StoreCopy(Remote::QueryResponse const& copy) {
    Com::Tarv::Sqlite::Transaction transaction;
    // The server has lost the records, or never got them: then this device brings them back.
    Pending().signIn.serverHasNothing = copy.Items->empty() && RecordsAreThisPlayers();
    // With all rows dirty, the upload at the end of the sign-in picks up the complete records. An
    // empty copy for somebody else takes the other branch and revives nothing.
    if (Pending().signIn.serverHasNothing)
        PlayerData::SetAllDirtyFlags(true);
    else
        PlayerData::WriteEntries(*copy.Items);
    Model::UserData const token(Remote::INVENTORY_TOKEN, copy.Token);
    token.Write(false);
    transaction.Commit();
    // Read back after the commit: unless the stored token is the copy's, Remote isn't told of the
    // new version, and the caller learns that the copy was not applied.
    auto const stored = PlayerData::Read<Model::UserData>(token.Reference);
    if (!stored || stored->Value != copy.Token) return false;
    Remote::Initialize(copy.Token);
    return true;
}

// A text that is no number changes nothing.
void SetPlayerStatsPredictedSegment(PlayerStats& stats, std::string const& text) {
    if (auto const segment = ReadNumber<int>(text)) stats.SetPredictedSegment(segment);
}
void SetPlayerStatsPredictedSegment2(PlayerStats& stats, std::string const& text) {
    if (auto const segment = ReadNumber<int>(text)) stats.SetPredictedSegment2(segment);
}

// What the server foresees of the player stands in fields of his profile that the settings name.
void FetchUserProfileFields() {
    Services::UserProfile::QzoUserProfileService::FetchUserProfile([](auto const& profile) {
        auto const field = [&](std::string_view setting) {
            return profile.get_if(SettingsStore::GetString(setting).value_or(""));
        };
        // A field that the profile lacks gives a null pointer below, and the value known so far
        // stays.
        auto& stats = *PlayerStats::GetUserInstance();
        if (auto const* offer = field(Model::Settings::PLAYER_STATS_PREDICTED_LTO_SOURCE))
            stats.SetPredictedLto(*offer);
        if (auto const* segment = field(Model::Settings::PLAYER_STATS_PREDICTED_SEGMENT_SOURCE))
            SetPlayerStatsPredictedSegment(stats, *segment);
        if (auto const* segment = field(Model::Settings::PLAYER_STATS_PREDICTED_SEGMENT_2_SOURCE))
            SetPlayerStatsPredictedSegment2(stats, *segment);
    });
}

// One upload serves all who waited, since it collects the dirty rows when it starts: three waiting
// calls cost one request, and all three hear its outcome.
void UploadWhatWaited() {
    // The list is emptied before the upload begins, so that calls made during it gather in a new
    // one and are not lost or answered twice.
    auto const waiting = std::exchange(Pending().laterUploads, {});
    if (waiting.empty()) return;
    UploadPlayerData(
        [waiting] {
            for (auto const& [onSuccess, onFailure] : waiting) SafeInvoke(onSuccess);
        },
        [waiting] {
            for (auto const& [onSuccess, onFailure] : waiting) SafeInvoke(onFailure);
        });
}

void BulkUpdateComplete() {
    auto& account = QzoAuthService::Instance();
    // True whenever a copy was stored, also when it belongs to the same player. This has to come
    // before the reload below, which would otherwise load the rows from before the sign-in.
    bool const anotherPlayer = ApplyDownloadedPlayerData(true);
    Quizora::InitializePreRefAndPlayerDataServices();
    RefDataService::Instance().Reload();
    // The groups may have changed during this very sign-in. The reload has caught up with that, so
    // the flag falls.
    OnRefDataReloaded();
    RefDataService::Instance().WithShippedAsFallback([&](bool again) {
        account.UpdateUserDataToBest();
        PlayerDataHelper::Reload();
        PlayerDataHelper::SetupPlayerDataReliantServices(anotherPlayer || again);
    });
    if (!Pending().signIn.createdAtDate.empty())
        UserDataStore::Set(Model::User::START_DATE_KEY, Pending().signIn.createdAtDate);
    PlayerDataMigrator::Migrate();
    // One that fails is tried again in the lobby; the player goes on.
    Guard("the server's changes", [] {
        if (PlayerDataReviser::ApplyRevisions(Remote::Revisions(), *Quizora::User)) PlayerDataHelper::FullReload();
    });
    StandAloneAuthHelper::NoteLinkedFacebook();
    account.EnsureGuestCredentialExists();
    StoreInventoryToken();
    // Cleared before the call, so that one sign-in causes one such upload. The owner and token are
    // noted by now.
    if (std::exchange(Pending().signIn.serverHasNothing, false)) UploadPlayerData();
    FetchUserProfileFields();
}

// A device without a token asks again.
void FetchCopy(int tries, std::function<void(Remote::Copy)> onComplete) {
    Remote::SyncData([=](Remote::Copy copy) {
        // Three tries mean two repeats at most, and the last answer is passed on even if it is
        // empty. With a token an empty answer goes on at once, and the caller judges what it
        // means.
        if (copy || !Remote::IsNewUser() || tries <= 1) return onComplete(std::move(copy));
        FetchCopy(tries - 1, onComplete);
    });
}

// The first is both the key of the row in an upload and the `reference` of the record in the
// server's answer.
constexpr char const *STATS = "player_stats:player_stats", *LOGIN_TIME = "last_login_time_string";

// The login that this device told the server last, and those whose answers are missing: one of them is the server's.
// After a clock that was ahead it may be later than the next ones.
constexpr char const* SENT_LOGINS = "inventory_logins";

// Tells whether the player has been active on another device since. If the last login here was on
// Monday and the server has one from Wednesday, the answer on Thursday is yes, unless this device
// sent Wednesday's itself. A login later than now doesn't count.
bool ServerKnowsLaterVisit(Remote::Copy const& records) {
    auto const own = PlayerData::Read<PlayerStats>("player_stats");
    if (!own || !records || !records->Items) return false;
    auto const sent = PlayerData::Read<Model::UserData>(SENT_LOGINS);
    return std::ranges::any_of(*records->Items, [&](Json const& record) {
        if (!record.IsObject() || !(record["reference"] == Json(STATS))) return false;
        Json const& text = record[LOGIN_TIME];
        // Logins are compared as texts, so one is recognised as this device's own only in exactly
        // the form in which it was sent.
        if (!text.IsText() || (sent && sent->Value.find(text.AsText()) != std::string::npos)) return false;
        DateTime const time = ReadStoredDate("RemoteDataUpdater", text.AsText());
        return time > own->LastLoginTime() && time <= QzoSystemTime::Now();
    });
}

// Has to run before the request leaves: the server may store the login though its answer gets
// lost. Unanswered logins pile up, separated by spaces, until a successful upload cuts the list
// down to its own. The result is empty if the upload carries no login, and then the list stays as
// it is.
std::string NoteLoginIn(Json const& updates) {
    Json const& stats = updates[STATS];
    if (!stats.IsObject() || !stats[LOGIN_TIME].IsText()) return "";
    std::string const login = stats[LOGIN_TIME].AsText(), sent = UserDataStore::GetString(SENT_LOGINS, "");
    if (sent.find(login) == std::string::npos) UserDataStore::Set(SENT_LOGINS, sent + " " + login, false);
    return login;
}

// Whoever restores a backup holds older records under a token that may still be the newest.
void FetchCopyUnlessCurrent(std::function<void(Remote::Copy)> onComplete) {
    struct Answers {
        Remote::Copy Copy, Public;
    };
    auto const answers = std::make_shared<Answers>();
    GroupLock both([=] {
        // A copy that has come is used as it is. Without one, the token is believed unless the
        // player's public stats show a later visit elsewhere; only then are the records asked for
        // again.
        if (answers->Copy || !Remote::TokenIsValid() || !ServerKnowsLaterVisit(answers->Public))
            return onComplete(std::move(answers->Copy));
        Remote::DistrustToken();
        Remote::QueryInventory(onComplete);
    });
    auto const keep = [&](Remote::Copy Answers::*place) {
        return [=, key = both.GetNewKey()](Remote::Copy copy) {
            (*answers).*place = std::move(copy);
            key();
        };
    };
    // Both keys are taken before either request starts. For a device without a token the public
    // answer is given at once, and it would otherwise complete the group before the copy is there.
    auto const keepCopy = keep(&Answers::Copy), keepPublic = keep(&Answers::Public);
    Remote::IsNewUser() ? keepPublic({})
                        : Remote::GetPlayerStats(AuthUserData::UserId(), keepPublic, [=] { keepPublic({}); });
    FetchCopy(3, keepCopy);
}

bool SameGroups(std::vector<ABAssignment> const& one, std::vector<ABAssignment> const& other) {
    auto const same = [](ABAssignment const& a, ABAssignment const& b) {
        return a.TestName == b.TestName && a.AssignedGroup == b.AssignedGroup;
    };
    // Order doesn't matter: a list with groups 1 and 2 equals one with 2 and 1 if the tests match.
    // Lists of different lengths are never the same.
    return std::ranges::is_permutation(one, other, same);
}

void HearOfGroups(std::vector<ABAssignment> const& now, std::vector<ABAssignment> const& before) {
    PlayerDataEvents::AbTestChanges(now, before);
    // The flag is only raised here. A later fetch without changes must not hide an earlier change
    // that reference data hasn't been reloaded for.
    if (!SameGroups(now, before)) ABTestsUpdated = true;
}

void UpdateABAssignments(Callback const& onComplete) {
    namespace Trebbit = Com::Tarv::Trebbit::ABTests;
    // Kept from before the fetch for the comparison. When the fetch fails, nothing is compared,
    // but onComplete still runs, because the queue in UpdateReferenceData waits for it.
    auto const before = Trebbit::ABAssignments();
    Trebbit::FetchAssignments(QzoAuthService::Instance().UserId(), GetABTestFilterCriteria(),
                              [before, onComplete](bool success) {
                                  if (success) HearOfGroups(*Trebbit::ABAssignments(), *before);
                                  SafeInvoke(onComplete);
                              });
}

// One batch after the other, until nothing is left or one fails; what is left goes with the next upload.
void SendInventoryItemsToDelete() {
    // With the setting off, the server isn't told: the rows marked as deleted just go from this
    // device.
    if (!SettingsStore::GetBool(Model::Settings::SERVER_SIDE_INVENTORY_DELETE_ENABLED))
        return PlayerData::DeleteLocal(PlayerData::ReadAllDeleted());
    auto const batch = PlayerData::ReadDeleted(
        SettingsStore::GetInt(Model::Settings::SERVER_SIDE_INVENTORY_DELETE_MAX_SIMULTANEOUS_DELETES));
    if (batch.empty()) return;
    Pending().beingDeleted = batch;
    // Also one that failed may have reached the server.
    auto const end = [] { PlayerData::MarkRevivedAsDirty(std::exchange(Pending().beingDeleted, {})); };
    auto const onServerDeleteSuccess = [batch, end](auto const&...) {
        // Must come before the next round, which fills beingDeleted with its own batch. With a
        // limit of 50 and 120 deleted rows, the requests carry 50, 50 and 20, and the call after
        // them finds nothing and ends the chain.
        end();
        PlayerData::DeleteLocal(batch);
        SendInventoryItemsToDelete();
    };
    Remote::SendInventoryItemsToDelete(batch, onServerDeleteSuccess, [end](auto const&...) { end(); });
}

// Loading finds the rows that can't be read; then the server is asked for its own.
void RepairDamagedRows(Callback const& done) {
    if (!Remote::TokenIsValid() || !PlayerData::HasDamagedRows()) return void(SafeInvoke(done));
    Remote::PeekAtInventory([done, token = Remote::InventoryToken()](Remote::Copy const& copy) {
        // Guard keeps a failed repair in here, so that `done` runs all the same and the sign-in
        // comes to its end.
        Guard("repairing the player's data", [&] {
            // The token may have changed while the answer was on its way, and then the copy might
            // not fit the rows that are here now.
            if (!copy || token != Remote::InventoryToken()) return;
            PlayerData::RepairDamagedRows(*copy->Items);
            PlayerDataHelper::FullReload();
        });
        SafeInvoke(done);
    });
}

// A row that can't be read stays here: it must never replace a good one on the server.
std::vector<PlayerData::DatabaseRecord> ReadableDirtyRows(Json& updates) {
    // The rows returned are exactly those put into `updates`. UploadPlayerData marks just these as
    // clean, so one that is left out stays dirty for a later upload.
    auto rows = PlayerData::ReadAllDirty();
    std::erase_if(rows, [&](auto const& row) {
        if (Pending().beingDeleted.contains(row.Key())) return true; // it would race its own deletion
        auto const content = row.Content();
        if (content) updates.Set(row.Key(), *content);
        return !content;
    });
    return rows;
}

}

void BulkUpdate(bool potentialNewUser, Callback ready, Callback withoutCopy) {
    // A date left from an earlier sign-in would otherwise be stored as this player's start date.
    Pending().signIn.createdAtDate.clear();
    Pending().signIn.byHand = potentialNewUser;
    GroupLock everything([ready, withoutCopy] {
        if (withoutCopy && Remote::IsNewUser() && !Pending().signIn.downloadedPlayerData) return withoutCopy();
        Guard("the end of a sign-in", BulkUpdateComplete);
        RepairDamagedRows(ready);
    });
    // All three keys are taken before any work starts, so that a step that finishes at once can't
    // end the sign-in alone.
    auto const referenceDataDone = everything.GetNewKey();
    auto const playerDataDone = everything.GetNewKey();
    auto const questionsDone = everything.GetNewKey();

    // For a potential new player this waits for the copy: only an empty one shows that he is new,
    // and his start date must be stored before it goes out as `created_at` in the request for test
    // groups.
    if (!potentialNewUser) UpdateReferenceData(referenceDataDone);
    FetchCopyUnlessCurrent([=](Remote::Copy copy) {
        Pending().signIn.downloadedPlayerData = std::move(copy);
        if (potentialNewUser) {
            // A missing copy is not an empty one: after a failed fetch nobody is taken for a new
            // player.
            if (Pending().signIn.downloadedPlayerData && Pending().signIn.downloadedPlayerData->Items->empty())
                MarkAsNewPlayer();
            UpdateReferenceData(referenceDataDone);
        }
        playerDataDone();
    });
    QuestionStore::FetchPackIfRequired(questionsDone);
}

// At a sign-in it is forced: there the server's copy wins, also over what this device never sent.
bool ApplyDownloadedPlayerData(bool force) {
    if (!Pending().signIn.downloadedPlayerData) return false;
    if (!force && !Remote::IsNewUser() && PlayerData::GetDirtyCount() > 0) {
        // The copy stays in Pending(), so a later forced call can still apply it.
        DataConflictPresent = true;
        return false;
    }
    // Taken out first, so that a copy is tried once only, even if storing it fails.
    auto const copy = *std::exchange(Pending().signIn.downloadedPlayerData, std::nullopt);
    PlayerDataEvents::Synchronisation("remote_data_apply", copy.Token, std::nullopt);
    if (StoreCopy(copy)) return true;
    // They were meant for the copy.
    Remote::Revisions().clear();
    return false;
}

bool IsReadyForUpdate() {
    auto const& referenceData = RefDataService::Instance();
    return referenceData.Initialized() && referenceData.Loaded() && QzoAuthService::Instance().IsAuthenticated() &&
           !FTUEManager::TransactionInProgress();
}

void UploadPlayerData(Callback onSuccess, Callback onFailure) {
    // Of two at once the older might arrive last, and the server would keep its records.
    if (!Pending().uploadUnderWay.expired()) return void(Pending().laterUploads.emplace_back(onSuccess, onFailure));
    auto const underWay = std::make_shared<bool>();
    Pending().uploadUnderWay = underWay;
    PlayerDataEvents::Synchronisation("remote_data_send", Remote::InventoryToken(), std::nullopt);
    Json updates = Json::Object();
    auto const rows = ReadableDirtyRows(updates);
    // A snapshot of the revisions applied so far. One that is applied while the request is under
    // way isn't in it, and so isn't cleared by this answer.
    auto const consumed = PlayerDataReviser::AppliedRevisions();
    auto const hear = [=, login = NoteLoginIn(updates)](bool success) {
        (void)underWay;
        // Reset by hand, because this callback still holds the flag while it runs. Otherwise
        // UploadWhatWaited would find an upload under way and put the calls back in the list for
        // good.
        Pending().uploadUnderWay.reset();
        PlayerDataEvents::Synchronisation("remote_data_send_response", Remote::InventoryToken(), success);
        if (!success) {
            SafeInvoke(onFailure);
            return UploadWhatWaited();
        }
        // Without rows no request has told the server of them.
        if (!rows.empty() && !Remote::RevisionsAreOnTheWay()) PlayerDataReviser::ClearAppliedRevisions(consumed);
        PlayerData::SetClean(rows);
        if (!login.empty()) UserDataStore::Set(SENT_LOGINS, login, false);
        Com::Tarv::Iap::IapManager::Instance().ClaimSafeGrants();
        SafeInvoke(onSuccess);
        UploadWhatWaited();
    };
    Remote::SendInventory(updates, hear, consumed);
    // A chain that is already running reads the deleted rows anew after each batch and so finds
    // new ones itself. A second chain would send the same rows again.
    if (Pending().beingDeleted.empty()) SendInventoryItemsToDelete();
}

bool UploadInProgress() {
    Updates const& pending = Pending();
    return !pending.uploadUnderWay.expired() || !pending.laterUploads.empty() || !pending.beingDeleted.empty();
}

void GetInventoryRevisions() {
    if (!Remote::TokenIsValid()) return;
    Remote::QueryRevision([] {
        // The answer may come at a time when there is no player object to apply it to.
        if (Quizora::User) PlayerDataReviser::ApplyMailRevisions(Remote::Revisions(), *Quizora::User);
    });
}

void UpdateReferenceData(Callback onComplete) {
    if (Pending().refDataUpdateInProgress) return void(SafeInvoke(onComplete));
    Pending().refDataUpdateInProgress = true;
    PlayerDataEvents::RefDataDownload(false);
    ActionQueue queue;
    queue.Enqueue([](Callback resume) { UpdateABAssignments(resume); });
    queue.Enqueue([](Callback resume) { RefDataService::Instance().DownloadUpdates(resume); });
    queue.EnqueueImmediateConsuming([onComplete] {
        PlayerDataEvents::RefDataDownload(true);
        // Lowered before onComplete runs, so that the callback can start another update and isn't
        // turned away.
        Pending().refDataUpdateInProgress = false;
        SafeInvoke(onComplete);
    });
    queue.Start();
}

bool ReferenceDataIsComing() { return Pending().refDataUpdateInProgress; }

OrderedMap<std::string, std::optional<std::string>> GetABTestFilterCriteria() {
    // Without a stored start date, `created_at` is a day in 2010, so the player passes for an old
    // one and not for a new one.
    return {{"app_version", Device::ProductVersion},
            {"created_at", UserDataStore::GetString(Model::User::START_DATE_KEY, "2010-01-01T01:01:00+05:00")},
            {"xp", NumberText(PlayerItemStore::GetQuantity(ItemStore::XP))},
            {"user_id", QzoAuthService::Instance().UserId()},
            {"platform", "android"},
            {"locale", LocaleManager::DeviceLocale()},
            {"language", Language::Key()},
            {"region", Language::Region()}};
}

void OnRefDataReloaded() { ABTestsUpdated = false; }

}
