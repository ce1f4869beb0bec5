#include "match/PvPModeUtilities.h"

#include "lobby/stages/records/Stage.h"

#include <set>

QuestionTierValuesStore::Row PvPModeUtilities::GetPvPModeQuestionTierValues() {
    std::set<std::string> ladders;
    for (auto const& stage : StageStore::All([](Model::Stage const& stage) { return stage.IsPvpStage; }))
        ladders.insert(stage->QuestionTierValuesReference);
    return ladders.size() == 1 ? QuestionTierValuesStore::Get(*ladders.begin()) : nullptr;
}

int PvPModeUtilities::GetNumQuestionsInPvPMode() {
    auto const ladder = GetPvPModeQuestionTierValues();
    return ladder ? ladder->TierCount() : 0;
}
