/*
 * Binds an event to the foot of its page: icon, description, countdown and action button. The
 * button either opens the store or leads to a stage chosen by the player's level, and it is set up
 * again whenever the update key is triggered.
 */
#include "events/screens/page/EventViewInfoSection.h"

#include "app/Quizora.h"
#include "core/flow/keys/LiveEventKeys.h"
#include "core/flow/keys/LobbyKeys.h"
#include "events/EventReports.h"
#include "events/IEvent.h"
#include "lobby/stages/records/Stage.h"
#include "player/User.h"
#include "ui/ScreenKit.h"
#include "ui/dialogs/ConfirmationModalData.h"

template struct Registered<EventViewInfoSection>;

void EventViewInfoSection::Initialize(std::shared_ptr<IEvent> const& evnt) {
    event = evnt;
    if (eventIcon) eventIcon->SetSprite(event->Icon());
    descriptionText->SetText(event->Description());
    // The closure holds its own share of the event, so the timer can ask it for the remaining time
    // at each reading.
    timer->Initialize([evnt] { return evnt->UserFacingTimeRemaining(); }, {}, true);
    timer->StartTicking();
    SetupActionButton();
    Listen(EventKeys::EventViewInfoSectionUpdateActionButton, [this] { SetupActionButton(); });
}

void EventViewInfoSection::SetupActionButton() {
    ActionButtonActions const action = event->EventInfoAction();
    actionButton->SetActive(action != ActionButtonActions::None);
    actionButton->SetLabel(event->EventInfoActionButtonLabel());
    // Every other action leads to a stage. For None that does no harm, as the button is hidden.
    if (action == ActionButtonActions::GoToStore)
        actionButton->SetAction(EventManager::Action(EventKeys::GoToPanel, "Store"));
    else
        actionButton->SetAction([this] { ShowHighestAffectedStage(); });
}

void EventViewInfoSection::ShowHighestAffectedStage() const {
    // Looked up at the click, so the player's current level counts. When no stage is found, a
    // message appears and the click is not logged.
    auto const stage = event->HighestUnlockedAffectedStage(Quizora::User->Level);
    if (!stage)
        return EventManager::Trigger(EventKeys::ShowConfirmationModal, ConfirmationModalData::Saying("event_ended"));
    EventManager::Trigger(EventKeys::ShowStageViewWithSpecificFocus, stage->Reference);
    QuizoraLogger::EventUIEvent("event_go_button_click", *event);
}
