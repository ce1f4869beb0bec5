// The season pass on the page of live events, which leads to its tab.
#pragma once
#include "events/screens/page/BasicEventPanel.h"

namespace View {

class BattlePassEventView : public BasicEventPanel {
public:
    void Initialize(std::shared_ptr<IEvent> const& evnt, EventView& view, JButton& infoButton, bool openedForFirstTime,
                    Callback onIntroComplete) override;

private:
    friend struct Describe<BattlePassEventView>;

    Ref<JButton> panelButton;
    Ref<JButton> goButton; // buys the premium pass
};

}
