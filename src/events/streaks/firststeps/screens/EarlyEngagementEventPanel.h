// The page of the first steps. Opening it pays what was reached, and then shows the way there.
#pragma once
#include "events/screens/page/BasicEventPanel.h"

class EarlyEngagementEventLadderController;
class GrantedRewards;

class EarlyEngagementEventPanel : public BasicEventPanel {
public:
    void Initialize(std::shared_ptr<IEvent> const& evnt, EventView& eventView, JButton& infoButton,
                    bool openedForFirstTime, Callback onIntroComplete) override;
    void OnShown() override;
    void OnHidden() override;

private:
    friend struct Describe<EarlyEngagementEventPanel>;
    void ShowAsPaid();

    Ref<EarlyEngagementEventLadderController> earlyEngagementEventLadderController;
    Ref<JButton> fullScreenSkipButton;
    Ref<EventView> view;
    Callback onIntroComplete;
    std::vector<std::shared_ptr<GrantedRewards>> keptBack; // from the top bar, until they are shown
};
