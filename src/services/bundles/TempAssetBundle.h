// The bundle of passing pictures that events and offers share. A setting says which version is the current one.
#pragma once
#include "services/bundles/AssetBundleManager.h"

namespace TempAssetBundle {

inline constexpr char const* BUNDLE_NAME = "temp_assets";

// Of the variant that this device takes.
std::string CurrentName();
bool IsReady();
// While set, it counts as not there: to see how events and offers do without it.
bool& DebugForceNotReady();
// Fetches it. The callback does not run when it is there already.
void UpdateState(Callback onComplete);
void UnloadTempAssetBundle();

template <class Asset> std::shared_ptr<Asset const> GetAsset(std::string_view name) {
    return AssetBundles::AssetBundleManager::LoadAsset<Asset>(CurrentName(), name);
}

}
