/*
 * Keeps the soft and hard currency counters in step with what the user owns while rewards are
 * still on their way. Callers reach the live bar through Instance; without one, methods that take
 * a completion callback call it straight away. What is due is the owned amount less what the
 * grants from KeepBack have yet to animate. A flight lifts its panel, lands, counts and then
 * reports its end, while spending counts down on inventory events and LateUpdate evens out what
 * still differs. Awake must have registered the bar before Initialize can hook up its buttons and
 * listeners.
 */
#include "rewards/screens/topbar/TopBar.h"

#include "app/Quizora.h"
#include "core/flow/keys/RewardKeys.h"
#include "core/flow/keys/ShopKeys.h"
#include "data/settings/ABTests.h"
#include "engine/frame/RunState.h"
#include "engine/frame/Time.h"
#include "engine/input/HitTest.h"
#include "engine/input/Input.h"
#include "engine/layout/Canvas.h"
#include "engine/layout/LineGroup.h"
#include "events/piggybank/PiggyBankScheduler.h"
#include "events/piggybank/screens/PiggyBankTopBarController.h"
#include "events/piggybank/screens/PiggyBankTopBarView.h"
#include "lobby/settings/screens/SettingsModal.h"
#include "player/User.h"
#include "rewards/screens/topbar/CurrencyPanel.h"
#include "rewards/screens/topbar/TopBarSoftCurrencyAnimator.h"
#include "shop/store/GoToStoreData.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"

template <> struct Describe<TopBar> {
    static constexpr std::string_view name = "TopBar";
    static constexpr FieldList fields{
        Member<&TopBar::topBarCanvas>,
        Member<&TopBar::background>,
        Member<&TopBar::settingsButton>,
        Member<&TopBar::softPanel>,
        Member<&TopBar::hardPanel>,
        Member<&TopBar::softCurrencyAnimator>,
        Field{"piggyPanel", &TopBar::piggyBankPanel},
        Field{"piggyBank", &TopBar::piggyBankController},
        Member<&TopBar::layoutGroup>,
        Member<&TopBar::spacingOverride>,
        Member<&TopBar::currencyWidthsOverride>,
    };
};
template struct Registered<TopBar>;

namespace {
struct LiveTopBar {
    Ref<TopBar> bar;
};

// Weak pointers, so a grant is held back just as long as the caller of KeepBack keeps the result.
// Dropping it is all it takes to release the amount.
struct KeptBack {
    std::vector<std::weak_ptr<GrantedRewards>> grants;
};

// The location keeps flights of one currency apart: "shop" gives "tween_value_shop", and taking
// that reason back leaves a lift from another place standing.
std::string FlightReason(std::string const& location) { return "tween_value_" + location; }
}

void TopBar::Awake() {
    EventListeningBehaviour::Awake();
    // The bar that woke last is the live one. `initialized` belongs to the object, so a new bar
    // needs its own call of Initialize.
    RunState<LiveTopBar>().bar = this;
}

TopBar* TopBar::Instance() { return RunState<LiveTopBar>().bar.Get(); }

// Null without a bar, or for an item that is neither piggy bank points nor a currency. Each
// currency other than the soft one gets the hard panel.
CurrencyPanel* TopBar::PanelOf(std::string_view itemReference) {
    TopBar const* const bar = Instance();
    if (bar && itemReference == ItemStore::PIGGY_BANK_POINTS) return bar->piggyBankPanel.Get();
    if (!bar || !ItemStore::IsCurrency(itemReference)) return nullptr;
    return (itemReference == ItemStore::SOFT_CURRENCY ? bar->softPanel : bar->hardPanel).Get();
}

void TopBar::Initialize() {
    TopBar* const bar = Instance();
    if (!bar || bar->initialized) return;
    bar->settingsButton->SetAction([bar] { bar->OpenSettings(); });
    ResetStoreButtons();
    // The order that SendCanvasBack restores. That method waits for `initialized`, so it cannot
    // apply an order that has not been read yet.
    bar->canvasSortOrder = bar->topBarCanvas->SortingOrder();
    UpdateValues(false);
    bar->Listen(EventKeys::InventoryChanged, [bar](auto const& change) { bar->OnInventoryChanged(change); });
    bar->InitializePiggyBank();
    bar->Listen(EventKeys::PiggyBankScheduleUpdated, [bar] { bar->InitializePiggyBank(); });
    bar->initialized = true;
}

