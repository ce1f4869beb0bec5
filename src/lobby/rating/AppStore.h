// The store that this game came from.
#pragma once
#include "core/device/Android.h"

namespace AppStore {

enum class AppStoreType { APP_STORE, PLAY_STORE, NONE };
inline constexpr AppStoreType Type = AppStoreType::PLAY_STORE;

// The game's page there.
inline std::string Url() { return "market://details?id=" + Tarv::Platform::Android::PackageName(); }
inline std::string ForceUpdateUrl() { return Url(); }

}
