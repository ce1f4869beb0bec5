// Whether anybody has ever signed in on this device. Signing out does not change it.
#pragma once
#include "engine/services/Preferences.h"

namespace Com::Tarv::Pelm::LoginTracker {

inline constexpr char const* LOGIN_FLAG_PREF = "com_tarv_pelm_login_flag";

inline bool AppHasBeenLoggedInBefore() { return Preferences::GetInt(LOGIN_FLAG_PREF) == 1; }
inline void MarkLogIn() { Preferences::SetInt(LOGIN_FLAG_PREF, 1); }

}
