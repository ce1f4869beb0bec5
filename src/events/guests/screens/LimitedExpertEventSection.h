// The guest of a running expert event at the top of the experts' tab, and the way to the event.
#pragma once
#include "events/EventFwd.h"
#include "lobby/experts/records/Expert.h"
#include "lobby/experts/screens/tab/IExpertPanelSection.h"
#include "ui/instantiators/PrefabInstantiator.h"

class Image;
class JButton;
class Text;

namespace View {

class LimitedExpertEventSection : public Component, public IExpertPanelSection {
public:
    void Initialize(ExpertStore::Row const& expert, std::shared_ptr<IEvent> const& event);

    void UpdateDisplay() override {}
    void RefreshTimersOnExperts() override {}
    RectTransform& GetLayoutRect() const override { return Owner().Transform(); }

private:
    friend struct Describe<LimitedExpertEventSection>;

    Ref<Utilities::PrefabInstantiator> expertInstantiator;
    Ref<Image> eventIcon;
    Ref<Image> ground;
    Ref<Text> titleText;
    Ref<Text> descriptionText;
    Ref<JButton> actionButton;
};

}
