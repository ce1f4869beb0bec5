/*
 * Shows the current bank in hard currency and leads the player through its purchase. Initialize
 * fills the dialog and sets `canPurchase`, which BeforeShow then needs to choose the animations.
 * The buy button opens a confirmation with the bank's contents, and the listeners for the store's
 * answer are handed along with it. A matching success dismisses the dialog, but the caller's
 * `OnClose` is held until the break has been shown; an ordinary close runs it straight away.
 */
#include "events/piggybank/screens/PiggyBankModal.h"

#include "app/Quizora.h"
#include "data/settings/ABTests.h"
#include "events/piggybank/PiggyBankRewardFlow.h"
#include "events/piggybank/screens/PiggyBankDisplay.h"
#include "events/piggybank/screens/PiggyBankProgressBar.h"
#include "player/User.h"
#include "rewards/screens/items/ItemIconHelper.h"
#include "services/analytics/reports/ShopReports.h"
#include "shop/records/Purchase.h"
#include "shop/store/PurchaseConfirmationModalData.h"
#include "shop/store/screens/PurchasePrice.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/LabelBadge.h"
#include "ui/format/TextFormatter.h"
#include "ui/progress/SimpleClock.h"

template <> struct Describe<PiggyBankModal> {
    using Base = GenericModal;
    using Self = PiggyBankModal;
    static constexpr std::string_view name = "PiggyBankModal";
    static constexpr FieldList fields{
        Member<&Self::infoButton>,
        Member<&Self::buyButton>,
        Field{"price", &Self::buyButtonLabel},
        Member<&Self::description>,
        Member<&Self::timer>,
        Field{"display", &Self::piggyBankDisplay},
        Field{"progressBar", &Self::piggyBankProgressBar},
        Member<&Self::bonusItemLabel>,
        Member<&Self::tooltipButton>,
        Member<&Self::readyTooltip>,
        Member<&Self::readyTooltipText>,
        Member<&Self::progressPanel>,
        Field{"fullDisplay", &Self::piggyFullDisplay},
        Member<&Self::fullAmount>,
    };
};
template struct Registered<PiggyBankModal>;

void PiggyBankModal::Initialize(Data const& newData) {
    data = newData;
    // The dialog may be initialized again, and listeners from an earlier purchase must not answer
    // for the new one.
    StopListening();
    // After a break the next greeting waits for the end of it.
    SetCloseAndBackButtonAction([this] {
        StopListening();
        // `OnClose` is moved out, so it is passed on once at most. After a purchase it is already
        // gone from `data`, and this passes on nothing.
        Dismiss(std::exchange(data.OnClose, {}));
    });
    infoButton->SetAction([] { EventManager::Trigger(EventKeys::ShowPiggyBankInfoModal, PiggyBankInfoModalData{}); });
    if (auto const current = Model::PiggyBankPlayerDataStore::Current()) ShowBank(*current);
}

void PiggyBankModal::ShowBank(Model::PiggyBankPlayerData const& current) {
    auto const storage = current.Bank->PointStorage();
    auto const inGems = [&](std::int64_t points) {
        return storage->PiggyBankPointsInEquivalentHardCurrencyValue(points);
    };
    // From here on the dialog counts in hard currency, each amount rounded down. At a rate of 100,
    // 1000 required points give a `ready` of 10, and 1990 held points a `held` of 19.
    std::int64_t const ready = inGems(storage->PointsRequiredToUse);
    std::int64_t const held = inGems(Quizora::User->ItemCount(ItemStore::PIGGY_BANK_POINTS));
    // Decided on the points themselves, not on the rounded amounts: with 1000 required, 999 points
    // are not enough.
    canPurchase = storage->CanPurchase(*Quizora::User);

    description->SetText(canPurchase ? TranslationStore::GetText("piggybank.modal.ready")
                                     : TranslationStore::Format("piggybank.modal.description", {ready}));
    timer->Owner().SetActive(current.Expires());
    if (current.Expires()) {
        // The clock outlives this call, so it gets a copy of `current` and not the reference.
        timer->Initialize([current] { return current.TimeRemaining(); });
        timer->StartTicking();
    }
    // Mark, maximum and progress must share one unit; raw points in one of them would shift the
    // bar.
    piggyBankProgressBar->Initialize(ready, inGems(storage->PointsTilOverflow));
    piggyBankProgressBar->SetProgress(static_cast<float>(held));
    fullAmount->SetText(TextFormatter::Commas(held));
    // The pig's picture follows the state the caller passed in, not the amounts worked out above.
    piggyBankDisplay->Initialize(data.CurrentViewState);

    auto const purchase = current.Bank->PurchaseModel();
    ShowBonus(*purchase);
    buyButtonLabel->ShowCost(purchase, "piggybank.modal.action_button");
    buyButton->SetInteractable(canPurchase);
    // The button keeps the bank that is on show, so a click does not ask again which one is
    // current.
    buyButton->SetAction([this, bank = current.Bank] { OpenPurchaseConfirmation(*bank); });
    readyTooltipText->SetText(NumberText(ready));
    // The hint with the needed amount is open from the start while the bank cannot be bought; the
    // button then toggles it.
    readyTooltip->SetActive(!canPurchase);
    tooltipButton->SetAction([this] { readyTooltip->SetActive(!readyTooltip->ActiveSelf()); });
}

