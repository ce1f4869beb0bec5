/*
 * Connects the inbox library with the lobby: it queues messages by trigger name and carries out
 * what the popups report through events. Two kinds of marks keep a popup from coming twice.
 * Messages for entering the lobby are filtered by the local read store, those for events by
 * IntroPopupSeen in the event's progress. A dismissal sets the mark that applies, judged by the
 * triggers that came with the message. Initialize comes before the Show methods, as it sets the
 * template, the parent and the listeners.
 */
#include "lobby/popups/screens/InboxPopupMessageController.h"

#include "core/collections/ListExtensions.h"
#include "core/flow/keys/LobbyKeys.h"
#include "core/texts/StringExtensions.h"
#include "engine/services/Browser.h"
#include "events/EventService.h"
#include "events/IEvent.h"
#include "lobby/features/records/Feature.h"
#include "lobby/popups/InboxPopupData.h"
#include "lobby/popups/InboxPopupGift.h"
#include "lobby/popups/screens/InboxPopupMessageView.h"
#include "player/RemoteDataUpdater.h"
#include "services/analytics/reports/LobbyReports.h"
#include "services/inbox/PlayerInboxReadMessageStore.h"
#include "services/inbox/QuizoraInboxService.h"
#include "services/inbox/library/SystemMessages.h"
#include "services/inbox/proto/popup_message.pb.h"
#include "services/language/LocaleManager.h"
#include "ui/ScreenKit.h"

using Com::Tarv::Inbox::SystemMessages;
using Services::Inbox::QuizoraInboxService;
namespace ReadMessages = Services::Inbox::PlayerInboxReadMessageStore;

template <> struct Describe<InboxPopupMessageController> {
    static constexpr std::string_view name = "InboxPopupMessageController";
    static constexpr FieldList fields{Member<&InboxPopupMessageController::popupMessageContainer>};
};
template struct Registered<InboxPopupMessageController>;

namespace {

constexpr char const* TRIGGER_LOBBY = "LOBBY";
constexpr std::string_view TRIGGER_EVENT_IS_ACTIVE = "EVENT_IS_ACTIVE{";
constexpr std::string_view FTUE_EVENT_PREFIX = "ftue_event.";
constexpr std::string_view ACTION_PREFIX_GO_TO_PANEL = "go_to_panel";
constexpr std::string_view ACTION_PREFIX_GRANT_ITEM = "grant_item";

// Not before the server keeps what it gave: another device may go on from there, and would not be offered it again.
void TellService(std::string const& msgId) {
    // While the updater isn't ready, nothing is sent. The check below makes up for it when the
    // message turns up again.
    if (RemoteDataUpdater::IsReadyForUpdate())
        RemoteDataUpdater::UploadPlayerData([msgId] { QuizoraInboxService::Instance().MarkMessageRead(msgId); });
}

// One that was read here and not at the service is told there once more.
bool CheckMessageHasBeenReadByClientAndRetryMarkingOnBackendIfSo(std::string const& msgId) {
    // A message without an id can't be remembered as read, so it counts as read and is held back.
    if (msgId.empty()) return true;
    if (!ReadMessages::MessageHasBeenRead(msgId)) return false;
    TellService(msgId);
    return true;
}

// For all players, for those of a language, and for those of a language and region.
void TriggerMessages(std::string const& baseTrigger, bool validateMessagesAreUnread) {
    // Left empty, it filters nothing. Event messages rely on that, because
    // ShowMessagesForEventsIfNotYetSeen has already dropped the events whose popup was seen.
    std::function<bool(std::string const&)> exclude;
    if (validateMessagesAreUnread) exclude = CheckMessageHasBeenReadByClientAndRetryMarkingOnBackendIfSo;
    // LOBBY is thus fired three times: alone, with the language key in angle brackets, and with
    // the locale in angle brackets.
    for (auto const& players :
         {std::string(), "<" + LocaleManager::LangKey() + ">", "<" + LocaleManager::Locale() + ">"})
        SystemMessages::ShowQueue({}, exclude, baseTrigger + players);
}

// An event of the tutorial goes by its own name, the others by that of their feature.
std::string ParameterOf(IEvent const& event, LiveEvents const& tutorialEvents) {
    // Compared by reference text, so the same event is recognised even if the two lists hold
    // different objects for it.
    bool const ofTutorial = ListExtensions::Contains(
        tutorialEvents, [&](auto const& other) { return other->Reference() == event.Reference(); });
    if (ofTutorial) return std::string(FTUE_EVENT_PREFIX) + event.Reference();
    // An event that has no feature gives an empty name, which the caller skips.
    return event.Feature() ? event.Feature()->Reference : "";
}

std::string ParseOriginalEventParameterFromEventTriggers(std::vector<std::string> const& triggers) {
    auto const trigger = ListExtensions::Find(
        triggers, [](std::string const& name) { return name.starts_with(TRIGGER_EVENT_IS_ACTIVE); });
    // EVENT_IS_ACTIVE{ftue_event.x} becomes ftue_event.x: the prefix goes first, then everything
    // from the closing brace on, including a language or locale behind it. The min keeps substr in
    // range for an empty trigger, which gives an empty parameter.
    auto const parameter = trigger.substr(std::min(trigger.size(), TRIGGER_EVENT_IS_ACTIVE.size()));
    return parameter.substr(0, parameter.find('}'));
}

// The reverse of ParameterOf: behind the tutorial prefix stands an event's own reference,
// otherwise the name is a feature's. Several active events of one feature share a popup, so all of
// them are marked.
void MarkEventPopupRead(std::string const& parameter) {
    bool const ofTutorial = parameter.starts_with(FTUE_EVENT_PREFIX);
    for (auto const& event : EventService::GetActiveEvents())
        if (ofTutorial ? event->Reference() == parameter.substr(FTUE_EVENT_PREFIX.size())
                       : event->Feature() && event->Feature()->Reference == parameter)
            event->Progress()->SetIntroPopupSeen();
}

void FulfillGoToPanelAction(std::string_view command, std::string const& msgId) {
    auto const parts = StringExtensions::Split(command, '.');
    // "go_to_panel.Gacha" has two parts and opens Gacha. A command with more or fewer is neither
    // carried out nor logged.
    if (parts.size() != 2) return;
    EventManager::Trigger(EventKeys::GoToPanel, std::string(parts[1]));
    QuizoraLogger::InboxPopupModalButtonClick("panel", msgId);
}

}

