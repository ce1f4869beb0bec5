/*
 * Keeps one entry per bundle name and lets it move from Downloading or Loading to Ready, or vanish
 * on failure. Local loads and downloads both end in Arrive, which alone stores bundles. A missing
 * entry means Notloaded, and Loaded returns a bundle only once it has arrived.
 */
#include "services/bundles/AssetBundleManager.h"

#include "data/settings/SettingsStore.h"
#include "engine/frame/RunState.h"
#include "engine/services/Device.h"
#include "services/bundles/AssetBundleMetadata.h"

namespace AssetBundles::AssetBundleManager {
namespace {

// Bundle is null while the state is Downloading or Loading.
struct Entry {
    std::shared_ptr<AssetBundle> Bundle;
    AssetBundleState State = AssetBundleState::Notloaded;
};

struct Shelf {
    std::map<std::string, Entry> Entries;
    bool Initialized = false;
};

std::map<std::string, Entry>& Entries() { return RunState<Shelf>().Entries; }

// A failure leaves no entry, so that the next request tries again.
void Arrive(std::string const& name, std::shared_ptr<AssetBundle> bundle) {
    if (bundle)
        Entries()[name] = {std::move(bundle), AssetBundleState::Ready};
    else
        Entries().erase(name);
}

}

void Initialize(std::int64_t cacheExpirySeconds, std::int64_t cacheSizeBytes) {
    // A second call does nothing, not even with other cache limits.
    if (RunState<Shelf>().Initialized) return;
    AssetBundle::LimitCache(cacheExpirySeconds, cacheSizeBytes);
    for (auto const& bundle : AssetBundleMetadataStore::IncludedInBuild())
        LoadLocalAssetBundle(bundle.HasSDVariant && UseSDVariant() ? bundle.SDVariantName() : bundle.Name);
    RunState<Shelf>().Initialized = true;
}

// Both settings must be on and memory must lie below the limit: with a limit of 3000, a device
// with 2999 takes the lighter variant and one with 3000 does not.
bool UseSDVariant() {
    return SettingsStore::GetBool(Model::Settings::ASSET_BUNDLE_VARIANTS_ENABLED) &&
           SettingsStore::GetBool(Model::Settings::ASSET_BUNDLE_VARIANTS_ENABLED_ANDROID) &&
           Device::MemoryMegabytes() <
               SettingsStore::GetInt(Model::Settings::ASSET_BUNDLE_VARIANTS_REQUIRED_RAM_HD_VARIANT_MEGABYTES);
}

AssetBundleState GetAssetBundleState(std::string const& name) {
    auto const entry = Entries().find(name);
    return entry == Entries().end() ? AssetBundleState::Notloaded : entry->second.State;
}

AssetBundleState LoadLocalAssetBundle(std::string const& name) {
    // An entry still on its way counts as well, so the result can be Downloading or Loading.
    if (!Entries().contains(name)) Arrive(name, AssetBundle::Load(name));
    return GetAssetBundleState(name);
}

AssetBundleState LoadOrDownloadAssetBundle(std::string const& name, std::string const& address, int version,
                                           Callback onComplete) {
    if (auto const state = GetAssetBundleState(name); state != AssetBundleState::Notloaded) {
        SafeInvoke(onComplete);
        return state;
    }
    auto const state =
        AssetBundle::IsCached(address, version) ? AssetBundleState::Loading : AssetBundleState::Downloading;
    // Set before Fetch: if the answer came at once, writing it afterwards would overwrite Ready or
    // bring back a failed entry.
    Entries()[name].State = state;
    AssetBundle::Fetch(address, version,
                       [name, onComplete = std::move(onComplete)](std::shared_ptr<AssetBundle> bundle) {
                           // The entry is settled before the callback, which can therefore ask for
                           // the state or request the bundle again.
                           Arrive(name, std::move(bundle));
                           SafeInvoke(onComplete);
                       });
    return state;
}

void UnloadAssetBundle(std::string const& name) {
    // Gives up the manager's share; whoever still holds the pointer keeps the bundle alive.
    if (Loaded(name)) Entries().erase(name);
}

std::shared_ptr<AssetBundle const> Loaded(std::string const& name) {
    auto const entry = Entries().find(name);
    return entry == Entries().end() ? nullptr : entry->second.Bundle;
}

}
