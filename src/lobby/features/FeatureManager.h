// Which parts of the game are open to the player now, and which of them the lobby has introduced already.
#pragma once
#include "core/flow/EventKey.h"
#include "lobby/features/records/Feature.h"

namespace FeatureManager {

inline constexpr char const* GOALS = "goals";
inline constexpr char const* LEAGUES = "leagues";
inline constexpr char const* AD_THEATRE = "ad_theatre";
inline constexpr char const* PIGGY_BANK = "piggy_bank";
inline constexpr char const* BATTLE_PASS = "battle_pass";

void Load(bool force = false);
void Unload();
bool Loaded();

// A feature without a row is not available.
bool IsAvailable(std::string_view reference);
inline bool IsUnavailable(std::string_view reference) { return !IsAvailable(reference); }

// Those that are available and still wait for their introduction.
std::vector<FeatureStore::Row> GetUnlockedFeatures();
bool Introduced(std::string const& reference);
void SetAsIntroduced(std::string const& reference);

}

struct LockedFeatureModalData {
    FeatureStore::Row Feature;
    Callback OnFeatureSubviewClosed;
};

namespace EventKeys {
inline constexpr EventKey<std::shared_ptr<LockedFeatureModalData>> ShowLockedFeatureModal{"ShowLockedFeatureModal"};
}
