/*
 * Fills one page of the offers dialog from a PlayerOffer: title, clock, prices, items and art.
 * Initialize switches between two layouts by the number of choices, one section for a single
 * choice and another for several. Both layouts hand on the buy callback and file the shown items
 * under their purchase reference, so that ItemsOf can later give the dialog the ones to animate.
 * SetupContent comes last and picks between the offer's own art and the default. SetFocused is
 * called separately, as the carousel moves.
 */
#include "shop/offers/screens/LTOPanel.h"

#include "data/settings/SettingsStore.h"
#include "engine/layout/GridGroup.h"
#include "shop/offers/screens/LTOBundlePrefabModifier.h"
#include "shop/offers/screens/LTOChoice.h"
#include "shop/records/Offer.h"
#include "shop/records/Purchase.h"
#include "shop/store/screens/PurchasePrice.h"
#include "shop/store/screens/SavingStickersController.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/colours/TintGroup.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"
#include "ui/progress/SimpleClock.h"

template <> struct Describe<LTOPanel> {
    using Self = LTOPanel;
    static constexpr std::string_view name = "LTOPanel";
    static constexpr FieldList fields{
        Member<&Self::lTORewardInstantiator>,
        Member<&Self::choiceInstantiators>,
        Member<&Self::choices>,
        Member<&Self::buyButton>,
        Member<&Self::price>,
        Member<&Self::singleChoiceInfoText>,
        Member<&Self::multiChoiceInfoText>,
        Member<&Self::titleText>,
        Member<&Self::lTOSection>,
        Member<&Self::choiceSection>,
        Member<&Self::savingStickers>,
        Member<&Self::timer>,
        Member<&Self::headerClockIcon>,
        Member<&Self::vipStatusBadge>,
        Member<&Self::defaultTopImage>,
        Member<&Self::headerBackgroundContainer>,
        Member<&Self::headerForegroundContainer>,
        Member<&Self::frameBackgroundContainer>,
        Member<&Self::bundlePrefabModifier>,
        Member<&Self::dimmer>,
    };
};
template struct Registered<LTOPanel>;

void LTOPanel::Initialize(Model::PlayerOffer const& shown, Buy buy) {
    playerOffer = shown;
    // The offer is used directly from here on, so it must still exist when the page is filled.
    auto const offer = shown.Offer();
    titleText->SetText(offer->Name());
    // The clock holds its own copy of the player's offer, so it doesn't depend on the caller's
    // reference.
    timer->Initialize([shown] { return shown.TimeRemaining(); });
    timer->StartTicking();

    // Anything but exactly one choice takes the cards; with no choice at all, every card is
    // hidden.
    bool const single = offer->Choices.size() == 1;
    lTOSection->SetActive(single);
    choiceSection->SetActive(!single);
    single ? ShowSingleChoice(*offer, buy) : ShowChoices(*offer, buy);
    SetupContent(*offer);
}

void LTOPanel::SetFocused(bool focused) const {
    Utilities::TweenParams const softly(0.3f);
    focused ? dimmer->UnTint(softly) : dimmer->Tint(softly);
    // Only a page that gets the focus counts as seen; pages made beside it stay unseen until the
    // player reaches them.
    if (focused) playerOffer.MarkAsSeen();
}

void LTOPanel::ShowSingleChoice(Model::Offer const& offer, Buy const& buy) {
    auto const& choice = offer.Choices.front();
    auto const purchase = choice.Purchase();
    SavingsDiscount const savings = choice.Savings();
    bool const strikes = SettingsStore::GetBool(Model::Settings::LTO_STRIKETHROUGH_EXPENSIVE_PRICE);
    // With the setting off, an empty discount goes to the price, while the sticker below still
    // gets the real savings.
    price->ShowCostWithStrikethrough(purchase, strikes ? savings : SavingsDiscount());
    buyButton->SetAction(buy, choice.PurchaseReference);
    savingStickers->ShowOfferSticker(savings);
    singleChoiceInfoText->SetText(offer.Description());
    // ShowAll destroys the former objects, so the list for this reference is replaced in the same
    // step.
    auto const& items = ltoItemsByPurchaseReference[choice.PurchaseReference] =
        LTOItem::ShowAll(*lTORewardInstantiator, *purchase);
    // One or two have a floor of the stage each.
    if (auto* const floors = lTORewardInstantiator->Owner().Get<GridGroup>())
        floors->SetColumns(items.size() > 2 ? 2 : 1);
}

// Two stand at the sides.
void LTOPanel::ShowChoices(Model::Offer const& offer, Buy const& buy) {
    multiChoiceInfoText->SetText(offer.Description());
    for (std::size_t card = 0; card < choices.size(); ++card) {
        // With two choices, card 0 shows choice 0, card 1 is hidden and card 2 shows choice 1.
        // With three, each card shows the choice of its own number.
        std::size_t const index = offer.Choices.size() == 2 && card == 2 ? 1 : card;
        bool const shown = index < offer.Choices.size() && !(offer.Choices.size() == 2 && card == 1);
        choices[card]->Owner().SetActive(shown);
        if (!shown) continue;
        auto const& choice = offer.Choices[index];
        choices[card]->Initialize(choice, buy);
        // choiceInstantiators runs parallel to choices and needs an entry for each card that can
        // be shown.
        ltoItemsByPurchaseReference[choice.PurchaseReference] =
            LTOItem::ShowAll(*choiceInstantiators[card], *choice.Purchase());
    }
}

// An offer may bring its own stage and curtain. Without them there are ours.
void LTOPanel::SetupContent(Model::Offer const& offer) {
    // Own art needs both the offer's asset bundle and a true answer from Guard. Each of the three
    // prefabs may be missing and is then skipped, while the others are still placed.
    bool const ownArt = offer.UseAssetBundle() && Guard("an offer's art", [&] {
                            if (auto const frame = offer.PanelFrameBackgroundPrefab())
                                frame->Instantiate(frameBackgroundContainer.Get());
                            if (auto const back = offer.PanelHeaderBackgroundPrefab())
                                back->Instantiate(headerBackgroundContainer.Get());
                            // Only the front part goes through the modifier, which works on the
                            // new instance and not on the prefab.
                            if (auto const front = offer.PanelHeaderForegroundPrefab())
                                bundlePrefabModifier->ApplyRequiredModifications(
                                    offer, front->Instantiate(headerForegroundContainer.Get()));
                        });
    defaultTopImage->SetActive(!ownArt);
    vipStatusBadge->SetActive(offer.Type == Model::Offer::Types::VIP);
    headerClockIcon->SetActive(offer.Type == Model::Offer::Types::EventEnd);
}
