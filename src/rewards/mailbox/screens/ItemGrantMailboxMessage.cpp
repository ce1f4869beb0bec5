/*
 * Adds the item's icon and amount to a mailbox entry, and words a text when the message brings
 * none.
 */
#include "rewards/mailbox/screens/ItemGrantMailboxMessage.h"

#include "rewards/ItemNames.h"
#include "rewards/screens/items/ItemIconHelper.h"
#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"
#include "ui/buttons/JButton.h"
#include "ui/texts/LocalizedText.h"

template struct Registered<View::ItemGrantMailboxMessage>;

namespace View {

void ItemGrantMailboxMessage::Initialize(std::shared_ptr<Model::MailboxMessage> message) {
    // Passes a copy of the pointer, because the message is still needed below.
    MailboxMessage::Initialize(message);
    grantAmountText->SetText(TextFormatter::Commas(message->Quantity));
    ItemIconHelper::Instance().SetIcon(*grantItemIcon, ItemIconDescriptor(message->ItemReference));
}

void ItemGrantMailboxMessage::ShowGrantedItemInfo(bool show) {
    grantItemIcon->Owner().SetActive(show);
    grantAmountText->Owner().SetActive(show);
}

// Called from the base `Initialize`, before icon and amount are set. The message's own text wins,
// then the fixed one for VIP time; otherwise quantity and name are filled into the text's present
// translation.
void ItemGrantMailboxMessage::SetMessageText() {
    if (!MessageModel().BodyText.empty()) return MailboxMessage::SetMessageText();
    if (MessageModel().ItemReference == ItemStore::VIP_PRODUCT)
        return BodyText().SetTranslationKey("mailbox.admin_message_body.vip_time");
    BodyText().SetValues(FormatValues{TextFormatter::Commas(MessageModel().Quantity), ItemName()});
    BodyText().UpdateText();
}

// Empty for an item the store doesn't know.
std::string ItemGrantMailboxMessage::ItemName() const {
    auto const item = ItemStore::Get(MessageModel().ItemReference);
    return item ? ItemNameHelper::GetItemNameInSentence(*item) : "";
}

}
