/*
 * Drives a match from the entrance of its scene to the results by showing one sub-view at a time.
 * Start hooks up the events and queues the opening steps, which create the match and lead to
 * matchmaking or straight to the ladder. From there events carry it round: the ladder's completion
 * asks for the next question, and a decided question returns to the ladder, until no question is
 * left and FinishGame runs. Quitting sets `hasLeft`, which the later steps check because events
 * and waits can still end after that. The mini store cuts in as another sub-view and gives way to
 * the one before it.
 */
#include "match/screens/GameController.h"
#include "match/BasePvPMode.h"

#include "app/Quizora.h"
#include "core/Torvick.h"
#include "core/flow/keys/LobbyKeys.h"
#include "core/flow/keys/MatchKeys.h"
#include "core/flow/keys/ShopKeys.h"
#include "core/scheduling/AfterReturn.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "engine/Engine.h"
#include "engine/graphics/Window.h"
#include "events/leagues/LeagueStandings.h"
#include "lobby/goals/PlayerAchievementStore.h"
#include "lobby/stages/PlayerStageDataManager.h"
#include "lobby/stages/records/Stage.h"
#include "lobby/tutorial/screens/FTUEChooseCategoryController.h"
#include "match/ModeFactory.h"
#include "match/Parameters.h"
#include "match/powerups/TryAgainLifelineModalData.h"
#include "match/questions/PlayerChooseQuestionCategories.h"
#include "match/results/ResultsData.h"
#include "match/results/screens/dialogs/CelebrationModal.h"
#include "match/screens/GameModals.h"
#include "match/screens/category/PickACategoryController.h"
#include "match/screens/ladder/ProgressController.h"
#include "match/screens/matchmaking/MatchMakingController.h"
#include "match/screens/question/QuestionController.h"
#include "match/versus/GameOpponentData.h"
#include "player/PlayerStats.h"
#include "rewards/screens/topbar/TopBar.h"
#include "services/analytics/QuizoraLogger.h"
#include "services/analytics/reports/SystemReports.h"
#include "services/consent/AppTrackingTransparencyHelper.h"
#include "shop/ads/QzoAdsService.h"
#include "shop/store/GoToStoreData.h"
#include "shop/store/screens/MiniStoreController.h"
#include "shop/vip/VIPTargetedMessagingHelper.h"
#include "ui/ScreenKit.h"

template <> struct Describe<GameController> {
    static constexpr std::string_view name = "GameController";
    static constexpr FieldList fields{
        Member<&GameController::miniStore>,
        Field{"pickACategory", &GameController::pickACategoryController},
        Field{"ftueChooseCategory", &GameController::ftueChooseCategoryController},
        Field{"matchmaking", &GameController::matchmakingController},
        Member<&GameController::questionControllers>,
        Member<&GameController::progressControllers>,
        Field{"modals", &GameController::gameModals},
    };
};
template struct Registered<GameController>;

// The way in.

void GameController::Start() {
    BaseController::Start();
    LoadPurchases();
    TopBar::Initialize();
    InitializePlayerItemProducerLifecycle();
    ListenToMatch();
    Engine::WindowClosed().Add(*this, [this] { OnWindowClosed(); });
    LeaguesHelper::ReportScoreAndRankSeenAsMostRecentValues();
    if (ABTests::IsActive(ABTests::REWARDED_REPLACE_INTERSTITIALS))
        QzoAdsService::Instance().RewardedAd().LoadIfNecessary();
    // Without a mode there is nothing to play, so the rest of Start shows a message whose two
    // buttons both lead to the lobby.
    if (InitializeGameParameters()) return QueueEnterActions();

    Com::Tarv::Utilities::Log::Exception("GameController", "No match could be made for the first stage");
    Callback const leave = WhileAlive(*this, [this] { TransitionToScene(SceneNames::Lobby, TransitionScene::Loader); });
    ShowConfirmationModal({.Title = TranslationStore::GetText("results.no_match.title"),
                           .Description = TranslationStore::GetText("results.no_match"),
                           .OnCancel = leave,
                           .OnOk = leave});
}

void GameController::OnDestroy() {
    // Whatever the top bar was holding back is released before the base class tears down.
    keptBack.reset();
    BaseController::OnDestroy();
}

