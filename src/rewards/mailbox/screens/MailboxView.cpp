/*
 * Lists the letters that are valid now, with the mailbox's own prompts on top. An opened letter
 * loses just its entry, while new mail, a changed sign-in or changed events rebuild the whole
 * list.
 */
#include "rewards/mailbox/screens/MailboxView.h"

#include "core/flow/keys/AccountKeys.h"
#include "core/flow/keys/LiveEventKeys.h"
#include "rewards/mailbox/MailboxMessageStore.h"
#include "rewards/mailbox/screens/MailboxMessage.h"
#include "services/authentication/StandAloneAuthHelper.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/lists/ScrollList.h"

template <> struct Describe<MailboxView> {
    static constexpr std::string_view name = "MailboxView";
    static constexpr FieldList fields{
        Member<&MailboxView::scrollList>,
        Member<&MailboxView::closeButton>,
    };
};
template struct Registered<MailboxView>;

void MailboxView::Initialize(Callback closeAction) {
    closeButton->SetAction(std::move(closeAction));
    RefreshEntries();
    // The reference may be empty by the time the event arrives.
    Listen(EventKeys::MailOpened, [this](Ref<View::MailboxMessage> const& entry) {
        if (entry) scrollList->DestroyItem(*entry);
    });
    // Events count too, because a letter can become valid when its event starts.
    for (auto const key : {EventKeys::NewMail, EventKeys::AuthUpdate, EventKeys::DisplayActiveEventsChanged})
        Listen(key, [this] { RefreshEntries(); });
}

// Inserting at the front reverses the order: the invitation ends up first, then the sign-in offer.
// Three letters can thus make five entries.
void MailboxView::RefreshEntries() {
    auto messages = MailboxMessageStore::AllValid();
    if (StandAloneAuthHelper::CanEarnFacebookReward())
        messages.insert(messages.begin(), Model::MailboxMessage::NewFacebookIncentive());
    messages.insert(messages.begin(), Model::MailboxMessage::InviteFriendsPrompt());

    scrollList->Clear();
    // A message for which the list creates no entry is skipped.
    for (auto const& message : messages)
        if (auto* const entry = scrollList->AddItem<View::MailboxMessage>(nullptr, message->TemplateName()))
            entry->Initialize(message);
}
