// The mail with the result of a tug of war.
#pragma once
#include "rewards/mailbox/screens/MailboxMessage.h"

namespace View {

class TugOfWarMailboxMessage : public MailboxMessage {
protected:
    void SetMessageText() override;

private:
    friend struct Describe<TugOfWarMailboxMessage>;

    Ref<Text> titleText;
};

}
