// The asset bundles that are in memory or on their way, by name. They stay through changes of scene.
#pragma once
#include "core/Callback.h"
#include "services/bundles/AssetBundleAssetRequest.h"

namespace AssetBundles {

enum class AssetBundleState { Notloaded, Downloading, Loading, Ready };

namespace AssetBundleManager {

// Loads the bundles that ship with the game. Below zero the cache on disk has no limit.
void Initialize(std::int64_t cacheExpirySeconds = -1, std::int64_t cacheSizeBytes = -1);
// Whether this device takes the lighter variant of a bundle that has one.
bool UseSDVariant();

AssetBundleState GetAssetBundleState(std::string const& name);
AssetBundleState LoadLocalAssetBundle(std::string const& name);
// The callback runs on failure, too, and at once when the bundle is known already, ready or not: ask for the state.
AssetBundleState LoadOrDownloadAssetBundle(std::string const& name, std::string const& address, int version,
                                           Callback onComplete);
// One that is still on its way stays.
void UnloadAssetBundle(std::string const& name);

// None while it is not ready.
std::shared_ptr<AssetBundle const> Loaded(std::string const& name);
template <class Asset> std::shared_ptr<Asset const> LoadAsset(std::string const& name, std::string_view asset) {
    auto const bundle = Loaded(name);
    return bundle ? bundle->Find<Asset>(asset) : nullptr;
}
template <class Asset> AssetBundleAssetRequest<Asset> LoadAssetAsync(std::string const& name, std::string asset) {
    return {Loaded(name), std::move(asset)};
}

}

}