void GameController::ListenToMatch() {
    // The end of a match pays by the live events that run, and none does while the game is minimised.
    Listen(EventKeys::QuestionComplete, [this] { AfterReturn(*this, [this] { OnQuestionComplete(); }); });
    Listen(EventKeys::QuestionAnswerUiElementTapped,
           [this](std::string const& text) { match->Logic().LastTappedAnswerUiElementText = text; });
    Listen(EventKeys::ProgressComplete, [this] { OnProgressComplete(); });
    Listen(EventKeys::LeaveMiniStore, [this] {
        // The event counts only while the store is up; otherwise it would bring back an older
        // screen in the middle of a question.
        if (miniStore->Showing()) ShowPreviousSubView();
    });
    Listen(EventKeys::GoToStore, [this](GoToStoreData const& data) { ShowMiniStore(data.MiniStoreData); });
    Listen(EventKeys::QueueShowMiniStore, [this](auto const& request) { QueueShowMiniStore(request); });
    Listen(EventKeys::FlushQueuedShowMiniStore,
           [this](Callback const& then) { FlushQueuedShowMiniStore(then, false); });
    Listen(EventKeys::MatchmakingComplete, [this] { AfterReturn(*this, [this] { OnMatchmakingComplete(); }); });
    Listen(EventKeys::CategorySelectionComplete, [this](auto const& choice) { OnCategorySelectionComplete(choice); });
    // Just noted here; Celebrate reads it once the match is over.
    Listen(EventKeys::HighscoreOnStage, [this](auto const&) { isHighscoreOnStage = true; });
    Listen(EventKeys::OnGameOver, [this](std::shared_ptr<ResultsData> const& results) {
        GrantedRewards won(std::vector<Model::ItemAmount>{{ItemStore::HARD_CURRENCY, results->TotalHardCurrency()},
                                                          {ItemStore::SOFT_CURRENCY, results->TotalSoftCurrency()}});
        // The result is held in a member, so it lasts until the scene is destroyed or another
        // match end replaces it.
        keptBack = TopBar::KeepBack(won);
    });
    Listen(EventKeys::PowerupUseRequested, [this](auto const& request) { HandlePowerupUsageRequest(request); });
    Listen(EventKeys::ShowTryAgainLifelineModal, [this](auto const& data) {
        auto const* race = dynamic_cast<Game::BasePvPMode const*>(mode.get());
        // A streak is passed on only when the mode is a PvP one and the streak is at stake; in
        // other modes the cast gives null, and so does this argument.
        gameModals->ShowTryAgainLifeline(data, race && race->IsStreakAtStake() ? race->Streak.get() : nullptr);
    });
}

// Opened without the lobby, the scene plays the first stage.
bool GameController::InitializeGameParameters() {
    Quizora& game = Quizora::Instance();
    if (!game.GameParameters()) {
        auto first = Game::ModeFactory::Get(
            *Quizora::User, {.Stage = StageStore::GetFirstCampaignStage(), .Source = "editor_direct_launch"},
            PlayerStats::GetUserInstance()->GameCount);
        // Start answers this with its message and a way back to the lobby.
        if (!first) return false;
        game.SetGameParameters(std::make_shared<Game::Parameters>(std::move(first)));
    }
    mode = game.GameParameters()->Mode;
    return true;
}

// The steps run strictly one after the other, and the match is created in the last of them. By
// then the player has answered the tracking prompt and, if asked, picked his categories, which
// load the questions anew.
void GameController::QueueEnterActions() {
    ActionQueue queue(*this);
    queue.Enqueue([](Callback resume) { AppTrackingTransparencyHelper::ShowModal(false, true, resume); });
    queue.Enqueue([this](Callback resume) { InitializeFtueChooseCategoryController(resume); });
    queue.Enqueue([this](Callback resume) { AfterReturn(*this, resume); }); // or the match would count for no event
    queue.EnqueueImmediateConsuming([this] {
        match = std::make_shared<Game::Match>(mode, Quizora::Instance().GameParameters()->AgreedPrice);
        // Read before anything is played, so that the result of this match cannot pass for an
        // earlier highscore.
        hadHighscoreOnStage = PlayerStageDataManager::GetHighscoreForStage(mode->Stage()->Reference).has_value();
        InitializeMiniStore();
        QuizoraLogger::PerformanceLogger::MatchmakingStart();
        mode->UseMatchmaking() ? ShowMatchmaking() : ShowLadderFirstTime();
    });
    queue.Start();
}

