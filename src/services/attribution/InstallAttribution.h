// The game's side of install attribution: the moments that show an advertisement has brought a real player.
#pragma once
#include <string>

namespace Utilities::InstallAttribution {

inline constexpr char const* ATTRIBUTION_DEFAULT_SOURCE_NAME = "organic";
// The names under which the service knows the events.
inline constexpr char const* EVENT_PURCHASE = "qzpurc";
inline constexpr char const* EVENT_ENERGY_PURCHASE = "qzenrg";
inline constexpr char const* EVENT_GIFTBOX_SPEEDUP = "qzrush";
inline constexpr char const* EVENT_MILESTONE_2_REACHED = "qzmil2";
inline constexpr char const* EVENT_TUTORIAL_COMPLETE = "qztutr";
inline constexpr char const* EVENT_REACH_LEVEL_3 = "qzlev3";

void SetupInstallAttribution();
void TrackEvent(std::string const& eventToken);
void TrackUsdRevenue(double usd);
void UpdateUserIdSessionParameters();
}
