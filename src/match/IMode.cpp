#include "match/IMode.h"

#include "data/settings/SettingsStore.h"

bool IModeExtensions::UnsafeQuestionReachedAfterMilestone(Game::IMode const& mode, int activeIndex) {
    auto const& ladder = mode.TierInfos();
    if (SettingsStore::GetInt(Model::Settings::TUTORIAL_VERSION) == 4)
        return activeIndex > 0 && ladder.at(activeIndex - 1).IsSafe;
    if (ladder.at(activeIndex).IsSafe) return false;
    for (int index = 1; index < activeIndex; ++index)
        if (ladder[index - 1].IsSafe && !ladder[index].IsSafe) return true;
    return false;
}