void GameController::InitializeFtueChooseCategoryController(Callback resume) {
    using Choice = Model::PlayerChooseQuestionCategories;
    if (!Choice::Instance()->ShouldShowCategorySelector()) return resume();
    ftueChooseCategoryController->Initialize([this, resume](auto const& subjects) {
        Choice::Instance()->SaveCategories(subjects);
        // The mode was made before the choice, so its questions are loaded again. This comes
        // before `resume`, because the match is built from the mode further down the queue.
        mode->LoadQuestions(std::nullopt);
        resume();
    });
    ShowSubView(*ftueChooseCategoryController);
}

void GameController::InitializeMiniStore() {
    miniStore->Initialize(
        false, true, [this] { MakeWayForMiniStore(); }, [this] { Modals().ReturnFromPage(); });
}

void GameController::ShowMatchmaking() {
    matchmakingController->Initialize(*mode);
    ShowSubView(*matchmakingController);
    // The opponent is revealed once his data is ready, with a time limit from the settings. The
    // way on from this screen is the MatchmakingComplete event, not this wait.
    BehaviourExtensions::WaitUntil(
        *this, [this] { return mode->OpponentData()->IsReady(); }, [this] { matchmakingController->RevealOpponent(); },
        SettingsStore::GetFloat(Model::Settings::RANDOM_FB_FETCH_TIMEOUT));
}

void GameController::OnMatchmakingComplete() {
    // The event is handled through AfterReturn and may come late. Who has left by then, or is on
    // the way to another scene, must not be charged.
    if (hasLeft || Quizora::Instance().SceneLoadInProgress()) return;
    match->Charge();
    mode->UsePickACategory() ? ShowPickACategory() : ShowLadderFirstTime();
    QuizoraLogger::PerformanceLogger::MatchmakingEnd();
}

void GameController::ShowPickACategory() {
    pickACategoryController->Initialize(*mode->PickACategoryLogic(), mode->Decorator(), match->TotalQuestions());
    ShowSubView(*pickACategoryController);
    // The flow begins only after its screen is shown.
    pickACategoryController->BeginPickCategoryFlow();
}

void GameController::OnCategorySelectionComplete(CategorySelection const& selection) {
    if (hasLeft) return;
    // The match must know the category before the ladder and question screens are initialised with
    // it.
    match->ChooseCategory(selection);
    ShowLadderFirstTime();
}

// Picks from the scene's screens the first pair whose types fit the mode, and hands both the same
// match. It has to run before the ladder is shown, since both controllers are chosen here. A scene
// without a fitting screen throws instead of going on with a null controller.
void GameController::InitializeProgressAndQuestionControllers() {
    auto const firstOfType = [](auto const& controllers, auto type) {
        auto const found = std::ranges::find(controllers, type, [](auto const& one) { return one->Type(); });
        if (found == controllers.end()) throw InvalidOperation("The game scene has no screens for this kind of match");
        return *found;
    };
    progressController = firstOfType(progressControllers, mode->ProgressControllerType());
    progressController->Initialize(match);
    questionController = firstOfType(questionControllers, mode->QuestionControllerType());
    questionController->Initialize(*gameModals, match);
}

void GameController::ShowLadderFirstTime() {
    InitializeProgressAndQuestionControllers();
    ShowSubView(*progressController);
}

// One screen at a time.

void GameController::ShowSubView(ISubViewController& subView, std::any const& data) {
    // Showing the active screen again just passes it new data. It must not become its own
    // predecessor: a second request while the store is open still leaves the ladder as the screen
    // to return to.
    if (activeSubViewController != &subView) {
        previousSubView = std::exchange(activeSubViewController, &subView);
        if (previousSubView) previousSubView->Hide();
    }
    // Back on the ladder, dialogs left over from the question have no place any more.
    if (&subView == progressController.Get()) gameModals->CloseAll();
    subView.Show(data);
}