// Runs at the start and again on each schedule update, so its steps must bear repeating. A bank
// that is not eligible leaves spacing and widths as they are.
void TopBar::InitializePiggyBank() {
    piggyBankController->SetActiveIfEligible(piggyBankWanted);
    if (!PiggyBankTopBarController::IsEligibleForPiggyBank()) return;
    piggyBankController->Initialize();
    layoutGroup->SetSpacing(spacingOverride);
    softPanel->Transform().SetWidth(currencyWidthsOverride.x);
    hardPanel->Transform().SetWidth(currencyWidthsOverride.y);
}

// Following the purse.

void TopBar::UpdateValues(bool animate) {
    TopBar* const bar = Instance();
    if (!bar || !Quizora::User) return;
    // The amounts are about to be set to what is due, which settles earlier changes. A leftover
    // here would hide a real lag from LateUpdate.
    for (auto const& panel : {bar->softPanel, bar->hardPanel}) panel->AwaitNothing();
    bar->ShowAmounts(Due(ItemStore::SOFT_CURRENCY), Due(ItemStore::HARD_CURRENCY), animate, {});
}

std::shared_ptr<GrantedRewards> TopBar::KeepBack(GrantedRewards& granted) {
    granted.PrepareForAnimations();
    auto const kept = std::make_shared<GrantedRewards>(granted);
    RunState<KeptBack>().grants.push_back(kept);
    return kept;
}

// Copies of one grant count once.
std::int64_t TopBar::Due(std::string const& currency) {
    auto& grants = RunState<KeptBack>().grants;
    // Dropped grants go first, so that each lock below finds a live one.
    std::erase_if(grants, [](auto const& grant) { return grant.expired(); });
    std::int64_t due = Quizora::User->ItemCount(currency);
    for (auto grant = grants.begin(); grant != grants.end(); ++grant) {
        auto const kept = grant->lock();
        // Looks only at the grants before this one, so the first of several copies is the one that
        // counts. Owning 500 with 100 coins kept back, once as the grant and once as its copy,
        // gives 400 and not 300.
        bool const counted = std::any_of(grants.begin(), grant,
                                         [&](auto const& earlier) { return earlier.lock()->SharesTrackerWith(*kept); });
        if (!counted) due -= std::max(kept->GetLeftToAnimate(currency), 0);
    }
    return std::max<std::int64_t>(due, 0);
}

void TopBar::OnInventoryChanged(Model::InventoryChangedData const& change) const {
    if (!ItemStore::IsCurrency(change.ItemReference)) return;
    CurrencyPanel* const panel = PanelOf(change.ItemReference);
    std::int64_t const spent = change.QuantityBefore - change.QuantityAfter;
    // Takes the spending off the shown goal instead of jumping to the new balance, so that a gain
    // on its way stays hidden. With 280 shown, a change from 300 to 250 leads to 230 and the
    // missing 20 can still fly in. Gains are not handled here.
    if (panel && spent > 0) panel->CountTo(std::max<std::int64_t>(panel->Amount() - spent, 0), {});
}

// More than the player owns is never right. Less may be a gain on its way, unless nothing moves for a while.
void TopBar::LateUpdate() {
    constexpr double secondsToWaitForAFlight = 2;
    if (!initialized || !Quizora::User) return;
    bool behind = false;
    for (auto const& panel : {softPanel, hardPanel}) {
        std::int64_t const owned = Quizora::User->ItemCount(panel->Item());
        // CountTo stores the goal at once, so the next frame finds the amounts equal and does not
        // start the count again.
        if (panel->Amount() > owned) panel->CountTo(owned, {});
        // An awaited amount is no lag: 400 shown and 100 awaited are level with 500 owned.
        behind = behind || panel->Amount() + panel->Awaited() < owned;
    }
    // The wait has to pass without a break; a single frame with a flight or something in front
    // starts it over.
    secondsBehind = behind && LiesOpen() ? secondsBehind + Time::Delta() : 0;
    if (secondsBehind < secondsToWaitForAFlight) return;
    secondsBehind = 0;
    // Only ever counts upwards, and leaves out what is kept back or awaited. Owning 500 with 100
    // kept back, 50 awaited and 300 shown leads to 350.
    for (auto const& panel : {softPanel, hardPanel})
        panel->CountTo(std::max(panel->Amount(), Due(panel->Item()) - panel->Awaited()), {});
}

