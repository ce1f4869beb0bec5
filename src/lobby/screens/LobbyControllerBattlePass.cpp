// The part of the lobby that looks after the season pass.
#include "lobby/screens/LobbyController.h"

#include "app/Quizora.h"
#include "core/flow/keys/LiveEventKeys.h"
#include "events/battlepass/BattlePassEvents.h"
#include "events/battlepass/BattlePassPrompts.h"
#include "events/battlepass/BattlePassRewardFlow.h"
#include "events/battlepass/BattlePassScheduler.h"
#include "events/battlepass/PlayerBattlePassStore.h"
#include "events/battlepass/screens/dialogs/BattlePassExtraPointsPerksModal.h"
#include "events/battlepass/screens/dialogs/BattlePassInfoModal.h"
#include "events/battlepass/screens/dialogs/BattlePassLimitReachedModal.h"
#include "events/battlepass/screens/dialogs/BattlePassPurchaseModal.h"
#include "events/battlepass/screens/panel/BattlePassPanelController.h"
#include "events/battlepass/screens/panel/BattlePassPanelView.h"
#include "events/giftboxes/GiftBoxCellStore.h"
#include "lobby/screens/home/HomeView.h"
#include "lobby/screens/navigation/LobbyPanelController.h"
#include "services/analytics/reports/LiveEventReports.h"
#include "ui/ScreenKit.h"

using QuizoraLogger::LocationContext;

// None for who has the premium pass.
static std::optional<BattlePassPromptModalData> PromptFor(Model::PlayerBattlePass const& pass, std::string_view prompt,
                                                          LocationContext from, Callback onClose, Callback onFollow) {
    // Forgets the prompt before calling onClose, so whatever onClose sets going no longer finds it
    // waiting. The lambda keeps a string_view, not the text, so the prompt must outlive the
    // dialog; both callers pass constants of BattlePassPrompts.
    Callback const close = [prompt, onClose = std::move(onClose)] {
        BattlePassPrompts::Forget(prompt);
        SafeInvoke(onClose);
    };
    // Calls onFollow first and then triggers the purchase. For a queued prompt, onFollow cancels
    // the greetings, and that has to happen before PurchaseBattlePassPremium opens the panel.
    auto const follow = [from, onFollow = std::move(onFollow)] {
        SafeInvoke(onFollow);
        EventManager::Trigger(EventKeys::PurchaseBattlePassPremium, from);
    };
    // With the paid track still locked, the dialog gets both callbacks and nothing runs yet. Once
    // it is unlocked, close runs here: the prompt is forgotten, a waiting greeting queue goes on,
    // and the empty result tells the caller to show nothing.
    if (!pass.HasUnlockedPaidRewardTrack) return BattlePassPromptModalData{pass, close, follow};
    close();
    return std::nullopt;
}

// A perk may have come or gone with the pass, and a slot with it. True when it has.
bool LobbyController::UpdateBattlePassEvents() {
    // The scheduler goes first, so that the slot count and the discounts below are worked out from
    // the passes as they now stand. The discount is applied to each cell even if the slot count is
    // the same; the result speaks of the slots alone.
    BattlePassScheduler::Schedule();
    bool const slotsChanged = GiftBoxCellStore::UpdateSlotCount();
    for (auto const& cell : GiftBoxCellStore::All()) cell->ApplyBattlePassPerkTimeDiscount();
    return slotsChanged;
}

// The panel's button takes the same route as PurchaseBattlePassPremium, through
// BattlePassPanelPurchaseButton. Without a panel, nothing is set up.
void LobbyController::InitializeBattlePassPanel() {
    if (auto* const panel = lobbyPanels->GetPanel<View::BattlePassPanelController>())
        panel->Initialize(EventManager::Action(EventKeys::ShowBattlePassInfoModal),
                          [this](Model::PlayerBattlePass const& pass) { BattlePassPanelPurchaseButton(pass); });
}

