// What the lobby shows below the stage of a target event: the player on his tier.
#pragma once
#include "lobby/stages/screens/StageViewInfoPrefab.h"

class TargetBlasterTierListEntry;
class UserAvatarDisplay;

class TargetBlasterStageViewInfo : public StageViewInfoPrefab {
public:
    void Initialize(StageStore::Row const& stage) override;

private:
    friend struct Describe<TargetBlasterStageViewInfo>;
    Ref<TargetBlasterTierListEntry> tier;
    Ref<UserAvatarDisplay> avatar;
};
