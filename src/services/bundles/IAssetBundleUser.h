// Something whose art comes in a bundle of its own: a live event, an offer, a capsule machine.
#pragma once
#include "services/bundles/AssetBundleInfo.h"
#include "services/bundles/AssetBundleManager.h"

class IAssetBundleUser {
public:
    virtual ~IAssetBundleUser() = default;
    virtual Model::AssetBundleInfo const& BundleInfo() const = 0;

    // Without a name or a version there is no bundle, and none is needed.
    bool AssetBundleExists() const;
    std::string AssetBundleNameIncludingAnyVariants() const;
    std::string AssetBundleUrl() const;
    bool AssetBundleNeedsToDownloadOrLoad() const;

    // The callback always runs; it does not say that the bundle is there.
    void DownloadOrLoadAssetBundle(bool onlyLoad, Callback onComplete) const;
    // From the cache on disk alone.
    void LoadAssetBundle(Callback onComplete) const { DownloadOrLoadAssetBundle(true, std::move(onComplete)); }
    void UnloadAssetBundle() const;

    template <class Asset> std::shared_ptr<Asset const> GetAsset(std::string_view name) const {
        return AssetBundles::AssetBundleManager::LoadAsset<Asset>(AssetBundleNameIncludingAnyVariants(), name);
    }
};
