// The table of the player's team, and above it what the next better and the next worse places earn.
#pragma once
#include "engine/objects/Component.h"
#include "events/guests/ExpertEventLeaderboardService.h"
#include "events/tugofwar/records/TugOfWarBoardInfo.h"

class ExpertEventUserList;
class ItemAmountDisplay;
class LiveCollectionEvent;
class Text;

class TugOfWarUserList : public Component {
public:
    void Initialize(std::shared_ptr<LiveCollectionEvent> collectionEvent);
    // From what was fetched last. The prizes for the team are veiled while it lies behind.
    void UpdateScores();
    // -1 while the player isn't listed.
    int SelfRank() const { return selfRank; }

private:
    friend struct Describe<TugOfWarUserList>;
    using TableData = ExpertEventLeaderboardService::LeaderboardViewData;
    using Tier = Model::TugOfWarBoardInfo::RewardTierData;

    TableData TableOf(LeaderboardService::LeaderboardScores const& scores) const;
    void UpdateRewardTierInfo();

    Ref<ExpertEventUserList> list;
    Ref<SceneObject> hints; // a line that leaves no gap
    Ref<SceneObject> nextRewardHint;
    Ref<Text> nextRewardRank;
    Ref<ItemAmountDisplay> nextReward;
    Ref<SceneObject> previousRewardHint;
    Ref<Text> previousRewardRank;
    Ref<ItemAmountDisplay> previousReward;

    std::shared_ptr<LiveCollectionEvent> event;
    int selfRank = -1;
};