void PiggyBankModal::ShowBonus(Model::Purchase const& purchase) {
    bonusItemLabel->SetActive(!purchase.Output.empty());
    // The label is already hidden, and `front` must not be called on an empty list. Of several
    // outputs only the first is shown.
    if (purchase.Output.empty()) return;
    auto const& bonus = purchase.Output.front();
    bonusItemLabel->UpdateIcon(ItemIconDescriptor(bonus));
    bonusItemLabel->UpdateText("+" + TextFormatter::Commas(bonus.Amount()));
}

void PiggyBankModal::BeforeShow() {
    // This also starts the sparkles, so it has to come before the test's choice below, which may
    // stop them again. Under tuning, a bank that can be bought and is in the state Filled gets the
    // ready animation without sparkles.
    if (canPurchase) piggyBankDisplay->PlayReadyAnimation();
    bool const tuned = ABTests::IsActive(ABTests::PIGGY_TUNING);
    // Gems glitter by themselves.
    if (tuned)
        data.CurrentViewState == PiggyBankViewState::Empty ? piggyBankDisplay->PlaySparkleAnimation()
                                                           : piggyBankDisplay->StopSparkleAnimation();
    // The full display takes the place of the progress panel, so one of the two is always on.
    // Without the test it is the panel, even for an overflowing bank.
    bool const full = tuned && data.CurrentViewState == PiggyBankViewState::Overflowing;
    progressPanel->SetActive(!full);
    piggyFullDisplay->SetActive(full);
}

void PiggyBankModal::OnShowComplete() { QuizoraLogger::PiggyBankModalAppear(); }

// The dialog before the purchase shows the gems, which the purchase itself does not list.
void PiggyBankModal::OpenPurchaseConfirmation(Model::PiggyBank const& bank) {
    QuizoraLogger::PiggyBankOpenClick(bank.PurchaseModelReference);
    auto const purchase = bank.PurchaseModel();
    // The record from the store is const and shared, so the contents go into a copy. The copy is
    // only for show; the button action below gets the real `purchase`.
    auto shown = std::make_shared<Model::Purchase>(*purchase);
    shown->Output = PiggyBankRewardFlow::GetItemsToBeGranted(bank);

    // Only defined here and handed to the purchase button's action, so opening the confirmation
    // does not yet start listening.
    auto const listen = WhileAlive(*this, [this, sold = purchase->Reference] {
        Listen(EventKeys::StorePurchaseSuccess,
               [this, sold](auto const& success) { OnStorePurchaseSuccess(success, sold); });
        // After a failure the success listener must go too, or a later purchase of the same
        // reference would be taken for this one.
        Listen(EventKeys::StorePurchaseFailure, [this] { StopListening(); });
    });
    auto const confirmation = PurchaseConfirmationModalData::Builder::BuilderForStoreContext(shown, false)
                                  .SetPurchaseButtonActionForStoreContext({purchase, "store"}, listen)
                                  .Build();
    // Members get no more than the bank holds.
    confirmation->MainOutputItem = shown->Output.front();
    confirmation->VipBonusQuantity.reset();
    EventManager::Trigger(EventKeys::ShowPurchaseConfirmationModal, confirmation);
}

void PiggyBankModal::OnStorePurchaseSuccess(StorePurchaseSuccessData const& success, std::string const& purchase) {
    // Success of another purchase is passed over, and the listeners stay for the right one.
    if (success.Purchase->Reference != purchase) return;
    StopListening();
    // `OnClose` moves into this listener before the dialog is dismissed. Left in `data`, it could
    // be run by the close action before the break was seen.
    Listen(EventKeys::PiggyBankBreakShown, [this, onClose = std::exchange(data.OnClose, {})] {
        RemoveListenerForEvent(EventKeys::PiggyBankBreakShown);
        SafeInvoke(onClose);
    });
    Dismiss();
}

void PiggyBankModal::StopListening() {
    // The listener for PiggyBankBreakShown is left alone on purpose: it holds the caller's
    // `OnClose`, which would be lost with it.
    RemoveListenerForEvent(EventKeys::StorePurchaseSuccess);
    RemoveListenerForEvent(EventKeys::StorePurchaseFailure);
}
