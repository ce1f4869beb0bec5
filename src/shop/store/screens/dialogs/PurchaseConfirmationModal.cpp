/*
 * Runs the confirmation dialog from the tap on its buy button to the reveal of the goods.
 * Initialize resets the dialog, listens for the outcome of a store purchase and lets the view draw
 * the data; the tap then goes to the Buy overload for the kind of action. A store purchase is
 * answered later by an event, with awaitsAnswer marking the time between, while a generic one is
 * settled on the spot. Success queues the reveal, the dismissal and what follows it.
 */
#include "shop/store/screens/dialogs/PurchaseConfirmationModal.h"

#include "core/flow/keys/LiveEventKeys.h"
#include "rewards/RewardPayloads.h"
#include "shop/store/OutOfCurrencyModalData.h"
#include "shop/store/PurchaseConfirmationModalData.h"
#include "shop/store/screens/dialogs/PurchaseConfirmationView.h"
#include "ui/ScreenKit.h"

template <> struct Describe<PurchaseConfirmationModal> {
    using Base = GenericModal;
    static constexpr std::string_view name = "PurchaseConfirmationModal";
    static constexpr FieldList fields{
        Member<&PurchaseConfirmationModal::view>,
        Member<&PurchaseConfirmationModal::purchaseButton>,
    };
};
template struct Registered<PurchaseConfirmationModal>;

void PurchaseConfirmationModal::Initialize(Data const& data) {
    awaitsAnswer = false;
    // Initialize may run again on the same dialog. Old listeners have to go before new ones are
    // added, or one success would be handled twice.
    RemoveListenersForAllEvents();
    Listen(EventKeys::DismissPurchaseConfirmationModal, [this] {
        // The event is sent to whoever listens, so it can arrive when this dialog is not up; then
        // there is nothing to dismiss.
        if (DisplayState() != ModalDisplayState::Inactive) Dismiss();
    });
    if (data.Purchase) {
        Listen(EventKeys::StorePurchaseSuccess, [this](auto const& success) { OnStorePurchaseSuccess(success); });
        Listen(EventKeys::StorePurchaseFailure, [this] {
            awaitsAnswer = false;
            EventManager::Trigger(EventKeys::DismissPurchaseConfirmationModal);
        });
    }
    SetCloseAndBackButtonAction([this] { Dismiss(); });
    purchaseButton->SetInteractable(true);
    purchaseButton->SetAction([this, action = data.PurchaseButtonAction] {
        // Disabled before buying, so a second tap cannot start a second purchase. Only Initialize
        // enables it again.
        purchaseButton->SetInteractable(false);
        std::visit([this](auto const& kind) { Buy(kind); }, action);
    });
    view->Show(data);
    // What an event adds is promised only while it runs.
    Listen(EventKeys::DisplayActiveEventsChanged, [this, data] {
        // While a payment is under way the view stays as it was at the tap.
        if (!awaitsAnswer) view->Show(data);
    });
}

void PurchaseConfirmationModal::Buy(Data::StoreAction const& action) {
    // Set before the request goes out, so that an answer arriving during the trigger already finds
    // it.
    awaitsAnswer = true;
    SafeInvoke(action.OnPurchaseFlowStarted);
    EventManager::Trigger(EventKeys::StorePurchaseRequest, action.Request);
}

void PurchaseConfirmationModal::Buy(Data::GenericAction const& action) {
    // The dialog leaves in either case, before the rewards or the out of currency dialog is asked
    // for.
    EventManager::Trigger(EventKeys::DismissPurchaseConfirmationModal);
    if (!action.CanAfford) return EventManager::Trigger(EventKeys::ShowOutOfCurrencyModal, action.OutOfCurrency);

    // Input is consumed and output granted while the event's data is built, so the exchange is
    // done before the rewards view hears of it.
    EventManager::Trigger(EventKeys::ShowObtainRewardsView, {.GrantedRewards = action.ConsumeInputAndGrantOutput(),
                                                             .OnClose = action.OnPurchaseSuccess,
                                                             .CurrencyLayoutRect = view->OutputItemIconRt()});
}

void PurchaseConfirmationModal::OnStorePurchaseSuccess(StorePurchaseSuccessData const& success) {
    // Reads and clears the mark in one step. Success events of purchases asked for elsewhere
    // arrive here too, and the old value tells them apart for a hidden dialog.
    bool const askedFor = std::exchange(awaitsAnswer, false);
    if (!ActiveAndEnabled()) {
        // Closed or covered in mid-payment: nothing is revealed.
        if (askedFor) EventManager::Trigger(EventKeys::DismissPurchaseConfirmationModal);
        return;
    }
    // It has no owner: what follows a purchase is due even when the dialog has gone. The dialog leaves first, else it
    // would come up once more between the others.
    ActionQueue queue;
    // The icon's place is read now, while the dialog still stands. Passing resume as OnClose holds
    // the queue until the player closes the rewards.
    queue.Enqueue([success, source = view->OutputItemIconRt()](Callback resume) {
        EventManager::Trigger(
            EventKeys::ShowObtainRewardsView,
            {.GrantedRewards = success.GrantedRewards, .OnClose = resume, .CurrencyLayoutRect = source});
    });
    queue.EnqueueImmediateConsuming(EventManager::Action(EventKeys::DismissPurchaseConfirmationModal));
    // Handing resume on makes the bonus dialog wait until whatever follows has finished.
    queue.Enqueue([success](Callback resume) { success.ShowWhatFollows(std::move(resume)); });
    queue.EnqueueImmediateConsuming(
        [success] { EventManager::Trigger(EventKeys::ShowPurchaseBonusModalIfApplicable, success); });
    queue.Start();
}
