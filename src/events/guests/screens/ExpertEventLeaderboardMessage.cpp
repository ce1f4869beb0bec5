/*
 * Fills the mail that brings a ranking reward. Initialize runs the base setup, picks the title and
 * shows the item with its amount, while SetMessageText puts the player's rank into the body text.
 */
#include "events/guests/screens/ExpertEventLeaderboardMessage.h"

#include "events/EventService.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "ui/ScreenKit.h"
#include "ui/texts/LocalizedText.h"

template <> struct Describe<View::ExpertEventLeaderboardMessage> {
    using Base = View::MailboxMessage;
    static constexpr std::string_view name = "ExpertEventLeaderboardMessage";
    static constexpr FieldList fields{
        Member<&View::ExpertEventLeaderboardMessage::titleText>,
        Member<&View::ExpertEventLeaderboardMessage::rewardDisplay>,
    };
};
template struct Registered<View::ExpertEventLeaderboardMessage>;

void View::ExpertEventLeaderboardMessage::Initialize(std::shared_ptr<Model::MailboxMessage> message) {
    MailboxMessage::Initialize(message);
    auto const event = EventService::GetCollectionEvent(message->SourceName);
    // When the lookup by SourceName finds no event, the generic title is used, which needs no
    // name.
    titleText->SetText(event
                           ? TranslationStore::Format("mailbox.expert_event.leaderboard_reward.title", {event->Name()})
                           : TranslationStore::GetText("mailbox.expert_event.leaderboard_reward.title.generic"));
    rewardDisplay->Initialize(Model::ItemAmount{message->ItemReference, message->Quantity});
}

void View::ExpertEventLeaderboardMessage::SetMessageText() {
    // The rank has to be set before UpdateText, which writes the body with it.
    BodyText().SetValues(FormatValues{MessageModel().Rank});
    BodyText().UpdateText();
}
