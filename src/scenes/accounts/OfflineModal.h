// Tells the player that something needs the server, and lets him try to reach it.
#pragma once
#include "ui/dialogs/GenericModal.h"
#include "ui/dialogs/OfflineModalData.h"

class Text;

class OfflineModal : public GenericModal {
public:
    using Data = OfflineModalData;
    enum class State { Offline, Connecting, Success, Failure };

    // After a whole new sign-in, closing it in the lobby raises OnReAuth in place of the data's callback.
    void Initialize(Data const& data);

private:
    friend struct Describe<OfflineModal>;

    void UpdateState(State state);
    void AttemptToReAuth();

    Ref<JButton> connectButton;
    Ref<JButton> tryAgainButton;
    Ref<JButton> closeButton;
    std::vector<Ref<SceneObject>> stateContent;
    Ref<Text> title;

    std::string source;
    bool attemptReAuth = false;
    bool fireReAuthTrigger = false;
};
