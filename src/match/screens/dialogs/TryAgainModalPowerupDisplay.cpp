/*
 * Fills the tile of one lifeline from a single Data record. The owned amount decides the tint of
 * the pictures, and together with the Free flag it decides which of two buttons is active: the one
 * that uses stock or the one that buys. After InitializeAndEnable exactly one of them is.
 */
#include "match/screens/dialogs/TryAgainModalPowerupDisplay.h"

#include "rewards/screens/items/ItemAmountDisplay.h"
#include "ui/ScreenKit.h"

template <> struct Describe<TryAgainModalPowerupDisplay> {
    using Self = TryAgainModalPowerupDisplay;
    static constexpr std::string_view name = "TryAgainModalPowerupDisplay";
    static constexpr FieldList fields{
        Member<&Self::powerupDisplay>,
        Field{"disabledTint", &Self::disabledPowerupTintColor},
        Field{"enabledTint", &Self::enabledPowerupTintColor},
        Member<&Self::tooDearColor>,
        Field{"useButton", &Self::usePowerupButton},
        Field{"purchaseButton", &Self::purchasePowerupButton},
        Field{"freeBadge", &Self::purchasePowerupButtonFreeBadge},
    };
};
template struct Registered<TryAgainModalPowerupDisplay>;

void TryAgainModalPowerupDisplay::InitializeAndEnable(Data const& data) {
    Owner().SetActive(true);
    bool const owned = data.OwnedPowerup.Amount > 0;
    powerupDisplay->Initialize(data.OwnedPowerup);
    SetPowerupOwnedAppearance(owned);

    // A free offer goes to the purchase button even when there is stock: with Amount 2 and Free
    // true this is false, and the purchase button appears with its badge.
    bool const fromStock = owned && !data.Free;
    usePowerupButton->SetActive(fromStock);
    usePowerupButton->SetAction(data.UseOwnedPowerupButtonAction);
    purchasePowerupButton->SetActive(!fromStock);
    if (!fromStock) SetUpPurchaseButton(data);
}

void TryAgainModalPowerupDisplay::SetPowerupOwnedAppearance(bool owned) {
    for (Image* const picture : powerupDisplay->ItemLayoutRect().Owner().GetAllBelow<Image>())
        picture->SetTint(owned ? enabledPowerupTintColor : disabledPowerupTintColor);
}

void TryAgainModalPowerupDisplay::SetUpPurchaseButton(Data const& data) {
    purchasePowerupButton->SetAction(data.PurchaseButtonAction);
    ItemAmountDisplay& price = *purchasePowerupButton->ItemAmountLabel();
    price.Initialize(data.CostToPurchase);
    price.AmountText().SetStrikeThrough(data.Free);
    // The warning colour needs both a real price and too little money; a free offer keeps the
    // default colour even for a player who could not pay.
    price.AmountText().SetTint(data.Free || data.UserCanAffordToPurchase ? Color() : tooDearColor);
    // Set in both cases, so a tile filled again for a paid offer loses its badge.
    purchasePowerupButtonFreeBadge->SetActive(data.Free);
}
