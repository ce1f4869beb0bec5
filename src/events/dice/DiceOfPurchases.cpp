#include "events/dice/DiceOfPurchases.h"

#include "app/Quizora.h"
#include "core/numbers/Numbers.h"
#include "events/EventService.h"
#include "events/dice/DiceConsumer.h"
#include "events/dice/PlayerDiceEvent.h"
#include "player/User.h"
#include "rewards/mailbox/MailboxMessageStore.h"
#include "shop/purchases/PurchaseGrants.h"

namespace DiceOfPurchases {

// The roll plays in the lobby. A late payment has no screen at all.
static bool CanRollAtOnce(StorePurchaseData const& request) {
    return request.LoggingLocation && !request.MiniStoreLoggingContext && !request.HighlightedPurchaseIndex;
}

void OnPurchase(PurchaseGrant& grant) {
    auto const player = PlayerDiceEventStore::Running();
    int const dice = player ? player->BonusDiceFor(grant.Purchase) : 0;
    if (dice <= 0) return;
    std::string const source = NumberText(grant.Purchase.GetInputQuantity());
    if (!CanRollAtOnce(grant.Request))
        return MailboxMessageStore::AddNewMessage(Model::MailboxMessage::NewDiceEventReward(dice, source));
    TransactionData reason("convert_to_dice", source,
                           EventData().SetEventReference(player->DynamicEvent()->Reference()));
    Quizora::User->Grant(Model::ItemAmountWithData(ItemStore::DICE, dice), reason, true);
    grant.AfterReveal.push_back(
        [](Callback resume) { DiceConsumer::ConsumeDiceAndShowRollModal(*Quizora::User, std::move(resume)); });
}

}
