/*
 * Runs the page of a gift box streak: it shows the ladder, offers the streak pass and reveals what
 * the pass brings. ShowLadder reads the player's state afresh, at the start and whenever
 * PremiumGiftBoxStreakStateUpdated is triggered. A tap on the offer goes through
 * OpenPremiumPurchaseModal to PurchasePremium, which sends the store request; the result comes
 * back as an event to OnStorePurchaseSuccess. RedeemVoucher takes a shorter way, for a pass the
 * player already holds.
 */
#include "events/streaks/screens/GiftBoxStreakEventPanel.h"

#include "app/Quizora.h"
#include "core/flow/keys/RewardKeys.h"
#include "events/IEvent.h"
#include "events/streaks/GiftBoxStreakModalData.h"
#include "events/streaks/screens/GiftBoxStreakEventLadderController.h"
#include "player/User.h"
#include "rewards/screens/reveal/RewardAnimationSequencer.h"
#include "services/analytics/reports/LiveEventReports.h"
#include "shop/records/Purchase.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/dialogs/ConfirmationModalData.h"

template <> struct Describe<GiftBoxStreakEventPanel> {
    using Self = GiftBoxStreakEventPanel;
    static constexpr std::string_view name = "GiftBoxStreakEventPanel";
    static constexpr FieldList fields{
        Member<&Self::defaultHeaderContent>, Member<&Self::premiumHeaderContent>,
        Member<&Self::premiumHeaderButton>,  Member<&Self::premiumOwnedMark>,
        Member<&Self::premiumOffer>,         Member<&Self::giftboxStreakEventLadderController>,
    };
};
template struct Registered<GiftBoxStreakEventPanel>;

void GiftBoxStreakEventPanel::Initialize(std::shared_ptr<IEvent> const& evnt, EventView&, JButton& infoButton, bool,
                                         Callback onIntroComplete) {
    SetupInfo(infoButton, evnt);
    // Kept before anything is shown, since the purchase steps read it later.
    event = evnt;
    ShowLadder();
    if (auto const ladder = GiftboxStreakEventLadder::ForPlayer())
        QuizoraLogger::GiftBoxStreakEventEnter(evnt->Reference(), ladder->Player().CurrentTierIndex);
    Listen(EventKeys::PremiumGiftBoxStreakStateUpdated, [this] { ShowLadder(); });
    Listen(EventKeys::StorePurchaseSuccess, [this](auto const& success) { OnStorePurchaseSuccess(success); });
    // There is no intro to wait for, so the caller may go on at once.
    SafeInvoke(onIntroComplete);
}

// A pass that was bought when there was no use for it.
void GiftBoxStreakEventPanel::OnShown() { RedeemVoucher(); }

void GiftBoxStreakEventPanel::ShowLadder() {
    auto const ladder = GiftboxStreakEventLadder::ForPlayer();
    bool const passOffered = ladder && ladder->EligibleForPremiumTrack();
    defaultHeaderContent->SetActive(!passOffered);
    premiumHeaderContent->SetActive(passOffered);
    // Without a ladder the default header stays and the rest of the page is left as it was.
    if (!ladder) return;
    bool const forSale = ladder->EligibleForPremiumTrackPurchase();
    // One action serves both the header button and the locked prizes on the ladder. It is empty
    // when no pass is for sale.
    Callback const offer = forSale ? Callback([this] { OpenPremiumPurchaseModal(); }) : Callback();
    premiumHeaderButton->SetInteractable(forSale);
    premiumHeaderButton->SetAction(offer);
    premiumOffer->SetActive(forSale);
    premiumOwnedMark->SetActive(!forSale);
    giftboxStreakEventLadderController->Initialize(*ladder, ladder->Player().CurrentTierIndex,
                                                   {.TierPremiumButtonAction = offer});
}

void GiftBoxStreakEventPanel::OpenPremiumPurchaseModal() {
    auto const ladder = GiftboxStreakEventLadder::ForPlayer();
    // The order matters: a pass in hand is used before another is offered, and TellIfOver comes
    // last because it opens a dialog, which is pointless when there is nothing to sell.
    if (RedeemVoucher() || !ladder || !ladder->EligibleForPremiumTrackPurchase() || TellIfOver()) return;
    EventManager::Trigger(
        EventKeys::ShowGiftBoxStreakPremiumPurchaseModal,
        {.ClaimablePremiumRewards = ladder->ClaimablePremiumRewards(),
         .PremiumPurchase = ladder->PremiumTrackPurchase,
         .PremiumPurchaseAction = WhileAlive(*this, [this](auto const& purchase) { PurchasePremium(purchase); }),
         .GiftBoxStreakEventLoggingName = event->GetLoggingReference()});
}

bool GiftBoxStreakEventPanel::TellIfOver() const {
    if (!event->IsExpired()) return false;
    EventManager::Trigger(EventKeys::ShowConfirmationModal, ConfirmationModalData::Saying("event_ended"));
    return true;
}

void GiftBoxStreakEventPanel::PurchasePremium(std::shared_ptr<Model::Purchase const> const& purchase) const {
    // Asked again, because the event may have ended while the purchase dialog was open.
    if (TellIfOver()) return;
    StorePurchaseData request{.Purchase = purchase, .LoggingLocation = "premium_win_streak"};
    // A purchase with hard currency carries its own transaction data, which names the event; other
    // purchases leave it unset.
    if (purchase->InputItem == ItemStore::HARD_CURRENCY)
        request.OverrideTransactionData = TransactionData("premium_win_streak_spend", event->GetLoggingReference());
    EventManager::Trigger(EventKeys::StorePurchaseRequest, request);
}

// What the pass brings at once has come with the purchase.
void GiftBoxStreakEventPanel::OnStorePurchaseSuccess(StorePurchaseSuccessData const& success) const {
    // Purchases that hold no pass, or that succeed while this page is hidden, are ignored here.
    if (!Owner().ActiveInHierarchy() || !GiftBoxStreakRewards::SellsVoucher(*success.Purchase)) return;
    auto const prizes = success.GrantedRewards.Without(Model::Item::Types::PremiumWinStreakVoucher);
    // Captures a copy, because the reveal may close long after this call has returned. The voucher
    // itself is left out of the reveal, and with no other prizes the follow-up runs directly.
    Callback const next = [success] { success.ShowWhatFollows({}); };
    if (prizes.IsEmpty()) return next();
    RewardAnimationSequencer::ShowObtainRewardsView(
        {.GrantedRewards = prizes, .OnClose = next, .ShowCurrencyCards = true});
}

bool GiftBoxStreakEventPanel::RedeemVoucher() const {
    auto const paid = GiftBoxStreakRewards::RedeemVoucher(*Quizora::User);
    // No result means that no pass was redeemed. An empty result still counts as redeemed: the
    // ladder is refreshed and true returned, but no reveal opens.
    if (!paid) return false;
    // Triggered before the reveal, so that the listener set in Initialize redraws the ladder with
    // the pass unlocked.
    EventManager::Trigger(EventKeys::PremiumGiftBoxStreakStateUpdated);
    if (!paid->IsEmpty())
        RewardAnimationSequencer::ShowObtainRewardsView({.GrantedRewards = *paid, .ShowCurrencyCards = true});
    return true;
}
