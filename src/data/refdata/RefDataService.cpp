/*
 * Keeps the cached depot files and the checksums that lead to them in step, and has the registered
 * stores load and unload. Initialize comes first: it builds the parts and copies the shipped
 * depots into the cache when that is missing, incomplete or older than the game. A finished
 * download only raises a flag, and the stores change with the next Reload. There are two ways back
 * to the shipped depots: LoadDepot replaces a single one that can't be read, WithShippedAsFallback
 * replaces all of them.
 */
#include "data/refdata/RefDataService.h"

#include "core/numbers/VersionNumber.h"
#include "data/refdata/DepotReferences.h"
#include "data/refdata/Log.h"
#include "data/refdata/RecordType.h"
#include "data/refdata/StoreRegistry.h"
#include "data/refdata/depots/Depot.h"
#include "data/refdata/depots/DownloadManager.h"
#include "engine/services/Preferences.h"
#include "engine/services/SafeFile.h"

#include <algorithm>

namespace Com::Tarv::RefData {
namespace {
constexpr std::string_view deployedVersionKey = "last_shipped_refdata_loaded";
constexpr std::string_view deployedRevisionKey = "last_shipped_refdata_hash_loaded";

// A version that is missing or can't be read counts as 0.0, so any later game deploys its depots.
VersionNumber DeployedVersion() {
    auto const version = VersionNumber::Read(Preferences::GetText(deployedVersionKey, "0.0"));
    return version ? *version : VersionNumber::Parse("0.0");
}
}

struct RefDataService::Parts {
    // The order matters, as members are built from top to bottom: `files` and `downloads` ask
    // `config`, and `downloads` is also given `files` and `checksums`.
    std::unique_ptr<IRefDataConfig> config;
    ChecksumRepo checksums;
    StoreRegistry registry;
    DepotFileManager files;
    DownloadManager downloads;

