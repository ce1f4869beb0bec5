// What the features ask of the lobby on the bus. Dialogs that need nothing but their payload stand in the DialogTable.
#include "lobby/screens/LobbyController.h"

#include "app/Quizora.h"
#include "core/flow/keys/LiveEventKeys.h"
#include "core/flow/keys/LobbyKeys.h"
#include "core/flow/keys/RewardKeys.h"
#include "events/EventPayloads.h"
#include "events/giftboxes/GiftBoxGrants.h"
#include "events/giftboxes/screens/dialogs/BoxPreviewModal.h"
#include "lobby/features/screens/LockedFeatureModal.h"
#include "lobby/screens/home/HomeView.h"
#include "lobby/screens/navigation/LobbyPanelController.h"
#include "lobby/stages/StageUnlocking.h"
#include "match/Parameters.h"
#include "services/analytics/QuizoraLogger.h"
#include "shop/store/OutOfCurrencyModalData.h"
#include "ui/ScreenKit.h"

// Stages, tabs and pages.

void LobbyController::ListenForStagesAndPages() {
    Listen(EventKeys::PlayStage, [this](auto const& parameters) { StartGame(*parameters); });
    Listen(EventKeys::GoToPanel, [this](std::string const& name) { lobbyPanels->SelectLobbyPanel(name); });
    Listen(EventKeys::ShowStageView, [this] { Home().ShowStageView(); });
    Listen(EventKeys::ShowStageViewWithSpecificFocus,
           [this](std::string const& stage) { Home().ShowStageViewWithSpecificFocus(stage); });
    Listen(EventKeys::ShowStageUnlock, [this](View::StageUnlockData const& data) { Home().ShowStageUnlock(data); });
    Listen(EventKeys::ShowGoals, [this](Callback const& onClose) { Home().ShowGoalsView(onClose); });
    Listen(EventKeys::ShowEventView, [this](EventViewData const& data) { Home().ShowEventView(data); });
    Listen(EventKeys::ShowLockedFeatureModal, [this](auto const& data) { ShowLockedFeatureModal(*data); });
    // Not yet: leagues, daily calendar, tug of war, battle pass. Their pages and dialogs would be asked for here.
}

// A page can only be seen from the home tab.
HomeView& LobbyController::Home() {
    if (lobbyPanels->ActivePanel() != homePanel.Get()) lobbyPanels->SelectLobbyPanel(LobbyPanelController::HOME);
    return *homePanel;
}

void LobbyController::ShowLockedFeatureModal(LockedFeatureModalData const& data, Callback onClose) {
    auto const& feature = *data.Feature;
    if (!feature.IntroduceWithModal) return void(SafeInvoke(onClose));
    Modals().Show<LockedFeatureModal>(data, onClose);
    if (feature.Available()) FeatureManager::SetAsIntroduced(feature.Reference);
    if (!feature.ModalLogName.empty())
        QuizoraLogger::UIEvent(feature.ModalLogName,
                               EventData().SetSource(feature.Available() ? "triggered" : "lobbyIcon"));
}

// Shops.

void LobbyController::ListenForShops() {
    // Not yet: shop. GoToStore, LeaveMiniStore and LobbyStoreDisableAdsBanner.

    Listen(EventKeys::MysteryBoxPreview, [this](MysteryBoxPreviewEventData const& data) {
        Modals().Show<BoxPreviewModal>(
            BoxPreviewModalData{data.GiftBox, nullptr, GiftPreviewType::Buy, data.Source, data.Location});
    });
    Listen(EventKeys::MysteryBoxPurchase, [this](BoxPurchaseData const& data) {
        if (auto const opened = GiftBoxGrants::Buy(*Quizora::User, *data.GiftBox, data.LoggingLocation))
            return ShowBoxOpenView({.GrantedRewards = *opened});
        EventManager::Trigger(EventKeys::ShowOutOfCurrencyModal,
                              OutOfCurrencyModalData::GetDataForCurrencyCost(ItemStore::HARD_CURRENCY,
                                                                             OutOfCurrencyContext::BoxPurchase,
                                                                             data.GiftBox->Reference));
    });

    // Not yet: event shop. ShopEventBeginPurchaseFlow would ask the player to confirm.
}
