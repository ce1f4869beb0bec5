// Asks the server for its depots.
#pragma once
#include "core/web/ApiClient.h"
#include "data/refdata/depots/ChecksumRepo.h"

#include <vector>

namespace Com::Tarv::RefData {

// What the server offers: where each depot is to be had, and the checksum of its content.
struct GetManifestResponse {
    struct DepotInfo {
        std::string Reference;
        std::string Url;
        std::string Checksum; // in lower case
    };

    std::string BuildId;
    std::vector<DepotInfo> Depots;

    // Fails when anything that is needed is missing.
    static GetManifestResponse Parse(std::string_view json);
};

class ApiClient : Tarv::ApiClient::ApiClient {
public:
    using Tarv::ApiClient::ApiClient::ApiClient;

    // One of the two callbacks runs, later, on the main thread.
    void GetDepotManifest(std::vector<std::string> const& depotReferences,
                          std::function<void(GetManifestResponse const&)> onSuccess, std::function<void()> onFailure);
    // The file is there whole, or not at all.
    void GetDepot(std::string const& url, std::filesystem::path const& depotPath, std::function<void()> onSuccess,
                  std::function<void()> onFailure);
};

}
