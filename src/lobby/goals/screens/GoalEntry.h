// One of the player's goals. A retention goal that was claimed stays as a countdown to the next one.
#pragma once
#include "lobby/goals/PlayerGoal.h"
#include "lobby/goals/screens/GoalEntryBase.h"

class CanvasGroup;
class RewardedAdButtonController;
namespace View {
class SimpleClock;
}

class GoalEntry : public GoalEntryBase {
public:
    // Takes the place of the base's Initialize, which is not virtual, and calls it with the
    // prepared data.
    void Initialize(PlayerGoalStore::Goal const& goal);
    bool HasUnseenProgress() const { return PlayerGoalData().HasUnseenProgress(); }
    // Public because the goals view asks it in order to keep a single countdown in the list.
    bool IsInactive() const;
    void UpdateProgress(bool animated, Callback onComplete = {}) override;

protected:
    void UpdateState() override;
    bool GetRewardClaimable() const override;
    bool GetCompleted() const override;
    std::optional<GrantedRewards> ClaimRewards() override;
    // Writes to the stored record, so a row built later starts its bar from there.
    void RecordProgressSeen() override { PlayerGoalData().RecordProgressSeenByUser(); }

private:
    friend struct Describe<GoalEntry>;
    // Looked up each time: a reload replaces the records.
    Model::PlayerGoal& PlayerGoalData() const;
    // Reads the cached type, so it is meaningful only after Initialize has set it.
    bool AsksForAds() const { return type == Model::Goal::FulfillmentType::WatchRewardedAd; }
    void InitializeRefreshButton();
    void DiscardAndRefreshRetentionGoal();

    Ref<SceneObject> metaGoalSection;
    Ref<Text> metaPointsText;
    Ref<SceneObject> goalActiveSection;
    Ref<SceneObject> goalInactiveSection;
    Ref<View::SimpleClock> goalInactiveTimer;
    Ref<JButton> goalRefreshButton;
    Ref<CanvasGroup> goalRefreshButtonBackground;
    Ref<RewardedAdButtonController> rewardedAdButton;

    // Supplies the reference for lookups and serves as the record when the lookup finds none.
    PlayerGoalStore::Goal shownGoal;
    Model::Goal::FulfillmentType type{};
};