// Neither a flight nor a dialog, a box or a lesson.
bool TopBar::LiesOpen() const {
    if (!flights.empty() || !Input::Enabled()) return false;
    // Finds what a finger on the hard currency counter would touch. Nothing, a part of the bar
    // itself, or something on a canvas no higher than the bar's means that it is uncovered.
    SceneObject const* const front = HitTest::ObjectAt(Input::On(hardPanel->Owner()));
    return !front || front->IsBelow(Owner()) || Canvas::Of(*front)->SortingOrder() <= topBarCanvas->SortingOrder();
}

void TopBar::ChangeValues(std::int64_t soft, std::int64_t hard, bool animate, Callback onComplete) {
    TopBar* const bar = Instance();
    if (!bar) {
        SafeInvoke(onComplete);
        return;
    }
    // What is taken off is awaited until it comes back: -100 makes 100 awaited, and a later +100
    // or a landing flight of 100 settles it. Await stops at zero, so a plain gain leaves nothing
    // behind.
    bar->softPanel->Await(-soft);
    bar->hardPanel->Await(-hard);
    bar->ShowAmounts(bar->softPanel->Amount() + soft, bar->hardPanel->Amount() + hard, animate, onComplete);
}

// During a count this is the goal, not the number that the label has reached.
std::int64_t TopBar::DisplayedAmount(std::string_view itemReference) {
    CurrencyPanel const* const panel = PanelOf(itemReference);
    return panel ? panel->Amount() : 0;
}

// The coins count longer, so theirs is the count that reports the end.
void TopBar::ShowAmounts(std::int64_t soft, std::int64_t hard, bool animate, Callback onComplete) {
    if (animate) {
        bool const coinsCount = softPanel->CountTo(soft, onComplete);
        // The gems get the callback only when the coins do not count, so it runs once. If neither
        // counts, the call at the end takes over.
        bool const gemsCount = hardPanel->CountTo(hard, coinsCount ? Callback() : onComplete);
        if (coinsCount || gemsCount) return;
    } else {
        // What waited for the coins may change the gems again.
        std::int64_t const gemsGained = hard - hardPanel->Amount();
        // Stopping the count runs its waiters, so the gems are read again afterwards. With 10
        // gems, a goal of 15 and a waiter that adds 2, the result is 17.
        softPanel->ShowAmount(soft);
        hardPanel->ShowAmount(hardPanel->Amount() + gemsGained);
    }
    SafeInvoke(onComplete);
}

void TopBar::ChangeValuesWithFlyingIcons(std::string const& itemReference, int amount, std::string const& location,
                                         RectTransform const& source, Callback onComplete, float speedMultiplier) {
    // PanelOf knows the piggy bank's panel too, but its points must not be counted here; they have
    // a method of their own.
    CurrencyPanel* const panel = ItemStore::IsCurrency(itemReference) ? PanelOf(itemReference) : nullptr;
    if (!panel) {
        SafeInvoke(onComplete);
        return;
    }
    TopBar* const bar = Instance();
    // Registered before the icons start, so the panel is already lifted and LiesOpen already sees
    // a flight.
    auto const flight = bar->StartFlight(itemReference, location, std::move(onComplete));
    panel->Fly(amount, source, speedMultiplier, [bar, flight, amount] { bar->Arrive(flight, amount); });
}

std::shared_ptr<TopBar::Flight> TopBar::StartFlight(std::string const& item, std::string const& location,
                                                    Callback onComplete) {
    // Shared by the list and the arrival callback. Being in `flights` means that it has neither
    // ended nor been called off.
    auto const flight = std::make_shared<Flight>(Flight{item, FlightReason(location), std::move(onComplete)});
    flights.push_back(flight);
    BringFront(item, flight->Reason);
    return flight;
}

void TopBar::Arrive(std::shared_ptr<Flight> const& flight, int amount) {
    // From here on the amount counts as added, and a cancel must not add it a second time.
    flight->Arrived = true;
    if (ABTests::IsActive(ABTests::UX_POLISHED_REWARDS_SCREEN_ANIMATIONS)) PlaySoftCurrencyBounce();
    CurrencyPanel& panel = *PanelOf(flight->Item);
    panel.Await(-amount);
    // The cap keeps spending during the flight from being overshot: 400 shown and 100 landing,
    // with 450 owned, counts to 450. Without a user there is no cap.
    std::int64_t const owned = Quizora::User ? Quizora::User->ItemCount(flight->Item) : panel.Amount() + amount;
    // False means that the callback was not kept. The flight then has to end here, or the panel
    // would stay lifted and LiesOpen would keep saying no.
    if (!panel.CountTo(std::min(panel.Amount() + amount, owned), [this, flight] { EndFlight(flight); }))
        EndFlight(flight);
}

