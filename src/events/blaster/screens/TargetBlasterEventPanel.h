// The page of a target event: its ladder, and the player on it.
#pragma once
#include "events/screens/page/BasicEventPanel.h"

class Image;
class TargetBlasterTierList;

class TargetBlasterEventPanel : public BasicEventPanel {
public:
    void Initialize(std::shared_ptr<IEvent> const& evnt, EventView& view, JButton& infoButton, bool openedForFirstTime,
                    Callback onIntroComplete) override;

private:
    friend struct Describe<TargetBlasterEventPanel>;
    Ref<TargetBlasterTierList> tierList;
    Ref<Image> background;
};
