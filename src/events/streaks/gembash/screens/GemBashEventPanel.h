// The page of a gem rush: the gems spent so far, and the prizes that are still to be claimed.
#pragma once
#include "events/screens/page/BasicEventPanel.h"

class GemBashEventRewardTierEntry;
class GrantedRewards;
class ScrollList;
class Text;

class GemBashEventPanel : public BasicEventPanel {
public:
    void Initialize(std::shared_ptr<IEvent> const& evnt, EventView& view, JButton& infoButton, bool openedForFirstTime,
                    Callback onIntroComplete) override;

private:
    friend struct Describe<GemBashEventPanel>;

    void ShowTiers();
    void GrantReward(Ref<GemBashEventRewardTierEntry> const& row, int tier);

    Ref<ScrollList> tierList;
    Ref<Text> gemsSpentText;
    Ref<SceneObject> allWon;
    std::shared_ptr<IEvent> event;
};
