// The page of an expert event. It shows the ranking to those who take part in it, and else the guest.
#pragma once
#include "events/screens/page/BasicEventPanel.h"

namespace View {
class ExpertEventPanelContentExpertView;
class ExpertEventPanelContentLeaderboardView;
class ExpertEventPanelContentView;
}

class ExpertEventPanel : public BasicEventPanel {
public:
    void Initialize(std::shared_ptr<IEvent> const& evnt, EventView& view, JButton& infoButton, bool openedForFirstTime,
                    Callback onIntroComplete) override;
    void OnShown() override;

private:
    friend struct Describe<ExpertEventPanel>;

    Ref<View::ExpertEventPanelContentExpertView> contentExpertView;
    Ref<View::ExpertEventPanelContentLeaderboardView> contentLeaderboardView;
    Ref<View::ExpertEventPanelContentView> currentContentView;
    Ref<Image> scenery;
};