void TopBar::EndFlight(std::shared_ptr<Flight> const& flight) {
    // A flight that was called off may still have a count that ends later. It is no longer in the
    // list, so it neither reports nor lowers the panel again.
    if (std::erase(flights, flight) == 0) return;
    SendBack(flight->Item, flight->Reason);
    SafeInvoke(flight->OnComplete);
}

void TopBar::CancelFlyingIconsAnimations(std::string const& itemReference, int amount, std::string const& location) {
    CurrencyPanel* const panel = ItemStore::IsCurrency(itemReference) ? PanelOf(itemReference) : nullptr;
    if (!panel) return;
    auto const flight = Instance()->CallOff(itemReference, location);
    bool const counted = flight && flight->Arrived;
    // The amount must end up shown exactly once. With 400 shown and 100 flying, a cancel before
    // landing adds the 100; after landing the goal is already 500, and showing it again just ends
    // the count. The flight's own callback is not called.
    if (!counted) panel->Await(-amount);
    panel->ShowAmount(panel->Amount() + (counted ? 0 : amount));
}

std::shared_ptr<TopBar::Flight> TopBar::CallOff(std::string const& item, std::string const& location) {
    std::string const reason = FlightReason(location);
    SendBack(item, reason);
    auto const found = std::ranges::find_if(
        flights, [&](auto const& flight) { return flight->Item == item && flight->Reason == reason; });
    if (found == flights.end()) return nullptr;
    // Keeps the flight alive past the erase, as the caller still needs to know whether it had
    // arrived.
    auto const flight = *found;
    flights.erase(found);
    // Once this flight has arrived, icons in the air belong to a later flight of the same item,
    // which must go on.
    if (!flight->Arrived) PanelOf(item)->CancelFlight();
    return flight;
}

void TopBar::PlaySoftCurrencyBounce(Callback onComplete) {
    if (Instance())
        Instance()->softCurrencyAnimator->PlayCoinBounce(std::move(onComplete));
    else
        SafeInvoke(onComplete);
}

SceneObject* TopBar::GetCurrencyIcon(std::string_view iconReference) {
    // Anything but the hard currency gets the soft currency's icon.
    CurrencyPanel const* const panel =
        PanelOf(iconReference == ItemStore::HARD_CURRENCY ? ItemStore::HARD_CURRENCY : ItemStore::SOFT_CURRENCY);
    return panel ? &panel->Icon() : nullptr;
}

void TopBar::BringFront(std::string_view currencyReference, std::string const& reason) {
    if (CurrencyPanel* const panel = PanelOf(currencyReference)) panel->BringFront(reason);
}

void TopBar::SendBack(std::string_view currencyReference, std::string const& reason) {
    if (CurrencyPanel* const panel = PanelOf(currencyReference)) panel->SendBack(reason);
}

void TopBar::BringCanvasFront(Canvas const* referenceCanvas) {
    // One above the reference: a canvas at 30 puts the bar at 31, until SendCanvasBack.
    if (Instance() && referenceCanvas) Instance()->topBarCanvas->SetSortingOrder(referenceCanvas->SortingOrder() + 1);
}

void TopBar::SendCanvasBack() {
    TopBar const* const bar = Instance();
    if (bar && bar->initialized) bar->topBarCanvas->SetSortingOrder(bar->canvasSortOrder);
}

void TopBar::TogglePanelsWithLayouts(bool settings, bool coin, bool gem, std::optional<bool> showBackground,
                                     std::optional<bool> showPiggyBank) {
    TopBar* const bar = Instance();
    if (!bar) return;
    bar->settingsButton->SetActive(settings);
    bar->softPanel->Owner().SetActive(coin);
    bar->hardPanel->Owner().SetActive(gem);
    // The wish is stored as well, because InitializePiggyBank applies it again on each schedule
    // update. Left empty, the bank and the background stay as they are.
    if (showPiggyBank) bar->piggyBankController->SetActiveIfEligible(bar->piggyBankWanted = *showPiggyBank);
    if (showBackground) bar->background->SetActive(*showBackground);
}

