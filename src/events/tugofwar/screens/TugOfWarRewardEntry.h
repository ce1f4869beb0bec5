// What a range of places in the team earns: for the player himself, and more when his team wins.
#pragma once
#include "engine/objects/Component.h"
#include "events/tugofwar/records/TugOfWarBoardInfo.h"

class ItemAmountDisplay;
class Text;
class UserAvatarDisplay;

class TugOfWarRewardEntry : public Component {
public:
    void Initialize(Model::TugOfWarBoardInfo::RewardTierData const& tierData);
    // Marks the range in which the player stands.
    void UpdateCurrentUserTier(int rank);

private:
    friend struct Describe<TugOfWarRewardEntry>;
    void SetupExpertOnClickForInfoModal();

    Ref<ItemAmountDisplay> userReward;
    Ref<ItemAmountDisplay> teamReward;
    Ref<Text> rankRange;
    Ref<SceneObject> defaultBackground;
    Ref<SceneObject> activeBackground;
    Ref<UserAvatarDisplay> avatar;

    Model::TugOfWarBoardInfo::RewardTierData tier;
};
