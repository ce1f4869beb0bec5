/*
 * Combines the feature table with a stored record of the introductions the player has had. The
 * record lives in the run state and is read on first use, so callers need not call Load
 * themselves.
 */
#include "lobby/features/FeatureManager.h"

#include "data/local/PlayerDataDictionary.h"
#include "data/settings/ABTests.h"
#include "engine/frame/RunState.h"

namespace FeatureManager {
namespace {

struct Introductions {
    std::shared_ptr<PlayerDataDictionary<bool>> record;
};

PlayerDataDictionary<bool>& Record() {
    Load();
    return *RunState<Introductions>().record;
}

// The lobby has a tab for the season pass only while this test is on.
bool HasScreen(Model::Feature const& feature) {
    return feature.Reference != BATTLE_PASS || ABTests::IsActive(ABTests::BATTLE_PASS);
}

}

void Load(bool force) {
    // Without `force` a loaded record is kept; with it, the record is read again and replaces the
    // one in memory.
    if (Loaded() && !force) return;
    RunState<Introductions>().record = PlayerDataDictionary<bool>::ReadOrCreate("unlocked_features");
}

// The next access through Record() loads it again.
void Unload() { RunState<Introductions>() = {}; }
bool Loaded() { return RunState<Introductions>().record != nullptr; }

bool IsAvailable(std::string_view reference) {
    auto const feature = FeatureStore::Get(reference);
    return feature && feature->Available();
}

std::vector<FeatureStore::Row> GetUnlockedFeatures() {
    return FeatureStore::All([](Model::Feature const& feature) {
        return feature.Available() && feature.IntroduceWithModal && !feature.Introduced() && HasScreen(feature);
    });
}

bool Introduced(std::string const& reference) {
    // A feature that was never recorded counts as not introduced.
    auto const* const introduced = Record().TryGetValue(reference);
    return introduced && *introduced;
}

void SetAsIntroduced(std::string const& reference) {
    Record().Set(reference, true);
    // Set alone changes the record in memory; Write is what stores it.
    Record().Write();
}

}
