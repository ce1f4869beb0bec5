// The values with which Facebook is asked when nobody says otherwise.
#pragma once
#include "core/web/BuildSettings.h"
#include "data/settings/SettingsStore.h"

namespace UtilitiesConfig {

inline int FacebookAvatarPixelSize() { return SettingsStore::GetInt("facebook_profile_picture_size_px"); }

// A secret, so it comes from the file of keys and not with the settings. Empty: no stranger's profile is asked for.
inline std::string FacebookAppToken() {
    return Com::Tarv::BuildScripts::BuildSettings::GetActiveEnvironment().facebookAppToken;
}

}
