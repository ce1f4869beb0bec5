// What is reported of the machinery: accounts, the exchange of the player's data, tests, and how long things take.
#pragma once
#include "services/analytics/QuizoraLogger.h"

namespace Com::Tarv::ApiClient {
struct FailedRequest;
}
namespace Com::Tarv::Trebbit {
struct ABAssignment;
}
namespace RemotePlayerDataManager {
struct InventoryRevision;
}
namespace Tarv::Library::Web {
class TarvRequest;
struct WebRequest;
}

namespace QuizoraLogger {

void OnAuthSuccess(std::string_view providerName);
void OnAuthFail(std::string_view providerName);
void OnUnlinkSuccess(std::string_view providerName);
void OnUnlinkFail(std::string_view providerName);
void FacebookFriendCount(int friendCount);
void AppTrackingStatusChange(std::string const& status);
// Goes under the name of the full reset; its facts tell it apart.
void ConflictResolution(std::string const& userId1, std::string const& userId2, std::string const& chosenUserId);
void ClientStatsTracking(std::string const& measurementName, std::string const& measurementValue,
                         std::string const& gitRevision, std::string const& sceneName, std::string const& platform);

void SendRemoteData(std::string const& inventoryToken);
void SendRemoteDataResponse(bool success, std::string const& inventoryToken);
void RemoteDataApplied(std::string const& inventoryToken);
void InventoryAdjustment(RemotePlayerDataManager::InventoryRevision const& revision);
void InventoryAdjustmentError(RemotePlayerDataManager::InventoryRevision const& revision, std::string const& error);
void FailedPlayerDataDeserialization(std::string const& reference, std::string const& issue, bool gotFixed);
void FailedNetworkRequest(Tarv::Library::Web::WebRequest const& request,
                          Tarv::Library::Web::TarvRequest const* tarvRequest);
void LogWebRequest(Com::Tarv::ApiClient::FailedRequest const& failed);

// A changed group is an exit and a join; an unchanged one is nothing.
void AbTestChanges(std::vector<Com::Tarv::Trebbit::ABAssignment> const& now,
                   std::vector<Com::Tarv::Trebbit::ABAssignment> const& before);
void ABTestExit(EventData::Text const& test, EventData::Text const& group);

namespace PerformanceLogger {
// None for a scene whose loading is not measured.
EventData::Text SceneNameToLoggingDataName(std::string_view scene);
void LoadingScreenStart(std::string_view scene);
void LoadingScreenEnd(std::string_view scene);
void PreAuthenticationStart();
void PreAuthenticationEnd();
void PostAuthenticationStart();
void PostAuthenticationEnd();
void RefDataDownloadStart();
void RefDataDownloadEnd();
void MatchmakingStart();
void MatchmakingEnd();
}
}
