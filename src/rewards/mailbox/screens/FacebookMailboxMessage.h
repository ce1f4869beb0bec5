// The entries about friends: the prompts to invite and to sign in, and the rewards for having done so.
#pragma once
#include "rewards/mailbox/screens/ItemGrantMailboxMessage.h"

class Image;
class Texture;

namespace View {

class FacebookMailboxMessage : public ItemGrantMailboxMessage {
public:
    void Initialize(std::shared_ptr<Model::MailboxMessage> message) override;

protected:
    void SetMessageText() override;

private:
    friend struct Describe<FacebookMailboxMessage>;

    bool Is(char const* messageType) const { return MessageModel().MessageType == messageType; }
    std::string KeyPrefix() const;
    void FetchFriend();
    void UpdateSourceName(std::string const& firstName);
    void UpdateSourceAvatar(std::shared_ptr<Texture const> const& texture);

    Ref<Text> titleText;
    Ref<Text> buttonText;
    Ref<SceneObject> inviteIcon;
    Ref<SceneObject> sourceIcon;
    Ref<Image> sourceAvatar;
};

}
