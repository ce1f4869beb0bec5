// Two switches for developers, kept on the device and read at every use.
#pragma once
#include "engine/services/Preferences.h"

namespace Services::AdService::AdDebugDataHolder {

inline bool DebugDisableAdLoad() { return Preferences::GetInt("ads_disable_loading") == 1; }
inline void SetDebugDisableAdLoad(bool on) { Preferences::SetInt("ads_disable_loading", on); }

// An ad counts as watched at once, without being shown.
inline bool DebugSkipShowingAd() { return Preferences::GetInt("ads_skip_show") == 1; }
inline void SetDebugSkipShowingAd(bool on) { Preferences::SetInt("ads_skip_show", on); }

}
