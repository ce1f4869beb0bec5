#include "lobby/features/FeatureManager.h"

#include "data/local/PlayerDataDictionary.h"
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

}

void Load(bool force) {
    if (Loaded() && !force) return;
    RunState<Introductions>().record = PlayerDataDictionary<bool>::ReadOrCreate("unlocked_features");
}

void Unload() { RunState<Introductions>() = {}; }
bool Loaded() { return RunState<Introductions>().record != nullptr; }

bool IsAvailable(std::string_view reference) {
    auto const feature = FeatureStore::Get(reference);
    return feature && feature->Available();
}

std::vector<FeatureStore::Row> GetUnlockedFeatures() {
    return FeatureStore::All([](Model::Feature const& feature) {
        return feature.Available() && feature.IntroduceWithModal && !feature.Introduced();
    });
}

bool Introduced(std::string const& reference) {
    auto const* const introduced = Record().TryGetValue(reference);
    return introduced && *introduced;
}

void SetAsIntroduced(std::string const& reference) {
    Record().Set(reference, true);
    Record().Write();
}

}
