/*
 * Offers the streak pass with its price and the premium prizes that could be claimed at once.
 * Initialize wires the buttons, and ShowPrice then leaves one of the two purchase buttons visible.
 * ShowRewards fills the grid, sizes the frame and decides whether it scrolls; the arrows then move
 * it through ScrollRewardsOnePage, and each change of position updates them. The purchase itself
 * is left to the action in the data.
 */
#include "events/streaks/screens/GiftBoxStreakPremiumPurchaseModal.h"

#include "engine/controls/ScrollView.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "services/analytics/reports/LiveEventReports.h"
#include "shop/purchases/PurchaseExtensions.h"
#include "shop/records/Purchase.h"
#include "ui/ScreenKit.h"

template <> struct Describe<GiftBoxStreakPremiumPurchaseModal> {
    using Self = GiftBoxStreakPremiumPurchaseModal;
    using Base = GenericModal;
    static constexpr std::string_view name = "GiftBoxStreakPremiumPurchaseModal";
    static constexpr FieldList fields{
        Member<&Self::frame>,
        Member<&Self::height>,
        Member<&Self::heightWithOneRow>,
        Member<&Self::retroactiveRewardsLayoutContent>,
        Member<&Self::simpleLayoutContent>,
        Member<&Self::purchaseButtonHardCurrency>,
        Member<&Self::purchaseButtonIAP>,
        Member<&Self::rewardInstantiator>,
        Member<&Self::rewardGridScroller>,
        Member<&Self::minimumNumberOfRewardsToEnableScrolling>,
        Member<&Self::numRewardsPerRow>,
        Member<&Self::rewardPageUpArrow>,
        Member<&Self::rewardPageDownArrow>,
    };
};
template struct Registered<GiftBoxStreakPremiumPurchaseModal>;

void GiftBoxStreakPremiumPurchaseModal::Initialize(Data const& data) {
    // Every way out goes through here, so each is logged with whether the player buys. It copies
    // what it needs, as the buttons call it after Initialize has returned.
    auto const close = [this, name = data.GiftBoxStreakEventLoggingName, onClose = data.OnClose](bool buys) {
        QuizoraLogger::GiftBoxStreakPremiumModalButtonClick(name, buys);
        Dismiss(onClose);
    };
    SetCloseAndBackButtonAction([close] { close(false); });
    for (auto const& button : {purchaseButtonHardCurrency, purchaseButtonIAP}) {
        // A tap locks the button, so it has to be unlocked when the dialog is set up again.
        button->SetInteractable(true);
        button->SetAction([button, close, buy = data.PremiumPurchaseAction, purchase = data.PremiumPurchase] {
            button->SetInteractable(false); // one tap, one pass
            // The dialog is dismissed before the purchase starts, so what the purchase shows does
            // not have to wait for a tap here.
            close(true);
            buy(purchase);
        });
    }
    ShowPrice(data);
    // With prizes to claim one set of parts is shown, without them the other, never both.
    for (auto const& part : retroactiveRewardsLayoutContent) part->SetActive(!data.ClaimablePremiumRewards.empty());
    for (auto const& part : simpleLayoutContent) part->SetActive(data.ClaimablePremiumRewards.empty());
    ShowRewards(data.ClaimablePremiumRewards);
}

void GiftBoxStreakPremiumPurchaseModal::ShowPrice(Data const& data) {
    auto const& purchase = *data.PremiumPurchase;
    // Real money shows a price string. Any other input item goes to the hard currency button, with
    // its item and quantity.
    bool const forMoney = purchase.InputItem == ItemStore::IAP;
    purchaseButtonIAP->SetActive(forMoney);
    purchaseButtonHardCurrency->SetActive(!forMoney);
    if (forMoney)
        purchaseButtonIAP->SetLabel(PurchaseExtensions::PriceString(purchase));
    else
        purchaseButtonHardCurrency->ItemAmountLabel()->Initialize(
            Model::ItemAmount(purchase.InputItem, purchase.GetInputQuantity()));
}

void GiftBoxStreakPremiumPurchaseModal::ShowRewards(std::vector<Model::ItemAmountWithData> const& rewards) {
    // Displays from an earlier showing go first, or the new ones would be added to them.
    rewardInstantiator->DestroyAllObjects();
    for (auto const& reward : rewards)
        rewardInstantiator->InstantiateOneOfMany<ItemAmountDisplay>()->Initialize(reward,
                                                                                  {.HideAmountTextIfOneOrLess = true});
    // With 4 prizes per row, 1 to 4 prizes use the lower frame. None at all, or 5 and more, use
    // the full height.
    bool const oneRow = !rewards.empty() && std::ssize(rewards) <= numRewardsPerRow;
    frame->Transform().SetHeight(oneRow ? heightWithOneRow : height);
    bool const scrolls = std::ssize(rewards) >= minimumNumberOfRewardsToEnableScrolling;
    rewardGridScroller->SetVertical(scrolls);
    rewardGridScroller->ScrollToStart();
    // Old listeners are dropped so that setting up the dialog again does not stack them. The
    // arrows also start hidden and stay so when the grid does not scroll.
    rewardGridScroller->Changed().Clear();
    for (auto const& arrow : {rewardPageUpArrow, rewardPageDownArrow}) arrow->SetActive(false);
    if (!scrolls) return;
    rewardGridScroller->Changed().Add(*this, [this](Vector2) { UpdatePageArrowVisibility(); });
    rewardPageUpArrow->SetAction([this] { ScrollRewardsOnePage(false); });
    rewardPageDownArrow->SetAction([this] { ScrollRewardsOnePage(true); });
    rewardPageDownArrow->SetActive(true);
}

void GiftBoxStreakPremiumPurchaseModal::ScrollRewardsOnePage(bool nextPage) {
    // A running movement is stopped first, so that two tweens do not pull at the same position;
    // the new one starts from wherever the grid stands.
    scrollToPageTween.Cancel();
    // Rounds up: 9 prizes at 4 per row make (9 + 3) / 4 = 3 rows. Below two rows there is nowhere
    // to scroll, and the step would divide by zero.
    int const rows = (rewardInstantiator->GetObjectCount() + numRewardsPerRow - 1) / numRewardsPerRow;
    if (rows < 2) return;
    float const step = 1.f / static_cast<float>(rows - 1);
    float const from = rewardGridScroller->NormalizedPosition().y;
    // A page that has hardly begun to move still counts as the one before.
    float const tolerance = 0.125f;
    // Position 1 is the top and 0 the bottom, so the next page has the lower number. With 3 rows
    // the step is 0.5: from 0.52, next gives ceil(1.04 - 0.125) - 1 = 0, the bottom. Without the
    // tolerance it would give 1 and creep back to 0.5. The clamp below catches pages beyond either
    // end.
    float const page = nextPage ? std::ceil(from / step - tolerance) - 1 : std::floor(from / step + tolerance) + 1;
    scrollToPageTween = Tweens::Value(Owner(), from, std::clamp(page * step, 0.f, 1.f), 0.4f, [this](float position) {
                            rewardGridScroller->SetVerticalPosition(position);
                        })->SetEase(Ease::OutExpo);
}

void GiftBoxStreakPremiumPurchaseModal::UpdatePageArrowVisibility() {
    float const position = rewardGridScroller->NormalizedPosition().y;
    // The margin of 0.02 hides an arrow when the grid is almost at its end, as the position need
    // not land exactly on 0 or 1.
    rewardPageDownArrow->SetActive(position > 0.02f);
    rewardPageUpArrow->SetActive(position < 0.98f);
}
