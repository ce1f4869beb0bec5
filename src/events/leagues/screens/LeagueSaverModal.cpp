/*
 * Shows the offer to keep the previous tier and runs the purchase behind it. Begin opens the
 * dialog with a purchase callback, which notes the purchase, asks the server to restore the tier
 * and pays only once that is confirmed. Tell reports success or failure, and its buttons lead to
 * the next step. A failure leads back to the offer, unless the purchase still counts as being
 * bought; then the flow is postponed. When Begin is called in that state and the player can afford
 * the cost, it skips the offer and takes the purchase up again.
 */
#include "events/leagues/screens/LeagueSaverModal.h"

#include "app/Quizora.h"
#include "core/flow/keys/DialogKeys.h"
#include "core/flow/keys/LeagueKeys.h"
#include "core/flow/keys/ShopKeys.h"
#include "core/scheduling/TimeoutHelper.h"
#include "events/leagues/LeagueReports.h"
#include "events/leagues/LeaguesHelper.h"
#include "events/leagues/LeaguesSaverHelper.h"
#include "player/User.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "shop/store/OutOfCurrencyModalData.h"
#include "ui/ScreenKit.h"
#include "ui/dialogs/ConfirmationModalData.h"
#include "ui/format/TextFormatter.h"

template <> struct Describe<LeagueSaverModal> {
    using Base = GenericModal;
    using Self = LeagueSaverModal;
    static constexpr std::string_view name = "LeagueSaverModal";
    static constexpr FieldList fields{
        Member<&Self::previousTierIcons>, Member<&Self::newTierIcon>, Member<&Self::tierIconDictionary>,
        Member<&Self::topText>,           Member<&Self::bottomText>,  Member<&Self::purchaseButton>,
    };
};
template struct Registered<LeagueSaverModal>;

void LeagueSaverModal::Initialize(Data const& data) {
    auto const& result = *data.RolloverData;
    // The flow closes the dialog through this event when it goes on by itself. Unlike the close
    // button, this runs no OnCloseAction, which would count as declining the offer.
    Listen(EventKeys::DismissLeagueSaverModal, [this] { Dismiss(); });
    SetCloseAndBackButtonAction([this, onClose = data.OnCloseAction] { Dismiss(onClose); });
    for (auto const& icon : previousTierIcons)
        icon->SetSprite(tierIconDictionary->Get(result.PrevTier()->IconReference));
    newTierIcon->SetSprite(tierIconDictionary->Get(result.NewTier()->IconReference));
    topText->SetText(TranslationStore::Format("league_saver.top_text", {result.PrevTier()->Name()}));
    bottomText->SetText(TranslationStore::Format("league_saver.bottom_text", {result.PrevTier()->Name()}));
    purchaseButton->ItemAmountLabel()->Initialize(
        data.SaverCost,
        {.HideAmountTextForTypes = {}, .TextFormatter = TextFormatter::Commas, .Type = ItemIconHelper::SINGLE});
    purchaseButton->SetAction(data.OnPurchaseAction);
    QuizoraLogger::LeagueSaverModalAppear(result);
}

