// The money ladders of matches against other players. Their prizes differ from stage to stage, their height does not.
#pragma once
#include "match/records/QuestionTierValues.h"

namespace PvPModeUtilities {

// None unless all stages share one ladder.
QuestionTierValuesStore::Row GetPvPModeQuestionTierValues();
// Should the stages disagree, it is logged, and the one that was played counts, or else the first.
int GetNumQuestionsInPvPMode(std::string_view playedStageReference = "");

}
