#include "services/bundles/TempAssetBundle.h"

#include "data/settings/SettingsStore.h"
#include "engine/frame/RunState.h"
#include "services/bundles/IAssetBundleUser.h"

namespace TempAssetBundle {
namespace {

struct Pretence {
    bool notReady = false;
};

struct SharedBundle : IAssetBundleUser {
    Model::AssetBundleInfo const& BundleInfo() const override { return info; }

    Model::AssetBundleInfo info{BUNDLE_NAME, true, SettingsStore::GetInt(Model::Settings::TEMP_ASSET_BUNDLE_VERSION)};
};

}

std::string CurrentName() { return SharedBundle().AssetBundleNameIncludingAnyVariants(); }
bool IsReady() { return !DebugForceNotReady() && AssetBundles::AssetBundleManager::Loaded(CurrentName()); }
bool& DebugForceNotReady() { return RunState<Pretence>().notReady; }

void UpdateState(Callback onComplete) {
    if (!IsReady()) SharedBundle().DownloadOrLoadAssetBundle(false, std::move(onComplete));
}

void UnloadTempAssetBundle() { SharedBundle().UnloadAssetBundle(); }

}
