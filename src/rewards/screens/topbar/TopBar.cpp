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
        Field{"topBarCanvas", &TopBar::topBarCanvas},     Field{"background", &TopBar::background},
        Field{"settingsButton", &TopBar::settingsButton}, Field{"softPanel", &TopBar::softPanel},
        Field{"hardPanel", &TopBar::hardPanel},           Field{"softCurrencyAnimator", &TopBar::softCurrencyAnimator},
    };
};
template struct Registered<TopBar>;

namespace {
struct LiveTopBar {
    Ref<TopBar> bar;
};

struct KeptBack {
    std::vector<std::weak_ptr<GrantedRewards>> grants;
};

std::string FlightReason(std::string const& location) { return "tween_value_" + location; }
}

void TopBar::Awake() {
    EventListeningBehaviour::Awake();
    RunState<LiveTopBar>().bar = this;
}

TopBar* TopBar::Instance() { return RunState<LiveTopBar>().bar.Get(); }

CurrencyPanel* TopBar::PanelOf(std::string_view itemReference) {
    TopBar const* const bar = Instance();
    if (!bar || !ItemStore::IsCurrency(itemReference)) return nullptr;
    return (itemReference == ItemStore::SOFT_CURRENCY ? bar->softPanel : bar->hardPanel).Get();
}

void TopBar::Initialize() {
    TopBar* const bar = Instance();
    if (!bar || bar->initialized) return;
    bar->settingsButton->SetAction([bar] { bar->OpenSettings(); });
    ResetStoreButtons();
    bar->canvasSortOrder = bar->topBarCanvas->SortingOrder();
    UpdateValues(false);
    bar->Listen(EventKeys::InventoryChanged, [bar](auto const& change) { bar->OnInventoryChanged(change); });
    // Not yet: piggy bank. Its button would be set up here, and again at every PiggyBankScheduleUpdated.
    bar->initialized = true;
}

// Following the purse.

void TopBar::UpdateValues(bool animate) {
    TopBar* const bar = Instance();
    if (!bar || !Quizora::User) return;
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
    std::erase_if(grants, [](auto const& grant) { return grant.expired(); });
    std::int64_t due = Quizora::User->ItemCount(currency);
    for (auto grant = grants.begin(); grant != grants.end(); ++grant) {
        auto const kept = grant->lock();
        bool const counted = std::any_of(
            grants.begin(), grant, [&](auto const& earlier) { return earlier.lock()->SharesTrackerWith(*kept); });
        if (!counted) due -= std::max(kept->GetLeftToAnimate(currency), 0);
    }
    return std::max<std::int64_t>(due, 0);
}

void TopBar::OnInventoryChanged(Model::InventoryChangedData const& change) const {
    CurrencyPanel* const panel = PanelOf(change.ItemReference);
    std::int64_t const spent = change.QuantityBefore - change.QuantityAfter;
    if (panel && spent > 0) panel->CountTo(std::max<std::int64_t>(panel->Amount() - spent, 0), {});
}

// More than the player owns is never right. Less may be a gain on its way, unless nothing moves for a while.
void TopBar::LateUpdate() {
    constexpr double secondsToWaitForAFlight = 2;
    if (!initialized || !Quizora::User) return;
    bool behind = false;
    for (auto const& panel : {softPanel, hardPanel}) {
        std::int64_t const owned = Quizora::User->ItemCount(panel->Item());
        if (panel->Amount() > owned) panel->CountTo(owned, {});
        behind = behind || panel->Amount() + panel->Awaited() < owned;
    }
    secondsBehind = behind && LiesOpen() ? secondsBehind + Time::Delta() : 0;
    if (secondsBehind < secondsToWaitForAFlight) return;
    secondsBehind = 0;
    for (auto const& panel : {softPanel, hardPanel})
        panel->CountTo(std::max(panel->Amount(), Due(panel->Item()) - panel->Awaited()), {});
}

// Neither a flight nor a dialog, a box or a lesson.
bool TopBar::LiesOpen() const {
    if (!flights.empty() || !Input::Enabled()) return false;
    SceneObject const* const front = HitTest::ObjectAt(Input::On(hardPanel->Owner()));
    return !front || front->IsBelow(Owner()) || Canvas::Of(*front)->SortingOrder() <= topBarCanvas->SortingOrder();
}

void TopBar::ChangeValues(std::int64_t soft, std::int64_t hard, bool animate, Callback onComplete) {
    TopBar* const bar = Instance();
    if (!bar) {
        SafeInvoke(onComplete);
        return;
    }
    bar->softPanel->Await(-soft);
    bar->hardPanel->Await(-hard);
    bar->ShowAmounts(bar->softPanel->Amount() + soft, bar->hardPanel->Amount() + hard, animate, onComplete);
}

std::int64_t TopBar::DisplayedAmount(std::string_view itemReference) {
    CurrencyPanel const* const panel = PanelOf(itemReference);
    return panel ? panel->Amount() : 0;
}

