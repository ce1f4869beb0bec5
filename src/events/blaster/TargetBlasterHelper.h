// The ladder of a target event. Each of its tiers asks for so many right answers in one match on the event's stage: who
// gives them moves up and is paid, and a miss costs the way that was made, unless the player pays to stay.
//
// The place on the ladder is the event's progress. Its applied part is the first tier that still pays.
#pragma once
#include "events/blaster/records/TargetBlasterTier.h"
#include "rewards/GrantedRewards.h"

class LiveDynamicEvent;
namespace Model {
class User;
struct Stage;
}

namespace TargetBlasterHelper {

// What passing the top tier leads to.
enum class FinalTierCompleteBehaviour { None, ResetProgress, MaintainTopPosition, EndEvent };

// The values of the setting that chooses it.
inline constexpr int FINAL_TIER_BEHAVIOUR_RESET_PROGRESS = 0;
inline constexpr int FINAL_TIER_BEHAVIOUR_MAINTAIN_TOP = 1;
inline constexpr int FINAL_TIER_BEHAVIOUR_END_EVENT = 2;
inline constexpr char const* SAVE_COST_ITEM = "hard_currency";

// What one match has done. Tiers count from 0.
struct ResultsData {
    int OldTierIndex = 0;
    int NewTierIndex = 0;
    int TotalTiers = 0;
    bool TierSaved = false;
    bool Won = false;
    TargetBlasterHelper::FinalTierCompleteBehaviour FinalTierCompleteBehaviour{}; // none below the top tier
    int TimesCompletedFinalTier = 0;
    ::GrantedRewards GrantedRewards;

    bool WonFinalTier() const;
};

// Clamped, it is always a tier of the ladder.
int GetCurrentTierIndex(LiveDynamicEvent const& event, bool clamp);
Model::TargetBlasterTier const& GetCurrentTier(LiveDynamicEvent const& event);
// The number of tiers once all are paid.
int FirstUnclaimedRewardIndex(LiveDynamicEvent const& event);

// Moves the player after a match, and pays the tier he has passed; all of it or nothing.
ResultsData Update(int numberOfQuestionsAnsweredCorrectly, LiveDynamicEvent const& event, Model::User& user);

// Keeps the tier of a lost match for gems, once. False, and nothing has changed, when that can't be.
bool SaveStreakProgress(ResultsData& results, LiveDynamicEvent const& event, Model::User& user,
                        Model::Stage const& stage);
bool CanSaveStreak(ResultsData const& results, LiveDynamicEvent const& event);
std::int64_t GetSaveCost(LiveDynamicEvent const& event, int tierIndex);
bool UserCanAffordSaveCost(Model::User const& user, LiveDynamicEvent const& event, int tierIndex);

// Settings.
bool ResetTierOnLoss();
bool ResetRewardsOnLoss();
int FinalTierCompleteBehaviourSetting();

}
