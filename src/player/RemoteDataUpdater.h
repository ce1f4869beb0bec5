// Keeps this device in step with the server: the player's data, reference data and the groups of tests. A sign-in
// fetches everything; pauses, matches and purchases send what has changed.
#pragma once
#include "core/Callback.h"
#include "core/collections/OrderedMap.h"

#include <optional>
#include <string>

namespace RemoteDataUpdater {

// After every sign-in. When the server's copy of the player's data is newer, it replaces this device's; one without any
// records never replaces those of the same player. `ready` runs when all is loaded. A potential new player has just
// signed in by hand. A device that never had a copy can't do without one: when none arrives, `withoutCopy` runs
// instead.
void BulkUpdate(bool potentialNewUser, Callback ready, Callback withoutCopy = {});

// Puts the copy that came with the last sign-in in the place of what this device has. Unless forced, it keeps changes
// that were never sent, and notes the conflict.
bool ApplyDownloadedPlayerData(bool force);
inline bool DataConflictPresent = false;

// Reference data is loaded, somebody is signed in, and no step of the tutorial is half done.
bool IsReadyForUpdate();

// Sends changed records, and tells the server which ones were deleted. One of the two callbacks runs.
void UploadPlayerData(Callback onSuccess = {}, Callback onFailure = {});
// Something is on its way up, or waits for its turn.
bool UploadInProgress();
// Fetches the server's own changes; gifts go to the mailbox at once, the rest waits for the lobby.
void GetInventoryRevisions();

// At once when an update is under way already.
void UpdateReferenceData(Callback onComplete = {});
bool ReferenceDataIsComing();
// What the server chooses test groups by.
OrderedMap<std::string, std::optional<std::string>> GetABTestFilterCriteria();
// The groups have changed since reference data was loaded last.
inline bool ABTestsUpdated = false;
void OnRefDataReloaded();

}
