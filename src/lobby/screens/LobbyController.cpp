/*
 * Runs the lobby from entry to leaving for a match. Start refreshes the timed features, then
 * builds the panels, then registers the listeners, and queues the entry greetings last. Two queues
 * hold what the player is shown: `greetings` for the entry itself and `later` for what comes up
 * during the stay. Update resumes them after a pause, and starts `later` or the rating prompt only
 * when IsAtRest finds nothing in the way. Event changes arriving on the bus repeat part of the
 * refresh and bring the panels up to date. Matches leave through StartGame, whichever method asks
 * for them.
 */
#include "lobby/screens/LobbyController.h"

#include "app/Quizora.h"
#include "core/flow/keys/AccountKeys.h"
#include "core/flow/keys/LiveEventKeys.h"
#include "core/flow/keys/RewardKeys.h"
#include "core/flow/keys/ShopKeys.h"
#include "core/time/QzoSystemTime.h"
#include "data/local/UserDataStore.h"
#include "events/EventService.h"
#include "events/IEvent.h"
#include "events/bingo/BingoGoalEventProgressHandler.h"
#include "events/capsules/records/VedodovurMachine.h"
#include "events/collection/PlayerCollectionEventSegmentationUpdater.h"
#include "events/dice/DiceEventScheduler.h"
#include "events/giftboxes/BoxPayloads.h"
#include "events/giftboxes/GiftBoxCellStore.h"
#include "events/giftboxes/screens/shop/GachaView.h"
#include "events/guests/ExpertEventHelper.h"
#include "events/piggybank/PiggyBankScheduler.h"
#include "events/screens/lists/LobbyTabEventListContainer.h"
#include "events/specialshop/SpecialShopEventScheduler.h"
#include "events/spinners/PlayerHighlightedSpinner.h"
#include "events/streaks/PlayerGiftboxStreakEventProgress.h"
#include "events/streaks/firststeps/EarlyEngagementEvents.h"
#include "events/streaks/gembash/GemBashEvents.h"
#include "events/tiers/DynamicEventSegmentationUpdater.h"
#include "lobby/MatchStart.h"
#include "lobby/cosmetics/screens/wardrobe/CustomizationView.h"
#include "lobby/experts/screens/tab/ExpertView.h"
#include "lobby/popups/screens/InboxPopupMessageController.h"
#include "lobby/popups/screens/InboxPopupMessageView.h"
#include "lobby/rooms/LockedStagePaidConditionsFlow.h"
#include "lobby/rooms/LockedStageSchedule.h"
#include "lobby/screens/home/HomeView.h"
#include "lobby/screens/navigation/LobbyPanelController.h"
#include "lobby/screens/navigation/NavigationBarCell.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "lobby/tutorial/FTUEManager.h"
#include "match/IMode.h"
#include "match/Parameters.h"
#include "match/results/ResultsData.h"
#include "match/versus/PvpData.h"
#include "player/User.h"
#include "rewards/screens/topbar/TopBar.h"
#include "services/analytics/QuizoraLogger.h"
#include "shop/deals/HighlightedPurchaseScheduler.h"
#include "shop/offers/OfferHelper.h"
#include "shop/stamps/StampCardScheduler.h"
#include "shop/store/screens/MiniStoreController.h"
#include "shop/store/screens/StoreController.h"
#include "ui/ScreenKit.h"
#include "ui/SystemSheet.h"

template <> struct Describe<LobbyController> {
    static constexpr std::string_view name = "LobbyController";
    // `homePanel` isn't among these fields; Start takes it from `lobbyPanels`.
    static constexpr FieldList fields{Member<&LobbyController::miniStore>, Member<&LobbyController::lobbyPanels>,
                                      Member<&LobbyController::navigationBar>, Member<&LobbyController::popups>};
};
template struct Registered<LobbyController>;

void LobbyController::Awake() {
    BaseController::Awake();
    EventService::PerformSetupForEvents();
    OfferHelper::PrepareAllContentForOffers();
    for (auto const& machine : VedodovurMachineStore::All())
        machine->PrepareContent(EventService::CheckContentReadinessForEvents);
    lobbyPanels->Initialize();
}

