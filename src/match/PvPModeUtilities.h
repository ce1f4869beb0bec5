// The money ladder of matches against other players. All their stages share one.
#pragma once
#include "match/records/QuestionTierValues.h"

namespace PvPModeUtilities {

// None when the stages don't agree.
QuestionTierValuesStore::Row GetPvPModeQuestionTierValues();
int GetNumQuestionsInPvPMode();

}