void GameController::ShowPreviousSubView() {
    // This goes through ShowSubView too, so the two screens trade places and the one just left
    // becomes the previous one.
    if (previousSubView) ShowSubView(*previousSubView);
}

// Who quits his very first match has no lobby to go back to.
void GameController::QuitAction() {
    if (!PlayerAchievementStore::IsComplete("ftue_money_ladder_rules")) return BaseController::QuitAction();
    ToggleQuitOverlay(QuestionBeforeLeaving(), Name(), [this] {
        // The way to the lobby may begin seconds later, after a sign-in.
        hasLeft = !Quizora::Instance().SceneLoadInProgress();
        TransitionToScene(SceneNames::Lobby, TransitionScene::Loader);
    });
}

// Until an opponent is found nothing is paid, and once the match is over all of it is the player's.
bool GameController::MatchIsAtStake() const {
    return match && !match->Results() && activeSubViewController != matchmakingController.Get();
}

std::string GameController::QuestionBeforeLeaving() const {
    if (MatchIsAtStake()) return "quit_modal.quit_game";
    // Once there are results, a won box that has no free slot gets a warning of its own.
    return match && match->Results() && match->Results()->BoxLacksSlot() ? "results.leave_without_box"
                                                                         : "results.leave";
}

// Who closes the window in a match may not know what it costs. The second time he does. It may be minimised.
void GameController::OnWindowClosed() {
    if (AsksWhetherToQuit()) return Engine::Quit();
    Window::ComeForward();
    ToggleQuitOverlay(MatchIsAtStake() ? "quit_modal.close_match" : "quit_modal.body", Name(), Engine::Quit);
}

// From rung to rung.

// What was bought in the small shop is seen before the next question begins.
void GameController::OnProgressComplete() {
    if (hasLeft) return;
    // The routine calls this method again when both are closed, so all the checks are made afresh.
    // NextQuestion has to wait until then, because it moves the match on.
    if (ShopOrRewardsAreOpen()) return void(StartRoutine(GoOnWhenAllIsClosed()));
    // No further question means that the match is over; this is the way into FinishGame.
    if (!match->NextQuestion()) return FinishGame();
    ShowSubView(*questionController);
    questionController->UpdateForNewQuestion(false);
}

bool GameController::ShopOrRewardsAreOpen() const { return miniStore->Showing() || RewardsAreOnShow(); }

Routine GameController::GoOnWhenAllIsClosed() {
    co_await Until([this] { return !ShopOrRewardsAreOpen(); });
    OnProgressComplete();
}

void GameController::OnQuestionComplete() {
    // The handler may run late, after a return to the game, so the state is checked again and only
    // a decided question is completed.
    if (match->State() != Game::Match::States::Decided) return;
    // The match is moved on before the ladder appears, so that the ladder shows the new standing.
    // The answer also tells which of its two animations to play: on to the next question or
    // towards the end.
    bool const goesOn = match->CompleteQuestion();
    ShowSubView(*progressController);
    goesOn ? progressController->OnShownAfterQuestion() : progressController->OnShownAfterQuestionBeforeGameOver();
}

void GameController::HandlePowerupUsageRequest(Game::PowerupUseRequest const& request) {
    // This powerup acts on the ladder, the others on the question, so each request goes to the
    // screen that handles it.
    if (request.Powerup->Reference == ItemStore::POWERUP_MILESTONE_MAKER)
        progressController->HandlePowerupUsageRequest(request);
    else
        questionController->HandlePowerupUsageRequest(request);
}

// The mini store. A request for it waits for the ladder, because the time of a question runs on.

bool GameController::MinistorePopupLimitReached() const {
    // By default the store opens from the queue once per match; after that, queued requests are
    // refused unless the setting lifts the limit.
    return automaticallyShowedMiniStoreThisGame &&
           !SettingsStore::GetBool(Model::Settings::ALWAYS_SHOW_MINISTORE_FOR_POWERUP_IMPULSE_PURCHASE);
}

void GameController::QueueShowMiniStore(std::shared_ptr<MiniStoreData> const& request) {
    bool const onLadder = request->ContextData == ItemStore::POWERUP_MILESTONE_MAKER;
    // There is one slot, so a later request replaces an earlier one that is still waiting.
    if (onLadder || !MinistorePopupLimitReached()) match->QueuedMiniStoreData = request;
    // This request concerns the ladder itself, so it opens at once and passes over the limit.
    if (onLadder) FlushQueuedShowMiniStore({}, true);
}

