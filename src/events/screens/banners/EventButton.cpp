/*
 * Shows the fetched events in turn on one button. UpdateEventList fetches the list, hides the
 * button if none of them is active and otherwise, if it is visible, has ShowAndRotate display the
 * current event and start the Rotate routine. When the object is enabled later, OnEnable takes the
 * same way. The list and currentEventIndex are shared by the display, the rotation and the click
 * report.
 */
#include "events/screens/banners/EventButton.h"

#include "app/Quizora.h"
#include "data/settings/SettingsStore.h"
#include "events/EventReports.h"
#include "events/IEvent.h"
#include "events/screens/banners/EventPromoRibbon.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/progress/SimpleClock.h"

template <> struct Describe<EventButton> {
    static constexpr std::string_view name = "EventButton";
    static constexpr FieldList fields{
        Member<&EventButton::button>,
        Member<&EventButton::timer>,
        Member<&EventButton::eventIcon>,
        Member<&EventButton::frame, Optional>,
        Member<&EventButton::backgroundFrames>,
        Member<&EventButton::promoTextRibbonLarge>,
        Member<&EventButton::promoTextRibbonSmall>,
        Member<&EventButton::titleRibbon>,
        Member<&EventButton::notificationBadge>,
        Member<&EventButton::iconContainer>,
    };
};
template struct Registered<EventButton>;

static bool UseTitleRibbon() {
    return SettingsStore::GetBool(Model::Settings::LOBBY_IMPROVEMENTS_EVENT_BUTTON_EVENT_LABEL_ENABLED);
}
static bool UsePromoRibbon() {
    return SettingsStore::GetBool(Model::Settings::LOBBY_IMPROVEMENTS_EVENT_BUTTON_NEW_LABEL_ENABLED);
}

void EventButton::Initialize(LobbyEventButtonEventFetcher fetcher, Callback onClick) {
    titleRibbon->SetActive(UseTitleRibbon());
    eventFetcher = std::move(fetcher);
    UpdateEventList();
    button->SetAction([this, onClick] {
        if (currentEventIndex < events.size())
            QuizoraLogger::EventUIEvent("lobby_event_button_click", *events[currentEventIndex]);
        SafeInvoke(onClick);
    });
}

void EventButton::Refresh() { Owner().SetActive(HasEventsToDisplay()); }

void EventButton::UpdateEventList() {
    events = eventFetcher.GetEventsToDisplay();
    Refresh();
    if (Owner().ActiveInHierarchy()) ShowAndRotate();
}

bool EventButton::HasEventsToDisplay() const { return std::ranges::any_of(events, &IEvent::IsActive); }

void EventButton::ShowAndRotate() {
    // Refresh may have switched the object on and so started a rotation already; stopping it first
    // keeps a single one running.
    StopAllRoutines();
    // A leftover shrink would otherwise run on and swap the picture once more; the scale is reset
    // next, as the tween may have been cut off halfway.
    Tweens::CancelAllOf(*iconContainer);
    iconContainer->Transform().SetScale({1, 1});
    ShowCurrentEvent();
    StartRoutine(Rotate());
}

Routine EventButton::Rotate() {
    while (events.size() > 1 && HasEventsToDisplay()) {
        co_await Seconds(ROTATION_PERIOD);
        currentEventIndex = (currentEventIndex + 1) % events.size();
        Tweens::Scale(*iconContainer, {0, 0}, 0.3f)->SetEase(Ease::InOutExpo).SetOnComplete([this] {
            ShowCurrentEvent();
            Tweens::Scale(*iconContainer, {1, 1}, 0.4f)->SetEase(Ease::Spring).SetDelay(0.1f);
        });
    }
}

void EventButton::ShowCurrentEvent() {
    if (events.empty()) return;
    // A new list may be shorter: index 3 in a list of two goes back to 0.
    if (currentEventIndex >= events.size()) currentEventIndex = 0;
    auto const event = events[currentEventIndex];
    // Frames repeat when there are fewer of them than events: with 3 frames, index 4 takes frame
    // 1.
    if (frame && backgroundFrames.size() > 1)
        frame->SetSprite(backgroundFrames[currentEventIndex % backgroundFrames.size()]);
    eventIcon->SetSprite(event->Icon());
    ShowPromoRibbon(*event);
    // The function holds the event itself, so it stays valid when the list is replaced.
    timer->Initialize([event] { return event->UserFacingTimeRemaining(); }, {}, true);
    timer->StartTicking();
    notificationBadge->SetActive(event->ShouldShowNotificationBadge(*Quizora::User));
}

void EventButton::ShowPromoRibbon(IEvent const& event) {
    // Both go first, as the settings may now choose the other one or none; Initialize then shows
    // the chosen ribbon if it has something to say.
    promoTextRibbonLarge->SetActive(false);
    promoTextRibbonSmall->SetActive(false);
    if (UsePromoRibbon()) (UseTitleRibbon() ? promoTextRibbonSmall : promoTextRibbonLarge)->Initialize(event);
}
