// The mail with what a place in an expert event has won.
#pragma once
#include "rewards/mailbox/screens/MailboxMessage.h"

class ItemAmountDisplay;

namespace View {

class ExpertEventLeaderboardMessage : public MailboxMessage {
public:
    void Initialize(std::shared_ptr<Model::MailboxMessage> message) override;

protected:
    // In the language that the player reads now, not in that of the day it was written.
    void SetMessageText() override;

private:
    friend struct Describe<ExpertEventLeaderboardMessage>;

    Ref<Text> titleText;
    Ref<ItemAmountDisplay> rewardDisplay;
};

}
