/*
 * Sells a single gift box through events. The buy button only raises a purchase request; the modal
 * stays until a success event names the same purchase, then closes and hands the granted rewards
 * to the offer's OnComplete. The close and back buttons lead to a confirmation first, and leaving
 * from there runs the offer's OnCancel instead.
 */
#include "events/giftboxes/screens/dialogs/BoxPurchaseModal.h"

#include "events/giftboxes/screens/BoxPlacement.h"
#include "events/giftboxes/screens/dialogs/BoxContentsDisplay.h"
#include "shop/purchases/PurchaseExtensions.h"
#include "shop/records/Purchase.h"
#include "shop/store/StorePurchaseData.h"
#include "ui/ScreenKit.h"
#include "ui/dialogs/ConfirmationModalData.h"

template <> struct Describe<BoxPurchaseModal> {
    using Self = BoxPurchaseModal;
    using Base = GenericModal;
    static constexpr std::string_view name = "BoxPurchaseModal";
    static constexpr FieldList fields{
        Member<&Self::giftBoxInstantiator>,
        Member<&Self::contents>,
        Member<&Self::buyButton>,
        Member<&Self::boxNameText>,
    };
};
template struct Registered<BoxPurchaseModal>;

void BoxPurchaseModal::Initialize(Data const& offer) {
    // Stored first, because the handlers below read the offer through this. GiftBox and Purchase
    // are dereferenced without a check, so both must be set.
    data = offer;
    SetCloseAndBackButtonAction([this] { ConfirmDecline(); });
    buyButton->SetAction([this] {
        EventManager::Trigger(EventKeys::StorePurchaseRequest,
                              {.Purchase = data.Purchase, .LoggingLocation = "box_streak"});
    });
    Listen(EventKeys::StorePurchaseSuccess, [this](StorePurchaseSuccessData const& success) { OnPurchased(success); });

    boxNameText->SetText(data.GiftBox->Name());
    PlaceBox(*giftBoxInstantiator, data.GiftBox->Reference).PlayBoxPeekRightAnimation(true);
    contents->Initialize(*data.GiftBox, data.BoxLevel);
    buyButton->SetLabel(PurchaseExtensions::PriceString(*data.Purchase));
}

void BoxPurchaseModal::OnPurchased(StorePurchaseSuccessData const& success) {
    // The event reaches this modal for other purchases too, so the references are compared. The
    // null test has to stand before that comparison.
    if (!Owner().ActiveInHierarchy() || !success.Purchase || success.Purchase->Reference != data.Purchase->Reference)
        return;
    // The callback and the rewards are copied into the closure, so it needs neither the event's
    // payload nor this modal's data when it runs.
    Dismiss([onComplete = data.OnComplete, bought = success.GrantedRewards] {
        if (onComplete) onComplete(bought);
    });
}

// The answers are turned round: OK does nothing and leaves the offer open, while cancel dismisses
// it. The cancel handler uses this, hence the WhileAlive wrapper.
void BoxPurchaseModal::ConfirmDecline() {
    EventManager::Trigger(EventKeys::ShowConfirmationModal,
                          {.Title = TranslationStore::GetText("box_purchase_confirmation.title"),
                           .Description = TranslationStore::GetText("box_purchase_confirmation.info"),
                           .OnCancel = WhileAlive(*this, [this] { Dismiss(data.OnCancel); }),
                           .OnOk = [] {},
                           .OkButtonText = TranslationStore::GetText("yes"),
                           .IconReference = data.GiftBox->Reference});
}
