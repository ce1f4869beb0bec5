/*
 * Decides what the banner advertises and in which order the wheels are ranked. UpdateView renews
 * the spin counts, walks the ranked wheels and stops at the first that has something to offer,
 * either a free spin or a price. With a price it also counts down to the next free spin, and the
 * end of that countdown leads back to UpdateView. Initialize must come first, since it sets the
 * button actions and lets OnEnable update the view.
 */
#include "events/spinners/screens/HighlightedSpinnerBannerController.h"

#include "core/collections/ListExtensions.h"
#include "core/time/QzoSystemTime.h"
#include "events/spinners/HighlightedSpinnerFlow.h"
#include "shop/records/Purchase.h"
#include "shop/store/screens/PurchasePrice.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/progress/SimpleClock.h"

template <> struct Describe<View::HighlightedSpinnerBannerController> {
    using Self = View::HighlightedSpinnerBannerController;
    static constexpr std::string_view name = "HighlightedSpinnerBannerController";
    static constexpr FieldList fields{
        Member<&Self::freeSpinContainers>, Member<&Self::freeSpinButton>, Member<&Self::purchaseContainers>,
        Member<&Self::purchaseButton>,     Member<&Self::price>,          Member<&Self::countdownContainer>,
        Member<&Self::freeSpinCountdown>,
    };
};
template struct Registered<View::HighlightedSpinnerBannerController>;

namespace View {

using PlayerSpinner = Model::PlayerHighlightedSpinner;

// Wheels without a fitting ticket source or prizes are left out, so the callers may dereference
// both.
static std::vector<PlayerSpinner> SpinnersThat(bool arePaid) {
    return ListExtensions::Filter(
        Model::PlayerHighlightedSpinnerStore::AllPlayerHighlightedSpinners(), [=](PlayerSpinner const& spinner) {
            return spinner.TicketSource && spinner.Rewards && spinner.TicketSource->CanPayToSpin() == arePaid;
        });
}

std::vector<PlayerSpinner> HighlightedSpinnerOrder::FreeSpinnersSortedByTimeTilReady() {
    auto spinners = SpinnersThat(false);
    // Wheels that are ready at the same moment keep the order of the store.
    std::ranges::stable_sort(spinners, {}, &PlayerSpinner::SpinnerRefreshDate);
    return spinners;
}

std::vector<PlayerSpinner> HighlightedSpinnerOrder::PaidOnlySpinnersSortedByCostQuantity() {
    // A paid wheel whose purchase can't be found is dropped, because the sort key below
    // dereferences it.
    auto spinners = ListExtensions::Filter(
        SpinnersThat(true), [](PlayerSpinner const& spinner) { return spinner.TicketSource->PayToSpin() != nullptr; });
    std::ranges::stable_sort(
        spinners, {}, [](PlayerSpinner const& spinner) { return spinner.TicketSource->PayToSpin()->InputQuantityRaw; });
    return spinners;
}

std::vector<PlayerSpinner> HighlightedSpinnerOrder::SpinnerOrderInCarousel() {
    auto spinners = FreeSpinnersSortedByTimeTilReady();
    std::ranges::copy(PaidOnlySpinnersSortedByCostQuantity(), std::back_inserter(spinners));
    return spinners;
}

void HighlightedSpinnerBannerController::Initialize(Callback freeSpinAction, Callback purchaseAction) {
    freeSpinButton->SetAction(std::move(freeSpinAction));
    purchaseButton->SetAction(std::move(purchaseAction));
    initialized = true;
    UpdateView();
}

void HighlightedSpinnerBannerController::OnEnable() {
    // The component can be enabled before Initialize has run; that call then does the first update
    // itself.
    if (initialized) UpdateView();
}

// A free wheel that isn't ready has no purchase either, so the loop passes it by. With two waiting
// free wheels and paid ones at 20 and 50, the banner shows 20.
void HighlightedSpinnerBannerController::UpdateView() {
    Model::PlayerHighlightedSpinnerStore::RefreshNumberOfSpinsIfTimerRefreshed();
    for (auto const& spinner : HighlightedSpinnerOrder::SpinnerOrderInCarousel()) {
        if (Model::HighlightedSpinnerTicketInspector::CanGrantFreeSpinTicket(spinner)) return ShowFreeSpin();
        if (auto const purchase = spinner.TicketSource->PayToSpin()) return ShowPurchase(purchase);
    }
}

void HighlightedSpinnerBannerController::ShowFreeSpin() {
    isAdvertisingFreeSpin = true;
    for (auto const& part : freeSpinContainers) part->SetActive(true);
    for (auto const& part : purchaseContainers) part->SetActive(false);
    // The countdown belongs to the price view; left running, it would go on calling for updates.
    freeSpinCountdown->StopTicking();
    countdownContainer->SetActive(false);
}

void HighlightedSpinnerBannerController::ShowPurchase(std::shared_ptr<Model::Purchase const> const& purchase) {
    isAdvertisingFreeSpin = false;
    for (auto const& part : freeSpinContainers) part->SetActive(false);
    for (auto const& part : purchaseContainers) part->SetActive(true);
    price->ShowCost(purchase);
    // Sorted by readiness, so the front one gives the date to count down to.
    auto const free = HighlightedSpinnerOrder::FreeSpinnersSortedByTimeTilReady();
    countdownContainer->SetActive(!free.empty());
    if (free.empty()) return freeSpinCountdown->StopTicking();
    // The date is captured by value and holds until the next ShowPurchase. At zero the update
    // waits for the end of the frame, because UpdateView stops or sets up the very clock that is
    // calling.
    freeSpinCountdown->Initialize([this, ready = free.front().SpinnerRefreshDate()] {
        TimeSpan const left = ready - QzoSystemTime::Now();
        // The clock ticks on behind other tabs; coming back updates the view.
        if (left <= TimeSpan::zero() && Owner().ActiveInHierarchy())
            Waiting::AtFrameEnd(*this, 1, [this] { UpdateView(); });
        return left;
    });
    freeSpinCountdown->StartTicking();
}

}
