/*
 * Turns what happens on the pages of the rating prompt into analytics events. Each public function
 * sends one UIEvent under its own name, with a payload from PromptFacts: the occasion as type, the
 * count of appearances within the source and, for a button, the answer as status.
 */
#include "lobby/rating/RatingReports.h"

#include "lobby/rating/RatingPromptTracker.h"
#include "services/analytics/QuizoraLogger.h"

namespace QuizoraLogger {
namespace {

// These strings go into the reports and can differ from the enumerator names, such as payoutTier
// for ThresholdTier. Debug and a value outside the enum both end at the last return.
char const* LoggingDescription(RatingMoment const& trigger) {
    using enum RatingMoment::Kinds;
    switch (trigger.Kind) {
    case ThresholdTier: return "payoutTier";
    case StageUnlock: return "stageUnlocked";
    case HighestTier: return "highScore";
    case GoalComplete: return "goalComplete";
    case LevelMilestone: return "levelUp";
    case GiftBoxRewardRarity: return "giftBox";
    case Debug: break;
    }
    return "debug";
}

// With a count of 2 the source is review_popup_2. The count is read at the moment of the report.
EventData PromptFacts(RatingMoment const& trigger) {
    return EventData()
        .SetType(LoggingDescription(trigger))
        .SetSource("review_popup_" + std::to_string(RatingPromptTracker::RatingPromptAppearanceCount()));
}

// Adds the answer to the facts above; whatever is neither Accept nor Deny is reported as cancel.
EventData PromptFacts(RatingMoment const& trigger, RatingAnswer answer) {
    return PromptFacts(trigger).SetStatus(answer == RatingAnswer::Accept ? "yes"
                                          : answer == RatingAnswer::Deny ? "no"
                                                                         : "cancel");
}
}

void RateUsPromptAppear(RatingMoment const& trigger) { UIEvent("review_modal_appear", PromptFacts(trigger)); }

void RateUsPromptButtonClick(RatingMoment const& trigger, RatingAnswer buttonAction) {
    UIEvent("review_modal_button_click", PromptFacts(trigger, buttonAction));
}

void ReviewScreeningPromptAppear(RatingMoment const& trigger) {
    UIEvent("review_screening_modal_appear", PromptFacts(trigger));
}

void ReviewScreeningPromptButtonClick(RatingMoment const& trigger, RatingAnswer buttonAction) {
    UIEvent("review_screening_modal_button_click", PromptFacts(trigger, buttonAction));
}

void ReviewFeedbackPromptAppear(RatingMoment const& trigger) {
    UIEvent("review_feedback_modal_appear", PromptFacts(trigger));
}

void ReviewFeedbackPromptButtonClick(RatingMoment const& trigger, RatingAnswer buttonAction) {
    UIEvent("review_feedback_modal_button_click", PromptFacts(trigger, buttonAction));
}
}
