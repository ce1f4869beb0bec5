/*
 * Offers a card for an ad or for hard currency, and calls back once the player has taken or
 * declined it. Show plays the intro with the buttons locked, and AwaitChoice unlocks them. The ad,
 * the purchase and the discard button each lead through EndChoice to an animation and from there
 * to Finish. The undecided flag is true from Show until EndChoice, and answers that arrive from
 * outside check it first.
 */
#include "events/giftboxes/screens/opening/BonusCardSection.h"

#include "events/giftboxes/GiftboxExtraAdCardHelper.h"
#include "events/giftboxes/screens/opening/BonusCardSectionAnimator.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "rewards/screens/topbar/TopBar.h"
#include "shop/ads/screens/RewardedAdButtonController.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"

template <> struct Describe<BonusCardSection> {
    using Self = BonusCardSection;
    static constexpr std::string_view name = "BonusCardSection";
    static constexpr FieldList fields{
        Member<&Self::animator>,
        Member<&Self::adButton>,
        Member<&Self::hardCurrencyPurchaseButton>,
        Member<&Self::discardButton>,
    };
};
template struct Registered<BonusCardSection>;

void BonusCardSection::Show(Data const& offer) {
    data = offer;
    // With both ways to pay switched off there is no offer: the section isn't activated and the
    // caller goes on at once.
    if (!data.AdButtonEnabled && !data.HardCurrencyButtonEnabled) return void(SafeInvoke(offer.OnComplete));
    undecided = true;
    Owner().SetActive(true);

    adButton->Owner().SetActive(data.AdButtonEnabled);
    adButton->Initialize(GiftboxExtraAdCardHelper::AD_PLACEMENT, "box_bonus_card", WhileAlive(*this, [this] {
                             // The flag is checked before the grant, so an ad that answers after a
                             // discard grants no card.
                             if (undecided) Reveal(GiftboxExtraAdCardHelper::GrantBonusCard(data.Card));
                         }));
    adButton->ToggleForceHidden(!data.AdButtonEnabled);
    hardCurrencyPurchaseButton->SetActive(data.HardCurrencyButtonEnabled);
    hardCurrencyPurchaseButton->ItemAmountLabel()->Initialize(
        Model::ItemAmount(ItemStore::HARD_CURRENCY, data.HardCurrencyCost));
    hardCurrencyPurchaseButton->SetAction([this] { AttemptPurchase(); });
    discardButton->SetAction([this] { Discard(); });

    SetButtonsInteractable(false);
    animator->PlayIntroAnimation([this] { AwaitChoice(); });
}

void BonusCardSection::AwaitChoice() {
    SetButtonsInteractable(true);
    // A visit to the mini store may have hidden it.
    adButton->ToggleForceHidden(!data.AdButtonEnabled);
    TopBar::UpdateValues(false);
    if (data.HardCurrencyButtonEnabled) TopBar::BringFront(ItemStore::HARD_CURRENCY, TOP_BAR_BRING_FORWARD_REASON);
}

void BonusCardSection::EndChoice() {
    undecided = false;
    SetButtonsInteractable(false);
    TopBar::SendBack(ItemStore::HARD_CURRENCY, TOP_BAR_BRING_FORWARD_REASON);
}

void BonusCardSection::SetButtonsInteractable(bool on) {
    adButton->SetInteractable(on);
    hardCurrencyPurchaseButton->SetInteractable(on);
    discardButton->SetInteractable(on);
}

void BonusCardSection::AttemptPurchase() {
    GiftboxExtraAdCardHelper::AttemptToPurchaseBonusCardWithHardCurrency(
        data.HardCurrencyCost, data.Card, [self = Ref(this)](std::optional<GrantedRewards> const& bought) {
            if (!self || !self->undecided) return;
            // This runs after a failed purchase too, so that the player can choose again. After a
            // successful one, Reveal locks the buttons again straight away.
            self->AwaitChoice();
            if (bought) self->Reveal(*bought);
        });
}

void BonusCardSection::Reveal(GrantedRewards const& granted) {
    EndChoice();
    // The rewards are copied into the callback, since the reference may no longer be valid when
    // the animation ends.
    animator->PlayRevealIntroAnimation(
        [this, granted] { data.RevealBonusCard(granted, WhileAlive(*this, [this] { Finish(); })); });
}

void BonusCardSection::Discard() {
    EndChoice();
    animator->PlayDiscardAnimation([this] { Finish(); });
}

void BonusCardSection::Finish() {
    Owner().SetActive(false);
    // The section is hidden and the callback taken out before the call, so a callback that calls
    // Show again doesn't find its new offer hidden or its own callback wiped.
    SafeInvoke(std::exchange(data.OnComplete, {}));
}

void BonusCardSection::OnBackKey() { discardButton->InvokeActionIfTappable(); }
