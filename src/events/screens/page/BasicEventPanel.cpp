/*
 * Supplies the default behaviour of event panels: no introduction, an info button for events that
 * have an info page, and a farewell dialog that ends the event and closes the page.
 */
#include "events/screens/page/BasicEventPanel.h"

#include "core/flow/keys/LobbyKeys.h"
#include "events/EventPayloads.h"
#include "events/EventReports.h"
#include "events/records/EventInfoData.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/dialogs/ConfirmationModalData.h"

template struct Registered<BasicEventPanel>;

void BasicEventPanel::Initialize(std::shared_ptr<IEvent> const&, EventView&, JButton&, bool, Callback onIntroComplete) {
    // With nothing to introduce, the introduction is over at once.
    SafeInvoke(onIntroComplete);
}

void BasicEventPanel::SetupInfo(JButton& infoButton, std::shared_ptr<IEvent> const& evnt, EventData optionalLogData) {
    auto const page = EventInfoDataStore::Get(*evnt);
    // Without a page the button is left as it came, which is hidden.
    if (!page) return;
    infoButton.SetActive(true);
    // Captures by value, so the action shares ownership of the event and the page.
    infoButton.SetAction([=] {
        QuizoraLogger::EventFAQModalOpen(*evnt, optionalLogData);
        EventManager::Trigger(EventKeys::ShowEventInfoModal, {.EventInfoData = page});
    });
}

void BasicEventPanel::SayThatItIsOver(std::string const& key, Callback endEvent, std::string const& otherText) {
    // `endEvent` is called without a check, so it must not be empty. It runs before the page is
    // told to close.
    auto farewell = ConfirmationModalData::Saying(key, [endEvent = std::move(endEvent)] {
        endEvent();
        EventManager::Trigger(EventKeys::CloseHomePanelSubView);
    });
    if (!otherText.empty()) farewell.Description = TranslationStore::GetText(otherText);
    farewell.OkButtonText = TranslationStore::GetText(key + ".ok_button");
    EventManager::Trigger(EventKeys::ShowConfirmationModal, farewell);
}
