/*
 * Runs the page on which the player leafs through the wheels and spins them. A button hands the
 * wheel in view to the flow, which reports either a failure or a granted reward; the wheel then
 * lands on that reward, and half a second later the prize is revealed. While landingFor is set,
 * paging and going back are blocked. The foot is rebuilt from the store after each landing and
 * each page turn, and Initialize must have filled the wheels before the page is shown.
 */
#include "events/spinners/screens/HighlightedSpinnerCarouselView.h"

#include "app/Quizora.h"
#include "core/chance/Random.h"
#include "core/time/QzoSystemTime.h"
#include "core/web/BrowserPage.h"
#include "data/settings/SettingsStore.h"
#include "events/spinners/SpinnerPayloads.h"
#include "events/spinners/screens/HighlightedSpinnerWheelView.h"
#include "player/User.h"
#include "rewards/RewardPayloads.h"
#include "rewards/screens/topbar/TopBar.h"
#include "services/analytics/reports/LiveEventReports.h"
#include "shop/store/SavingsDiscount.h"
#include "shop/store/StoreItemHelper.h"
#include "shop/store/screens/PurchasePrice.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/format/TextFormatter.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"
#include "ui/lists/GenericCarousel.h"
#include "ui/progress/SimpleClock.h"
#include "ui/sound/SoundManager.h"

template <> struct Describe<View::HighlightedSpinnerCarouselView> {
    using Self = View::HighlightedSpinnerCarouselView;
    static constexpr std::string_view name = "HighlightedSpinnerCarouselView";
    static constexpr FieldList fields{
        Member<&Self::overlays>,
        Member<&Self::freeBackdrop>,
        Member<&Self::paidBackdrop>,
        Member<&Self::goBackButton>,
        Member<&Self::infoButton>,
        Member<&Self::carousel>,
        Member<&Self::freeWheelInstantiator>,
        Member<&Self::paidWheelInstantiator>,
        Member<&Self::nextWheelButton>,
        Member<&Self::previousWheelButton>,
        Member<&Self::goToPremiumSign>,
        Member<&Self::spinButton>,
        Member<&Self::moreValueSign>,
        Member<&Self::moreValueText>,
        Member<&Self::purchaseButton>,
        Member<&Self::purchaseValue>,
        Member<&Self::countdown>,
        Member<&Self::timerTextBody>,
        Member<&Self::spinnerRefreshCountdown>,
        Member<&Self::numSpinsLeft>,
        Member<&Self::numSpinsLeftText>,
    };
};
template struct Registered<View::HighlightedSpinnerCarouselView>;

