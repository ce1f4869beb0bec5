/*
 * Stores the best tier and the cash total of each stage in two dictionaries held in RunState.
 * Reads and writes go through LoadedTrackers, which loads them on first use, so a caller need not
 * call Load first. A setter writes its dictionary right after changing it. A new best tier is also
 * announced by events, but only once it is written.
 */
#include "lobby/stages/PlayerStageDataManager.h"

#include "core/flow/EventManager.h"
#include "core/flow/keys/LobbyKeys.h"
#include "data/local/PlayerDataDictionary.h"
#include "data/settings/SettingsStore.h"
#include "engine/frame/RunState.h"
#include "lobby/stages/records/Stage.h"

namespace PlayerStageDataManager {
namespace {

struct Trackers {
    std::shared_ptr<PlayerDataDictionary<int>> highscores;
    std::shared_ptr<PlayerDataDictionary<std::int64_t>> cashTotals;
};

Trackers& LoadedTrackers() {
    Load();
    return RunState<Trackers>();
}

}

void Load(bool force) {
    // With force both dictionaries are read again and replace those in memory.
    if (Loaded() && !force) return;
    RunState<Trackers>() = {PlayerDataDictionary<int>::ReadOrCreate("highscores_tracker"),
                            PlayerDataDictionary<std::int64_t>::ReadOrCreate("cash_total_tracker")};
}

void Unload() { RunState<Trackers>() = {}; }
// Load sets both dictionaries together, so testing one is enough.
bool Loaded() { return RunState<Trackers>().highscores != nullptr; }

int HighestTierIndexReached() {
    // With no scores the answer is 0, the same as for a best of tier 0.
    int highest = 0;
    for (auto const& [stage, tier] : *LoadedTrackers().highscores) highest = std::max(highest, tier);
    return highest;
}

std::optional<int> GetHighscoreForStage(std::string const& stageReference) {
    auto const* const best = LoadedTrackers().highscores->TryGetValue(stageReference);
    return best ? std::optional(*best) : std::nullopt;
}

bool SetHighscoreForStageIfApplicable(std::string const& stageReference, int finalSafeTierIndex) {
    // -1 stands for no score yet, so even tier 0 counts as a first highscore. An equal score
    // changes nothing.
    if (finalSafeTierIndex <= GetHighscoreForStage(stageReference).value_or(-1)) return false;
    // Must be worked out before Set, or the new score would be compared with itself and never be
    // higher. A first score of tier 0 does not count as best of all, as HighestTierIndexReached
    // already gives 0.
    bool const bestOfAll = finalSafeTierIndex > HighestTierIndexReached();
    auto const highscores = LoadedTrackers().highscores;
    highscores->Set(stageReference, finalSafeTierIndex);
    highscores->Write();
    if (bestOfAll) EventManager::Trigger(EventKeys::HighestTierUpdate, finalSafeTierIndex);
    EventManager::Trigger(EventKeys::HighscoreOnStage, stageReference);
    return true;
}

std::int64_t GetCashTotalForStage(std::string const& stageReference) {
    auto const* const total = LoadedTrackers().cashTotals->TryGetValue(stageReference);
    return total ? *total : 0;
}

// Replaces the stored total and does not add to it.
void SetCashTotalForStage(std::string const& stageReference, std::int64_t amount) {
    auto const totals = LoadedTrackers().cashTotals;
    totals->Set(stageReference, amount);
    totals->Write();
}

MasteryStars CountMasteryStars(int userLevel) {
    // userLevel matters only when this setting is on. A stage with UnlockLevel 5 is then left out
    // of Possible for a player of level 4.
    bool const unlockedOnly = SettingsStore::GetBool(Model::Settings::STAGE_MASTERY_SHOW_UNLOCKED_ONLY_STARS);
    MasteryStars stars;
    for (auto const& stage : StageStore::All()) {
        stars.Earned += stage->GetMasteryStarsForStage(GetCashTotalForStage(stage->Reference));
        if (!unlockedOnly || stage->UnlockLevel <= userLevel) stars.Possible += stage->GetMaxMasteryLevelForStage();
    }
    return stars;
}

}