// The coins count longer, so theirs is the count that reports the end.
void TopBar::ShowAmounts(std::int64_t soft, std::int64_t hard, bool animate, Callback onComplete) {
    if (animate) {
        bool const coinsCount = softPanel->CountTo(soft, onComplete);
        bool const gemsCount = hardPanel->CountTo(hard, coinsCount ? Callback() : onComplete);
        if (coinsCount || gemsCount) return;
    } else {
        // What waited for the coins may change the gems again.
        std::int64_t const gemsGained = hard - hardPanel->Amount();
        softPanel->ShowAmount(soft);
        hardPanel->ShowAmount(hardPanel->Amount() + gemsGained);
    }
    SafeInvoke(onComplete);
}

void TopBar::ChangeValuesWithFlyingIcons(std::string const& itemReference, int amount, std::string const& location,
                                         RectTransform const& source, Callback onComplete, float speedMultiplier) {
    CurrencyPanel* const panel = PanelOf(itemReference);
    if (!panel) {
        SafeInvoke(onComplete);
        return;
    }
    TopBar* const bar = Instance();
    auto const flight = std::make_shared<Flight>(Flight{itemReference, FlightReason(location), std::move(onComplete)});
    bar->flights.push_back(flight);
    panel->BringFront(flight->Reason);
    panel->Fly(amount, source, speedMultiplier, [bar, flight, amount] { bar->Arrive(flight, amount); });
}

void TopBar::Arrive(std::shared_ptr<Flight> const& flight, int amount) {
    flight->Arrived = true;
    if (ABTests::IsActive(ABTests::UX_POLISHED_REWARDS_SCREEN_ANIMATIONS)) PlaySoftCurrencyBounce();
    CurrencyPanel& panel = *PanelOf(flight->Item);
    panel.Await(-amount);
    std::int64_t const owned = Quizora::User ? Quizora::User->ItemCount(flight->Item) : panel.Amount() + amount;
    if (!panel.CountTo(std::min(panel.Amount() + amount, owned), [this, flight] { EndFlight(flight); })) EndFlight(flight);
}

void TopBar::EndFlight(std::shared_ptr<Flight> const& flight) {
    if (std::erase(flights, flight) == 0) return;
    SendBack(flight->Item, flight->Reason);
    SafeInvoke(flight->OnComplete);
}

void TopBar::CancelFlyingIconsAnimations(std::string const& itemReference, int amount, std::string const& location) {
    CurrencyPanel* const panel = PanelOf(itemReference);
    if (!panel) return;
    std::string const reason = FlightReason(location);
    auto& flights = Instance()->flights;
    auto const found = std::ranges::find_if(
        flights, [&](auto const& flight) { return flight->Item == itemReference && flight->Reason == reason; });

    bool counted = false;
    if (found != flights.end()) {
        counted = (*found)->Arrived;
        if (!counted) panel->CancelFlight();
        flights.erase(found);
    }
    panel->SendBack(reason);
    if (!counted) panel->Await(-amount);
    panel->ShowAmount(panel->Amount() + (counted ? 0 : amount));
}

void TopBar::PlaySoftCurrencyBounce(Callback onComplete) {
    if (Instance())
        Instance()->softCurrencyAnimator->PlayCoinBounce(std::move(onComplete));
    else
        SafeInvoke(onComplete);
}

SceneObject* TopBar::GetCurrencyIcon(std::string_view iconReference) {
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
    if (Instance() && referenceCanvas) Instance()->topBarCanvas->SetSortingOrder(referenceCanvas->SortingOrder() + 1);
}

void TopBar::SendCanvasBack() {
    TopBar const* const bar = Instance();
    if (bar && bar->initialized) bar->topBarCanvas->SetSortingOrder(bar->canvasSortOrder);
}

void TopBar::TogglePanelsWithLayouts(bool settings, bool coin, bool gem, std::optional<bool> showBackground,
                                     std::optional<bool> /*showPiggyBank*/) {
    TopBar const* const bar = Instance();
    if (!bar) return;
    bar->settingsButton->SetActive(settings);
    bar->softPanel->Owner().SetActive(coin);
    bar->hardPanel->Owner().SetActive(gem);
    // Not yet: piggy bank. Its button would show when it is asked for and the player is eligible.
    if (showBackground) bar->background->SetActive(*showBackground);
}

void TopBar::ToggleStoreButtons(bool coin, bool gem, std::optional<bool> /*piggyBank*/) {
    if (!Instance()) return;
    Instance()->softPanel->ToggleStoreButton(coin);
    Instance()->hardPanel->ToggleStoreButton(gem);
    // Not yet: piggy bank. Its button would take taps or not.
}

void TopBar::ToggleInput(bool enable) {
    if (Instance()) Instance()->inputEnabled = enable;
}

void TopBar::SetSoftStoreButtonAction(Callback action) {
    if (Instance()) Instance()->softPanel->StoreButton().SetAction(std::move(action));
}

void TopBar::SetHardStoreButtonAction(Callback action) {
    if (Instance()) Instance()->hardPanel->StoreButton().SetAction(std::move(action));
}

void TopBar::ResetStoreButtons() {
    SetSoftStoreButtonAction([bar = Instance()] { bar->GoToStore(ItemStore::SOFT_CURRENCY); });
    SetHardStoreButtonAction([bar = Instance()] { bar->GoToStore(ItemStore::HARD_CURRENCY); });
}

void TopBar::LobbyEnterTriggerPiggyBankModal(Callback onComplete) {
    // Not yet: piggy bank. One that overflows would open its dialog first.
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
