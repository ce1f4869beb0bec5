// A tier of a target event: a shelf with its target, as many marks as there are questions, and the prize.
#pragma once
#include "engine/assets/AssetTable.h"
#include "rewards/screens/items/RewardTierListEntry.h"

class LiveDynamicEvent;

class TargetBlasterTierListEntry : public RewardTierListEntry {
public:
    struct State {
        bool Complete = false;
        bool RewardClaimed = false;
        bool Highlighted = false;
        bool Pulses = false;
    };

    // The three highest shelves are of gold, silver and bronze.
    void Initialize(LiveDynamicEvent const& event, int tierIndex, State const& state);

private:
    friend struct Describe<TargetBlasterTierListEntry>;

    std::shared_ptr<SpriteDictionary const> tierFrameSprites;
    std::vector<Ref<SceneObject>> questionMarks; // each a row of them, as wide as one is
    float widthOfMark = 0;
};
