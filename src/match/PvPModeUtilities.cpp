/*
 * Finds the ladder and the number of questions for matches between players by comparing all stages
 * flagged as PvP. Both functions read the stores anew on each call and keep no state.
 */
#include "match/PvPModeUtilities.h"

#include "engine/services/Log.h"
#include "lobby/stages/records/Stage.h"

namespace PvPModeUtilities {
namespace {

std::vector<StageStore::Row> PvPStages() {
    return StageStore::All([](Model::Stage const& stage) { return stage.IsPvpStage; });
}

// A stage whose ladder is not found counts as 0 rungs.
int RungsOf(StageStore::Row const& stage) {
    auto const ladder = QuestionTierValuesStore::Get(stage->QuestionTierValuesReference);
    return ladder ? ladder->TierCount() : 0;
}

}

QuestionTierValuesStore::Row GetPvPModeQuestionTierValues() {
    std::set<std::string> ladders;
    for (auto const& stage : PvPStages()) ladders.insert(stage->QuestionTierValuesReference);
    // Ladders are compared by reference, not by content.
    return ladders.size() == 1 ? QuestionTierValuesStore::Get(*ladders.begin()) : nullptr;
}

int GetNumQuestionsInPvPMode(std::string_view playedStageReference) {
    auto const stages = PvPStages();
    int const first = stages.empty() ? 0 : RungsOf(stages.front());
    // With heights 12, 12 and 10 this warns; the answer is 10 if the third stage was played, and
    // 12 if none is named.
    if (std::ranges::any_of(stages, [&](auto const& stage) { return RungsOf(stage) != first; }))
        Log::Warning("The ladders of the stages differ in height");
    auto const played = StageStore::Get(playedStageReference);
    return played ? RungsOf(played) : first;
}

}
