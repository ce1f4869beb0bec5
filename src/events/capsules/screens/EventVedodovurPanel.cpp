/*
 * Puts a live event's capsule machine on the event's page. The panel creates the machine's view
 * and a puller for the machine named in the event's row, then hands both to its controller. The
 * controller adds what is special to an event: its name, the theme and art from the machine's own
 * assets, and closing by way of the page. Showing and hiding are passed straight on to the
 * controller.
 */
#include "events/capsules/screens/EventVedodovurPanel.h"

#include "core/flow/keys/LiveEventKeys.h"
#include "events/LiveDynamicEvent.h"
#include "events/screens/page/EventView.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"

template <> struct Describe<View::EventVedodovurMachineController> {
    static constexpr std::string_view name = "EventVedodovurMachineController";
    static constexpr FieldList<> fields{};
};
template struct Registered<View::EventVedodovurMachineController>;

template <> struct Describe<View::EventVedodovurPanel> {
    using Self = View::EventVedodovurPanel;
    static constexpr std::string_view name = "EventVedodovurPanel";
    static constexpr FieldList fields{
        Member<&Self::vedodovurMachineViewInstantiator>,
        Member<&Self::eventVedodovurMachineController>,
    };
};
template struct Registered<View::EventVedodovurPanel>;

namespace View {

void EventVedodovurMachineController::Initialize(std::unique_ptr<VedodovurMachinePuller> puller,
                                                 IVedodovurMachineView& machineView, JButton& eventInfoButton,
                                                 std::shared_ptr<IEvent> const& event, EventView& page) {
    // These three are set before the base class is initialised, because the overrides below read
    // them and must find them filled whenever the base calls them.
    infoButton = &eventInfoButton;
    associatedEvent = event;
    eventView = &page;
    VedodovurMachineController::Initialize(std::move(puller), machineView);
    // The page's close button and the close event share this one action. Both go through TryClose,
    // which gets the closing of the page as its follow-up, so neither closes the page directly.
    Callback const close = [this] { TryClose([this] { eventView->CloseView(); }); };
    page.SetCloseButtonAction(close);
    Listen(EventKeys::CloseVedodovurMachineView, close);
}

std::string EventVedodovurMachineController::MachineOrEventName() const { return associatedEvent->Name(); }

std::shared_ptr<IVedodovurMachineViewThemeConfig> EventVedodovurMachineController::ThemeConfig() const {
    // Null when the machine's assets hold no theme config.
    return VedodovurMachineThemeConfig::Of(MachinePuller().MachineModel());
}

std::unique_ptr<IVedodovurAssetFetcher> EventVedodovurMachineController::AssetFetcher() const {
    return std::make_unique<EventVedodovurAssetFetcher>(MachinePuller().PlayerMachine()->MachineModel());
}

// Switches input through the page, since the close button belongs to the page and not to this
// controller.
void EventVedodovurMachineController::ToggleClosing(bool on) { eventView->ToggleInput(on); }

// The unnamed flag, whether the page is opened for the first time, makes no difference here.
void EventVedodovurPanel::Initialize(std::shared_ptr<IEvent> const& evnt, EventView& view, JButton& infoButton, bool,
                                     Callback onIntroComplete) {
    infoButton.SetActive(true);
    // A cast to a reference throws std::bad_cast for an event of another class, so this panel may
    // only be given a LiveDynamicEvent.
    auto const& event = dynamic_cast<LiveDynamicEvent const&>(*evnt);
    eventVedodovurMachineController->Initialize(
        VedodovurMachinePullerFactory::GetEventVedodovurMachinePullerForGameplay(
            event.Row().VedodovurEventMachineReference, evnt),
        *vedodovurMachineViewInstantiator->Instantiate<VedodovurMachineView>(), infoButton, evnt, view);
    // No intro is played here, so the callback runs as soon as the controller is set up.
    SafeInvoke(onIntroComplete);
}

void EventVedodovurPanel::OnShown() { eventVedodovurMachineController->OnShown(); }
void EventVedodovurPanel::OnHidden() { eventVedodovurMachineController->OnHidden(); }

}
