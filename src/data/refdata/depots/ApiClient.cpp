/*
 * Fetches the list of depots on offer and single depots, each as a request with a callback for
 * success and one for failure. The manifest is parsed in memory, whereas a depot goes to a file.
 * Failed requests and unreadable manifests are logged here, so the failure callbacks carry no
 * reason.
 */
#include "data/refdata/depots/ApiClient.h"

#include "core/collections/ListExtensions.h"
#include "core/numbers/Numbers.h"
#include "core/texts/Utf8.h"
#include "data/refdata/Log.h"
#include "engine/values/Json.h"

namespace Com::Tarv::RefData {
namespace {

constexpr std::string_view manifestPath = "/api/depots/manifest";

// A refused request and an unreadable answer both end as nullopt, so the caller has a single
// failure path.
std::optional<GetManifestResponse> ReadManifest(HttpResponse const& response) {
    auto const request = "GET '" + std::string(manifestPath) + "'";
    if (!response.Succeeded()) {
        Log::Error("Error calling " + request + " - status: " + NumberText(response.Status) +
                   " message: " + response.Body.value_or(response.Error));
        return std::nullopt;
    }
    try {
        return GetManifestResponse::Parse(response.Body.value_or(""));
    } catch (std::exception const& cause) {
        Log::Exception(Failure("Error parsing " + request + " response. " + cause.what()));
        return std::nullopt;
    }
}
}

GetManifestResponse GetManifestResponse::Parse(std::string_view json) {
    auto const answer = Json::Parse(json);
    GetManifestResponse manifest;
    // Optional: without a text here `BuildId` stays empty, and the manifest still counts.
    if (auto const& buildId = answer["buildId"]; buildId.IsText()) manifest.BuildId = buildId.AsText();
    for (auto const& depot : answer["depots"].Items()) {
        manifest.Depots.push_back(
            {depot["reference"].AsText(), depot["url"].AsText(), Utf8::ToLower(depot["checksum"].AsText())});
        // The checksum becomes a file name in the cache. One bad entry fails the whole manifest,
        // so no partial list reaches `onSuccess`.
        if (!IsFileName(manifest.Depots.back().Checksum))
            throw InvalidFormat("Not a checksum: \"" + manifest.Depots.back().Checksum + "\"");
    }
    return manifest;
}

void ApiClient::GetDepotManifest(std::vector<std::string> const& depotReferences,
                                 std::function<void(GetManifestResponse const&)> onSuccess,
                                 std::function<void()> onFailure) {
    Request({.Address = std::string(manifestPath) + "?depotReferences=" + ListExtensions::Join(depotReferences, ","),
             .Headers = {{"Accept", "application/json"}, {"Content-Type", "application/json"}}},
            [=](HttpResponse const& response) {
                // Only the parsing is guarded in `ReadManifest`; what `onSuccess` throws isn't
                // caught here and doesn't lead to `onFailure`.
                if (auto const manifest = ReadManifest(response))
                    onSuccess(*manifest);
                else
                    onFailure();
            });
}

void ApiClient::GetDepot(std::string const& url, std::filesystem::path const& depotPath,
                         std::function<void()> onSuccess, std::function<void()> onFailure) {
    // Copies of `url` and the callbacks are captured, since the answer comes after this call has
    // returned.
    Request({.Address = url,
             .Headers = {{"Accept", "application/msgpack"}, {"Content-Type", "application/json"}},
             .File = depotPath},
            [=](HttpResponse const& response) {
                if (response.Succeeded()) return onSuccess();
                Log::Error("Error downloading depot at '" + url + "' - status: " + NumberText(response.Status));
                onFailure();
            });
}

}
