/*
 * Prepares one page object for whichever event is requested, replacing the parts that belonged to
 * the one before. Initialize sets the info section, the title and background, and then the event's
 * own panel, which receives the view and may change its buttons. Later shown and hidden calls are
 * passed on to that panel if there is one. Closing goes through the stored close action, while the
 * request's own callback runs in OnClosed.
 */
#include "events/screens/page/EventView.h"

#include "app/Quizora.h"
#include "core/flow/keys/ShopKeys.h"
#include "events/EventReports.h"
#include "events/LiveDynamicEvent.h"
#include "events/screens/page/EventViewInfoSection.h"
#include "events/screens/page/IEventPanel.h"
#include "shop/store/OfferTriggerData.h"
#include "ui/ScreenKit.h"

template <> struct Describe<EventView> {
    using Self = EventView;
    static constexpr std::string_view name = "EventView";
    static constexpr FieldList fields{
        Member<&Self::rewardIcons>,
        Member<&Self::eventSpecificPrefabs>,
        Member<&Self::titleText>,
        Member<&Self::closeButton>,
        Member<&Self::infoButton>,
        Member<&Self::eventContainer>,
        Member<&Self::infoContainer>,
        Member<&Self::defaultInfoSection>,
        Member<&Self::dynamicEventBackground>,
        Member<&Self::dynamicEventRibbonTitleText>,
        Member<&Self::dynamicEventIcon>,
        Member<&Self::dynamicEventGlow>,
    };
};
template struct Registered<EventView>;

void EventView::Initialize(Data const& request, bool openedForFirstTime, Callback onCloseButton) {
    data = request;
    closeAction = std::move(onCloseButton);
    // Hidden anew for each event; a panel with something to explain shows it again.
    infoButton->SetActive(false);
    QuizoraLogger::EventUIEvent("event_info_modal_appear", *data.Evnt);
    // Set before the panel is made, so that a panel can put its own action in its place.
    SetCloseButtonAction([this] { CloseView(); });
    SetUpInfoSection();
    // Must follow SetUpInfoSection, because ToggleInput uses the section chosen there.
    ToggleInput(true);
    titleText->SetText(data.Evnt->Name());
    SetUpBackground();
    SetUpPanel(openedForFirstTime);
}

void EventView::SetUpInfoSection() {
    // Only a section made for an earlier event is destroyed. The default one belongs to the page
    // and is used again.
    if (infoSection && infoSection.Get() != defaultInfoSection.Get()) Destroy(infoSection->Owner());
    std::string const& reference = data.Evnt->EventInfoPrefabReference();
    auto const own = reference.empty() ? nullptr : GetEventSpecificPrefab(reference);
    // The default section serves both an event without a reference and one whose reference yields
    // no template.
    infoSection = own ? Ref(Instantiate<EventViewInfoSection>(*own, *infoContainer)) : defaultInfoSection;
    defaultInfoSection->Owner().SetActive(!own);
    infoSection->Initialize(data.Evnt);
}

// A bonus drop that has boxes to sell shows those instead.
void EventView::SetUpBackground() {
    auto const event = data.Evnt->AsDynamicEvent();
    bool const sellsBoxes = event && event->Type() == LiveDynamicEvent::Types::BonusDrop &&
                            event->Row().FlashEventDataBonusDrop &&
                            !event->Row().FlashEventDataBonusDrop->AffectedShopGiftBoxes().empty();
    // The shared background needs a dynamic event whose row asks for it; the sale of boxes
    // overrules that row.
    bool const shown = event && event->Row().UseSharedDynamicEventBannerBg && !sellsBoxes;
    dynamicEventBackground->SetActive(shown);
    titleText->Owner().SetActive(!shown); // its ribbon says the name
    if (!shown) return;
    dynamicEventRibbonTitleText->SetText(event->Name());
    dynamicEventIcon->SetSprite(event->Icon());
    if (auto const colors = event->AccentColors()) dynamicEventGlow->SetTint(colors->Get("foreground2"));
}

void EventView::SetUpPanel(bool openedForFirstTime) {
    // The page is reused, so the former event's panel has to go before a new one is placed in the
    // container.
    if (panelObject) Destroy(*panelObject);
    auto const layout = data.Evnt->EventViewPrefab(*eventSpecificPrefabs);
    if (!layout) return;
    panelObject = layout->Instantiate(eventContainer.Get());
    // Runs when the panel reports the end of its introduction, so an offer triggered by entering
    // does not come up during it. The feature is held by value, as the call may come later; an
    // event without one triggers nothing.
    auto const onIntroduced = [feature = data.Evnt->Feature()] {
        if (feature)
            EventManager::Trigger(EventKeys::LTOTrigger, {Model::OfferGroup::Trigger::EnterEvent, feature->Reference});
    };
    if (IEventPanel* const panel = Panel())
        panel->Initialize(data.Evnt, *this, *infoButton, openedForFirstTime, onIntroduced);
}

// Gives null when there is no panel object or its root carries no IEventPanel, so callers check
// the result.
IEventPanel* EventView::Panel() const { return panelObject ? panelObject->Get<IEventPanel>() : nullptr; }

void EventView::OnShown() {
    if (IEventPanel* const panel = Panel()) panel->OnShown();
}

void EventView::OnHidden() {
    if (IEventPanel* const panel = Panel()) panel->OnHidden();
}

bool EventView::HandleBackButton() {
    if (closeButton->Interactable()) closeButton->InvokeAction();
    // The answer is true even when the button is off and nothing was done.
    return true;
}

// The callback is taken out of the data before it runs, so a second close, even from within the
// callback, does not run it again.
void EventView::OnClosed() { SafeInvoke(std::exchange(data.OnClose, {})); }

void EventView::SetCloseButtonAction(Callback action) { closeButton->SetAction(std::move(action)); }

// Panels can block the page's own controls with this, for instance during an animation. It needs
// an info section, so Initialize must have run.
void EventView::ToggleInput(bool toggle) {
    infoSection->ToggleInput(toggle);
    closeButton->SetInteractable(toggle);
    infoButton->SetInteractable(toggle);
}

bool EventView::IsVedodovurEvent() const {
    // The page may be asked before it has had an event, hence the null check.
    auto const event = data.Evnt ? data.Evnt->AsDynamicEvent() : nullptr;
    return event && event->Type() == LiveDynamicEvent::Types::Vedodovur;
}