void LobbyController::Start() {
    BaseController::Start();
    LoadPurchases();
    // IsAtRest, GoOnGreeting and InitializePanels all use this panel, so it is fetched before any
    // of them can run.
    homePanel = lobbyPanels->GetPanel<HomeView>();
    auto const& lastMatch = Quizora::Instance().ResultsData();
    // Events that began up to this moment don't count as new in OnActiveEventsStarted, which
    // compares their start with this time.
    DateTime const now = lastLookAtEvents = QzoSystemTime::Now();
    bool const wasAwayForDays = now - UserDataStore::GetDateTime(Quizora::LAST_PLAYED_TIME, now) > 72h;
    Greetings::BeginVisit(lastMatch && lastMatch->Lost(), wasAwayForDays);
    QueueWhatIsUntold();
    // The panels are built from what this brings up to date, so it goes before InitializePanels.
    RefreshTimedFeatures();
    TopBar::Initialize();
    InitializePanels();
    InitializePlayerItemProducerLifecycle();
    Owner().Add<Model::LockedStagePaidConditionsFlow>().Initialize();

    ListenForStagesAndPages();
    ListenForShops();
    ListenForExperts();
    ListenForCosmetics();
    ListenForBattlePass();
    ListenToGiftBoxCells();
    Listen(EventKeys::GiftBoxCellCountUpdated, [this] { GiftBoxCellCountUpdated(); });
    Listen(EventKeys::ActiveEventsStarted, [this](LiveEvents const& events) { OnActiveEventsStarted(events); });
    Listen(EventKeys::DisplayActiveEventsChanged, [this] { DisplayActiveEventsChanged(); });
    Listen(EventKeys::OnReAuth, [this] { TransitionToScene(SceneNames::Lobby, TransitionScene::Loader); });
    // An owed visit is begun by loading the lobby again. It waits for rest, so that the reload
    // doesn't tear away something the player is busy with.
    Waiting::Every(*this, 1, [this] {
        if (Greetings::VisitIsOwed() && IsAtRest()) TransitionToScene(SceneNames::Lobby, TransitionScene::Loader);
    });
    // A purchase has been granted. If nobody waited for it, it is shown after the greetings, which may be cancelled, or
    // on the next visit.
    Listen(EventKeys::PurchaseFirstTimeBonusesUpdated, [this] {
        if (greetings.InProgress() || IsAtRest()) QueueLatePurchases(later);
    });
    // Either of these ends a show of rewards. This only marks the prompt as due; Update decides
    // when it appears.
    for (auto const key : {EventKeys::BoxOpenViewComplete, EventKeys::ObtainRewardsViewComplete})
        Listen(key, [this] { CallForRatingPrompt(); });

    ListenForLeagues();
    popups->Initialize();
    QuizoraLogger::UIEvent("lobby_enter");
    lobbyPanels->UpdateAllNotifications();
    // Queued at the very end, when the panels and listeners that a greeting may call on are in
    // place.
    QueueEnterActions();
}

void LobbyController::RefreshTimedFeatures() {
    // On entry these rewards belong to the greetings. Events that end during the stay go through
    // OnActiveEventsStarted into `later`. Several steps below are repeated in ActiveEventsChanged,
    // so a feature that can change while the player is here needs a call in both.
    QueueRewardsOfEndedEvents(greetings);
    PlayerCollectionEventSegmentationUpdater::UpdatePlayerCollectionEventSegmentations(EventService::GetActiveEvents());
    DynamicEventSegmentationUpdater::UpdatePlayerDynamicEventSegmentation(EventService::GetActiveDynamicEvents());
    SpecialShopEventScheduler::Schedule();
    GiftboxStreakEvents::InitializeMissingProgress();
    EarlyEngagementEvents::CreateNewProgressIfNeeded();
    GemBashEvents::UpdateEventTracking();
    BingoGoalEventProgressHandler::CreateNewProgressIfNeeded();
    DiceEventScheduler::Schedule(*Quizora::User);
    UpdateBattlePassEvents();
    Model::PiggyBankScheduler::Update();
    Model::HighlightedSpinnerScheduler::Schedule();
    for (auto const& event :
         EventService::GetAllActiveCampaignCollectionEventsOfType(Model::CollectionEvent::Types::Expert))
        ExpertEventHelper::FixUserProgressForEventIfNeeded(*event, *Quizora::User);
    Model::StampCardScheduler::Schedule();
    Model::HighlightedPurchaseScheduler::Schedule();
    recentlyUnlockedLockedStages = LockedStageSchedule::UpdateOnLobbyEnter();
}

