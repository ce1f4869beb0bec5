// Brings the cached depots up to date with the server: all that changed, or nothing.
#pragma once
#include "data/refdata/depots/ApiClient.h"
#include "data/refdata/depots/DepotFileManager.h"

namespace Com::Tarv::RefData {

class DownloadManager {
public:
    using Callback = std::function<void(bool newData)>;

    DownloadManager(std::unique_ptr<Tarv::ApiClient::IApiConfig> config, DepotFileManager& files,
                    ChecksumRepo& checksums);

    // Whoever asks while an update runs hears the outcome of that one.
    void DownloadUpdates(std::vector<std::string> const& depotReferences, Callback callback);

private:
    struct DownloadState;

    void Compare(GetManifestResponse const& manifest);
    void Download(std::vector<GetManifestResponse::DepotInfo> const& missing);
    void End(bool newData);
    bool Commit();

    ApiClient client;
    DepotFileManager& depotFileManager;
    ChecksumRepo& checksumRepo;
    bool downloading = false;
    Checksums newChecksums;
    std::vector<Callback> onComplete;
};

}