void GameController::FlushQueuedShowMiniStore(Callback onComplete, bool overrideShowLimit) {
    // A copy of the pointer, because ShowMiniStore empties the slot while it still works with the
    // request.
    auto const request = match->QueuedMiniStoreData;
    if (!request || (MinistorePopupLimitReached() && !overrideShowLimit) || match->Logic().GameOver())
        return void(SafeInvoke(onComplete));
    automaticallyShowedMiniStoreThisGame = true;
    // When the store does open, the callback travels with the request and runs on its completion.
    request->AddOnComplete(std::move(onComplete));
    ShowMiniStore(request);
}

void GameController::ShowMiniStore(std::shared_ptr<MiniStoreData> const& request) {
    if (!request || !match) return;
    // The place is read from the active sub-view, so this must come before ShowSubView makes the
    // store the active one.
    request->SetLoggingLocationShown(activeSubViewController->GetLoggingName(), mode->Stage()->Reference,
                                     QuizoraLogger::MatchId(), mode->LoggingRoundReference());
    request->SetBetScale(mode->SoftCurrencyBet());
    // Emptied before the store opens, or the next flush would show the same request again.
    match->QueuedMiniStoreData = nullptr;
    ShowSubView(*miniStore, request);
}

// The way out.

void GameController::FinishGame() {
    ActionQueue queue(*this);
    queue.Enqueue([this](Callback resume) { Celebrate(resume); },
                  [this] { return mode->ShowCelebrationModalsOverMoneyTree(); });
    queue.Enqueue([this](Callback resume) { ShowRatingPromptModal(qualificationsForRatingPrompt, resume); },
                  [this] { return qualificationsForRatingPrompt != nullptr; });
    // Who was just asked how he likes the game is not asked for money, too.
    queue.Enqueue([this](Callback resume) { ShowVipNoAdsTargetedMessageIfEligible(resume); },
                  [this] { return qualificationsForRatingPrompt == nullptr; });
    queue.EnqueueDelay(*this, progressController->DelayBeforeTransitionToResultsAtGameEnd());
    queue.EnqueueImmediateConsuming([this] {
        // The match is switched over first; the routine below may have to wait before it can load
        // the results scene.
        match->TransitionToResults();
        StartRoutine(GoToResultsWhenFree());
    });
    queue.Start();
}

// The ad between two rungs may still be on, and no other way leads on from here.
Routine GameController::GoToResultsWhenFree() {
    co_await Until([] { return !Quizora::Instance().SceneLoadInProgress(); });
    // Asked after the wait, since the player may have quit in the meantime, and the results must
    // not replace the lobby.
    if (!hasLeft) TransitionToScene(SceneNames::Results, TransitionScene::InterstitialAd);
}

void GameController::Celebrate(Callback onClose) {
    using Theme = CelebrationModal::CelebrationTheme;
    bool const reachedTop = match->Logic().NumberOfQuestionsAnsweredCorrectly() == match->TotalQuestions();
    // The first result on a stage is no record yet, and a defeat is nothing to celebrate.
    bool const record = isHighscoreOnStage && hadHighscoreOnStage && !match->Results()->Lost();
    // Without a dialog there is nobody to close it, so the queue is resumed directly.
    if (!reachedTop && !record) return onClose();
    // Reaching the top outranks a record: ten of ten right answers get the Quizora theme even with
    // a new highscore, while seven of ten with a record get the other.
    gameModals->Show<CelebrationModal>(reachedTop ? Theme::Quizora : Theme::Highscore, onClose);
}

void GameController::ShowVipNoAdsTargetedMessageIfEligible(Callback onComplete) {
    // The offer to remove ads makes sense only when an ad could be shown; otherwise the queue
    // simply goes on.
    if (!QzoAdsService::Instance().InterstitialAd().CanShow()) return onComplete();
    VIPTargetedMessagingHelper::ShowTargetedMessageModalForBenefitType(Model::VIPBenefit::Types::RemoveAds, onComplete);
}
