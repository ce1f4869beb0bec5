// What the features ask of the lobby on the bus. Dialogs that need nothing but their payload stand in the DialogTable.
#include "lobby/screens/LobbyController.h"

#include "app/Quizora.h"
#include "core/flow/keys/LiveEventKeys.h"
#include "core/flow/keys/LobbyKeys.h"
#include "core/flow/keys/RewardKeys.h"
#include "core/scheduling/GroupLock.h"
#include "events/EventPayloads.h"
#include "events/calendar/screens/DailyCalendarModal.h"
#include "events/eventshop/ShopEventHelper.h"
#include "events/giftboxes/GiftBoxGrants.h"
#include "events/giftboxes/screens/dialogs/BoxPreviewModal.h"
#include "events/giftboxes/screens/opening/BoxOpenView.h"
#include "events/tugofwar/TugOfWar.h"
#include "events/tugofwar/screens/TugOfWarResultDetailsModal.h"
#include "events/tugofwar/screens/TugOfWarRewardsModal.h"
#include "lobby/features/FeatureManager.h"
#include "lobby/features/screens/LockedFeatureModal.h"
#include "lobby/screens/home/HomeView.h"
#include "lobby/screens/navigation/LobbyPanelController.h"
#include "lobby/stages/StageUnlocking.h"
#include "match/Parameters.h"
#include "services/analytics/QuizoraLogger.h"
#include "shop/offers/stepup/screens/StepUpOfferModal.h"
#include "shop/store/GoToStoreData.h"
#include "shop/store/OutOfCurrencyModalData.h"
#include "shop/store/PurchaseConfirmationModalData.h"
#include "shop/store/screens/MiniStoreController.h"
#include "shop/store/screens/StoreController.h"
#include "ui/ScreenKit.h"
#include "ui/dialogs/OfflineModalData.h"
#include "ui/sound/SoundManager.h"

// Stages, tabs and pages.

void LobbyController::ListenForStagesAndPages() {
    // The payload arrives as a pointer, here and for the locked feature below, and is dereferenced
    // unchecked, so whoever triggers these events must send an object.
    Listen(EventKeys::PlayStage, [this](auto const& parameters) { StartGame(*parameters); });
    Listen(EventKeys::GoToPanel, [this](std::string const& name) { lobbyPanels->SelectLobbyPanel(name); });
    Listen(EventKeys::ShowStageView, [this] { Home().ShowStageView(); });
    Listen(EventKeys::ShowStageViewWithSpecificFocus,
           [this](std::string const& stage) { Home().ShowStageViewWithSpecificFocus(stage); });
    Listen(EventKeys::ShowStageUnlock, [this](View::StageUnlockData const& data) { CelebrateStage(data); });
    Listen(EventKeys::ShowGoals, [this](Callback const& onClose) { Home().ShowGoalsView(onClose); });
    Listen(EventKeys::ShowEventView, [this](EventViewData const& data) { Home().ShowEventView(data); });
    // Requests from the bus carry no callback, so an empty one is passed and nothing follows when
    // the dialog closes.
    Listen(EventKeys::ShowCalendarModal, [this](bool autoTrigger) { ShowCalendarModal(autoTrigger, {}); });
    Listen(EventKeys::ShowLockedFeatureModal, [this](auto const& data) { ShowLockedFeatureModal(*data); });
    Listen(EventKeys::OnTugOfWarRewardsGranted, [this](auto const& result) { ShowTugOfWarResults(result); });
}

// A page can only be seen from the home tab.
HomeView& LobbyController::Home() {
    // The tab is selected only when another one is active, so a request made at home opens its
    // page without a change of tab.
    if (lobbyPanels->ActivePanel() != homePanel.Get()) lobbyPanels->SelectLobbyPanel(LobbyPanelController::HOME);
    return *homePanel;
}

// Whoever turns to the shop before he has seen the gift sees it when he is home again.
void LobbyController::CelebrateStage(View::StageUnlockData data) {
    // The data is taken by value so that this hook can be set without changing the sender's
    // payload. The page hands over the step that shows the gift, and it waits in the queue as a
    // greeting that is due.
    data.OnLeftBeforeGift = [this](std::function<void(Callback)> showGift) {
        later.Enqueue(Greeting::Due, std::move(showGift));
    };
    Home().ShowStageUnlock(data);
}