void TopBar::ToggleStoreButtons(bool coin, bool gem, std::optional<bool> piggyBank) {
    if (!Instance()) return;
    Instance()->softPanel->ToggleStoreButton(coin);
    Instance()->hardPanel->ToggleStoreButton(gem);
    if (piggyBank) Instance()->piggyBankController->SetPiggyBankInteractableIfStatesPermitted(*piggyBank);
}

void TopBar::ToggleInput(bool enable) {
    if (!Instance()) return;
    // The buttons stay hooked up; OpenSettings and GoToStore check this flag themselves. A store
    // action set by a caller replaces GoToStore, and that check with it.
    Instance()->inputEnabled = enable;
    Instance()->piggyBankController->ToggleInput(enable);
}

void TopBar::SetSoftStoreButtonAction(Callback action) {
    if (Instance()) Instance()->softPanel->StoreButton().SetAction(std::move(action));
}

void TopBar::SetHardStoreButtonAction(Callback action) {
    if (Instance()) Instance()->hardPanel->StoreButton().SetAction(std::move(action));
}

void TopBar::ResetStoreButtons() {
    // Without a bar the setter drops this action, so the null pointer it captured is never used.
    SetSoftStoreButtonAction([bar = Instance()] { bar->GoToStore(ItemStore::SOFT_CURRENCY); });
    SetHardStoreButtonAction([bar = Instance()] { bar->GoToStore(ItemStore::HARD_CURRENCY); });
}

void TopBar::ChangePiggyBankValue(std::int64_t amount) {
    if (Instance()) Instance()->piggyBankController->ChangeDisplayAmount(amount, false);
}

void TopBar::ChangePiggyBankValuesWithFlyingIcons(std::int64_t amount, std::string const& location,
                                                  RectTransform const& source, Callback onComplete,
                                                  float speedMultiplier) {
    TopBar* const bar = Instance();
    if (!bar) {
        SafeInvoke(onComplete);
        return;
    }
    auto const flight = bar->StartFlight(ItemStore::PIGGY_BANK_POINTS, location, std::move(onComplete));
    // Only the number of icons is clamped to an int; the controller gets the full amount. Unlike a
    // currency, the points are neither awaited nor capped by what the user owns.
    bar->piggyBankPanel->Fly(Clamped<int>(amount), source, speedMultiplier, [bar, flight, amount] {
        flight->Arrived = true;
        bar->piggyBankController->ChangeDisplayAmount(amount, true, [bar, flight] { bar->EndFlight(flight); });
    });
}

void TopBar::CancelPiggyBankFlyingIconsAnimations(std::int64_t amount, std::string const& location) {
    if (!Instance()) return;
    auto const flight = Instance()->CallOff(ItemStore::PIGGY_BANK_POINTS, location);
    // A flight that has arrived has already handed its amount to the controller, so nothing more
    // is added.
    ChangePiggyBankValue(flight && flight->Arrived ? 0 : amount);
}

PiggyBankViewState TopBar::CurrentPiggyBankViewState() {
    // Without a bar this is a state that LobbyEnterTriggerPiggyBankModal does not take for a full
    // bank, so it goes straight on.
    return Instance() ? Instance()->piggyBankController->View().CurrentViewState() : PiggyBankViewState::Control;
}

void TopBar::LobbyEnterTriggerPiggyBankModal(Callback onComplete) {
    bool const isFull =
        ABTests::IsActive(ABTests::PIGGY_TUNING) && CurrentPiggyBankViewState() == PiggyBankViewState::Overflowing;
    // The scheduler is asked last, so a bank that is not full takes no turn. When the modal is
    // shown, `onComplete` travels with the event and is not called here.
    if (isFull && Model::PiggyBankScheduler::TakeTurnOfFullBank())
        EventManager::Trigger(EventKeys::ShowPiggyBankModal, {PiggyBankViewState::Overflowing, std::move(onComplete)});
    else
        SafeInvoke(onComplete);
}

void TopBar::OpenSettings() const {
    if (inputEnabled) EventManager::Trigger(EventKeys::ShowSettingsModal);
}

void TopBar::GoToStore(std::string const& itemName) const {
    if (!inputEnabled) return;
    EventManager::Trigger(EventKeys::GoToStore,
                          {std::make_shared<MiniStoreData>(itemName, "user"), LobbyStoreData{itemName}});
}
