/*
 * Draws the steps of an offer and carries out the tap on the next one. Initialize() makes one view
 * for each step, and UpdateOffersClaimableStatus() redraws them from the stored run when that may
 * have changed. Take() either claims a free step at once or only requests a purchase, which
 * OnPurchaseSucceed() picks up when the store reports it. Both ways lead to AfterStep(), which
 * brings the counters, the views and the scroll position up to date.
 */
#include "shop/offers/stepup/screens/StepUpOfferModal.h"

#include "core/time/QzoSystemTime.h"
#include "rewards/ItemNames.h"
#include "rewards/screens/topbar/TopBar.h"
#include "shop/offers/OfferReports.h"
#include "shop/offers/stepup/PlayerStepUpOfferStore.h"
#include "shop/offers/stepup/StepUpOfferSteps.h"
#include "shop/offers/stepup/screens/StepUpOfferView.h"
#include "ui/ScreenKit.h"
#include "ui/lists/ScrollList.h"
#include "ui/progress/SimpleClock.h"

template <> struct Describe<View::StepUpOffer::StepUpOfferModal> {
    using Self = View::StepUpOffer::StepUpOfferModal;
    using Base = GenericModal;
    static constexpr std::string_view name = "StepUpOfferModal";
    static constexpr FieldList fields{
        Member<&Self::steps>,
        Member<&Self::offerTimeLeft>,
        Member<&Self::title>,
    };
};
template struct Registered<View::StepUpOffer::StepUpOfferModal>;

namespace View::StepUpOffer {

void StepUpOfferModal::Initialize(Data const& data) {
    stepUpOffer = data.Offer;
    scrolled = false;
    onClose = data.OnClose;
    SetCloseAndBackButtonAction([this] { Dismiss(onClose); });
    Listen(EventKeys::StorePurchaseSuccess, [this](auto const& success) { OnPurchaseSucceed(success); });
    // Comes before the views are drawn, so that steps made free by the player's items show as such
    // from the start.
    Model::StepUpOfferSteps::ConvertItemToProgress(*stepUpOffer);
    title->SetText(ItemNameHelper::GetItemName(*ItemStore::Get(stepUpOffer->ProgressGrantingItemReference)));
    auto const run = Run();
    offerTimeLeft->Initialize([end = run->OfferEndDate] { return end - QzoSystemTime::Now(); });
    offerTimeLeft->StartTicking();
    // One view for each step, in the same order: the redraw finds a view's step by its index.
    steps->AddItems<StepUpOfferView>(static_cast<int>(Steps().size()));
    UpdateOffersClaimableStatus();
    QuizoraLogger::StepUpModalTriggered(*stepUpOffer, data.OpenLocation);
}

// It also comes back from below the dialogs of its own rewards.
void StepUpOfferModal::OnShowComplete() { ScrollToNextStep(std::exchange(scrolled, true) ? 0.4f : 1); }

std::optional<Model::PlayerStepUpOffer> StepUpOfferModal::Run() const {
    return Model::PlayerStepUpOfferStore::Get(*stepUpOffer);
}

// Ends at the last one-time milestone; a track without one has no steps. It reads the stored run
// directly, so there must be one.
std::vector<Model::RewardTrackMilestone> StepUpOfferModal::Steps() const {
    auto const& track = *Run()->RewardTrack.RewardTrack;
    auto const* const last = track.MaxOneTimeRewardTrackMilestone();
    return last ? track.MilestonesBetween(0, last->Milestone) : std::vector<Model::RewardTrackMilestone>();
}

void StepUpOfferModal::UpdateOffersClaimableStatus() {
    auto const run = Run();
    if (!run) return;
    auto const all = Steps();
    auto const next = run->NextStep();
    steps->ForEach<StepUpOfferView>([&](StepUpOfferView& view, int index) {
        auto const& step = all.at(static_cast<std::size_t>(index));
        auto const price = run->PurchaseFor(step);
        view.ShowArrow(index > 0);
        // With RewardsClaimed at 2, milestones 1 and 2 show as claimed. If NextStep() gives 3,
        // that one can be taken, and the rest are locked.
        if (std::cmp_less_equal(step.Milestone, run->RewardTrack.RewardsClaimed))
            view.ShowClaimedRewards(step.Reward);
        else if (next && step == *next)
            view.ShowClaimable(step.Reward, price, [this, step] { Take(step); });
        else
            view.ShowLocked(step.Reward, price);
    });
}

void StepUpOfferModal::ScrollToNextStep(float time) {
    auto const run = Run();
    auto const next = run ? run->NextStep() : std::nullopt;
    auto const all = run ? Steps() : std::vector<Model::RewardTrackMilestone>();
    // A next step at index 3 scrolls to item 2. At index 0 the result would be -1, so it is held
    // at 0, which is also the place when there is no next step.
    auto const place = next ? std::ranges::find(all, *next) - all.begin() : 0;
    // The step before it stays in view, to show the way.
    steps->ScrollToItemOnFrameEnd(std::max(static_cast<int>(place) - 1, 0), 0, time);
}

// A run that ended while the dialog was open sells nothing more.
void StepUpOfferModal::Take(Model::RewardTrackMilestone const& step) {
    auto const run = Run();
    if (!run || run->HasExpired(QzoSystemTime::Now())) return Dismiss(onClose);
    // A step with a price is only requested here; it isn't granted until the purchase goes
    // through.
    if (auto const price = run->PurchaseFor(step))
        return EventManager::Trigger(
            EventKeys::StorePurchaseRequest,
            {.Purchase = price, .LoggingLocation = "step_up_offer.modal", .LoggingName = stepUpOffer->Reference});
    Model::StepUpOfferSteps::ShowRewards(Model::StepUpOfferSteps::ClaimFreeStep(*stepUpOffer),
                                         WhileAlive(*this, [this] { AfterStep(); }));
    // Not left to AfterStep() alone, which waits for the reward dialogs: until then the claimed
    // step would still look claimable.
    UpdateOffersClaimableStatus();
}

void StepUpOfferModal::OnPurchaseSucceed(StorePurchaseSuccessData const& success) {
    // The event may be about a purchase from another part of the shop, so it counts only if one of
    // the offer's segments sells it.
    bool const soldHere = std::ranges::any_of(stepUpOffer->PurchasesAndRewardSegments(), [&](auto const& segment) {
        return std::ranges::any_of(segment->Purchases,
                                   [&](auto const& sold) { return sold.Contains(*success.Purchase); });
    });
    if (!soldHere) return;
    UpdateOffersClaimableStatus();
    // Closed in mid-payment: nothing is revealed, but the counters must not lag behind.
    if (!ActiveAndEnabled()) return TopBar::UpdateValues();
    success.ShowWhatFollows(WhileAlive(*this, [this] { AfterStep(); }));
}

void StepUpOfferModal::AfterStep() {
    TopBar::UpdateValues(false);
    UpdateOffersClaimableStatus();
    if (ActiveAndEnabled()) ScrollToNextStep(0.4f);
}

}
