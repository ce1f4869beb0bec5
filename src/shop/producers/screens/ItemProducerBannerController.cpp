/*
 * Moves a shop banner between sale, ready and cooldown by comparing what the player owns with the
 * clock, and turns a click into a purchase modal or a collection. Initialize fills the listing
 * that the rest works on. After it, a producer event or the tick leads to UpdateItemProducerState,
 * which picks the state, and Enter passes a change on to the view. The collecting flag holds the
 * banner still from the start of a collection until the rewards view closes.
 */
#include "shop/producers/screens/ItemProducerBannerController.h"

#include "core/time/QzoSystemTime.h"
#include "rewards/RewardPayloads.h"
#include "shop/PurchaseReports.h"
#include "shop/producers/PlayerItemProducerOutputGranter.h"
#include "shop/producers/screens/ItemProducerBannerCurrencyView.h"
#include "shop/store/PurchaseConfirmationModalData.h"
#include "ui/ScreenKit.h"
#include "ui/dialogs/OfflineModalData.h"

template <> struct Describe<ItemProducerBannerController> {
    static constexpr std::string_view name = "ItemProducerBannerController";
    static constexpr FieldList fields{
        Member<&ItemProducerBannerController::view>,
        Member<&ItemProducerBannerController::storeIcons>,
    };
};
template struct Registered<ItemProducerBannerController>;

namespace OutputGranter = Model::PlayerItemProducerOutputGranter;

void ItemProducerBannerController::Initialize(ItemProducerListing listed, bool inMiniStore, Callback terminate) {
    listing = std::move(listed);
    isInMiniStore = inMiniStore;
    terminateSelf = std::move(terminate);
    Owner().SetName(listing.Purchase->Reference);
    view->Initialize(listing, storeIcons->Get(listing.ItemProducer->Output.front().ItemReference));
    // The state is read at the click, so this one action serves the banner through all its later
    // states.
    view->SetButtonAction([this] { state == State::Purchasable ? OnStoreButtonClick() : OnCollectButtonClick(); });
    Listen(EventKeys::PlayerItemProducerLifecycleChanged, [this] { UpdateItemProducerState(); });
    UpdateItemProducerState();
}

Routine ItemProducerBannerController::Tick() {
    // A wait that runs out is no change to the store and raises no event, hence the look each
    // second. The routine may start before Initialize, and skips its turns until there is a
    // producer.
    for (co_await EndOfFrame();; co_await Seconds(1))
        if (listing.ItemProducer) UpdateItemProducerState();
}

void ItemProducerBannerController::UpdateItemProducerState() {
    if (collecting) return;
    auto const owned = Model::PlayerItemProducerStore::GetPlayerItemProducer(*listing.ItemProducer);
    TimeSpan const wait = owned ? OutputGranter::TimeUntilNextRefresh(*owned) : TimeSpan();
    // Its life counts from the next collection on.
    TimeSpan const life = owned ? owned->TimeRemainingUntilExpiration() - wait : TimeSpan();
    // With 50 hours left and a wait of 20, life is 30 hours and the banner shows a cooldown. With
    // 10 hours left and the same wait, life is minus 10: the next collection would come too late,
    // so the banner acts as if nothing were owned.
    if (life <= TimeSpan())
        return listing.IsPurchaseFromAvailableSegment ? Enter(State::Purchasable) : void(SafeInvoke(terminateSelf));
    Enter(wait > TimeSpan() ? State::Cooldown : State::ReadyToProduce);
    view->ShowTimes(life, wait);
}

void ItemProducerBannerController::Enter(State next) {
    State const before = std::exchange(state, next);
    // The same state comes in every second. Going on would set the panels again and replay the
    // animation each time.
    if (before == next) return;
    if (next == State::Purchasable) return view->ShowPurchasableState();
    bool const ready = next == State::ReadyToProduce;
    view->ShowOwnershipState(ready);
    // The first state after creation is no change that the player could have watched, so it
    // appears without animation.
    if (before == State::None || !ActiveAndEnabled()) return;
    ready ? view->PlayActiveStateChangeAnimation() : view->PlayCooldownStateChangeAnimation();
}

void ItemProducerBannerController::OnStoreButtonClick() const {
    std::string const location = miniStoreLoggingContext ? "mini_store" : "store";
    QuizoraLogger::StoreProductClick(*listing.Purchase, location);
    EventManager::Trigger(
        EventKeys::ShowPurchaseConfirmationModal,
        PurchaseConfirmationModalData::Builder::BuilderForStoreContext(listing.Purchase, !isInMiniStore)
            .SetCustomOutputItemSprite(storeIcons->Get(listing.ItemProducer->Output.front().ItemReference))
            .SetEfficiencyBadgeType(listing.BadgeType)
            .SetPurchaseButtonActionForStoreContext({listing.Purchase, location, "", miniStoreLoggingContext})
            .ShowBonusSticker(listing.SavingsDiscount)
            .Build());
}

void ItemProducerBannerController::OnCollectButtonClick() {
    if (collecting) return;
    if (!QzoSystemTime::HasServerTime())
        return EventManager::Trigger(EventKeys::ShowOfflineModal, {listing.Purchase->Reference});

    Callback const close = WhileAlive(*this, [this] {
        // The flag has to fall first, or the update would return at once and leave the old state
        // on the banner.
        collecting = false;
        UpdateItemProducerState();
    });
    collecting = true;
    std::optional<GrantedRewards> rewards;
    Guard("collecting from a producer", [&] { rewards = OutputGranter::Produce(*listing.ItemProducer); });
    // Without rewards no view opens that could call close later, so it runs here and the button
    // works again.
    if (!rewards) return close();
    EventManager::Trigger(
        EventKeys::ShowObtainRewardsView,
        {.GrantedRewards = *rewards, .OnClose = close, .CurrencyLayoutRect = view->CurrencyLayoutRect()});
}