// Whichever branch is taken, onClose is handed on once: to the calendar, to the offline dialog, or
// called here at once. A caller that continues in onClose therefore isn't left waiting. An
// automatic request without a connection lands in the last branch, so the player sees no offline
// dialog he didn't ask for.
void LobbyController::ShowCalendarModal(bool autoTrigger, Callback onClose) {
    using enum DailyCalendarHelper::Eligibility;
    auto const eligibility = DailyCalendarHelper::EligibleForCalendar(*Quizora::User);
    if (eligibility == Eligible)
        Modals().Show<DailyCalendarModal>(DailyCalendarModalData{autoTrigger}, std::move(onClose));
    else if (eligibility == EligibleButOffline && !autoTrigger)
        EventManager::Trigger(EventKeys::ShowOfflineModal, {"daily_calendar", std::move(onClose)});
    else
        SafeInvoke(onClose);
}

void LobbyController::ShowLockedFeatureModal(LockedFeatureModalData const& data, Callback onClose) {
    auto const& feature = *data.Feature;
    // Without a dialog to wait for, the caller's callback runs straight away.
    if (!feature.IntroduceWithModal) return void(SafeInvoke(onClose));
    Modals().Show<LockedFeatureModal>(data, onClose);
    // Only an available feature counts as introduced. If the dialog merely explained that it is
    // still locked, the mark is not set.
    if (feature.Available()) FeatureManager::SetAsIntroduced(feature.Reference);
    if (!feature.ModalLogName.empty())
        QuizoraLogger::UIEvent(feature.ModalLogName,
                               EventData().SetSource(feature.Available() ? "triggered" : "lobbyIcon"));
}

// The dialog comes in any case; without the scores it has no final table to show.
void LobbyController::ShowTugOfWarResults(Model::TugOfWarRewardData const& result) {
    constexpr int longestWait = 6;
    // Takes the overlay away before the dialog comes. The result is copied because this runs after
    // the method has returned.
    auto const show = [this, result] {
        HideFullscreenOverlay();
        ShowTugOfWarRewardModal(result);
    };
    ShowFullscreenOverlay();
    // The lock runs show once both keys are used, one by the asset bundle and one by the scores.
    // WhileAlive keeps show from running on a controller that is gone.
    auto const keys = GroupLock(WhileAlive(*this, show)).GetNewKeys(2);
    result.Event->LoadAssetBundle(keys[0]);
    TugOfWar::GetScores(*result.Event, keys[1]);
    // Uses both keys after the longest wait, so a load that never answers cannot leave the overlay
    // up. A key may by then have been used already, so a second call must not bring the dialog up
    // again.
    Waiting::After(*this, longestWait, [keys] {
        for (auto const& key : keys) key();
    });
}

void LobbyController::ShowTugOfWarRewardModal(Model::TugOfWarRewardData const& result) {
    // Handed to the details dialog as its way back; it builds the rewards dialog anew from the
    // copied result, including its details button.
    auto const comeBack = [this, result] { ShowTugOfWarRewardModal(result); };
    if (auto* const modal = Modals().Show<TugOfWarRewardsModal>(result))
        modal->SetOnDetailsButton([this, result, comeBack] {
            Modals().Show<TugOfWarResultDetailsModal>(TugOfWarResultDetailsModalData{result, comeBack});
        });
}

// Shops.

void LobbyController::GoToStore(GoToStoreData const& data) {
    // The mini store also serves when it is already showing or a box is being opened, whatever the
    // request prefers. Otherwise the shop tab needs LobbyStoreData; a request without it does
    // nothing.
    if (data.PreferMiniStore || miniStore->Showing() || FindView<BoxOpenView>()->IsActive()) {
        if (data.MiniStoreData) data.MiniStoreData->SetLoggingLocationShown("lobby");
        miniStore->Show(data.MiniStoreData);
    } else if (data.LobbyStoreData)
        GoToLobbyStore(data.LobbyStoreData->ItemReferenceToScrollTo);
}

