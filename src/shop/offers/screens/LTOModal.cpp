/*
 * Shows the player's offers as pages of a carousel and carries a purchase from the tap to the
 * reveal. A tap on the current page stores the panel and the purchase reference, then triggers the
 * purchase request; the success event counts only if it matches that reference. Reveal then builds
 * a queue that doesn't depend on the dialog: the items fly, the dialog leaves, the rest is shown
 * and the close callback runs. That callback is moved out of data wherever it is used, so it is
 * handed on once.
 */
#include "shop/offers/screens/LTOModal.h"

#include "rewards/screens/reveal/PostAnimationsDecorator.h"
#include "rewards/screens/topbar/TopBar.h"
#include "shop/offers/OfferReports.h"
#include "shop/offers/screens/LTOPanel.h"
#include "shop/records/Offer.h"
#include "shop/records/Purchase.h"
#include "ui/ScreenKit.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"
#include "ui/lists/GenericCarousel.h"

template <> struct Describe<LTOModal> {
    using Base = GenericModal;
    static constexpr std::string_view name = "LTOModal";
    static constexpr FieldList fields{
        Member<&LTOModal::panelCarousel>,
        Member<&LTOModal::panelInstantiator>,
    };
};
template struct Registered<LTOModal>;

void LTOModal::Initialize(Data const& shown) {
    // Asked for again while it is open, it still owes its first caller an answer.
    Callback const former = std::exchange(data.OnClose, {});
    // The former callback is taken out first, because this assignment overwrites data.OnClose.
    data = shown;
    if (former)
        data.OnClose = [former, next = shown.OnClose] {
            former();
            SafeInvoke(next);
        };
    // A success for something tapped before this call no longer matches, so OnStorePurchaseSuccess
    // passes over it.
    selectedPurchaseReference.clear();
    SetCloseAndBackButtonAction([this] { Close(); });
    Listen(EventKeys::StorePurchaseSuccess, [this](auto const& success) { OnStorePurchaseSuccess(success); });
    CreatePanels();

    auto const& offers = data.PlayerOffers;
    auto const place = std::ranges::find(offers, data.OfferToFocus, &Model::PlayerOffer::OfferReference);
    // An offer that isn't in the list falls back to the first one, so the list needs at least one
    // entry.
    auto const focused = place == offers.end() ? offers.begin() : place;
    // Panels stand in the order of PlayerOffers, so a position there is also the carousel index.
    // CreatePanels must have set up the carousel before this.
    panelCarousel->SelectCarouselItem(static_cast<int>(focused - offers.begin()), false);
    LogAppearance(*focused);
}

void LTOModal::CreatePanels() {
    panelInstantiator->DestroyAllObjects();
    panelList.clear();
    for (auto const& offer : data.PlayerOffers) {
        Ref<LTOPanel> const panel(*panelInstantiator->InstantiateOneOfMany<LTOPanel>());
        panel->Initialize(offer, [this, panel](std::string const& purchase) { OnConfirmButtonClick(panel, purchase); });
        panelList.push_back(panel);
    }
    panelCarousel->Initialize(panelInstantiator->InstantiatedObjects(), true, [this](int index) {
        // With three panels and index 1, pages 0 and 2 are dimmed, and page 1 is lit and marked as
        // seen.
        for (int page = 0; auto const& panel : panelList) panel->SetFocused(page++ == index);
    });
}

void LTOModal::LogAppearance(Model::PlayerOffer const& record) const {
    auto const offer = record.Offer();
    if (ChainedOfferManager::IsOfferChainOffer(*offer))
        QuizoraLogger::ChainedLTOModalAppear(*offer, ChainedOfferManager::GetDataForChainedOffer(*offer));
    else
        QuizoraLogger::RegularLTOModalAppear(record, data.ActivationSource);
}

void LTOModal::Close() { Dismiss(std::exchange(data.OnClose, {})); }

// The offer may have ended while its page was open, by its time or by a purchase elsewhere.
void LTOModal::OnConfirmButtonClick(Ref<LTOPanel> const& panel, std::string const& purchaseReference) {
    // Only the edge of the next page shows on a tablet, without its price.
    auto const page = static_cast<int>(std::ranges::find(panelList, panel) - panelList.begin());
    // A tap on a page at the side only selects that page; buying takes another tap there.
    if (page != panelCarousel->CurrentCarouselIndex()) return panelCarousel->SelectCarouselItem(page);
    auto const offer = panel->PlayerOffer().Offer();
    if (!offer || !offer->PlayerOfferExists()) return Close();
    QuizoraLogger::LTOModalClick(panel->PlayerOffer(), purchaseReference, data.ActivationSource);
    // Both are set before the request goes out, since the success handler reads them.
    selectedPanel = panel;
    selectedPurchaseReference = purchaseReference;
    EventManager::Trigger(EventKeys::StorePurchaseRequest,
                          {.Purchase = PurchaseStore::Get(purchaseReference),
                           .LoggingLocation = ChainedOfferManager::IsOfferChainOffer(*offer) ? "chained_lto" : "lto"});
}

void LTOModal::OnStorePurchaseSuccess(StorePurchaseSuccessData const& success) {
    // The event carries whatever purchase succeeded, so others are passed over. Clearing the
    // reference afterwards keeps a repeated event from revealing the same purchase twice.
    if (success.Purchase->Reference != selectedPurchaseReference) return;
    selectedPurchaseReference.clear();
    if (ActiveAndEnabled() && selectedPanel) return Reveal(success);
    // Closed or covered in mid-payment: nothing is revealed, but the counters must not lag behind.
    TopBar::UpdateValues();
}

void LTOModal::Reveal(StorePurchaseSuccessData const& success) {
    // What is on its way can't be closed away.
    SetCloseAndBackButtonAction([] {});
    // The queue waits for resume, so it has to be called in either case: by Dismiss, or directly
    // when the dialog is gone or inactive.
    auto const leave = [modal = Ref(*this)](Callback resume) {
        if (modal && modal->DisplayState() != ModalDisplayState::Inactive) return modal->Dismiss(std::move(resume));
        resume();
    };
    // ItemsOf gives the very objects that the panel shows for this purchase, so the rewards start
    // from their places.
    std::shared_ptr<IAnimationSequencer> sequencer = std::make_shared<LTOItemRewardAnimationSequencer>(
        success.GrantedRewards, selectedPanel->ItemsOf(success.Purchase->Reference), leave);
    if (!data.SuppressPostAnimations)
        sequencer = std::make_shared<PostAnimationsDecorator>(success.GrantedRewards, sequencer);

    // It has no owner: what follows a purchase is due even when the dialog has gone.
    ActionQueue queue = sequencer->SequenceAnimation();
    queue.EnqueueImmediateConsuming([] { TopBar::UpdateValues(false); });
    queue.Enqueue([success](Callback resume) { success.ShowWhatFollows(std::move(resume)); });
    // Taken while the queue is built, so data holds no callback during the reveal, and the caller
    // hears of the close only after ShowWhatFollows has resumed.
    queue.EnqueueImmediateConsuming([onClose = std::exchange(data.OnClose, {})] { SafeInvoke(onClose); });
    queue.Start();
}
