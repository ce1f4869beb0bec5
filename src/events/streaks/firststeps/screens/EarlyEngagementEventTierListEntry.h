// A stone of the first steps: how many matches lead there, and the prize beside it.
#pragma once
#include "events/streaks/firststeps/EarlyEngagementEventLadder.h"
#include "rewards/screens/items/RewardTierListEntry.h"

class EarlyEngagementEventTierListEntry : public RewardTierListEntry {
public:
    struct Marks {
        bool Complete = false;
        bool RewardClaimed = false;
        bool Highlighted = false;
    };

    void Initialize(EarlyEngagementEventLadder const& ladder, EarlyEngagementEventLadderTier const& tier, Marks marks);

protected:
    bool ReplaceByAlt() const override;

private:
    friend struct Describe<EarlyEngagementEventTierListEntry>;

    std::shared_ptr<SpriteDictionary const> frames;
    std::vector<Ref<SceneObject>> prize; // all that only a tier with one has
    Ref<SceneObject> start;
    std::optional<Model::ItemAmountWithData> reward;
    std::string eventReference;
};
