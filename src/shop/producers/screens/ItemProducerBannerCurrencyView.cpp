/*
 * Draws the banner from what it is told and decides nothing about states itself. Initialize fills
 * in what stays fixed for a listing: pictures, names, amounts and price. After that,
 * ShowPurchasableState and ShowOwnershipState swap the purchase panel against the active one, and
 * ShowTimes feeds the two clocks. The animations only move objects that ShowOwnershipState has
 * already switched on, so they come after it.
 */
#include "shop/producers/screens/ItemProducerBannerCurrencyView.h"

#include "core/texts/StringExtensions.h"
#include "rewards/ItemNames.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "shop/producers/ItemProducerListing.h"
#include "shop/store/screens/PurchasePrice.h"
#include "shop/store/screens/SavingStickersController.h"
#include "shop/store/screens/StoreBadges.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/format/TextFormatter.h"
#include "ui/progress/SimpleClock.h"
#include "ui/tween/TweenHelper.h"

template <> struct Describe<ItemProducerBannerCurrencyView> {
    static constexpr std::string_view name = "ItemProducerBannerCurrencyView";
    static constexpr FieldList fields{
        Member<&ItemProducerBannerCurrencyView::bannerButton>,
        Member<&ItemProducerBannerCurrencyView::background>,
        Member<&ItemProducerBannerCurrencyView::backgrounds>,
        Member<&ItemProducerBannerCurrencyView::backgroundOverlay>,
        Member<&ItemProducerBannerCurrencyView::particleSystems>,
        Member<&ItemProducerBannerCurrencyView::outputIcon>,
        Member<&ItemProducerBannerCurrencyView::itemProducerName>,
        Member<&ItemProducerBannerCurrencyView::dailyAmount>,
        Member<&ItemProducerBannerCurrencyView::purchasePanel>,
        Member<&ItemProducerBannerCurrencyView::storeBadges>,
        Member<&ItemProducerBannerCurrencyView::savingsStickers>,
        Member<&ItemProducerBannerCurrencyView::purchasePrice>,
        Member<&ItemProducerBannerCurrencyView::inputIcon>,
        Member<&ItemProducerBannerCurrencyView::totalAmount>,
        Member<&ItemProducerBannerCurrencyView::dailyMessage>,
        Member<&ItemProducerBannerCurrencyView::activePanel>,
        Member<&ItemProducerBannerCurrencyView::activeTimer>,
        Member<&ItemProducerBannerCurrencyView::collectButton>,
        Member<&ItemProducerBannerCurrencyView::cooldownPanel>,
        Member<&ItemProducerBannerCurrencyView::cooldownTimer>,
        Member<&ItemProducerBannerCurrencyView::cooldownTimerText>,
        Member<&ItemProducerBannerCurrencyView::screenFlash>,
    };
};
template struct Registered<ItemProducerBannerCurrencyView>;

void ItemProducerBannerCurrencyView::Initialize(ItemProducerListing const& listing,
                                                std::shared_ptr<Sprite const> picture) {
    auto const& producer = *listing.ItemProducer;
    // Only the first output is pictured and named, and front() needs the list to have at least one
    // entry. The total further down relies on the same.
    auto const& daily = producer.Output.front();
    background->SetSprite(backgrounds->Get(daily.ItemReference));
    outputIcon->SetSprite(std::move(picture));
    itemProducerName->SetText(listing.Purchase->ProductName());
    dailyAmount->Initialize(daily, {.Type = "single"});

    storeBadges->Init(listing.BadgeType);
    savingsStickers->ShowBonusSticker(listing.SavingsDiscount);
    purchasePrice->ShowCost(listing.Purchase);
    inputIcon->SetActive(listing.Purchase->InputItem == ItemStore::HARD_CURRENCY);
    // The purchase panel shows the sum over the producer's whole life, next to the daily amount
    // set above.
    totalAmount->Initialize(producer.TotalOutput().front(), {.Type = "single"});
    auto const duration = TextFormatter::LongDuration(std::chrono::hours(producer.ExpirationInHours));
    dailyMessage->SetText(TranslationStore::Format("item_producer_banner.purchase.duration_message",
                                                   {StringExtensions::Capitalize(duration)}));

    // The lookup may find no item. The cooldown text then gets an empty name instead of reading
    // through a null row.
    auto const item = ItemStore::Get(daily.ItemReference);
    cooldownTimerText->SetText(TranslationStore::Format("item_producer_banner.cooldown_timer",
                                                        {item ? ItemNameHelper::GetItemNameInSentence(*item) : ""}));
}

void ItemProducerBannerCurrencyView::SetButtonAction(Callback action) { bannerButton->SetAction(std::move(action)); }

// The rewards view receives this object from the controller when a collection succeeds. It belongs
// to the daily amount, so it is the same one in every state.
SceneObject& ItemProducerBannerCurrencyView::CurrencyLayoutRect() const {
    return dailyAmount->ItemLayoutRect().Owner();
}

void ItemProducerBannerCurrencyView::ShowPurchasableState() {
    purchasePanel->SetActive(true);
    activePanel->SetActive(false);
    // A cooldown leaves the button locked. When the producer runs out during one, this line makes
    // the banner clickable again, so that it can be bought anew.
    bannerButton->SetInteractable(true);
    backgroundOverlay->SetActive(false);
    particleSystems->SetActive(false);
}

// The ready and waiting parts are exact opposites: true brings the collect button and the
// particles, false the cooldown panel and the overlay.
void ItemProducerBannerCurrencyView::ShowOwnershipState(bool readyToProduce) {
    purchasePanel->SetActive(false);
    activePanel->SetActive(true);
    // The click area is the whole banner, and its action collects whenever the producer is owned.
    // Locking it here keeps a click during the cooldown from starting a collection.
    bannerButton->SetInteractable(readyToProduce);
    collectButton->SetActive(readyToProduce);
    particleSystems->SetActive(readyToProduce);
    cooldownPanel->SetActive(!readyToProduce);
    backgroundOverlay->SetActive(!readyToProduce);
}

// Both clocks are set whichever part is visible. When the producer is ready, the cooldown clock
// gets its value behind a hidden panel.
void ItemProducerBannerCurrencyView::ShowTimes(TimeSpan untilExpiry, TimeSpan untilReady) {
    activeTimer->SetText(untilExpiry);
    cooldownTimer->SetText(untilReady);
}

void ItemProducerBannerCurrencyView::PlayActiveStateChangeAnimation() {
    // The flash starts after 0.3 seconds and is at full strength at 0.6, the moment the collect
    // button begins to grow. It has faded at 0.8, and the button reaches full size at 1.1.
    TweenHelper::ImageAlpha(*screenFlash, 1, 0.3f, 0.f)
        ->SetEase(Ease::InCubic)
        .SetDelay(0.3f)
        .SetOnComplete(
            WhileAlive(*this, [this] { TweenHelper::ImageAlpha(*screenFlash, 0, 0.2f)->SetEase(Ease::OutQuart); }));
    // Set at once and not with the delayed tween, or the button would stand there at full size for
    // 0.6 seconds before it pops up.
    collectButton->Transform().SetScale({0, 0});
    Tweens::Scale(*collectButton, {1, 1}, 0.5f)->SetEase(Ease::OutExpo).SetDelay(0.6f);
}

void ItemProducerBannerCurrencyView::PlayCooldownStateChangeAnimation() {
    // The tween ends at full scale, so without this start from zero there would be nothing to see.
    cooldownPanel->Transform().SetScale({0, 0});
    Tweens::Scale(*cooldownPanel, {1, 1}, 0.5f)->SetEase(Ease::OutExpo);
}
