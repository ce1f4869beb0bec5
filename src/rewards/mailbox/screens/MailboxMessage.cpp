/*
 * Shows one letter and carries out the press on its button. `Open` lets the stored message pay
 * itself, then either follows a prompt or announces the opening and shows the rewards. The
 * announcement can destroy the entry, so the rest works on local values.
 */
#include "rewards/mailbox/screens/MailboxMessage.h"

#include "app/Quizora.h"
#include "core/flow/keys/AccountKeys.h"
#include "core/time/QzoSystemTime.h"
#include "engine/objects/Scene.h"
#include "lobby/support/NativeSharingManager.h"
#include "rewards/RewardPayloads.h"
#include "rewards/mailbox/MailboxMessageStore.h"
#include "services/analytics/QuizoraLogger.h"
#include "services/authentication/StandAloneAuthHelper.h"
#include "services/language/LanguageService.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/texts/LocalizedText.h"

template struct Registered<View::MailboxMessage>;

namespace View {

// No member, because the entry is gone before the player has claimed.
static void AnimateGrantedRewardsIfAny(GrantedRewards const& rewards, std::string description) {
    // Letters of mere text, those already read and tug of war results end here without a dialog.
    if (rewards.IsEmpty()) return;
    // A new level may unlock things all over the lobby.
    auto const reloadAfterXp = [gaveXp = rewards.GrantedItems.Total().contains(ItemStore::XP)] {
        if (gaveXp) Quizora::Instance().TransitionToScene(Scenes::Running().Name(), TransitionScene::Loader);
    };
    EventManager::Trigger(EventKeys::ShowItemClaimModal,
                          {.Title = TranslationStore::GetText("item_claim_modal.default_title"),
                           .GrantedRewards = rewards,
                           .Description = std::move(description),
                           .OnComplete = reloadAfterXp});
}

// The message is stored first, since `SetMessageText` reads it.
void MailboxMessage::Initialize(std::shared_ptr<Model::MailboxMessage> message) {
    messageModel = std::move(message);
    date->SetText(Services::Language::LanguageService::ShortDate(messageModel->ReceivedDate));
    openButton->SetAction([this] { Open(); });
    SetMessageText();
}

// The text is optional in the template, hence the test.
void MailboxMessage::SetMessageText() {
    if (bodyText && !messageModel->BodyText.empty()) bodyText->SetTranslationKey(messageModel->BodyText);
}

// Places are reused, so the type must match as well as the reference. A prompt isn't in the
// mailbox and falls back to the entry's own message.
std::shared_ptr<Model::MailboxMessage> MailboxMessage::StoredMessage() const {
    for (auto const& stored : MailboxMessageStore::All())
        if (stored->Reference == messageModel->Reference && stored->MessageType == messageModel->MessageType)
            return stored;
    return messageModel;
}

void MailboxMessage::Open() {
    // Held locally, because the description is still needed after the entry may be gone.
    auto const message = StoredMessage();
    auto const rewards = message->Open(*Quizora::User);
    if (!rewards) return FollowPrompt();
    // The mailbox view destroys this entry in response, so no member may be used from here on.
    EventManager::Trigger(EventKeys::MailOpened, Ref(*this));
    AnimateGrantedRewardsIfAny(*rewards, message->ItemClaimModalDescription());
}

// Reached when `Open` gave no value, so whatever isn't the sign-in prompt is the invitation.
void MailboxMessage::FollowPrompt() const {
    if (messageModel->MessageType == Model::MailboxMessage::FB_SIGN_IN_PROMPT) {
        QuizoraLogger::UIEvent("fb_login_button_click_mailbox");
        return StandAloneAuthHelper::SignIn(AuthProvidersHolder::Facebook());
    }
    QuizoraLogger::UIEvent("mailbox_invite_friend_button_click");
    NativeSharingManager::Share("mailbox", QuizoraLogger::LogNativeShareResult);
}

}
