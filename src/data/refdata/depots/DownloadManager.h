// Brings the cached depots up to date with the server: all that changed, or nothing.
#pragma once
#include "data/refdata/depots/DepotFileManager.h"
#include "data/refdata/depots/RefdsClient.h"

namespace Com::Tarv::RefData {

class DownloadManager {
public:
    using Callback = std::function<void(bool newData)>;

    DownloadManager(std::unique_ptr<ApiClient::IApiConfig> config, DepotFileManager& files, ChecksumRepo& checksums);

    // Whoever asks while an update runs hears the outcome of that one.
    void DownloadUpdates(std::vector<std::string> const& depotReferences, Callback callback);

private:
    struct Batch;

    void Compare(DepotManifest const& manifest);
    void Download(std::vector<DepotManifest::DepotInfo> const& missing);
    void End(bool newData);
    bool Commit();

    RefdsClient client;
    DepotFileManager& depotFileManager;
    ChecksumRepo& checksumRepo;
    bool downloading = false;
    Checksums newChecksums;
    std::vector<Callback> onComplete;
};

}
