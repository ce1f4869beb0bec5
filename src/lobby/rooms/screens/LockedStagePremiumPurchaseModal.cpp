/*
 * Runs the offer of a room's pass from its display to its close. Initialize fills in the texts and
 * the price and listens for two events, a successful purchase and a room going into cooldown. The
 * button does not buy by itself: it sends a request, and the modal stays open until the success
 * event names this pass. The button, the purchase and the cooldown all end in the same Close.
 */
#include "lobby/rooms/screens/LockedStagePremiumPurchaseModal.h"

#include "app/Quizora.h"
#include "core/flow/keys/LobbyKeys.h"
#include "core/flow/keys/ShopKeys.h"
#include "lobby/rooms/LockedStageSchedule.h"
#include "lobby/rooms/PlayerLockedStageStore.h"
#include "lobby/stages/records/Stage.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "shop/records/Purchase.h"
#include "shop/store/StorePurchaseData.h"
#include "ui/ScreenKit.h"

template <> struct Describe<LockedStagePremiumPurchaseModal> {
    using Self = LockedStagePremiumPurchaseModal;
    using Base = GenericModal;
    static constexpr std::string_view name = "LockedStagePremiumPurchaseModal";
    static constexpr FieldList fields{
        Member<&Self::pictures>,        Member<&Self::picture>,          Member<&Self::description>,
        Member<&Self::durationSection>, Member<&Self::durationIncrease>, Member<&Self::purchaseButton>,
    };
};
template struct Registered<LockedStagePremiumPurchaseModal>;

void LockedStagePremiumPurchaseModal::Initialize(LockedStageStore::Row const& room, Callback onClose) {
    // The room is stored first, since the duration and the handlers below read it from the field.
    lockedStage = room;
    closeAction = std::move(onClose);
    SetCloseAndBackButtonAction([this] { Close(); });
    picture->SetSprite(pictures->Get(room->LockedRoomReference));
    description->SetText(
        TranslationStore::Format("locked_stage.premium_purchase_modal.description_1", {room->LockedRoom()->Name()}));
    SetDurationIncrease();

    auto const purchase = room->PremiumPurchase();
    // A room without a pass hides the button, and no price is set for it.
    purchaseButton->SetActive(purchase != nullptr);
    if (purchase)
        purchaseButton->ItemAmountLabel()->Initialize(
            Model::ItemAmount{purchase->InputItem, purchase->InputQuantityRaw});
    purchaseButton->SetAction([this] { AttemptMakePurchase(); });

    Listen(EventKeys::StorePurchaseSuccess, [this](auto const& data) { OnPurchaseSucceed(data); });
    Listen(EventKeys::LockedStageCooldown, [this](auto const& shut) {
        // The event tells of whichever room went into cooldown, so others are ignored.
        if (shut->Reference == lockedStage->Reference) Close();
    });
}

void LockedStagePremiumPurchaseModal::SetDurationIncrease() {
    int const hours = LockedStageSchedule::PremiumExtensionHours(*lockedStage);
    // A gain below one whole hour hides the section. At exactly 1 the singular text is chosen, at
    // 2 or more the plural.
    durationSection->SetActive(hours >= 1);
    durationIncrease->SetText(TranslationStore::Format(hours == 1
                                                           ? "locked_stage.premium_purchase_modal.extension_hour"
                                                           : "locked_stage.premium_purchase_modal.extension_hours",
                                                       {hours}));
}

// The prompt is marked when the modal has been fully shown, not when it is set up. The store is
// asked first because fetching a controller needs a record.
void LockedStagePremiumPurchaseModal::OnShowComplete() {
    auto const& store = Model::PlayerLockedStageStore::Instance();
    if (store.HasPlayerLockedStage(*lockedStage)) store.GetPlayerLockedStage(*lockedStage).MarkPromptAsSeen();
}

void LockedStagePremiumPurchaseModal::AttemptMakePurchase() const {
    // Asked at the tap, as the player's situation may have changed since the modal was set up; if
    // the answer is no, the tap does nothing.
    if (!lockedStage->CanPurchasePremium(*Quizora::User)) return;
    EventManager::Trigger(EventKeys::StorePurchaseRequest, {.Purchase = lockedStage->PremiumPurchase(),
                                                            .LoggingLocation = "locked_stage.premium_purchase_modal",
                                                            .LoggingName = lockedStage->Reference});
}

void LockedStagePremiumPurchaseModal::OnPurchaseSucceed(StorePurchaseSuccessData const& data) {
    auto const pass = lockedStage->PremiumPurchase();
    // Other purchases can succeed while the modal is open, so the references are compared.
    if (pass && data.Purchase->Reference == pass->Reference) Close();
}

void LockedStagePremiumPurchaseModal::Close() {
    // A purchase and a cooldown may both ask to close. An inactive modal ignores the request, and
    // the exchange empties the action before it runs, so a second dismissal finds nothing to call.
    if (DisplayState() != ModalDisplayState::Inactive) Dismiss([this] { SafeInvoke(std::exchange(closeAction, {})); });
}
