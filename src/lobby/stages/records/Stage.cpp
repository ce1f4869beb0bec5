#include "lobby/stages/records/Stage.h"

#include "core/collections/ListExtensions.h"
#include "engine/services/CrashReporter.h"

std::vector<StageStore::Row> StageStore::CampaignStages() {
    return All([](Model::Stage const& stage) { return stage.IsCampaignStage && !stage.IsLockedStage; });
}

std::vector<StageStore::Row> StageStore::GetAllCampaignStagesSortedAscendingByUnlockLevel() {
    return ListExtensions::OrderedBy(CampaignStages(), [](Row const& stage) { return stage->UnlockLevel; });
}

StageStore::Row StageStore::GetFirstCampaignStage() {
    return ListExtensions::First(GetAllCampaignStagesSortedAscendingByUnlockLevel());
}

int StageStore::GetIndex(std::string const& reference) {
    auto const stages = CampaignStages();
    auto const stage = std::ranges::find(stages, reference, [](Row const& each) { return each->Reference; });
    if (stage != stages.end()) return static_cast<int>(stage - stages.begin());
    if (!Contains(reference))
        CrashReporter::Report("StageStore",
                              "Attempted to find index of stage " + reference +
                                  ", but it was not found in StageStore. It's possible that the stage is not active "
                                  "for the user's current AB test, but that the reference is cached somewhere. Unable "
                                  "to make a reasonable fallback. This will cause issues and should be fixed!");
    return -1;
}

StageStore::Row StageStore::GetStageAtIndex(int index) {
    auto const stages = CampaignStages();
    if (stages.empty()) return nullptr;
    return stages[static_cast<std::size_t>(std::clamp(index, 0, static_cast<int>(stages.size()) - 1))];
}

int StageStore::NumberOfStagesBetweenStages(Model::Stage const& one, Model::Stage const& other) {
    return std::abs(GetIndex(one.Reference) - GetIndex(other.Reference));
}
