// The values with which Facebook is asked when nobody says otherwise.
#pragma once
#include "core/web/BuildSettings.h"
#include "data/settings/SettingsStore.h"

namespace UtilitiesConfig {

inline int FacebookAvatarPixelSize() {
    return SettingsStore::GetInt(Model::Settings::FACEBOOK_PROFILE_PICTURE_SIZE_PX);
}

// A secret, so it comes from the file of keys and not with the settings. Empty: no stranger's profile is asked for.
inline std::string FacebookAppToken() {
    return Com::Tarv::BuildScripts::BuildSettings::GetActiveEnvironment().facebookAppToken;
}

}
