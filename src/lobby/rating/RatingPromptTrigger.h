// A good moment to ask for a rating.
#pragma once

namespace Utilities::RatingPrompt {

struct RatingPromptTrigger {
    enum class Kinds {
        StageUnlock,
        LevelMilestone,
        HighestTier,
        ThresholdTier,
        GoalComplete,
        GiftBoxRewardRarity,
        Debug
    };
    Kinds Kind = Kinds::Debug;
};

// What the player answered.
enum class ButtonAction { Accept, Deny, Cancel };

}
