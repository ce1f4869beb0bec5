/*
 * Fills one choice of an offer with its price, former price and saving, and ties its button to the
 * purchase.
 */
#include "shop/offers/screens/LTOChoice.h"

#include "shop/store/screens/PurchasePrice.h"
#include "shop/store/screens/SavingStickersController.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"

template <> struct Describe<LTOChoice> {
    static constexpr std::string_view name = "LTOChoice";
    static constexpr FieldList fields{
        Member<&LTOChoice::savingsStickers>, Member<&LTOChoice::wasPrice>,  Member<&LTOChoice::purchasePrice>,
        Member<&LTOChoice::wasTextObject>,   Member<&LTOChoice::buyButton>,
    };
};
template struct Registered<LTOChoice>;

void LTOChoice::Initialize(Model::OfferChoice const& choice, std::function<void(std::string const&)> buy) {
    auto const former = choice.OldPurchase();
    // Not every choice has a former purchase; without one the label is hidden and the old price is
    // left unset.
    wasTextObject->SetActive(former != nullptr);
    if (former) wasPrice->ShowCost(former, "offer.was");
    purchasePrice->ShowCost(choice.Purchase());
    savingsStickers->ShowOfferSticker(choice.Savings());
    // The button hands over its own purchase reference, so one callback can serve all choices.
    buyButton->SetAction(std::move(buy), choice.PurchaseReference);
}
