// The lobby's share in experts: it pays for their upgrades and keeps their tab up to date.
#include "lobby/screens/LobbyController.h"

#include "app/Quizora.h"
#include "core/flow/keys/LobbyKeys.h"
#include "lobby/experts/PlayerExpert.h"
#include "lobby/experts/screens/tab/ExpertView.h"
#include "lobby/screens/navigation/LobbyPanelController.h"
#include "player/User.h"
#include "services/analytics/QuizoraLogger.h"
#include "shop/store/OutOfCurrencyModalData.h"
#include "ui/ScreenKit.h"

// Looks the panel up on each call and returns a reference to it, so nothing here holds on to the
// view.
ExpertView& LobbyController::Experts() const { return *Ref(lobbyPanels->GetPanel<ExpertView>()); }

// An upgrade ends by triggering ExpertDataUpdated, which comes back here and refreshes the whole
// tab. A timer tick refreshes the timers alone.
void LobbyController::ListenForExperts() {
    Listen(EventKeys::ExpertUpgrade, [this](auto const& expert) { OnExpertUpgrade(expert); });
    Listen(EventKeys::ExpertTimerUpdated, [this] { Experts().RefreshTimersOnExperts(); });
    Listen(EventKeys::ExpertDataUpdated, [this] { UpdateExpertPanel(); });
}

void LobbyController::UpdateExpertPanel() {
    Experts().UpdateDisplay();
    Experts().UpdateNotifications();
}

// Either asks for more currency or carries out the upgrade. CanUpgrade decides, and when it
// refuses nothing has been changed yet.
void LobbyController::OnExpertUpgrade(std::shared_ptr<Model::PlayerExpert> const& expert) {
    if (!expert->CanUpgrade(*Quizora::User)) {
        EventManager::Trigger(EventKeys::ShowOutOfCurrencyModal,
                              OutOfCurrencyModalData::GetDataForCurrencyCost(
                                  ItemStore::SOFT_CURRENCY, OutOfCurrencyContext::ExpertUpgrade, expert->Reference));
        return;
    }
    // The view starts from the old level.
    ShowExpertUpgradeView(expert, WhileAlive(*this, [this] { Experts().UpdateDisplay(); }));
    // The blank belongs to the name that the reports know.
    std::string const location = lobbyPanels->ActivePanel() == &Experts() ? "expert_tab" : " event_page";
    // Must come after the upgrade view has been opened, which needs the old level. The location is
    // passed on so that the upgrade and the transaction report below name the same place.
    expert->Upgrade(*Quizora::User, location);
    QuizoraLogger::Transaction(
        expert->Reference, 1, 0,
        TransactionData("upgrade_expert_receive", expert->Reference, EventData().SetLocation(location)));
    // Refreshes the tab and its notifications now; the callback given to the upgrade view updates
    // the display once more later.
    EventManager::Trigger(EventKeys::ExpertDataUpdated);
}
