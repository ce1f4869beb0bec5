// Brings reference data to the stores: it puts the depots shipped with the game into a cache, renews that cache from
// the server, and fills every store from it, each player with his own values.
#pragma once
#include "data/refdata/IRefDataConfig.h"

#include <functional>
#include <vector>

namespace Com::Tarv::RefData {

class IStore;
struct RowType;

class RefDataService {
public:
    static RefDataService& Instance();

    // Once, before anything is loaded.
    void Initialize(std::unique_ptr<IRefDataConfig> config);
    bool Initialized() const;

    // All stores in their fixed order. The first one that fails ends it, and its failure reaches the caller.
    void LoadAll();
    void UnloadAll();
    void Reload();
    bool Loaded() const;

    // Fetches what changed on the server. Stores show it after the next `Reload`.
    void DownloadUpdates(std::function<void()> onComplete);
    bool NewDataReadyToLoad() const;

    // Runs something that stands on reference data. When the server's rows don't fit together, or it throws with them,
    // that is reported, the shipped ones take their place, and it runs again: bad rows must not lock the player out.
    void WithShippedAsFallback(std::function<void(bool again)> const& work);

    // For the stores: reading one anew, the depot in the player's language, and the rows that a depot holds for him.
    void LoadStore(IStore& store);
    std::string LocalizedDepot(std::string_view model) const;
    // When they can't be read, or `take` throws at them, it gets those of the shipped depot.
    void LoadDepot(std::string const& depotReference, RowType const& type,
                   std::function<void(std::vector<std::shared_ptr<void>>)> const& take);
    std::vector<std::shared_ptr<void>> ShippedRows(std::string const& depotReference, RowType const& type) const;

    // As if the game had just been started; for tests.
    void Forget();

private:
    struct Parts;

    RefDataService();
    ~RefDataService();

    void DeployIfNecessary();
    bool ShouldDeployLocalRefdata() const;
    bool GameChanged() const;
    void RestoreShippedDepot(std::string const& depotReference);
    void ValidateInitialized() const;

    std::unique_ptr<Parts> parts;
    bool initialized = false;
    bool loaded = false;
    bool newDataReadyToLoad = false;
};

}
