// One achievement, a tier at a time: the next one to claim, or else the one that the player works on.
#pragma once
#include "lobby/goals/screens/GoalEntryBase.h"

namespace Model {
struct Achievement;
}

class AchievementEntry : public GoalEntryBase {
public:
    void Initialize(Model::Achievement const& achievement);

protected:
    void UpdateState() override;
    bool GetRewardClaimable() const override;
    bool GetCompleted() const override;
    std::optional<GrantedRewards> ClaimRewards() override;
    void RecordProgressSeen() override;

private:
    friend struct Describe<AchievementEntry>;
    void SetStars(int earned, int tiers);

    std::vector<Ref<Image>> stars;
    Color earnedStarColor;
    Ref<SceneObject> completedArea;
    Ref<Text> completedAreaDateText;
    std::string reference;
};
