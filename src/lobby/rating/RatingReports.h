// What is reported of the three pages of the rating prompt.
#pragma once
#include "lobby/rating/RatingPromptTrigger.h"

namespace QuizoraLogger {

using RatingMoment = Utilities::RatingPrompt::RatingPromptTrigger;
using RatingAnswer = Utilities::RatingPrompt::ButtonAction;

// Serves both the direct request and the one that follows a yes on the filter page.
void RateUsPromptAppear(RatingMoment const& trigger);
void RateUsPromptButtonClick(RatingMoment const& trigger, RatingAnswer buttonAction);
void ReviewScreeningPromptAppear(RatingMoment const& trigger);
// Cancel here means that the player went back without answering the filter.
void ReviewScreeningPromptButtonClick(RatingMoment const& trigger, RatingAnswer buttonAction);
void ReviewFeedbackPromptAppear(RatingMoment const& trigger);
// Accept means that the player goes on to the support form.
void ReviewFeedbackPromptButtonClick(RatingMoment const& trigger, RatingAnswer buttonAction);
}
