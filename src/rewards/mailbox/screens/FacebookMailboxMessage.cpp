/*
 * Fills the entries about friends and signing in, where text, icons and button follow from the
 * message type. `KeyPrefix` picks the family of translations, and `Initialize` picks the picture.
 * For a friend who joined, picture and missing name are fetched later and put into the entry that
 * is already showing.
 */
#include "rewards/mailbox/screens/FacebookMailboxMessage.h"

#include "core/Torvick.h"
#include "data/settings/SettingsStore.h"
#include "services/social/FacebookGateway.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/texts/LocalizedText.h"

template <> struct Describe<View::FacebookMailboxMessage> {
    using Base = View::ItemGrantMailboxMessage;
    static constexpr std::string_view name = "FacebookMailboxMessage";
    static constexpr FieldList fields{
        Member<&View::FacebookMailboxMessage::titleText>,    Member<&View::FacebookMailboxMessage::buttonText>,
        Member<&View::FacebookMailboxMessage::inviteIcon>,   Member<&View::FacebookMailboxMessage::sourceIcon>,
        Member<&View::FacebookMailboxMessage::sourceAvatar>,
    };
};
template struct Registered<View::FacebookMailboxMessage>;

namespace View {

using Mail = Model::MailboxMessage;

void FacebookMailboxMessage::Initialize(std::shared_ptr<Mail> message) {
    // Must come first: it stores the message that `Is` reads, and it already calls this class's
    // `SetMessageText`.
    ItemGrantMailboxMessage::Initialize(std::move(message));
    ShowGrantedItemInfo(true);
    bool const prompt = Is(Mail::FB_INVITE_PROMPT) || Is(Mail::FB_SIGN_IN_PROMPT);
    // A prompt names its own action, as in "mailbox.fb_invite_prompt_message_button"; rewards
    // share "claim".
    buttonText->SetText(TranslationStore::GetText(prompt ? KeyPrefix() + "button" : "claim"));
    inviteIcon->SetActive(Is(Mail::FB_INVITE_PROMPT));
    sourceIcon->SetActive(Is(Mail::FB_SIGN_IN_PROMPT) || Is(Mail::FB_SIGN_IN_REWARD));
    sourceAvatar->Owner().SetActive(Is(Mail::FB_INVITE_REWARD));
    if (Is(Mail::FB_INVITE_REWARD) && !MessageModel().FbId.empty()) FetchFriend();
}

// The invite reward is the fallback for a type that none of the tests match.
std::string FacebookMailboxMessage::KeyPrefix() const {
    if (Is(Mail::FB_SIGN_IN_PROMPT)) return "mailbox.fb_sign_in_message_";
    if (Is(Mail::FB_SIGN_IN_REWARD)) return "mailbox.fb_sign_in_reward_message_";
    return Is(Mail::FB_INVITE_PROMPT) ? "mailbox.fb_invite_prompt_message_" : "mailbox.fb_invite_reward_message_";
}

// Runs again once the friend's name is known, so it must set everything that contains the name.
void FacebookMailboxMessage::SetMessageText() {
    std::string const& friendName = MessageModel().SourceName;
    titleText->SetText(TranslationStore::Format(KeyPrefix() + "title", {friendName}));
    BodyText().SetValues(FormatValues{MessageModel().Quantity, ItemName(), friendName});
    BodyText().SetTranslationKey(KeyPrefix() + "body");
    BodyText().UpdateText();
}

// Both answers may arrive after the entry is gone; `WhileAlive` ties the callbacks to its life.
// The name is requested only while none is stored.
void FacebookMailboxMessage::FetchFriend() {
    std::string const& id = MessageModel().FbId;
    FacebookGateway::FetchFbProfilePicture(
        id, WhileAlive(*this, [this](std::shared_ptr<Texture const> const& texture) { UpdateSourceAvatar(texture); }),
        SettingsStore::GetInt(Model::Settings::FACEBOOK_PROFILE_PICTURE_LARGE_PX));
    if (MessageModel().SourceName.empty())
        FacebookGateway::FetchFbUserName(
            id, WhileAlive(*this, [this](std::string const& first, std::string const&) { UpdateSourceName(first); }));
}

// The mailbox may hold another object for this letter by now, so both get the name. Writing the
// stored one spares the next entry the request.
void FacebookMailboxMessage::UpdateSourceName(std::string const& firstName) {
    auto const stored = StoredMessage();
    MessageModel().SourceName = stored->SourceName = firstName;
    stored->Write();
    SetMessageText();
}

// Without a texture the present picture stays.
void FacebookMailboxMessage::UpdateSourceAvatar(std::shared_ptr<Texture const> const& texture) {
    if (texture) sourceAvatar->SetSprite(TextureHelper::SpriteFromTexture2D(texture));
}

}