void LobbyController::ListenForBattlePass() {
    // The entry location is set before the panel is selected, so it is already in place for
    // anything the panel reports on opening.
    Listen(EventKeys::OpenBattlePassPanel, [this](LocationContext from) {
        QuizoraLogger::SetBattlePassEntryLocation(from);
        lobbyPanels->SelectLobbyPanel("BattlePass");
    });
    // Opens the panel through the event, which also records EventBanner as the way in. onClose
    // waits until the panel is left; if there is no such panel it runs at once, or the caller
    // would wait for good.
    Listen(EventKeys::ShowBattlePass, [this](Callback const& onClose) {
        EventManager::Trigger(EventKeys::OpenBattlePassPanel, LocationContext::EventBanner);
        if (auto* const panel = lobbyPanels->GetPanel<View::BattlePassPanelView>())
            panel->RunOnceLeft(onClose);
        else
            SafeInvoke(onClose);
    });
    Listen(EventKeys::PurchaseBattlePassPremium, [this](LocationContext from) { PurchaseBattlePassPremium(from); });
    // Sets the second field of the modal data to true, where the panel's purchase button leaves it
    // at its default.
    Listen(EventKeys::ShowBattlePassPerksModal, [this](Model::PlayerBattlePass const& pass) {
        Modals().Show<BattlePassPurchaseModal>(BattlePassPurchaseModalData{pass, true});
    });
    // This listener and the next pass no callbacks of their own, so following or closing the
    // dialog affects no greeting queue. Closing still forgets the prompt.
    Listen(EventKeys::ShowBattlePassLimitReachedModal,
           [this](Model::PlayerBattlePass const& pass) { ShowBattlePassLimitReachedModal(pass); });
    Listen(EventKeys::ShowBattlePassExtraPointsModal,
           [this](Model::PlayerBattlePass const& pass) { ShowBattlePassExtraPointsModal(pass); });
    // A claimed goal has brought crowns.
    Listen(EventKeys::ShowBattlePassLimitReachedModalIfLimitReached, [this](Model::PlayerBattlePass const& pass) {
        // Unlike the plain event above, this one may show nothing: the event needs settings, they
        // must switch the dialog on, and the player must have reached the limit. BattlePassEvent
        // is dereferenced and must be set.
        auto const settings = BattlePassEvents::PointsLimitModalSetting(*pass.BattlePassEvent);
        if (settings && settings->ShowPointsLimitModal && pass.IsLimitReached(*Quizora::User))
            ShowBattlePassLimitReachedModal(pass);
    });
}

// Chooses between two ways to buy: with settings that ask for it, the purchase dialog comes first;
// with none, or with the dialog switched off, the purchase is attempted directly.
void LobbyController::BattlePassPanelPurchaseButton(Model::PlayerBattlePass const& pass) {
    auto const settings = BattlePassEvents::PurchaseModalSettings(*pass.BattlePassEvent);
    if (!settings || !settings->ShowPurchaseModal)
        return BattlePassRewardFlow::AttemptPurchasePremiumRewards(*pass.BattlePassEvent);
    Modals().Show<BattlePassPurchaseModal>(BattlePassPurchaseModalData{pass});
}

// The panel opens in either case, even when there is no active pass or its paid track is already
// unlocked; then it stops there. The event carries just a location, so the pass is looked up
// afresh.
void LobbyController::PurchaseBattlePassPremium(LocationContext locationContext) {
    EventManager::Trigger(EventKeys::OpenBattlePassPanel, locationContext);
    if (auto const pass = Model::PlayerBattlePassStore::FirstActive(); pass && !pass->HasUnlockedPaidRewardTrack)
        BattlePassPanelPurchaseButton(*pass);
}

// For an owner of the paid track, PromptFor has already run onClose and returns nothing. The
// caller must therefore not run it again when no dialog appears.
void LobbyController::ShowBattlePassLimitReachedModal(Model::PlayerBattlePass const& pass, Callback onClose,
                                                      Callback onFollow) {
    if (auto const data =
            PromptFor(pass, BattlePassPrompts::SHOW_BATTLE_PASS_LIMIT_PERK_ON_LOBBY,
                      LocationContext::BattlePassLimitReachedModal, std::move(onClose), std::move(onFollow)))
        Modals().Show<BattlePassLimitReachedModal>(*data);
}

// Works like the limit dialog, but with its own prompt and location. Closing this one leaves the
// limit prompt as it was.
void LobbyController::ShowBattlePassExtraPointsModal(Model::PlayerBattlePass const& pass, Callback onClose,
                                                     Callback onFollow) {
    if (auto const data =
            PromptFor(pass, BattlePassPrompts::SHOW_BATTLE_PASS_EXTRA_POINTS_ON_LOBBY,
                      LocationContext::BattlePassExtraPointsModal, std::move(onClose), std::move(onFollow)))
        Modals().Show<BattlePassExtraPointsPerksModal>(*data);
}

// What the last results had to tell, now with a way to buy the pass. The limit goes first.
void LobbyController::QueueBattlePassPrompt() {
    using namespace BattlePassPrompts;
    // Who follows the offer leaves the greetings behind, so the rest of the queue is cancelled.
    // Closing the dialog runs resume instead.
    Callback const onFollow = [this] { greetings.Cancel(); };
    // At most one of the two is queued per visit. With both waiting, the limit is queued and the
    // other prompt is left untouched, so it can still be found on a later visit. The pass is
    // picked now, but whether it is already paid for is checked by PromptFor when the turn comes.
    if (auto const pass = PassOf(SHOW_BATTLE_PASS_LIMIT_PERK_ON_LOBBY))
        greetings.Enqueue(Greeting::Offer,
                          [=, this](Callback resume) { ShowBattlePassLimitReachedModal(*pass, resume, onFollow); });
    else if (auto const other = PassOf(SHOW_BATTLE_PASS_EXTRA_POINTS_ON_LOBBY))
        greetings.Enqueue(Greeting::Offer,
                          [=, this](Callback resume) { ShowBattlePassExtraPointsModal(*other, resume, onFollow); });
}