namespace LeaguesSaverModalFlow {
namespace {

using LeaguesHelper::SeasonResult;
using OnTierSaved = std::function<void(SeasonResult)>;

// The overlay and the offer go before the message is shown. Both buttons get the same callback, so
// the flow goes on whichever is pressed. The outcome "failure" reads the texts
// league_saver.failure_modal.title and league_saver.failure_modal.description.
void Tell(char const* outcome, SeasonResult const& result, Callback const& then) {
    std::string const key = std::string("league_saver.") + outcome + "_modal.";
    EventManager::Trigger(EventKeys::HideFullscreenOverlay);
    EventManager::Trigger(EventKeys::DismissLeagueSaverModal);
    EventManager::Trigger(EventKeys::ShowConfirmationModal,
                          {.Title = TranslationStore::GetText(key + "title"),
                           .Description = TranslationStore::Format(key + "description", {result->PrevTier()->Name()}),
                           .OnCancel = then,
                           .OnOk = then});
}

void OutOfCurrencyFlow(SeasonResult const& result, Model::ItemAmount const& cost, Callback const& onComplete) {
    auto const dialog =
        OutOfCurrencyModalData::GetDataForCurrencyCost(cost.ItemReference, OutOfCurrencyContext::LeagueSaverPurchase,
                                                       result->PrevTierReference, {}, {}, {}, false, onComplete);
    // The offer makes room for the currency dialog. Begin passes itself as onComplete, so the
    // offer comes again afterwards with a fresh look at the balance.
    EventManager::Trigger(EventKeys::DismissLeagueSaverModal);
    EventManager::Trigger(EventKeys::ShowOutOfCurrencyModal, dialog);
}

// Only the server's confirmation may be late. What follows it can't undo the success.
void RestorePreviousHigherTier(Callback const& onSuccess, Callback const& onFailure) {
    auto& timeouts = TimeoutHelper::Instance();
    // Shared by the timeout and the server's callbacks: whoever turns it false first decides the
    // outcome. If the timeout strikes at 15 s, onFailure runs, and a confirmation at 16 s finds
    // false here and leaves confirmed false, so onSuccess doesn't follow.
    auto const waiting = std::make_shared<bool>(true);
    std::string const timeout = timeouts.RegisterTimeout(RESTORE_TIER_TIMEOUT, [=] {
        if (std::exchange(*waiting, false)) onFailure();
    });
    auto const confirmed = std::make_shared<bool>(false);
    LeaguesHelper::RestorePreviousHigherTier(
        [=] {
            if (*confirmed) onSuccess();
        },
        [=] {
            // A failure that comes after the timeout or after the confirmation is dropped.
            if (!std::exchange(*waiting, false)) return;
            TimeoutHelper::Instance().UnregisterTimeout(timeout);
            onFailure();
        },
        [=] {
            *confirmed = std::exchange(*waiting, false);
            TimeoutHelper::Instance().UnregisterTimeout(timeout);
        });
}

}

void Begin(SeasonResult const& rolloverData, OnTierSaved const& onTierSaved, Callback const& onTierNotSaved,
           Callback const& onPostponed) {
    Model::ItemAmount const cost = LeaguesSaverHelper::GetSaverCost(*rolloverData->PrevTier());
    // The parameters are references, but the capture copies what they refer to, so the callbacks
    // can outlive this call.
    Callback const again = [=] { Begin(rolloverData, onTierSaved, onTierNotSaved, onPostponed); };
    // As long as nobody knows whether he has his tier back, he can't decline to pay for it.
    Callback const fail = [=] {
        // Asked when the failure happens, not when the callback is made, because the purchase is
        // noted in between.
        Tell("failure", rolloverData, LeaguesSaverHelper::IsBeingBought(*rolloverData) ? onPostponed : again);
    };
    Callback const pay = [=] {
        auto const* standings = LeaguesHelper::CachedLeagueData();
        // Without cached standings the bucket is left out, and the payment is still tried. An
        // empty result counts as a failure, although the server has confirmed.
        auto const saved = LeaguesSaverHelper::PayForSavedTier(
            *Quizora::User, *rolloverData, standings ? std::optional(standings->BucketIndex) : std::nullopt);
        saved ? Tell("success", rolloverData, [=] { onTierSaved(saved); }) : fail();
    };
    Callback const purchase = [=] {
        // Checked at the press, since the balance may have changed while the offer stood.
        if (!Quizora::User->CanAfford(cost)) return OutOfCurrencyFlow(rolloverData, cost, again);
        // Covers the screen while the server is asked; Tell takes it away on success and on
        // failure alike.
        EventManager::Trigger(EventKeys::ShowFullscreenOverlay);
        // If the purchase can't be noted, no request is sent.
        LeaguesSaverHelper::NotePurchase(*rolloverData) ? RestorePreviousHigherTier(pay, fail) : fail();
    };
    if (LeaguesSaverHelper::IsBeingBought(*rolloverData) && Quizora::User->CanAfford(cost)) return purchase();
    EventManager::Trigger(EventKeys::ShowLeagueSaverModal, {rolloverData, cost, purchase, onTierNotSaved});
}

}