void InboxPopupMessageController::Initialize() {
    SystemMessages::SetTemplate(*tarv::inbox::PopupMessage::descriptor(), Template::Get("lobby/InboxPopup"));
    // The retriever holds its own copy of the reference instead of this controller.
    SystemMessages::SetCustomParentRetriever([container = popupMessageContainer] { return container.Get(); });
    Listen(EventKeys::InboxPopupMessageActionInvoked, [this](auto const& data) { OnPopupMessageActionInvoked(data); });
    Listen(EventKeys::InboxPopupMessageWebLinkInvoked,
           [this](auto const& data) { OnPopupMessageWebLinkInvoked(data); });
    Listen(EventKeys::InboxPopupMessageDismissed, [this](auto const& data) { OnPopupMessageDismissed(data); });
}

void InboxPopupMessageController::ShowLobbyEnterMessages() { TriggerMessages(TRIGGER_LOBBY, true); }

// Several events may share a trigger, which fires once.
void InboxPopupMessageController::ShowMessagesForEventsIfNotYetSeen() {
    auto const tutorialEvents = EventService::GetAllActiveFTUEEvents();
    std::vector<std::string> parameters;
    // Tutorial events come first, and an event found in both lists adds its parameter just once.
    for (auto const& events : {tutorialEvents, EventService::GetActiveEvents()})
        for (auto const& event : events) {
            // An event without progress counts as not yet seen.
            if (event->HasProgress() && event->Progress()->IntroPopupSeen) continue;
            auto const parameter = ParameterOf(*event, tutorialEvents);
            if (!parameter.empty() && !ListExtensions::Contains(parameters, parameter)) parameters.push_back(parameter);
        }
    for (auto const& parameter : parameters)
        TriggerMessages(std::string(TRIGGER_EVENT_IS_ACTIVE) + parameter + "}", false);
}

InboxPopupMessageView* InboxPopupMessageController::Shown() const {
    auto const popups = popupMessageContainer->GetAllBelow<InboxPopupMessageView>();
    return popups.empty() ? nullptr : popups.back();
}

void InboxPopupMessageController::OnPopupMessageActionInvoked(ActionInvokeData const& data) {
    if (data.Action.starts_with(ACTION_PREFIX_GO_TO_PANEL)) return FulfillGoToPanelAction(data.Action, data.MsgId);
    // Only a gift that was really granted is logged, not a malformed command or one whose message
    // was read before.
    if (data.Action.starts_with(ACTION_PREFIX_GRANT_ITEM) && InboxPopupGift::Grant(data.Action, data.MsgId))
        QuizoraLogger::InboxPopupModalButtonClick("grant_item", data.MsgId);
}

void InboxPopupMessageController::OnPopupMessageWebLinkInvoked(WebLinkInvokeData const& data) {
    Browser::Open(data.Link);
    QuizoraLogger::InboxPopupModalButtonClick("link", data.MsgId);
}

void InboxPopupMessageController::OnPopupMessageDismissed(DismissInvokeData const& data) {
    // Event popups are remembered in the event's progress alone; neither the read store nor the
    // service is told of them.
    if (auto const event = ParseOriginalEventParameterFromEventTriggers(data.MsgTriggers); !event.empty()) {
        MarkEventPopupRead(event);
    } else {
        // InboxPopupGift may have set this mark already, when the button's command was carried out
        // ahead of the dismissal. The service is told in either case.
        if (!ReadMessages::MessageHasBeenRead(data.MsgId)) ReadMessages::MarkMessageRead(data.MsgId);
        TellService(data.MsgId);
    }
    if (data.LogButtonClick) QuizoraLogger::InboxPopupModalButtonClick("dismiss", data.MsgId);
}
