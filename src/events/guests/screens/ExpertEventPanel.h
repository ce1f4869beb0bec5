// The page of an expert event. It shows the guest.
#pragma once
#include "events/screens/page/BasicEventPanel.h"

namespace View {
class ExpertEventPanelContentExpertView;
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
    Ref<View::ExpertEventPanelContentView> currentContentView;
    Ref<Image> scenery;
};
