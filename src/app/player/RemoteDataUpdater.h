// Keeps this device in step with the server: the player's data, reference data and the groups of tests. A sign-in
// fetches everything; pauses, matches and purchases send what has changed.
#pragma once
#include "core/Callback.h"
#include "core/collections/OrderedMap.h"

#include <optional>
#include <string>

namespace RemoteDataUpdater {

// After every sign-in. When the server's copy of the player's data is newer, it replaces this device's. `ready` runs
// when all is loaded. A potential new player has just signed in by hand.
void BulkUpdate(bool potentialNewUser, Callback ready);

// Reference data is loaded and somebody is signed in.
bool IsReadyForUpdate();

// Sends changed records, and tells the server which ones were deleted. The callback runs after a success only.
void UploadPlayerData(Callback callback = {});
// Fetches the server's own changes; gifts go to the mailbox at once, the rest waits for the lobby.
void GetInventoryRevisions();

// At once when an update is under way already.
void UpdateReferenceData(Callback onComplete = {});
// What the server chooses test groups by.
OrderedMap<std::string, std::optional<std::string>> GetABTestFilterCriteria();
// The groups have changed since reference data was loaded last.
bool ABTestsUpdated();
void OnRefDataReloaded();

// What the server foresees of the player stands in fields of the profile that the settings name.
void ApplyUserProfileFields(OrderedMap<std::string, std::string> const& profile);

}
