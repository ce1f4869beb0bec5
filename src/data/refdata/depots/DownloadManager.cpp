/*
 * Updates the depot cache in one run: it asks for the manifest, compares its checksums with the
 * current ones, fetches the files that the cache lacks, and commits. Control passes through the
 * client's callbacks from DownloadUpdates to Compare, on to Download if files are missing, and to
 * End, which answers all who wait. New files lie under their own checksums while the repo still
 * names the old ones, so until Commit saves, the current data stays in use.
 */
#include "data/refdata/depots/DownloadManager.h"

#include "core/numbers/Numbers.h"
#include "data/refdata/Log.h"
#include "engine/frame/Guard.h"

#include <utility>

namespace Com::Tarv::RefData {

// The downloads of one update. Some may still be on their way when it has ended: they only count down.
struct DownloadManager::DownloadState {
    std::size_t depotsLeft;
    bool failed = false;
};

DownloadManager::DownloadManager(std::unique_ptr<Tarv::ApiClient::IApiConfig> config, DepotFileManager& files,
                                 ChecksumRepo& checksums)
    : client(std::move(config))
    , depotFileManager(files)
    , checksumRepo(checksums) {}

void DownloadManager::DownloadUpdates(std::vector<std::string> const& depotReferences, Callback callback) {
    onComplete.push_back(std::move(callback));
    if (downloading) {
        Log::Warning("DownloadUpdates is already in progress; will callback when current operation completes.");
        return;
    }
    downloading = true;
    client.GetDepotManifest(
        depotReferences,
        [this](GetManifestResponse const& manifest) {
            // The update has to end even if the comparison breaks off: otherwise `downloading`
            // would stay set and later requests would only queue up.
            if (!Guard("comparing depots", [&] { Compare(manifest); })) End(false);
        },
        [this] { End(false); });
}

void DownloadManager::Compare(GetManifestResponse const& manifest) {
    newChecksums = {};
    std::size_t outdated = 0;
    std::vector<GetManifestResponse::DepotInfo> missing;
    for (auto const& depot : manifest.Depots) {
        // Unchanged depots go in too, before the `continue`: Commit saves this map as a whole, and
        // the cleanup deletes files that it doesn't name.
        newChecksums.insert_or_assign(depot.Reference, depot.Checksum);
        auto const* current = checksumRepo.Current()->get_if(depot.Reference);
        if (current && *current == depot.Checksum) continue;
        ++outdated;
        // An outdated depot may already have its file, for example from an update that failed
        // halfway. With three outdated and one of them in the cache, two are downloaded; with all
        // in the cache, End(true) follows at once.
        if (!depotFileManager.DepotFileExists(depot.Checksum)) missing.push_back(depot);
    }
    Log::Info("Downloaded depot manifest. # outdated = " + NumberText(outdated) +
              ", # missing = " + NumberText(missing.size()));
    Log::Info("Downloaded new refdata with buildId: " + manifest.BuildId);
    if (missing.empty())
        End(outdated > 0);
    else
        Download(missing);
}

void DownloadManager::Download(std::vector<GetManifestResponse::DepotInfo> const& missing) {
    // The full count stands before the first request goes out, so an early answer can't bring it
    // to zero too soon. Both callbacks share the state, which lives as long as one of them does.
    auto const state = std::make_shared<DownloadState>(DownloadState{missing.size()});
    auto const succeed = [this, state] {
        if (--state->depotsLeft == 0 && !state->failed) End(true);
    };
    auto const fail = [this, state] {
        --state->depotsLeft;
        // Only the first failure ends the update. If the second of three downloads fails,
        // End(false) runs once, and the third can't report success, since `failed` stays set.
        if (!std::exchange(state->failed, true)) End(false);
    };
    for (auto const& depot : missing)
        client.GetDepot(depot.Url, DepotFileManager::GetDepotFilePath(depot.Checksum), succeed, fail);
}

void DownloadManager::End(bool newData) {
    newData = newData && Commit();
    Log::Info(std::string("DownloadUpdates complete. new data available = ") + (newData ? "True." : "False."));
    // A callback may ask for the next update: this one is over before any of them runs.
    downloading = false;
    // The list is taken out before the loop, so a callback that asks for another update adds to a
    // fresh list and not to the one being walked.
    for (auto const& callback : std::exchange(onComplete, {}))
        Guard("the end of an update", [&] { callback(newData); });
}

bool DownloadManager::Commit() {
    try {
        checksumRepo.Save(newChecksums);
    } catch (std::exception const& cause) {
        Log::Exception(Failure(std::string("Error committing new refdata depot checksums. ") + cause.what()));
        return false;
    }
    // Cleaning up comes after saving: the other way round, a failed save would leave current
    // checksums whose files are gone. A failed cleanup only leaves spare files behind, so the
    // update still counts.
    try {
        depotFileManager.DeleteUnusedDepotFiles(newChecksums);
    } catch (std::exception const& cause) {
        Log::Exception(Failure(std::string("Error cleaning up old depot files. ") + cause.what()));
    }
    return true;
}

}
