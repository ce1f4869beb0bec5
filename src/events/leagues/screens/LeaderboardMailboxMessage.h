// The mail with what a place on a scoreboard has won.
#pragma once
#include "rewards/mailbox/screens/ItemGrantMailboxMessage.h"

namespace View {

class LeaderboardMailboxMessage : public ItemGrantMailboxMessage {
protected:
    void SetMessageText() override;

private:
    friend struct Describe<LeaderboardMailboxMessage>;
    Ref<Text> title;
};

}