namespace View {

namespace Tickets = Model::HighlightedSpinnerTicketInspector;
namespace Store = Model::PlayerHighlightedSpinnerStore;

// Can be called again: the flow is replaced, a pending landing is forgotten and all wheels are
// built anew. Each spinner passed in needs a ticket source and rewards, as both are dereferenced
// here.
void HighlightedSpinnerCarouselView::Initialize(std::vector<PlayerSpinner> const& playerSpinners,
                                                std::unique_ptr<Model::HighlightedSpinnerFlow> flow,
                                                Callback backAction) {
    spinnerFlow = std::move(flow);
    spinnerFlow->SpinnerGaveRewardEvent.Add(
        *this, [this](auto const& reward, auto const& granted) { DisplayRewardReceived(reward, granted); });
    spinnerFlow->SpinFailedEvent.Add(*this, [this] { EnableNonSpinnerElements(); });
    landingFor.reset();
    goBackButton->SetAction([this, backAction = std::move(backAction)] {
        // Going back is ignored while a prize is still to be shown.
        if (!landingFor) SafeInvoke(backAction);
    });
    infoButton->SetAction([this] { OpenInfoModal(); });

    // The entries go together with the objects that their views refer to.
    wheels.clear();
    freeWheelInstantiator->DestroyAllObjects();
    paidWheelInstantiator->DestroyAllObjects();
    std::vector<Ref<SceneObject>> pages;
    for (auto const& spinner : playerSpinners) {
        auto const& source = spinner.TicketSource->CanPayToSpin() ? paidWheelInstantiator : freeWheelInstantiator;
        Ref const wheel(source->InstantiateOneOfMany<HighlightedSpinnerWheelView>(nullptr, {}, &carousel->Row()));
        wheel->Initialize(*spinner.Rewards, spinner.Spinner->Langs);
        wheel->StoppedSpinningEvent.Add(*this, [this] { OnLanded(); });
        // Wheels and pages grow in step, so the carousel's index is also the index into wheels.
        wheels.push_back({spinner, wheel});
        pages.push_back(wheel->Owner());
    }
    // The wheel is looked up when the button is pressed, not when the action is set, so it is the
    // one then in view.
    spinButton->SetAction([this] { spinnerFlow->TryFreeSpin(InView().Spinner, Torvick::Rand()); });
    purchaseButton->SetAction([this] { spinnerFlow->TryPayToSpin(InView().Spinner, Torvick::Rand()); });
    previousWheelButton->SetAction([this] { Scroll(-1); });
    nextWheelButton->SetAction([this] { Scroll(1); });
    carousel->Initialize(pages, false);
}

void HighlightedSpinnerCarouselView::FocusImmediately(PlayerSpinner const& spinner) {
    // Stopped before the carousel moves, since InView() means another wheel afterwards.
    InView().View->StopSpinning();
    auto const found =
        std::ranges::find(wheels, spinner.Spinner, [](Wheel const& wheel) { return wheel.Spinner.Spinner; });
    // A spinner that isn't among the wheels leads to the first page.
    carousel->SelectCarouselItem(found == wheels.end() ? 0 : static_cast<int>(found - wheels.begin()), false);
    UpdateFooter();
    UpdateNavigation();
    InView().View->IdleSpin();
}

void HighlightedSpinnerCarouselView::OnShown() {
    QuizoraLogger::HighlightedSpinnerEnterView(Tickets::CanGrantFreeSpinTicket(InView().Spinner));
    UpdateFooter();
    EnableNonSpinnerElements();
    // An idle spin would interrupt a wheel that is on its way to a prize.
    if (!landingFor) InView().View->IdleSpin();
}

// A wheel that turns out of sight has landed: its prize is granted already.
void HighlightedSpinnerCarouselView::OnHidden() {
    if (landingFor) InView().View->StopSpinning();
    // The delayed step in OnLanded checks this, so a prize view doesn't pop up after the page is
    // gone.
    landingFor.reset();
    keptBack.reset();
    EnableNonSpinnerElements();
}

// An index below 0 is taken as the first page. With no wheels at all, at() throws, so callers that
// may run before Initialize must check for that.
HighlightedSpinnerCarouselView::Wheel& HighlightedSpinnerCarouselView::InView() {
    return wheels.at(static_cast<std::size_t>(std::max(carousel->CurrentCarouselIndex(), 0)));
}

// A spin.

void HighlightedSpinnerCarouselView::DisplayRewardReceived(Model::ItemAmountWithData const& reward,
                                                           GrantedRewards const& granted) {
    // Set before anything moves: from here until Reveal takes it, the page is locked. The reward
    // is granted already, and the landing only shows it.
    landingFor = granted;
    keptBack = TopBar::KeepBack(*landingFor);
    DisableNonSpinnerElements();
    SoundManager::PlaySound("whoosh");
    // The end of this turn comes back through StoppedSpinningEvent to OnLanded.
    InView().View->LandOn(reward);
}

void HighlightedSpinnerCarouselView::OnLanded() {
    // A wheel that stops with no prize pending, such as one that merely idled, needs no reveal.
    if (!landingFor) return;
    SoundManager::PlaySound("star");
    // A moment to see what it stopped on, before the prize covers the wheel.
    Waiting::After(*this, 0.5f, [this] {
        // Checked again, because the page may have been hidden during the wait.
        if (!landingFor) return;
        UpdateFooter();
        EnableNonSpinnerElements();
        Reveal();
    });
}

// Needs a pending prize, as the optional is dereferenced unchecked. The exchange hands the rewards
// over and empties landingFor in one step, which unlocks paging for the time after the prize view
// closes.
void HighlightedSpinnerCarouselView::Reveal() {
    EventManager::Trigger(EventKeys::ShowObtainRewardsView,
                          {.GrantedRewards = *std::exchange(landingFor, std::nullopt),
                           .OnClose = WhileAlive(*this, [this] { AdvanceOrIdleSpin(); }),
                           .CurrencyLayoutRect = InView().View->TopSliceRewardLayoutRect()});
}

void HighlightedSpinnerCarouselView::AdvanceOrIdleSpin() {
    // The page may have been left while the prize view was open.
    if (!IsShown) return;
    bool const isLast = carousel->CurrentCarouselIndex() + 1 >= std::ssize(wheels);
    // The condition covers both parts of the "or". With three wheels, a first one without spins
    // left moves on to the second, while the last one stays and idles in any case.
    isLast || InView().Spinner.HasSpinsLeft() ? InView().View->IdleSpin() : Scroll(1);
}

void HighlightedSpinnerCarouselView::EnableNonSpinnerElements() {
    TopBar::ToggleInput(true);
    for (auto const& overlay : overlays) overlay->SetActive(false);
    // Nothing is in view before Initialize, and InView() would throw.
    if (wheels.empty()) return;
    InView().View->SendBackInCanvas();
    UpdateNavigation();
}

// The counterpart of EnableNonSpinnerElements. The arrows are hidden here, and UpdateNavigation
// later brings back those that lead somewhere.
void HighlightedSpinnerCarouselView::DisableNonSpinnerElements() {
    TopBar::ToggleInput(false);
    for (auto const& overlay : overlays) overlay->SetActive(true);
    previousWheelButton->Owner().SetActive(false);
    nextWheelButton->Owner().SetActive(false);
    goToPremiumSign->SetActive(false);
    InView().View->BringForwardInCanvas();
}

// Paging.

void HighlightedSpinnerCarouselView::Scroll(int step) {
    int const next = carousel->CurrentCarouselIndex() + step;
    // With three wheels, a step of 1 from page 2 gives 3 and does nothing. A landing wheel must
    // stay in view, since InView() is used to reveal its prize.
    if (next < 0 || next >= std::ssize(wheels) || landingFor) return;
    InView().View->StopSpinning();
    // The foot describes the wheel that is leaving; it returns, filled for the new one, when the
    // carousel has arrived.
    HideFooter();
    previousWheelButton->Owner().SetActive(false);
    nextWheelButton->Owner().SetActive(false);
    carousel->SelectCarouselItem(next, true, [this] {
        UpdateFooter();
        UpdateNavigation();
    });
    // The new wheel turns already while it slides in, so it is addressed by index.
    wheels[static_cast<std::size_t>(next)].View->IdleSpin();
}

void HighlightedSpinnerCarouselView::UpdateNavigation() {
    int const page = carousel->CurrentCarouselIndex();
    previousWheelButton->Owner().SetActive(page > 0);
    nextWheelButton->Owner().SetActive(page + 1 < std::ssize(wheels));
}

void HighlightedSpinnerCarouselView::UpdateBackdrop() {
    bool const paid = InView().Spinner.TicketSource->CanPayToSpin();
    Tweens::Alpha(*freeBackdrop, paid ? 0 : 1, 0.3f);
    Tweens::Alpha(*paidBackdrop, paid ? 1 : 0, 0.3f);
}

// The foot.

void HighlightedSpinnerCarouselView::HideFooter() {
    for (auto const& part : {numSpinsLeft, goToPremiumSign, moreValueSign, countdown}) part->SetActive(false);
    spinButton->Owner().SetActive(false);
    purchaseButton->Owner().SetActive(false);
    // Otherwise the countdown of a hidden foot could still rebuild it.
    spinnerRefreshCountdown->StopTicking();
}

// The order matters. Everything is hidden first, so each step shows only what applies, and
// UpdateSpinners comes before the timer and the count, which read the copies that it renews.
void HighlightedSpinnerCarouselView::UpdateFooter() {
    HideFooter();
    UpdateSpinners();
    UpdateSpinnerTimer();
    UpdateNumberOfSpins();
    UpdateBackdrop();
    auto const& spinner = InView().Spinner;
    if (spinner.TicketSource->CanPayToSpin()) return ShowPaidFooter(spinner);
    goToPremiumSign->SetActive(wheels.size() > 1);
    spinButton->Owner().SetActive(true);
    // A ticket already in hand is enough, even when no free one is due.
    spinButton->SetInteractable(Tickets::CanGrantFreeSpinTicket(spinner) ||
                                Tickets::HasSpinTicket(*Quizora::User, spinner));
}

// How much more a spin brings on average than it costs. Money is worth the gems that it buys in the smallest pack.
static int BonusPercent(Model::PlayerHighlightedSpinner const& spinner) {
    auto const paid = spinner.TicketSource->PayToSpin();
    if (!paid) return 0;
    float const reward = spinner.Rewards->AverageHardCurrencyValuedReward();
    auto const price = static_cast<float>(paid->GetInputQuantity());
    // A price in items is turned into gems first: a spin worth 150 gems for items worth 100 gives
    // the ratio 1.5.
    if (!paid->InAppPurchase())
        return SavingsDiscount(reward / StoreItemHelper::GetEquivalentHardCurrencyValue(
                                            {paid->InputItem, paid->GetInputQuantity()}))
            .BonusPercent;
    // Money has no gem value of its own, so the base gem pack serves as the yardstick. Without
    // such a pack there is nothing to compare with, and the bonus is 0.
    auto const base = StoreItemHelper::GetBasePurchase(ItemStore::HARD_CURRENCY);
    if (!base || base->GetFinalOutputWithoutFirstTimeBonus().empty()) return 0;
    // Two deals are compared, the pack's gems for its price and the spin's worth for its own. A
    // pack of 100 gems for 1 and a spin worth 300 for 2 stand at 100 against 150 for each unit of
    // money.
    return SavingsDiscount(static_cast<float>(base->GetFinalOutputWithoutFirstTimeBonus().front().Amount()),
                           static_cast<float>(base->GetInputQuantity()), reward, price)
        .BonusPercent;
}

// An override text from the rewards takes precedence over the computed percentage, and shows the
// sign even when the bonus is 0.
void HighlightedSpinnerCarouselView::ShowPaidFooter(PlayerSpinner const& spinner) {
    std::string const& own = spinner.Rewards->MoreValueParameterOverrideText;
    int const bonus = BonusPercent(spinner);
    // "0 % more" is no boast.
    moreValueSign->SetActive(!own.empty() || bonus > 0);
    moreValueText->SetText(
        TranslationStore::Format("spinner.more_value", {own.empty() ? TextFormatter::WholePercent(bonus) : own}));
    purchaseButton->Owner().SetActive(true);
    // A ticket that he already holds keeps the button usable when no further purchase is allowed.
    purchaseButton->SetInteractable(Tickets::CanPurchasePayToSpinTicket(spinner) ||
                                    Tickets::HasSpinTicket(*Quizora::User, spinner));
    purchaseValue->ShowCost(spinner.TicketSource->PayToSpin());
}

void HighlightedSpinnerCarouselView::UpdateSpinners() {
    // Must precede the copies below, or they would carry the counts of a window that is over.
    Store::RefreshNumberOfSpinsIfTimerRefreshed();
    for (Wheel& wheel : wheels) {
        // Get is only for wheels that the player has. One that he lost keeps its last copy, so its
        // page remains usable.
        if (!Store::HasPlayerHighlightedSpinner(*wheel.Spinner.Spinner)) continue;
        PlayerSpinner const now = Store::Get(*wheel.Spinner.Spinner);
        // The old copy stays in this case too, which keeps both pointers in wheels non-null for
        // the rest of the page.
        if (!now.TicketSource || !now.Rewards) continue;
        // Other prizes for the player he has become.
        if (now.Rewards != wheel.Spinner.Rewards) wheel.View->Initialize(*now.Rewards, now.Spinner->Langs);
        wheel.Spinner = now;
    }
}

void HighlightedSpinnerCarouselView::UpdateSpinnerTimer() {
    auto const& spinner = InView().Spinner;
    // A countdown makes sense only where spins are limited and at least one has been used.
    if (spinner.Rewards->MaxPurchases == 0 || spinner.NumOfSpinsDuringTimer < 1) return;
    // Reads the wheel in view at each tick, so it follows the copies that UpdateSpinners puts in
    // place.
    auto const timeLeft = [this] { return InView().Spinner.SpinnerRefreshDate() - QzoSystemTime::Now(); };
    // A window that is already over needs no clock.
    if (timeLeft() <= TimeSpan::zero()) return;
    countdown->SetActive(true);
    timerTextBody->SetText(TranslationStore::GetText(
        spinner.Rewards->MaxPurchases == 1 ? "highlighted_spinner.timer_single" : "highlighted_spinner.timer_plural"));
    // When the time is up, the whole foot is rebuilt, and that also starts the spin count anew.
    spinnerRefreshCountdown->Initialize(timeLeft, [this, timeLeft] {
        if (timeLeft() > TimeSpan::zero()) return false;
        UpdateFooter();
        return true;
    });
    spinnerRefreshCountdown->StartTicking();
}

// With a limit of 5 and 2 spins used, the text gets 3 and 5. If the limit has dropped below the
// spins used, say 6 of 5, the difference of -1 is raised to 0. A limit of 0 means none, and the
// count is hidden.
void HighlightedSpinnerCarouselView::UpdateNumberOfSpins() {
    auto const& spinner = InView().Spinner;
    int const most = spinner.Rewards->MaxPurchases;
    numSpinsLeft->SetActive(most != 0);
    numSpinsLeftText->SetText(TranslationStore::Format("highlighted_spinner.spins_left",
                                                       {std::max(most - spinner.NumOfSpinsDuringTimer, 0), most}));
}

// Asks the store rather than the wheels on this page for the shortest wait: free wheels of 24 and
// 8 hours give 8. The chances shown are those of the wheel in view.
void HighlightedSpinnerCarouselView::OpenInfoModal() {
    int hours = std::numeric_limits<int>::max();
    for (auto const& spinner : Store::AllPlayerHighlightedSpinners())
        if (spinner.TicketSource && spinner.TicketSource->HasFreeSpins())
            hours = std::min(hours, spinner.TicketSource->HoursTilRefresh);
    EventManager::Trigger(EventKeys::ShowHighlightedSpinnerInfoModal,
                          {hours,
                           [] { OpenBrowserPage(SettingsStore::GetString(Model::Settings::SPINNER_URL).value_or("")); },
                           InView().Spinner.Rewards});
}

}
