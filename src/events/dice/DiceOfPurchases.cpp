/*
 * Adds bonus dice to a purchase and chooses how they reach the player. CountFor asks the running
 * event for the number, and OnPurchase either grants them and queues the roll, or sends a mailbox
 * message and queues a notice about it. Both follow-ups go into AfterReveal and receive a callback
 * that lets the purchase flow resume.
 */
#include "events/dice/DiceOfPurchases.h"

#include "app/Quizora.h"
#include "core/flow/EventManager.h"
#include "core/numbers/Numbers.h"
#include "events/EventService.h"
#include "events/dice/DiceConsumer.h"
#include "events/dice/PlayerDiceEvent.h"
#include "player/User.h"
#include "rewards/mailbox/MailboxMessageStore.h"
#include "services/analytics/QuizoraLogger.h"
#include "shop/purchases/PurchaseGrants.h"
#include "ui/dialogs/ConfirmationModalData.h"

namespace DiceOfPurchases {

// The roll plays in the lobby. A late payment has no screen at all.
static bool CanRollAtOnce(StorePurchaseData const& request) {
    return request.LoggingLocation && !request.MiniStoreLoggingContext && !request.HighlightedPurchaseIndex;
}

int CountFor(Model::Purchase const& purchase) {
    auto const player = PlayerDiceEventStore::Running();
    return player ? player->BonusDiceFor(purchase) : 0;
}

// Takes the most recent dice event, running or not, so dice from an offer can be logged with an
// event even after it ended.
static EventData EventForLogging() {
    auto const event = EventService::GetMostRecentDynamicEventOfType(Model::DynamicEvent::Types::DiceEvent);
    return event ? EventData().SetEventReference(event->Reference()) : EventData();
}

// An offer may hold dice itself.
static void ReportDiceOfOffer(PurchaseGrant const& grant) {
    // These dice are already in the balance, hence the subtraction for the amount before: 7 held
    // after an offer with 3 means 4 before.
    int const dice = grant.Rewards.GrantedItems.GetTotalAmount(ItemStore::DICE);
    if (!grant.Purchase.IsLTO || dice <= 0) return;
    QuizoraLogger::Transaction(
        ItemStore::DICE, dice, Quizora::User->ItemCount(ItemStore::DICE) - dice,
        TransactionData("convert_to_dice", NumberText(grant.Purchase.GetInputQuantity()), EventForLogging()));
}

void OnPurchase(PurchaseGrant& grant) {
    // Comes before the bonus is granted, which would otherwise count into the balance that is
    // reported.
    ReportDiceOfOffer(grant);
    int const dice = CountFor(grant.Purchase);
    if (dice <= 0) return;
    std::string const source = NumberText(grant.Purchase.GetInputQuantity());
    if (!CanRollAtOnce(grant.Request)) {
        MailboxMessageStore::AddNewMessage(Model::MailboxMessage::NewDiceEventReward(dice, source));
        grant.AfterReveal.push_back([](Callback resume) {
            EventManager::Trigger(
                EventKeys::ShowConfirmationModal,
                ConfirmationModalData::Saying("dice_event.mini_store_purchase.confirmation_modal", std::move(resume)));
        });
        // The message stands for the dice; going on would grant them a second time.
        return;
    }
    TransactionData reason("convert_to_dice", source, EventForLogging());
    Quizora::User->Grant(Model::ItemAmountWithData(ItemStore::DICE, dice), reason, true);
    // Rolls whatever dice the player holds by then, including those from the offer itself.
    grant.AfterReveal.push_back(
        [](Callback resume) { DiceConsumer::ConsumeDiceAndShowRollModal(*Quizora::User, std::move(resume)); });
}

}
