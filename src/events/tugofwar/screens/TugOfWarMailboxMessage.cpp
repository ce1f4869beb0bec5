/*
 * Fills the letter of a tug of war with the name of its event, as the title and as a value in the
 * body text.
 */
#include "events/tugofwar/screens/TugOfWarMailboxMessage.h"

#include "events/EventService.h"
#include "ui/ScreenKit.h"
#include "ui/texts/LocalizedText.h"

template <> struct Describe<View::TugOfWarMailboxMessage> {
    using Base = View::MailboxMessage;
    static constexpr std::string_view name = "TugOfWarMailboxMessage";
    static constexpr FieldList fields{Member<&View::TugOfWarMailboxMessage::titleText>};
};
template struct Registered<View::TugOfWarMailboxMessage>;

// The event's name, in the language that the player reads now.
void View::TugOfWarMailboxMessage::SetMessageText() {
    auto const event = EventService::GetCollectionEvent(MessageModel().ItemReference);
    // The event may be gone when the letter is opened; the name stored in the letter then takes
    // its place.
    std::string const name = event ? event->Name() : MessageModel().SourceName;
    titleText->SetText(name);
    BodyText().SetValues(FormatValues{name});
    BodyText().UpdateText();
}