void LobbyController::InitializePanels() {
    lobbyPanels->Leaving.Add(*this, [this] { PauseGreetings(); });
    // A hidden navigation bar therefore means that a page covers the home tab. IsAtRest and
    // GoOnGreeting both read it that way.
    homePanel->CoverChanged().Add(*this, [this](bool covered) { navigationBar->SetActive(!covered); });
    homePanel->Initialize(StageUnlockHelper::GetUserLastUnlockedStageIndex());
    Experts().Initialize();
    Experts().UpdateDisplay();

    lobbyPanels->GetPanel<CustomizationView>()->InitializeCustomization();

    GachaView& boxShop = *lobbyPanels->GetPanel<GachaView>();
    boxShop.InitializeBoxes();
    lobbyPanels->GetNavigationBarCell(boxShop.PanelIndex).Owner().SetTag("ftue_lobby_gacha");
    // The event tab may be absent or not visible, and is then neither initialized nor tagged.
    // DisplayActiveEventsChanged makes the same test.
    if (auto* const events = lobbyPanels->GetPanel<LobbyTabEventListContainer>(); events && events->Visible()) {
        events->Initialize({});
        lobbyPanels->GetNavigationBarCell(events->PanelIndex).Owner().SetTag("ftue_lobby_events");
    }

    lobbyPanels->GetPanel<StoreController>()->Initialize();
    // The pause outlasts this call: GoOnGreeting won't resume while the mini store is showing.
    auto const onMiniStore = [this] {
        PauseGreetings();
        MakeWayForMiniStore();
    };
    miniStore->Initialize(false, true, onMiniStore, [this] { Modals().ReturnFromPage(); });

    InitializeBattlePassPanel();
}

// What changes while the player is here.

bool LobbyController::IsAtRest() const {
    // Both queues have to be idle, so that neither `later` nor the rating prompt starts on top of
    // a running greeting. Anything new that can cover the home page needs a condition here, or the
    // queue will start over it.
    return lobbyPanels->ActivePanel() == homePanel.Get() && navigationBar->ActiveSelf() && !greetings.InProgress() &&
           !later.InProgress() && Modals().NumberOfModalsOnStack() == 0 && !popups->Shown() && !miniStore->Showing() &&
           !FTUEManager::IsActive() && !SystemSheet::AnyIsShowing() && !RewardsAreOnShow();
}

void LobbyController::Update() {
    BaseController::Update();
    GoOnGreeting();
    // The prompt needs both a due mark and a queued trigger. `later` goes before it: with one
    // entry waiting and a prompt due, this frame starts the entry, and the prompt follows in a
    // frame when `later` is empty and the lobby is at rest again.
    bool const asks = ratingPromptIsDue && queuedRatingPromptTrigger;
    if ((later.IsEmpty() && !asks) || !IsAtRest()) return;
    if (!later.IsEmpty()) return later.Start();
    ratingPromptIsDue = false;
    // The exchange empties the trigger, so one request leads to one prompt.
    ShowRatingPromptModal(std::exchange(queuedRatingPromptTrigger, nullptr), {});
}

void LobbyController::PauseGreetings() {
    greetings.Pause();
    later.Pause();
}

void LobbyController::GoOnGreeting() {
    bool const home = lobbyPanels->ActivePanel() == homePanel.Get() && !lobbyPanels->Switching() &&
                      navigationBar->ActiveSelf(); // which a page covers
    // PauseGreetings stops both queues together, so asking one of them is enough. Update polls
    // this, so whatever caused the pause doesn't have to report that it is over.
    if (!greetings.Paused() || !home || BoxesAreOpening() || miniStore->Showing() || FTUEManager::IsActive()) return;
    greetings.Unpause();
    later.Unpause();
}

void LobbyController::OnActiveEventsStarted(LiveEvents const& events) {
    // After a pause, and after each reload, those that ran before start again.
    DateTime const lastLook = std::exchange(lastLookAtEvents, QzoSystemTime::Now());
    for (auto const& event : events) {
        auto const stage = event->AffectedStages().empty() ? nullptr : event->AffectedStages().front().Stage();
        // Only the first affected stage is considered. A new event stage starts with the player's
        // lifetime win rate instead of whatever was stored for it.
        if (stage && stage->IsEventStage() && event->StartTime() > lastLook)
            Model::PvpData::SetStageWinRate(stage->Reference, Model::PvpData::PlayerLifetimeWinRate(),
                                            Quizora::User->Level);
    }
    QueueRewardsOfEndedEvents(later);
    PlayerCollectionEventSegmentationUpdater::UpdatePlayerCollectionEventSegmentations(events);
    DynamicEventSegmentationUpdater::UpdatePlayerDynamicEventSegmentation(events);
}

