// An entry of the mailbox, which shows a `Model::MailboxMessage`. Opening it hands the reward over and takes it off the
// list; a prompt starts what it offers, and stays. Each kind of message has its template in
// assets/tables/MailboxEntries.xml.
#pragma once
#include "engine/objects/Component.h"
#include "rewards/mailbox/MailboxMessage.h"

class JButton;
class LocalizedText;
class Text;

namespace View {

class MailboxMessage : public Component {
public:
    virtual void Initialize(std::shared_ptr<Model::MailboxMessage> message);
    Model::MailboxMessage& MessageModel() const { return *messageModel; }

protected:
    virtual void SetMessageText();
    LocalizedText& BodyText() const { return *bodyText; }
    // The message as the mailbox has it now; the stores may have been read anew since this entry was made.
    std::shared_ptr<Model::MailboxMessage> StoredMessage() const;

private:
    friend struct Describe<MailboxMessage>;

    void Open();
    void FollowPrompt() const;

    Ref<LocalizedText> bodyText;
    Ref<JButton> openButton;
    Ref<Text> date;
    std::shared_ptr<Model::MailboxMessage> messageModel;
};

}

template <> struct Describe<View::MailboxMessage> {
    static constexpr std::string_view name = "MailboxMessage";
    static constexpr FieldList fields{
        Member<&View::MailboxMessage::bodyText, Optional>,
        Member<&View::MailboxMessage::openButton>,
        Member<&View::MailboxMessage::date>,
    };
};
