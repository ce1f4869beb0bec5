// Dice in the mailbox: those of a purchase that had no screen to roll on.
#pragma once
#include "rewards/mailbox/screens/MailboxMessage.h"

namespace View {

class DiceEventRewardMessage : public MailboxMessage {
public:
    void Initialize(std::shared_ptr<Model::MailboxMessage> message) override;

private:
    friend struct Describe<DiceEventRewardMessage>;

    Ref<Text> diceQuantity;
};

}
