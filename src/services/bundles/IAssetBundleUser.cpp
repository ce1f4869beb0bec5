#include "services/bundles/IAssetBundleUser.h"

#include "services/bundles/AssetBundleMetadata.h"

namespace {

namespace Bundles = AssetBundles::AssetBundleManager;

bool TakesLighterVariant(Model::AssetBundleInfo const& info) {
    return info.HasSDAssetBundleVariant && Bundles::UseSDVariant();
}

Model::AssetBundleMetadata MetadataOf(Model::AssetBundleInfo const& info) {
    return {info.AssetBundleName, info.HasSDAssetBundleVariant, info.AssetBundleVersion};
}

}

bool IAssetBundleUser::AssetBundleExists() const {
    return !BundleInfo().AssetBundleName.empty() && BundleInfo().AssetBundleVersion > 0;
}

std::string IAssetBundleUser::AssetBundleNameIncludingAnyVariants() const {
    return TakesLighterVariant(BundleInfo()) ? MetadataOf(BundleInfo()).SDVariantName() : BundleInfo().AssetBundleName;
}

std::string IAssetBundleUser::AssetBundleUrl() const {
    if (!AssetBundleExists()) return {};
    auto const metadata = MetadataOf(BundleInfo());
    return TakesLighterVariant(BundleInfo()) ? metadata.SDVariantUrl() : metadata.Url();
}

bool IAssetBundleUser::AssetBundleNeedsToDownloadOrLoad() const {
    return AssetBundleExists() && !Bundles::Loaded(AssetBundleNameIncludingAnyVariants());
}

void IAssetBundleUser::DownloadOrLoadAssetBundle(bool onlyLoad, Callback onComplete) const {
    int const version = BundleInfo().AssetBundleVersion;
    if (!AssetBundleNeedsToDownloadOrLoad() || (onlyLoad && !AssetBundle::IsCached(AssetBundleUrl(), version)))
        return void(SafeInvoke(onComplete));
    Bundles::LoadOrDownloadAssetBundle(AssetBundleNameIncludingAnyVariants(), AssetBundleUrl(), version,
                                       std::move(onComplete));
}

void IAssetBundleUser::UnloadAssetBundle() const { Bundles::UnloadAssetBundle(AssetBundleNameIncludingAnyVariants()); }
