/*
 * Adds the quantity to a mailbox message's view, on top of what the base class sets up.
 */
#include "events/dice/screens/DiceEventRewardMessage.h"

#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"
#include "ui/texts/LocalizedText.h"

template <> struct Describe<View::DiceEventRewardMessage> {
    using Base = View::MailboxMessage;
    static constexpr std::string_view name = "DiceEventRewardMessage";
    static constexpr FieldList fields{Member<&View::DiceEventRewardMessage::diceQuantity>};
};
template struct Registered<View::DiceEventRewardMessage>;

void View::DiceEventRewardMessage::Initialize(std::shared_ptr<Model::MailboxMessage> message) {
    // The base goes first: the pointer is moved into it, so the next line reads the message
    // through MessageModel().
    MailboxMessage::Initialize(std::move(message));
    diceQuantity->SetText(TextFormatter::Commas(MessageModel().Quantity));
}
