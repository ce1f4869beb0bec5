// The popups that the team sends: which of them greet the player in the lobby, what their buttons do, and that none
// comes twice.
#pragma once
#include "core/flow/EventListeningBehaviour.h"

class InboxPopupMessageView;
class SceneObject;
struct ActionInvokeData;
struct DismissInvokeData;
struct WebLinkInvokeData;

class InboxPopupMessageController : public EventListeningBehaviour {
public:
    void Initialize();
    void ShowLobbyEnterMessages();
    // Each event greets with its popup once.
    void ShowMessagesForEventsIfNotYetSeen();

    // The one on top; none most of the time.
    InboxPopupMessageView* Shown() const;

private:
    friend struct Describe<InboxPopupMessageController>;

    void OnPopupMessageActionInvoked(ActionInvokeData const& data);
    void OnPopupMessageWebLinkInvoked(WebLinkInvokeData const& data);
    void OnPopupMessageDismissed(DismissInvokeData const& data);

    Ref<SceneObject> popupMessageContainer;
};
