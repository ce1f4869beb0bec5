// The page of an event that puts more into gift boxes. It offers those of them that the shop sells.
#pragma once
#include "events/screens/page/BasicEventPanel.h"
#include "ui/instantiators/PrefabInstantiator.h"

class BonusDropEventPanel : public BasicEventPanel {
public:
    void Initialize(std::shared_ptr<IEvent> const& evnt, EventView& view, JButton& infoButton, bool openedForFirstTime,
                    Callback onIntroComplete) override;

private:
    friend struct Describe<BonusDropEventPanel>;

    Ref<Utilities::PrefabInstantiator> shopContainer;
};
