/*
 * Sets up a modal that reminds of an event and offers to open it. Initialize wires the buttons,
 * fills the texts and icon, and reports that the modal appeared. The embedded banner gets data
 * without an action, so the way on to the event is the action button. Leaving by that button
 * passes OnFollow to Dismiss, by close or back OnCancel.
 */
#include "events/screens/dialogs/EventEndingSoonModal.h"

#include "app/Quizora.h"
#include "core/flow/keys/LiveEventKeys.h"
#include "events/EventReports.h"
#include "events/IEvent.h"
#include "events/screens/banners/EventBanner.h"
#include "ui/ScreenKit.h"

template <> struct Describe<EventEndingSoonModal> {
    using Self = EventEndingSoonModal;
    using Base = GenericModal;
    static constexpr std::string_view name = "EventEndingSoonModal";
    static constexpr FieldList fields{
        Member<&Self::eventBanner>, Member<&Self::title>,        Member<&Self::description>,
        Member<&Self::eventIcon>,   Member<&Self::actionButton>,
    };
};
template struct Registered<EventEndingSoonModal>;

void EventEndingSoonModal::Initialize(Data const& data) {
    SetCloseAndBackButtonAction([this, onCancel = data.OnCancel] { Dismiss(onCancel); });
    // Everything is captured by value, as data is only a reference and the tap comes later.
    actionButton->SetAction([this, event = data.Evnt, onFollow = data.OnFollow] {
        EventManager::Trigger(
            EventKeys::ShowEventView,
            {.Evnt = event, .LocationOpenedFrom = EventViewData::LocationContext::EventEndingSoonModal});
        Dismiss(onFollow);
    });

    IEvent const& event = *data.Evnt;
    std::string const phrase = event.ProgressionPhrase();
    title->SetText(TranslationStore::Format("event_ending_soon_modal.title", {event.Name()}));
    // An event without a progression phrase gets a text that needs only its name.
    description->SetText(phrase.empty()
                             ? TranslationStore::Format("event_ending_soon_modal.description.generic", {event.Name()})
                             : TranslationStore::Format("event_ending_soon_modal.description", {event.Name(), phrase}));
    eventIcon->SetSprite(event.Icon());
    eventBanner->Initialize(
        EventBannerDataFactory(data.Evnt, *Quizora::User).GetForNonInteractableEventBanner(true, false));
    QuizoraLogger::EventEndingModalAppear(event);
}