void LobbyController::ActiveEventsChanged() {
    BaseController::ActiveEventsChanged();
    SpecialShopEventScheduler::Schedule();
    GiftboxStreakEvents::InitializeMissingProgress();
    EarlyEngagementEvents::CreateNewProgressIfNeeded();
    BingoGoalEventProgressHandler::CreateNewProgressIfNeeded();
    DiceEventScheduler::Schedule(*Quizora::User);
    bool const slotsChanged = UpdateBattlePassEvents();
    // The cells are rebuilt when the slots changed, or when they are out of date. The second test
    // is made only if the server's time is known.
    if (slotsChanged || (QzoSystemTime::HasServerTime() && !homePanel->GiftBoxCellsAreUpToDate()))
        homePanel->InitializeGiftBoxCells();
    if (slotsChanged) QueueOverflowGiftBoxes(later);
    // Sent last, so that listeners find the passes and cells already updated.
    EventManager::Trigger(EventKeys::BattlePassUpdated);
}

void LobbyController::DisplayActiveEventsChanged() {
    UpdateExpertPanel();
    homePanel->OnActiveEventsChanged(StageStore::GetActiveStages());
    if (auto* const events = lobbyPanels->GetPanel<LobbyTabEventListContainer>(); events && events->Visible())
        events->OnActiveEventsChanged();
}

void LobbyController::GiftBoxCellCountUpdated() {
    // The store is read in again before the cells are built from it; otherwise they would show the
    // old count.
    GiftBoxCellStore::Unload();
    GiftBoxCellStore::Load();
    homePanel->InitializeGiftBoxCells();
    QueueOverflowGiftBoxes(later);
}

// Leaving.

void LobbyController::StartGame(Game::PlayStageParameters const& parameters,
                                std::shared_ptr<Game::IMode> overrideMode) {
    // A second press while the scene is already changing would prepare and launch another match.
    if (Quizora::Instance().SceneLoadInProgress()) return;
    auto const mode = MatchStart::Prepare(parameters, std::move(overrideMode));
    if (!mode) return;
    // The parameters must be in place before the transition, since they are how the mode and price
    // get to the game scene. Without a mode the lobby stays as it is.
    Quizora::Instance().SetGameParameters(std::make_shared<Game::Parameters>(mode, parameters.Price));
    TransitionToScene(SceneNames::Game, mode->TransitionSceneWhenComingInFromLobby());
}

void LobbyController::PvPStartGame(MatchStart::Overrides const& overrides) {
    // The stage comes from the mode itself, so the two can't disagree. No price is given.
    if (auto const mode = MatchStart::ModeWithOverrides(overrides)) StartGame({.Stage = mode->Stage()}, mode);
}

void LobbyController::TargetBlasterStartGame(int numQuestions) {
    if (auto const mode = MatchStart::TargetBlasterMode(numQuestions)) StartGame({.Stage = mode->Stage()}, mode);
}

bool LobbyController::HandleBackButtonPressed() {
    if (BaseController::HandleBackButtonPressed()) return true;
    // With a modal on the stack the press is reported as not handled, and neither the popup nor
    // the home page beneath reacts to it.
    if (Modals().NumberOfModalsOnStack() > 0) return false;
    if (auto* const popup = popups->Shown()) {
        popup->Dismiss();
        return true;
    }
    return lobbyPanels->ActivePanel() == homePanel.Get() && homePanel->HandleBackButton();
}

bool LobbyController::CloseSubView() {
    return lobbyPanels->ActivePanel() == homePanel.Get() && homePanel->CloseSubView();
}

// Rewards on show.

void LobbyController::ShowBoxOpenView(BoxOpenViewData const& data) {
    // Paused before the boxes open, so that no greeting comes up between them. GoOnGreeting waits
    // until BoxesAreOpening is false.
    PauseGreetings();
    BaseController::ShowBoxOpenView(data);
}

void LobbyController::RatingPromptQualifiedAction(RatingTrigger const& trigger) {
    // The trigger is stored even if the prompt can't become due now, during greetings or after a
    // defeat. It then waits for a later call to CallForRatingPrompt.
    QueueRatingPromptModal(trigger);
    CallForRatingPrompt();
}
