// The page of a tug of war: the rope, the table of the player's team, and the prizes.
#pragma once
#include "events/screens/page/BasicEventPanel.h"
#include "events/tugofwar/records/TugOfWarBoardInfo.h"

class ScrollList;
class TugOfWarSlider;
class TugOfWarUserList;
namespace View {
class TabButton;
}

class TugOfWarEventPanel : public BasicEventPanel {
public:
    enum class Tabs { Users, Rewards };

    void Initialize(std::shared_ptr<IEvent> const& evnt, EventView& view, JButton& infoButton, bool openedForFirstTime,
                    Callback onIntroComplete) override;
    void SelectTab(Tabs tab);

private:
    friend struct Describe<TugOfWarEventPanel>;
    void UpdateScores();
    void UpdateRewardTierInfo(int rank);

    Ref<TugOfWarSlider> slider;
    Ref<TugOfWarUserList> userList;
    Ref<ScrollList> rewardList;
    Ref<SceneObject> userSection;
    Ref<SceneObject> rewardSection;
    Ref<View::TabButton> userTabButton;
    Ref<View::TabButton> rewardTabButton;
};
