/*
 * Drives one capsule machine from opening to leaving. A puller applies the rules and a view draws;
 * between them stands displayedViewData, which GetViewData rebuilds after a change and which
 * supplies the bet for the next pull. A tap runs the pull at once and then queues what the player
 * sees: the capsule, the fresh state, a possible completion reward, a possible discount
 * celebration. Input and closing are shut off while that plays. Initialize has to come first,
 * since the other methods use the puller and the view without a check.
 */
#include "events/capsules/screens/VedodovurMachineController.h"

#include "app/Quizora.h"
#include "core/flow/keys/LiveEventKeys.h"
#include "core/time/QzoSystemTime.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "events/capsules/CapsulePayloads.h"
#include "player/User.h"
#include "rewards/RewardScaler.h"
#include "rewards/screens/topbar/TopBar.h"
#include "services/analytics/reports/LiveEventReports.h"
#include "shop/store/GoToStoreData.h"
#include "shop/store/OutOfCurrencyModalData.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/dialogs/OfflineModalData.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"

namespace View {

namespace {

Callback ToMiniStore(std::string const& currency) {
    return EventManager::Action(EventKeys::GoToStore, GoToStoreData{.MiniStoreData = std::make_shared<MiniStoreData>(
                                                                        currency, "vedodovur_discount_spin"),
                                                                    .PreferMiniStore = true});
}

// Who sees a lower price is not to lose it on the way to the shop.
void SetTopBarStoreButtonsToMiniStore() {
    TopBar::SetHardStoreButtonAction(ToMiniStore(ItemStore::HARD_CURRENCY));
    TopBar::SetSoftStoreButtonAction(ToMiniStore(ItemStore::SOFT_CURRENCY));
}

}

void VedodovurMachineController::Initialize(std::unique_ptr<VedodovurMachinePuller> puller,
                                            IVedodovurMachineView& machineView) {
    machinePuller = std::move(puller);
    view = &machineView;
    InfoButton().SetAction([this] { ShowInfoModal(); });
    displayedViewData = {}; // its bet is chosen anew
    displayedViewData = GetViewData();
    view->Initialize([this] { BeginPullItemFlow(); },
                     [this](VedodovurFinalizedBetTier const& bet) { ChangeBetFlow(bet); }, ThemeConfig(),
                     *AssetFetcher());
    // The event can reach a machine that is out of sight; by staying silent it leaves the answer
    // to the one on screen.
    Listen(EventKeys::SetupViewDiscountAnimationQueue, [this](std::function<void(ActionQueue)> const& answer) {
        if (Owner().ActiveInHierarchy()) answer(view->CreateAnimationQueueForViewDiscount(displayedViewData));
    });
}

// The bet index comes from newBet if given, else from the bet now displayed, else from the
// puller's initial choice. An index that the factory can't match to a bet falls back to the
// initial one: with 3 displayed, no match for it and an initial index of 1, the result is 1. With
// bet scaling disabled the list stays empty and the index unset.
VedodovurMachineViewModel VedodovurMachineController::GetViewData(VedodovurCurrentBet const& newBet) {
    using enum IVedodovurMachineBetScaler::Eligibility;
    // Has to precede the reads below, so that eligibility, bets and the finished view data come
    // from the same refreshed state.
    machinePuller->Refresh();
    auto const eligibility = machinePuller->GetEligibilityForBetScaling();
    std::vector<VedodovurFinalizedBetTier> bets;
    std::optional<int> index;
    if (eligibility != Disabled) {
        auto const available = machinePuller->GetBetList();
        bets = available.Bets;
        auto const first = static_cast<int>(available.InitiallySelectedBetIndex);
        index = newBet ? static_cast<int>(newBet->BetIndex) : displayedViewData.CurrentBetIndex().value_or(first);
        if (!VedodovurMachineViewModelFactory::GetCurrentBetByIndex(eligibility, bets, index)) index = first;
    }
    return VedodovurMachineViewModelFactory::Construct(*machinePuller, RewardScaler::GetDefaultCurrencyScalingIndex(),
                                                       eligibility, bets, index,
                                                       machinePuller->BetScalingUnlockLevel());
}

void VedodovurMachineController::UpdateView(bool firstUpdate, VedodovurCurrentBet const& newBet) {
    // Stored as well as drawn, because PullItem takes its bet from here and has to charge what the
    // screen shows.
    displayedViewData = GetViewData(newBet);
    view->UpdateView(firstUpdate, PullLocked, displayedViewData);
}

void VedodovurMachineController::OnShown() {
    // A queue left from an earlier showing must not go on over the fresh state.
    flow.Cancel();
    UpdateView(true);
    LeaveInteractiveState();
    if (ABTests::IsActive(ABTests::VEDODOVUR_DISCOUNT)) SetTopBarStoreButtonsToMiniStore();
    // A machine can be opened with its completion reward earned but not yet claimed. A grant calls
    // for one more update to show it as claimed; without one, the update above still holds.
    GrantAndAnimateCompletionRewardIfEligible(
        [this] {
            UpdateView(false);
            EnterInteractiveState(true);
        },
        [this] { EnterInteractiveState(true); });
}

void VedodovurMachineController::OnHidden() {
    flow.Cancel();
    interactive = false; // the back key may mean another machine now
    // The old pointer is let go at the end of the condition, so this hold on the rewards is gone
    // when the top bar reads its values again. Otherwise a pull cut short would leave the prize
    // missing from the bar.
    if (std::exchange(keptBack, nullptr)) TopBar::UpdateValues();
    TopBar::ResetStoreButtons();
}

// Pulling.

void VedodovurMachineController::BeginPullItemFlow() {
    // Checked ahead of PullItem, so nothing is pulled or paid without server time.
    if (!QzoSystemTime::HasServerTime())
        return EventManager::Trigger(EventKeys::ShowOfflineModal, {.Source = "vedodovur"});
    // By the time this runs the prize is already granted and the queue merely shows it, which is
    // why OnHidden can cancel the queue without taking the prize away.
    PullItem([this](VedodovurMachinePuller::PullItemResult const& result) {
        ActionQueue queue(*this);
        queue.EnqueueImmediateConsuming([this] { LeaveInteractiveState(); });
        queue.Enqueue([this, result](Callback resume) { view->AnimatePullItem(result, resume); });
        // Follows the animation, which still plays over the old state. The hold on the prize goes
        // before the update to what is left.
        queue.EnqueueImmediateConsuming([this] {
            keptBack.reset();
            UpdateView(false);
        });
        // Runs after the update, so the claim uses the refreshed bet. Both outcomes end in resume;
        // a path that missed it would stall the queue.
        queue.Enqueue([this](Callback resume) {
            GrantAndAnimateCompletionRewardIfEligible(
                [this, resume] {
                    UpdateView(false);
                    resume();
                },
                resume);
        });
        queue.Enqueue([this, result](Callback resume) { CelebrateDiscount(result, resume); });
        queue.EnqueueImmediateConsuming([this] { EnterInteractiveState(false); });
        // Stored before the start, because flow is what OnShown and OnHidden cancel.
        flow = queue;
        queue.Start();
    });
}

void VedodovurMachineController::PullItem(
    std::function<void(VedodovurMachinePuller::PullItemResult const&)> const& onSuccess) {
    Model::User& user = *Quizora::User;
    auto const& bet = displayedViewData.CurrentBet;
    auto result = machinePuller->PullItem(user, RewardScaler::GetDefaultCurrencyScalingIndex(), bet);
    if (result) {
        keptBack = TopBar::KeepBack(result->GrantedRewards);
        return onSuccess(*result);
    }
    // A failed pull opens the modal when capsules are left and the player can't pay. Other
    // failures end quietly, and input stays on because it is the queue of a successful pull that
    // turns it off.
    if (machinePuller->HasItemsLeftInMachine() && !machinePuller->CanUserAffordToPullItem(user, bet))
        ShowOutOfCurrencyModal(machinePuller->CostForNextPull(bet));
}

void VedodovurMachineController::ShowOutOfCurrencyModal(Model::ItemAmount const& cost) const {
    using enum OutOfCurrencyContext;
    auto const data =
        cost.IsCurrency()
            ? OutOfCurrencyModalData::GetDataForCurrencyCost(cost.ItemReference, PlayVedodovurMachine,
                                                             machinePuller->MachineModel().Reference, {}, {}, {}, true)
            : OutOfCurrencyModalData::GetDataForGenericItemCost(Model::ItemAmountWithData(cost), PlayVedodovurMachine,
                                                                "out_of_currency_modal.description.generic");
    EventManager::Trigger(EventKeys::ShowOutOfCurrencyModal, data);
}

// Calls one of the two callbacks: onNotEligible at once if nothing was claimed, or onRewardGranted
// when the view reports that its animation is over.
void VedodovurMachineController::GrantAndAnimateCompletionRewardIfEligible(Callback onRewardGranted,
                                                                           Callback const& onNotEligible) {
    auto granted = machinePuller->ClaimMachineCompleteReward(*Quizora::User, displayedViewData.CurrentBet);
    if (!granted) return onNotEligible();
    keptBack = TopBar::KeepBack(*granted);
    view->AnimateEarnCompletionReward(*granted, [this, onRewardGranted = std::move(onRewardGranted)] {
        keptBack.reset();
        onRewardGranted();
    });
}

void VedodovurMachineController::CelebrateDiscount(VedodovurMachinePuller::PullItemResult const& pullResult,
                                                   Callback onComplete) {
    if (!pullResult.DiscountTriggered) return onComplete();
    using enum IVedodovurMachineBetScaler::Eligibility;
    float const discount = machinePuller->CurrentDiscount();
    QuizoraLogger::VedodovurDiscountCelebrationModalTriggered(machinePuller->MachineModel().Reference, discount);
    view->DisableInteractivity();
    // The queue's resume goes along as OnComplete, so input stays off until the modal calls it.
    EventManager::Trigger(EventKeys::ShowVedodovurCelebrateDiscountModal,
                          {.DiscountPercent = discount,
                           .DestinationDiscountTagInstantiator = view->GetDiscountTagInstantiator(),
                           .ShowBetScalingContent = displayedViewData.BetScalingEligibility == EnabledAndUnlocked,
                           .OnComplete = std::move(onComplete)});
}

void VedodovurMachineController::ChangeBetFlow(VedodovurFinalizedBetTier const& newBet) {
    // Not stored yet: displayedViewData keeps the old bet until the view calls back, and
    // UpdateView then builds the data again for the new one.
    auto const dataWithNewBet = GetViewData(newBet);
    LeaveInteractiveState();
    view->CancelIdleAnimations();
    // newBet is captured by copy because the reference points into the view's own list of bets,
    // which UpdateView replaces.
    view->AnimateBetChange(
        dataWithNewBet, [this, newBet] { UpdateView(false, newBet); }, [this] { EnterInteractiveState(false); });
}

void VedodovurMachineController::LeaveInteractiveState() {
    // TryClose checks this flag itself, so a way out that bypasses the button, such as the back
    // key, is shut too.
    interactive = false;
    view->DisableInteractivity();
    InfoButton().SetInteractable(false);
    ToggleClosing(false);
}

void VedodovurMachineController::EnterInteractiveState(bool firstTime) {
    Waiting::After(*this, firstTime ? 0.5 : 0, [this, firstTime] {
        view->BeginIdleAnimations(firstTime);
        view->EnableInteractivity(firstTime);
        InfoButton().SetInteractable(true);
        ToggleClosing(true);
        interactive = true;
    });
}

void VedodovurMachineController::ShowInfoModal() const {
    EventManager::Trigger(EventKeys::ShowVedodovurInfoModal, {MachineOrEventName(), displayedViewData});
}

// Leaving.

void VedodovurMachineController::TryClose(Callback const& closeAction) {
    if (!interactive) return;
    // Three things must hold for the question: a discount, a capsule left to spend it on, and a
    // setting that says leaving loses it. With a discount but an empty machine the screen closes
    // straight away.
    if (machinePuller->HasDiscount() && machinePuller->HasItemsLeftInMachine() &&
        SettingsStore::GetBool(Model::Settings::VEDODOVUR_DISCOUNT_DISCOUNT_LOST_ON_EXIT))
        return AskBeforeForfeit(closeAction);
    TopBar::ResetStoreButtons();
    closeAction();
}

void VedodovurMachineController::AskBeforeForfeit(Callback const& closeAction) {
    std::string const& machine = machinePuller->MachineModel().Reference;
    float const discount = machinePuller->CurrentDiscount();
    int const pulls = machinePuller->LoggingNumOfConsecutiveSpins();
    // Captures by value, so the name is copied although machine is a reference, and the figures
    // logged on closing equal those logged on opening.
    auto const log = [=](std::string const& button) {
        QuizoraLogger::VedodovurForfeitDiscountModalClosed(machine, button, discount, pulls);
    };
    QuizoraLogger::VedodovurForfeitDiscountModalTriggered(machine, discount, pulls);
    EventManager::Trigger(EventKeys::ShowVedodovurForfeitDiscountModal,
                          {.DiscountPercent = discount,
                           .OnLeaveAction = WhileAlive(*this,
                                                       [=, this] {
                                                           log("leave");
                                                           TopBar::ResetStoreButtons();
                                                           // Reset before writing, so the saved machine has no
                                                           // discount; closing comes last, as it may take this
                                                           // screen down.
                                                           machinePuller->PlayerMachine()->ResetDiscountPercent();
                                                           machinePuller->WriteMachine();
                                                           closeAction();
                                                       }),
                           .OnStayAction = [log] { log("stay"); },
                           .OnCloseAction = [log] { log("cancel"); }});
}

}
