/*
 * Draws one step in one of three states: claimed, claimable or locked. Each state goes through
 * Show() first, which resets the background, the sticker, the claimed sign and the rewards, and
 * then sets what is its own. The same view is drawn again as the run moves on, which is why Show()
 * clears the old rewards before it adds any.
 */
#include "shop/offers/stepup/screens/StepUpOfferView.h"

#include "rewards/screens/items/ItemDisplayWithText.h"
#include "shop/offers/screens/LTOItem.h"
#include "shop/store/StoreItemHelper.h"
#include "shop/store/screens/PurchasePrice.h"
#include "shop/store/screens/SavingStickersController.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"

template <> struct Describe<View::StepUpOffer::StepUpOfferView> {
    using Self = View::StepUpOffer::StepUpOfferView;
    static constexpr std::string_view name = "StepUpOfferView";
    static constexpr FieldList fields{
        Member<&Self::glowingBackground>,
        Member<&Self::regularBackground>,
        Field{"rewards", &Self::rewardDisplays},
        Member<&Self::price>,
        Member<&Self::lockIcon>,
        Member<&Self::claimButton>,
        Member<&Self::claimedSign>,
        Member<&Self::arrow>,
        Member<&Self::savingsStickersController>,
    };
};
template struct Registered<View::StepUpOffer::StepUpOfferView>;

namespace View::StepUpOffer {

// Against the smallest pack of the same thing, where that is paid with the same item.
static SavingsDiscount SavingsOf(Model::Purchase const& purchase, Model::ItemAmountWithData const& reward) {
    auto const base = StoreItemHelper::GetBasePurchase(reward.ItemReference);
    // With no pack to compare with, or one paid with another item, the discount stays empty, since
    // the two prices can't be set against each other.
    if (!base || base->InputItem != purchase.InputItem) return {};
    auto const amount = [](auto const& entry) { return static_cast<float>(entry.Amount()); };
    // The base pack's amount and price, then this step's: a base of 100 for 10 and a step of 300
    // for 20 give {100, 10, 300, 20}. A first-time bonus on the base is left out, as it would make
    // the step look worse.
    return {amount(base->GetFinalOutputWithoutFirstTimeBonus().front()), static_cast<float>(base->GetInputQuantity()),
            amount(reward), static_cast<float>(purchase.GetInputQuantity())};
}

void StepUpOfferView::Show(Rewards const& rewards, bool isNext) {
    glowingBackground->SetActive(isNext);
    regularBackground->SetActive(!isNext);
    // Only ShowPrice() brings the sticker back, and only for a step with a price.
    savingsStickersController->Hide();
    claimedSign->SetActive(false);
    rewardDisplays->DestroyAllObjects();
    for (auto const& reward : rewards)
        rewardDisplays->InstantiateOneOfMany<ItemDisplayWithText>()->Initialize(reward.ItemReference,
                                                                                LTOItem::AmountText(reward));
}

void StepUpOfferView::ShowPrice(Rewards const& rewards, Price const& purchase) {
    claimButton->SetActive(true);
    purchase ? price->ShowCost(purchase) : price->ShowFreeCost();
    // Only the first reward is compared; a free step, or one without rewards, keeps the sticker
    // hidden.
    if (purchase && !rewards.empty())
        savingsStickersController->ShowBonusSticker(SavingsOf(*purchase, rewards.front()));
}

void StepUpOfferView::ShowClaimedRewards(Rewards const& rewards) {
    Show(rewards, false);
    claimButton->SetActive(false);
    claimedSign->SetActive(true);
}

void StepUpOfferView::ShowClaimable(Rewards const& rewards, Price const& purchase, Callback claim) {
    Show(rewards, true);
    ShowPrice(rewards, purchase);
    lockIcon->SetActive(false);
    claimButton->SetInteractable(true);
    claimButton->SetAction(std::move(claim));
}

void StepUpOfferView::ShowLocked(Rewards const& rewards, Price const& purchase) {
    Show(rewards, false);
    ShowPrice(rewards, purchase);
    lockIcon->SetActive(true);
    // The price is shown ahead of time, but the button takes no tap until the step is the next
    // one.
    claimButton->SetInteractable(false);
}

}