// Prepares the shop tab before it is brought forward: the full placement is set first, then the
// scroll to the item. An empty reference means no scrolling.
void LobbyController::GoToLobbyStore(std::string const& itemReference) {
    // The dialog in which something was too dear would cover the shop.
    if (Modals().NumberOfModalsOnStack() > 0) CloseModalViaBackButton();
    StoreController& store = *lobbyPanels->GetPanel<StoreController>();
    store.ForceShopPlacement(Model::ShopPlacements::Full);
    if (!itemReference.empty()) store.ScrollToItem(itemReference);
    // If the shop is already the active tab there is no tab to change, so its OnShow is called
    // directly.
    lobbyPanels->ActivePanel() == &store ? store.OnShow(false) : lobbyPanels->SelectLobbyPanel(store.PanelIndex);
}

// Builds the confirmation dialog for an item of an event shop and sends it over the bus. Nothing
// is bought until the dialog's button runs buy.
static void ShopEventBeginPurchaseFlow(ShopItem const& item) {
    auto const shop = ShopEventHelper::GetInstance(*item.AssociatedEvent);
    // Without a shop for the item's event the request is dropped and no dialog appears.
    if (!shop) return;
    Model::ItemAmountWithData const price(ShopEventHelper::POINT_ITEM_REFERENCE, item.Cost);
    // Item and shop are copied into the action because it runs from the dialog, long after these
    // locals are gone.
    auto const buy = [item, shop = *shop] {
        // A purchase that fails gives no value; then no sound is played and the dialog gets empty
        // rewards.
        auto const bought = shop.MakePurchase(*Quizora::User, item, true);
        if (bought) SoundManager::PlaySound("till");
        return bought.value_or(GrantedRewards());
    };
    auto builder = PurchaseConfirmationModalData::Builder::BuilderForGenericContext(price, item.Reward);
    // No quantity is passed for infinite stock; otherwise the dialog gets what remains, such as 3.
    // Whether the player can afford the item is read once, while the dialog is being built.
    builder.SetRemainingQuantity(item.Stock.IsInfinite ? std::nullopt : std::optional(item.Stock.RemainingStock()))
        .SetPurchaseButtonActionForGenericContext(
            shop->CanAfford(item),
            OutOfCurrencyModalData::GetDataForGenericItemCost(price, OutOfCurrencyContext::ShopEventPurchase,
                                                              "out_of_currency_modal.description.shop_event"),
            buy, EventManager::Action(EventKeys::ShopEventPurchaseSuccess));
    EventManager::Trigger(EventKeys::ShowPurchaseConfirmationModal, builder.Build());
}

void LobbyController::ListenForShops() {
    Listen(EventKeys::GoToStore, [this](GoToStoreData const& data) { GoToStore(data); });
    Listen(EventKeys::LeaveMiniStore, [this] { miniStore->Hide(); });
    Listen(EventKeys::LobbyStoreDisableAdsBanner,
           [this] { lobbyPanels->GetPanel<StoreController>()->DisableAdsBanner(); });

    Listen(EventKeys::MysteryBoxPreview, [this](MysteryBoxPreviewEventData const& data) {
        Modals().Show<BoxPreviewModal>(
            BoxPreviewModalData{data.GiftBox, nullptr, GiftPreviewType::Buy, data.Source, data.Location, data.Deal});
    });
    Listen(EventKeys::MysteryBoxPurchase, [this](BoxPurchaseData const& data) {
        // The purchase is tried first. Only when it grants something does the opening view appear;
        // any other outcome leads to the dialog for missing hard currency, with the box as its
        // reference.
        if (auto const opened = GiftBoxGrants::Buy(*Quizora::User, *data.GiftBox, data.LoggingLocation))
            return ShowBoxOpenView({.GrantedRewards = *opened});
        EventManager::Trigger(EventKeys::ShowOutOfCurrencyModal,
                              OutOfCurrencyModalData::GetDataForCurrencyCost(ItemStore::HARD_CURRENCY,
                                                                             OutOfCurrencyContext::BoxPurchase,
                                                                             data.GiftBox->Reference));
    });

    Listen(EventKeys::ShowStepUpOffer, [this](auto const& offer) {
        Modals().Show<View::StepUpOffer::StepUpOfferModal>(StepUpOfferModalData{offer, "lobby"});
    });

    Listen(EventKeys::ShopEventBeginPurchaseFlow, ShopEventBeginPurchaseFlow);
}
