// The entry of a message that brings an item.
#pragma once
#include "rewards/mailbox/screens/MailboxMessage.h"
#include "ui/instantiators/PrefabInstantiator.h"

namespace View {

// Derived entries can replace the text through `SetMessageText` and reuse `ItemName`, while icon
// and amount stay private.
class ItemGrantMailboxMessage : public MailboxMessage {
public:
    void Initialize(std::shared_ptr<Model::MailboxMessage> message) override;
    // Switches icon and amount together; what they show is set in `Initialize`.
    void ShowGrantedItemInfo(bool show);

protected:
    void SetMessageText() override;
    std::string ItemName() const;

private:
    friend struct Describe<ItemGrantMailboxMessage>;

    Ref<Text> grantAmountText;
    Ref<Utilities::PrefabInstantiator> grantItemIcon;
};

}

// The list names private members, which is why the class declares `Describe` a friend.
template <> struct Describe<View::ItemGrantMailboxMessage> {
    using Base = View::MailboxMessage;
    static constexpr std::string_view name = "ItemGrantMailboxMessage";
    static constexpr FieldList fields{
        Member<&View::ItemGrantMailboxMessage::grantAmountText>,
        Member<&View::ItemGrantMailboxMessage::grantItemIcon>,
    };
};
