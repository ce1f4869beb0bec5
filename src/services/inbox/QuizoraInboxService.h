// The game's inbox. Of what lies there it uses the popups that greet the player in the lobby.
#pragma once
#include "core/BasicSingleton.h"

#include <memory>
#include <string>

namespace Com::Tarv::Inbox {
class Inbox;
}

namespace Services::Inbox {

class QuizoraInboxService : public BasicSingleton<QuizoraInboxService> {
public:
    // For whoever has just signed in: nothing stays of the last player's inbox.
    void Initialize();
    bool IsInitialized() const { return inbox != nullptr; }

    void RetrieveInboxMessages();
    void MarkMessageRead(std::string const& msgId);

private:
    friend class BasicSingleton<QuizoraInboxService>;

    std::shared_ptr<Com::Tarv::Inbox::Inbox> inbox;
};

}
