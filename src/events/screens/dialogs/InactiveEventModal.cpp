/*
 * Fills a modal for an event that cannot be played now, with one flag, upcoming or not, choosing
 * the texts, the decorations, the banner and the logged word. Initialize sets everything in one
 * pass and reports the appearance last.
 */
#include "events/screens/dialogs/InactiveEventModal.h"

#include "app/Quizora.h"
#include "events/EventReports.h"
#include "events/IEvent.h"
#include "events/screens/banners/EventBanner.h"
#include "ui/ScreenKit.h"

template <> struct Describe<InactiveEventModal> {
    using Self = InactiveEventModal;
    using Base = GenericModal;
    static constexpr std::string_view name = "InactiveEventModal";
    static constexpr FieldList fields{
        Member<&Self::eventBanner>,
        Member<&Self::title>,
        Member<&Self::description>,
        Member<&Self::eventIcon>,
        Member<&Self::eventUpcomingDecoration>,
        Member<&Self::eventEndedDecoration>,
    };
};
template struct Registered<InactiveEventModal>;

void InactiveEventModal::Initialize(Data const& data) {
    SetCloseAndBackButtonAction([this] { Dismiss(); });
    // The event is dereferenced without a check, so the data must carry one.
    IEvent const& event = *data.Evnt;
    // A state other than Upcoming counts as ended throughout.
    bool const upcoming = data.State == State::Upcoming;
    eventIcon->SetSprite(event.Icon());
    title->SetText(TranslationStore::Format(
        upcoming ? "inactive_event_modal.title.upcoming" : "inactive_event_modal.title.ended", {event.Name()}));
    // An upcoming event describes itself; an ended one gets a general text with its name filled
    // in.
    description->SetText(upcoming ? event.Description()
                                  : TranslationStore::Format("inactive_event_modal.description.ended", {event.Name()}));
    // Both groups are set on each call, so a modal that is filled again does not keep the
    // decorations of the former state.
    for (auto const& decoration : eventUpcomingDecoration) decoration->SetActive(upcoming);
    for (auto const& decoration : eventEndedDecoration) decoration->SetActive(!upcoming);
    eventBanner->Initialize(
        EventBannerDataFactory(data.Evnt, *Quizora::User).GetForNonInteractableEventBanner(upcoming, true));
    QuizoraLogger::InactiveEventModalAppear(event, upcoming ? "upcoming" : "ended");
}
