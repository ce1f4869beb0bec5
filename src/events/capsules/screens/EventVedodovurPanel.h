// The capsule machine of a live event, on the event's page.
#pragma once
#include "events/capsules/screens/VedodovurMachineController.h"
#include "events/screens/page/IEventPanel.h"

namespace View {

// Ties the common machine controller to an event's page. Initialize must run before anything else,
// because the overrides use the event, button and page that it stores.
class EventVedodovurMachineController : public VedodovurMachineController {
public:
    void Initialize(std::unique_ptr<VedodovurMachinePuller> puller, IVedodovurMachineView& machineView,
                    JButton& eventInfoButton, std::shared_ptr<IEvent> const& event, EventView& page);

protected:
    JButton& InfoButton() const override { return *infoButton; }
    std::string MachineOrEventName() const override;
    std::shared_ptr<IVedodovurMachineViewThemeConfig> ThemeConfig() const override;
    std::unique_ptr<IVedodovurAssetFetcher> AssetFetcher() const override;
    void ToggleClosing(bool on) override;

private:
    // Shared with the event's other holders, so the name can still be read for as long as this
    // controller lives.
    std::shared_ptr<IEvent> associatedEvent;
    // Belongs to the page, which passes it in; it is not one of this panel's described fields.
    Ref<JButton> infoButton;
    Ref<EventView> eventView;
};

// Stands between the event page and the machine controller, and keeps no state of its own about
// the event or the pulls.
class EventVedodovurPanel : public EventListeningBehaviour, public IEventPanel {
public:
    void Initialize(std::shared_ptr<IEvent> const& evnt, EventView& view, JButton& infoButton, bool openedForFirstTime,
                    Callback onIntroComplete) override;
    void OnShown() override;
    void OnHidden() override;

private:
    friend struct Describe<EventVedodovurPanel>;
    // Creates the machine's view when the panel is initialised; the view is not wired up as a
    // field.
    Ref<Utilities::PrefabInstantiator> vedodovurMachineViewInstantiator;
    Ref<EventVedodovurMachineController> eventVedodovurMachineController;
};

}