    explicit Parts(std::unique_ptr<IRefDataConfig> gameConfig)
        : config(std::move(gameConfig))
        , files(config->GetResourcesDataPath())
        , downloads(config->GetRefdsApiConfig(), files, checksums) {
        // Registering belongs to the construction because DeployIfNecessary asks the registry
        // right afterwards which depots to copy.
        config->RegisterStores(registry);
    }
};

RefDataService::RefDataService() = default;
RefDataService::~RefDataService() = default;

RefDataService& RefDataService::Instance() {
    static RefDataService instance;
    return instance;
}

bool RefDataService::Initialized() const { return initialized; }
bool RefDataService::Loaded() const { return loaded; }
bool RefDataService::NewDataReadyToLoad() const { return newDataReadyToLoad; }

void RefDataService::Initialize(std::unique_ptr<IRefDataConfig> config) {
    // A second call is only reported, and the first configuration stays in force.
    if (initialized) return Log::Exception(InvalidOperation("RefDataService has already been initialized."));
    try {
        parts = std::make_unique<Parts>(std::move(config));
        DeployIfNecessary();
    } catch (...) {
        Log::Error("RefDataService initialization failed - see logs for details.");
        throw;
    }
    // Set last, so that after a failure the service still counts as not initialized and Initialize
    // can be called again.
    initialized = true;
    Log::Info("RefDataService initialized successfully.");
}

void RefDataService::DeployIfNecessary() {
    if (!ShouldDeployLocalRefdata()) return;
    parts->checksums.Save(parts->files.CopyDepotFilesFromResources(parts->registry.DepotReferences()));
    // Noted only after the copy and its checksums. If copying throws, the old version and revision
    // stay, and the next start sees a changed game again.
    Preferences::SetText(deployedVersionKey, parts->config->GetAppVersion());
    Preferences::SetText(deployedRevisionKey, parts->config->GetGitRevision());
    Preferences::Save();
}

bool RefDataService::ShouldDeployLocalRefdata() const {
    auto const& checksums = parts->checksums.Current();
    if (!checksums) {
        Log::Info("Deploying shipped refdata b/c there are no cached depot checksums");
        return true;
    }
    if (GameChanged()) return true;
    // The server may have left a depot out of its list: without it the game would never load again.
    bool const known = std::ranges::all_of(parts->registry.DepotReferences(),
                                           [&](auto const& depot) { return checksums->contains(depot); });
    if (known && parts->files.AllDepotFilesExist(*checksums)) return false;
    std::string current;
    for (auto const& [depot, checksum] : *checksums) current += "\n - " + depot + " => " + checksum;
    Log::Warning("Deploying shipped refdata b/c expected depot file(s) are missing. current checksums:" + current);
    return true;
}

// A newer game brings newer depots along, and so does another build of the same version.
bool RefDataService::GameChanged() const {
    auto const app = VersionNumber::Parse(parts->config->GetAppVersion());
    auto const data = DeployedVersion();
    if (app > data) {
        Log::Info("Deploying shipped refdata b/c local data is out of date (app: " + app.ToString() +
                  ", data: " + data.ToString() + ")");
        return true;
    }
    auto const revision = parts->config->GetGitRevision();
    // Without a stored revision "0" stands in, so any other revision counts as changed.
    auto const deployedRevision = Preferences::GetText(deployedRevisionKey, "0");
    if (revision.empty()) {
        Log::Warning("Skipping check for deploying shipped data on git revision change b/c "
                     "RefDataConfig.GitRevision is null");
        return false;
    }
    // The revision decides only within one version: app 1.2 on data of 1.2 with another revision
    // gives true, app 1.2 on data of 1.3 gives false.
    if (app != data || revision == deployedRevision) return false;
    Log::Info("Deploying shipped refdata b/c the git revision changed (app: " + revision +
              ", last: " + deployedRevision + ").");
    return true;
}

void RefDataService::LoadStore(IStore& store) {
    ValidateInitialized();
    // Failures of the load itself reach the caller, whereas an unregistered store is only reported
    // and stays as it was.
    if (parts->registry.Contains(store)) return store.Load();
    Log::Exception(InvalidArgument("Can't load store for unknown model '" + std::string(store.Model().name) +
                                   "'. Did you register it in your IRefDataConfig?"));
}

std::string RefDataService::LocalizedDepot(std::string_view model) const {
    ValidateInitialized();
    return DepotReferences::Localized(model, parts->config->GetLocale(), parts->config->GetLangKey());
}

// `take` runs inside the attempt, so it can be called twice and has to replace what it took
// before, not add to it. If the shipped depot fails as well, that exception reaches the caller.
void RefDataService::LoadDepot(std::string const& depotReference, RowType const& type,
                               std::function<void(std::vector<std::shared_ptr<void>>)> const& take) {
    ValidateInitialized();
    if (!parts->checksums.Current()->contains(depotReference))
        throw InvalidOperation("Can't load unknown depot " + depotReference +
                               "; it was never deployed from Resources or checksums got corrupted.");
    // The criteria are asked once and serve both attempts. The checksum is looked up inside,
    // because RestoreShippedDepot may have changed it by the second one.
    auto const read = [&, criteria = parts->config->GetAltValueCriteria()] {
        take(ReadDepot(parts->files.ReadDepotFile(parts->checksums.Current()->at(depotReference)), type, criteria));
    };
    try {
        return read();
    } catch (std::exception const& damage) {
        Log::Exception(Failure("The depot " + depotReference +
                               " can't be read, the shipped one takes its place: " + damage.what()));
    }
    RestoreShippedDepot(depotReference);
    read();
}

// Otherwise a damaged file would stay for good: its name matches the server's checksum, so no update replaces it.
void RefDataService::RestoreShippedDepot(std::string const& depotReference) {
    auto checksums = *parts->checksums.Current();
    // Must come before the copy: if the shipped depot has the same checksum, both go by the same
    // name, and deleting later would remove the fresh file.
    parts->files.DeleteDepotFile(checksums.at(depotReference));
    for (auto const& [depot, checksum] : parts->files.CopyDepotFilesFromResources({depotReference}))
        checksums.insert_or_assign(depot, checksum);
    parts->checksums.Save(std::move(checksums));
}

// Reads past the cache and its checksums, straight from the shipped folder. Before Initialize it
// returns no rows instead of throwing, and a failure in reading has no fallback here.
std::vector<std::shared_ptr<void>> RefDataService::ShippedRows(std::string const& depotReference,
                                                               RowType const& type) const {
    if (!initialized) return {};
    auto const file =
        DepotFileManager::GetResourcesDepotFilePath(parts->config->GetResourcesDataPath(), depotReference);
    return ReadDepot(SafeFile::Read(file).value_or(""), type, parts->config->GetAltValueCriteria());
}

void RefDataService::WithShippedAsFallback(std::function<void(bool again)> const& work) {
    ValidateInitialized();
    try {
        for (auto const* store : parts->registry.Stores()) store->CheckReferences(parts->registry);
        parts->config->CheckLoadedData();
        // Exceptions from `work` itself also lead to the shipped depots, so it may have stopped
        // halfway when it is called again with true.
        return work(false);
    } catch (std::exception const& failure) {
        auto shipped = parts->files.CopyDepotFilesFromResources(parts->registry.DepotReferences());
        // The cache already held the shipped depots, so another run would meet the same rows: the
        // failure goes to the caller.
        if (shipped == parts->checksums.Current()) throw;
        Log::Exception(Failure(
            std::string("The game does not load with the server's depots, the shipped ones take their place: ") +
            failure.what()));
        // Has to precede Reload, since LoadDepot finds its files through these checksums.
        parts->checksums.Save(std::move(shipped));
    }
    // Outside the try, so a failure with the shipped depots reaches the caller instead of starting
    // another round.
    Reload();
    work(true);
}

void RefDataService::LoadAll() {
    ValidateInitialized();
    for (auto* store : parts->registry.Stores()) store->Load();
    // Reached only when no store threw. After a failure in Reload it stays false, though the
    // stores before the failing one are filled.
    loaded = true;
}

void RefDataService::UnloadAll() {
    ValidateInitialized();
    for (auto* store : parts->registry.Stores()) store->Unload();
    loaded = false;
    // Nothing is waiting any more, as the next load reads the cache as it is by then.
    newDataReadyToLoad = false;
}

void RefDataService::Reload() {
    UnloadAll();
    LoadAll();
    Log::Info("Refdata has been reloaded");
}

void RefDataService::DownloadUpdates(std::function<void()> onComplete) {
    ValidateInitialized();
    parts->downloads.DownloadUpdates(parts->registry.DepotReferences(),
                                     [this, onComplete = std::move(onComplete)](bool newData) {
                                         // An earlier true survives a later download that brings
                                         // nothing new, until the stores are unloaded. It is set
                                         // before `onComplete`, which can therefore already ask
                                         // for it.
                                         newDataReadyToLoad |= newData;
                                         if (onComplete) onComplete();
                                     });
}

void RefDataService::Forget() {
    // Unloading needs the parts and the flag, so it comes before both are cleared. After a failed
    // Initialize it is skipped.
    if (initialized) UnloadAll();
    initialized = false;
    parts.reset();
}

void RefDataService::ValidateInitialized() const {
    if (!initialized) throw InvalidOperation("Call RefDataService.Initialize() before using the library.");
}

}
