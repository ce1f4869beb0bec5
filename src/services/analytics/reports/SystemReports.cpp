/*
 * Reports sign-ins, data exchange, web requests, A/B tests and loading phases as analytics events.
 * Each function maps its arguments onto the generic fields of an EventData or GenericEvent and
 * passes the result to Send; successful sign-ins and joined tests also go to AppAnalyticsLogger.
 * Small lookups turn provider and scene names into the service's words, and a name they do not
 * know means that no report is made. Nothing is remembered between calls, so callers must supply
 * both the old and the new state where a change is reported.
 */
#include "services/analytics/reports/SystemReports.h"

#include "core/web/ApiClient.h"
#include "core/web/legacy/TarvRequest.h"
#include "data/sync/InventoryRecords.h"
#include "data/targeting/ABAssignments.h"
#include "engine/frame/Guard.h"
#include "services/analytics/events/StandardEvents.h"
#include "services/analytics/sdk/AppAnalyticsLogger.h"

namespace QuizoraLogger {
namespace {

// A way to sign in, and the words that its reports begin with. A guest never signs out.
struct SignInWay {
    std::string_view provider;
    std::string type;
    std::string signIn;
    std::string signOut;
};

// Matches the provider's name exactly, case included. The list lives only as long as the loop, so
// the match is returned as a copy. An unknown provider gives std::nullopt, on which the callers
// stay silent.
std::optional<SignInWay> WayOf(std::string_view providerName) {
    for (SignInWay const& way : {SignInWay{"facebook", "facebook_connect", "facebook_login", "fb_logout"},
                                 {"google_play", "googleplay", "googleplay_login", "googleplay_logout"},
                                 {"game_center", "gamecenter", "gamecenter_login", "gamecenter_logout"},
                                 {"sign_in_with_apple", "apple", "apple_login", "apple_logout"},
                                 {"guest_auth", "guest", "guest_login", ""}})
        if (way.provider == providerName) return way;
    return std::nullopt;
}

// The names under which the service knows the kinds of values.
char const* KindName(Json const& value) {
    switch (value.Type()) {
    case Json::Kind::Bool: return "System.Boolean";
    case Json::Kind::Integer: return "System.Int64";
    case Json::Kind::Double: return "System.Double";
    case Json::Kind::Text: return "System.String";
    default: return "System.Object";
    }
}

// Fits a revision into the generic fields: the reason becomes the rank, the attribute the
// placement and the value the provider. The status is left unset, which lets
// InventoryAdjustmentError put its error there.
EventData RevisionFacts(RemotePlayerDataManager::InventoryRevision const& revision) {
    // An empty text goes out as the word "null" and not as an empty field.
    auto const orNull = [](std::string const& text) { return text.empty() ? "null" : text; };
    EventData facts;
    facts.SetRank(revision.Reason)
        .SetTransactionId(orNull(revision.Id))
        .SetItem(orNull(revision.ItemReference))
        .SetPlacement(orNull(revision.Attribute));
    Json const& value = revision.Value;
    // A null value leaves type and provider out altogether. A text is sent as it is, without
    // passing through Write(), so that it gains no JSON quotes; the integer 5 goes out as type
    // System.Int64 and provider "5".
    if (!value.IsNull()) facts.SetType(KindName(value)).SetProvider(value.IsText() ? value.AsText() : value.Write());
    return facts;
}

// A join is told to both services, while ABTestExit only uses Send. AppAnalyticsLogger is given
// plain strings, so a missing name or group becomes an empty one there.
void JoinTest(Com::Tarv::Trebbit::ABAssignment const& assignment) {
    Send(Com::Tarv::Ondex::ABJoin(assignment.TestName, assignment.AssignedGroup));
    Utilities::AppSdkUtils::AppAnalyticsLogger::Instance().SendABJoinEvent(assignment.TestName.value_or(""),
                                                                           assignment.AssignedGroup.value_or(""));
}

// A scene without a logging name yields std::nullopt, and then neither its start nor its end is
// reported.
void LoadingScreen(std::string const& name, std::string_view scene) {
    if (auto const known = PerformanceLogger::SceneNameToLoggingDataName(scene))
        Send("application", name, EventData().SetName(known));
}

}

void OnAuthSuccess(std::string_view providerName) {
    auto const way = WayOf(providerName);
    if (!way) return;
    Send(way->type, way->signIn + "_success");
    // Guests count as logins here too, under the type "guest".
    Utilities::AppSdkUtils::AppAnalyticsLogger::Instance().SendLoginEvent(way->type);
}

void OnAuthFail(std::string_view providerName) {
    if (auto const way = WayOf(providerName)) Send(way->type, way->signIn + "_fail");
}

void OnUnlinkSuccess(std::string_view providerName) {
    // The guest entry has an empty signOut; without this test a guest would be reported under the
    // bare name "_success".
    if (auto const way = WayOf(providerName); way && !way->signOut.empty()) Send(way->type, way->signOut + "_success");
}

void OnUnlinkFail(std::string_view providerName) {
    // The suffix differs from that of a failed sign-in: Facebook gives "fb_logout_failure" here
    // but "facebook_login_fail" in OnAuthFail.
    if (auto const way = WayOf(providerName); way && !way->signOut.empty()) Send(way->type, way->signOut + "_failure");
}

void FacebookFriendCount(int friendCount) {
    Send("facebook_connect", "facebook_friends", EventData().SetAmount(friendCount));
}

void AppTrackingStatusChange(std::string const& status) {
    Send("application", "app_tracking_status_change", EventData().SetStatus(status));
}

// Both candidates go into the categories and the winner into the status, so comparing the three
// tells which account was kept.
void ConflictResolution(std::string const& userId1, std::string const& userId2, std::string const& chosenUserId) {
    Send("client_metric", "full_game_reset",
         EventData().SetCategoryOne(userId1).SetCategoryTwo(userId2).SetStatus(chosenUserId));
}

// The generic fields carry other meanings here: the status holds the measured value, the item the
// git revision and the location the scene.
void ClientStatsTracking(std::string const& measurementName, std::string const& measurementValue,
                         std::string const& gitRevision, std::string const& sceneName, std::string const& platform) {
    Send("application", "client_stats_tracker",
         EventData()
             .SetName(measurementName)
             .SetStatus(measurementValue)
             .SetLocation(sceneName)
             .SetItem(gitRevision)
             .SetType(platform));
}

// The inventory token is the common thread: the same one passed here, to SendRemoteDataResponse
// and to RemoteDataApplied lets the three reports be joined into one exchange.
void SendRemoteData(std::string const& inventoryToken) {
    Send("client_metric", "remote_data_send", EventData().SetInventoryToken(inventoryToken));
}

void SendRemoteDataResponse(bool success, std::string const& inventoryToken) {
    Send("client_metric", "remote_data_send_response",
         EventData().SetStatus(success ? "success" : "failure").SetInventoryToken(inventoryToken));
}

void RemoteDataApplied(std::string const& inventoryToken) {
    Send("client_metric", "remote_data_apply", EventData().SetInventoryToken(inventoryToken));
}

void InventoryAdjustment(RemotePlayerDataManager::InventoryRevision const& revision) {
    Send("client_metric", "inventory_adjustment", RevisionFacts(revision));
}

void InventoryAdjustmentError(RemotePlayerDataManager::InventoryRevision const& revision, std::string const& error) {
    Send("client_metric", "inventory_adjustment_error", RevisionFacts(revision).SetStatus(error));
}

void FailedPlayerDataDeserialization(std::string const& reference, std::string const& issue, bool gotFixed) {
    Send("client_metric", "json_deserializaion", EventData().SetSource(reference).SetName(issue).SetCorrect(gotFixed));
}

// Builds a GenericEvent instead of an EventData, because these facts go under keys of their own.
void LogWebRequest(Com::Tarv::ApiClient::FailedRequest const& failed) {
    Guard("the report of a failed request", [&] {
        HttpResponse const& response = failed.Response;
        Com::Tarv::Ondex::GenericEvent event("client_metric", "http_request");
        // A response without a body is reported with a length of -1, which keeps it apart from an
        // empty body of length 0. HTTP errors and network errors are separate flags.
        event.AddEventData("tarv_request_id", *failed.Request.Headers.Find("X-Tarv-Request-Id"))
            .AddEventData("method", failed.Request.Method)
            .AddEventData("url", failed.Request.Address)
            .AddEventData("status", response.Status)
            .AddEventData("duration_ms", failed.DurationMs)
            .AddEventData("uploaded_bytes", response.BytesUp)
            .AddEventData("downloaded_bytes", response.BytesDown)
            .AddEventData("response_byte_length", response.Body ? std::ssize(*response.Body) : -1)
            .AddEventData("http_error", response.HasErrorStatus())
            .AddEventData("network_error", response.NetworkFailed());
        // The error message and the retry count are sent only when there is something to tell, so
        // an event without "retry_attempt" stands for a request whose RetryAttempt was not above
        // 0.
        if (!response.Error.empty()) event.AddEventData("error_message", response.Error);
        if (failed.RetryAttempt > 0) event.AddEventData("retry_attempt", failed.RetryAttempt);
        Send(std::move(event));
    });
}

void FailedNetworkRequest(Tarv::Library::Web::WebRequest const& request,
                          Tarv::Library::Web::TarvRequest const* tarvRequest) {
    // Indexed by the value of sendType, so the order must follow that enumeration: 0 is GET, 1 is
    // POST, 2 is DELETE. A value beyond these makes at() throw. The blank at the end of each parts
    // the method from the address in the location.
    static constexpr std::array methods{"GET ", "POST ", "DELETE "};
    EventData facts;
    facts.SetLocation(methods.at(static_cast<std::size_t>(request.sendType)) + request.endpointUrl);
    // tarvRequest may be null, and its headers may lack a status; in both cases the report goes
    // out without one.
    if (auto const* status = tarvRequest ? tarvRequest->ResponseHeaders().Find("STATUS") : nullptr)
        facts.SetStatus(*status);
    Send("client_metric", "platform_request", facts);
}

// Compares two sets of assignments by test name. With A:1, B:2, C:3 before and A:1, B:4, D:5 now,
// A is silent, B exits 2 and joins 4, D is joined, and C, the only one left over, exits 3.
void AbTestChanges(std::vector<Com::Tarv::Trebbit::ABAssignment> const& now,
                   std::vector<Com::Tarv::Trebbit::ABAssignment> const& before) {
    // A copy to strike matches from; whatever remains after the loop is no longer assigned.
    auto left = before;
    for (auto const& assignment : now) {
        auto const old = std::ranges::find(left, assignment.TestName, &Com::Tarv::Trebbit::ABAssignment::TestName);
        if (old == left.end()) {
            JoinTest(assignment);
            continue;
        }
        if (old->AssignedGroup != assignment.AssignedGroup) {
            // An empty or missing old group was no real membership, so there is nothing to exit
            // and only the join is reported.
            if (!old->AssignedGroup.value_or("").empty()) ABTestExit(old->TestName, old->AssignedGroup);
            JoinTest(assignment);
        }
        // Struck off last, because `old` points into this vector and is read above. Left in, a
        // test that is still assigned would be reported below as dropped.
        left.erase(old);
    }
    for (auto const& dropped : left) ABTestExit(dropped.TestName, dropped.AssignedGroup);
}

void ABTestExit(EventData::Text const& test, EventData::Text const& group) {
    Send("ab_test", "exit_experiment", EventData().SetExperimentName(test).SetExperimentGroup(group));
}

// Scene names are matched exactly. "Game" is logged as "match_start" and "Results" as
// "match_results".
EventData::Text PerformanceLogger::SceneNameToLoggingDataName(std::string_view scene) {
    if (scene == "Lobby") return "lobby";
    if (scene == "Game") return "match_start";
    if (scene == "Results") return "match_results";
    return std::nullopt;
}

void PerformanceLogger::LoadingScreenStart(std::string_view scene) { LoadingScreen("loading_screen_start", scene); }

void PerformanceLogger::LoadingScreenEnd(std::string_view scene) { LoadingScreen("loading_screen_end", scene); }

// This and the functions below only mark a moment; no duration is computed here, so each start
// needs its matching end call.
void PerformanceLogger::PreAuthenticationStart() { Send("application", "splash_pre_login_start"); }

void PerformanceLogger::PreAuthenticationEnd() { Send("application", "splash_pre_login_end"); }

void PerformanceLogger::PostAuthenticationStart() { Send("application", "splash_post_login_start"); }

void PerformanceLogger::PostAuthenticationEnd() { Send("application", "splash_post_login_end"); }

void PerformanceLogger::RefDataDownloadStart() { Send("application", "ref_data_download_start"); }

void PerformanceLogger::RefDataDownloadEnd() { Send("application", "ref_data_download_end"); }

// The match id is read at the moment of the call, here and in MatchmakingEnd, so the pair shares
// an id only if it stays the same in between.
void PerformanceLogger::MatchmakingStart() {
    Send("application", "matchmaking_start", EventData().SetMatchId(MatchId()));
}

void PerformanceLogger::MatchmakingEnd() { Send("application", "matchmaking_end", EventData().SetMatchId(MatchId())); }
}
