/*
 * Fills in a mail about a place that was reached: the rank goes into the body and the translated
 * name of its source into the title.
 */
#include "events/leagues/screens/LeaderboardMailboxMessage.h"

#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"
#include "ui/texts/LocalizedText.h"

template <> struct Describe<View::LeaderboardMailboxMessage> {
    using Base = View::ItemGrantMailboxMessage;
    static constexpr std::string_view name = "LeaderboardMailboxMessage";
    static constexpr FieldList fields{Member<&View::LeaderboardMailboxMessage::title>};
};
template struct Registered<View::LeaderboardMailboxMessage>;

void View::LeaderboardMailboxMessage::SetMessageText() {
    // The rank is handed over first, and the update of the body follows.
    BodyText().SetValues(FormatValues{TextFormatter::LeaderboardPlace(MessageModel().Rank)});
    BodyText().UpdateText();
    title->SetText(TranslationStore::GetText(MessageModel().SourceName));
}
