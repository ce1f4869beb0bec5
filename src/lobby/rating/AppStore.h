// The store that this game came from.
#pragma once
#include "core/device/Android.h"
#include "data/settings/SettingsStore.h"

namespace AppStore {

enum class AppStoreType { APP_STORE, PLAY_STORE, NONE };
inline constexpr AppStoreType Type = AppStoreType::PLAY_STORE;

// The game's page there.
inline std::string Url() { return "market://details?id=" + Tarv::Platform::Android::PackageName(); }
// The same page for a browser, which opens nothing but the web.
inline std::string ForceUpdateUrl() {
    return SettingsStore::GetString(Model::Settings::RATING_PROMPT_ANDROID_URL).value_or("");
}

}
