/*
 * Connects the finished match, the replay and the small shop to the results view. Start prepares
 * the results and the replay, registers the event handlers, asks for the league standings and then
 * sets up the view, whose queue begins to play at once. From there on, events and the callbacks
 * given to the view drive this class. The flag boxWaitsForSlot ties several of them together:
 * while it is set, a change in a gift box cell tries to grant the won box again, and leaving asks
 * for confirmation.
 */
#include "match/results/screens/ResultsController.h"

#include "app/Quizora.h"
#include "core/chance/Random.h"
#include "core/flow/keys/LeagueKeys.h"
#include "core/flow/keys/LobbyKeys.h"
#include "core/flow/keys/MatchKeys.h"
#include "core/flow/keys/RewardKeys.h"
#include "core/flow/keys/ShopKeys.h"
#include "core/scheduling/AfterReturn.h"
#include "data/settings/SettingsStore.h"
#include "events/giftboxes/GiftBoxCellStore.h"
#include "events/giftboxes/records/GiftBox.h"
#include "events/giftboxes/screens/opening/BoxOpenView.h"
#include "events/leagues/LeaguePayloads.h"
#include "events/leagues/LeagueStandings.h"
#include "lobby/goals/PlayerAchievementStore.h"
#include "lobby/rooms/LockedStageSchedule.h"
#include "lobby/stages/records/Stage.h"
#include "lobby/tutorial/FTUEManager.h"
#include "match/Parameters.h"
#include "match/results/Replay.h"
#include "match/results/discount/ReplayDiscountDisplayManager.h"
#include "match/results/screens/ResultsView.h"
#include "match/results/screens/sections/ResultsGiftBox.h"
#include "match/screens/GameSceneTopBarConfigurer.h"
#include "player/User.h"
#include "rewards/screens/reveal/ObtainRewardsView.h"
#include "rewards/screens/topbar/TopBar.h"
#include "services/analytics/QuizoraLogger.h"
#include "shop/records/MiniStoreData.h"
#include "shop/store/GoToStoreData.h"
#include "shop/store/OfferTriggerData.h"
#include "shop/store/StorePurchaseData.h"
#include "shop/store/screens/MiniStoreController.h"
#include "ui/ScreenKit.h"

template <> struct Describe<ResultsController> {
    static constexpr std::string_view name = "ResultsController";
    static constexpr FieldList fields{
        Member<&ResultsController::miniStore>,
        Member<&ResultsController::view>,
    };
};
template struct Registered<ResultsController>;

// Tutorial version 4 needs just the first gift box step; the other versions need the second one to
// be complete.
static bool CanOpenBox() {
    return PlayerAchievementStore::IsComplete("ftue_lobby_giftbox2") ||
           (PlayerAchievementStore::IsComplete("ftue_lobby_giftbox") && FTUEManager::Version() == 4);
}

// Decides by a random draw, so two calls may disagree. It is asked once, while the view is set up,
// and that answer holds for the screen.
static bool CanUpgradeGiftbox(int level, Game::Rewards const& rewards) {
    if (level < SettingsStore::GetInt(Model::Settings::GIFTBOX_UPGRADE_MIN_LEVEL) || !rewards.ContainsGiftBox())
        return false;
    auto const box = GiftBoxStore::Get(rewards.GiftBoxReference);
    // The draw comes last, for a box that exists and has something to turn into. With a chance of
    // 0.25, a draw of 0.1 offers the upgrade and a draw of 0.6 does not.
    return box && !box->UpgradeResultReference.empty() && box->UpgradePromptChance > Torvick::Rand().NextDouble();
}

void ResultsController::Start() {
    BaseController::Start();
    RegisterIapFlowCallbacks();
    miniStore->Initialize(
        true, true, [this] { MakeWayForMiniStore(); }, [this] { Modals().ReturnFromPage(); });
    results = Quizora::Instance().ResultsData();
    // Has to run before InitializeView, which shows the base and bonus amounts and sets the top
    // bar back by the totals.
    results->CalculateBaseAndBonusCurrencyAndXP();
    replay = std::make_shared<Replay>(Quizora::Instance().GameParameters()->Mode);

    TopBar::Initialize();
    GameSceneTopBarConfigurer::ConfigureTopBarForViewState(GameSceneTopBarConfigurer::ViewState::ResultsInitial);
    InitializePlayerItemProducerLifecycle();
    // The handlers must be in place before InitializeView starts the queue. The league step, for
    // one, triggers an event and goes on when the handler here calls its callback.
    ListenToResults();
    FetchLeagueData();
    InitializeView();
}

void ResultsController::ListenToResults() {
    ListenToGiftBoxCells();
    // Made while the game is minimised, the match would count for no event.
    Listen(EventKeys::PlayAgain, [this] { AfterReturn(*this, [this] { PlayAgain(); }); });
    Listen(EventKeys::ReturnToLobby, [this] { ReturnToLobby(); });
    Listen(EventKeys::GoToStore, [this](GoToStoreData const& data) { ShowMiniStore(data.MiniStoreData); });
    Listen(EventKeys::LeaveMiniStore, [this] { miniStore->Hide(); });
    Listen(EventKeys::StorePurchaseSuccess, [this](auto const& success) { miniStore->OnPurchaseSuccess(success); });
    Listen(EventKeys::GiftboxUpgraded, [this](Callback const& onComplete) { OnGiftboxUpgraded(onComplete); });
    Listen(EventKeys::BoxOpenViewComplete, [this] { OnBoxOpenViewComplete(); });
    Listen(EventKeys::ShowResultsLeaguesView,
           [this](Callback const& onComplete) { ShowResultsLeaguesViewIfApplicable(onComplete); });
}

// By the time it is shown, the standings know of this match.
void ResultsController::FetchLeagueData() {
    if (!LeaguesHelper::EligibleForLeagues(Quizora::User->Level)) return;
    // The answer may come after the scene is gone, hence WhileAlive. The standings are copied,
    // since they arrive as a reference.
    auto const keep = WhileAlive(*this, [this](LeaguesHelper::LeagueDisplayData const& standings) {
        leagueData = std::make_shared<LeaguesHelper::LeagueDisplayData>(standings);
    });
    LeaguesHelper::GetLeagueDisplayData(keep, {}, false);
}

// A step of the results queue waits for onComplete, so both ways out must see to it: it is called
// at once when there is nothing to show, or else handed to the dialog. Standings that have not
// arrived yet count as nothing to show.
void ResultsController::ShowResultsLeaguesViewIfApplicable(Callback const& onComplete) {
    if (!leagueData || !leagueData->RankChangeData.RankIncreased()) return void(SafeInvoke(onComplete));
    EventManager::Trigger(EventKeys::ShowLeagueRankChangeModal, {*leagueData, false, onComplete});
}

void ResultsController::InitializeView() {
    bool const canPlayAgain = replay->CanPlayAgain();
    replayDisplayManager =
        std::make_shared<ReplayDiscountDisplayManager>(replay->Discounter(), replay->DiscountTriggered(), canPlayAgain);

    boxWaitsForSlot = results->BoxLacksSlot();
    // The cells are watched just when the box found no slot. A box that was placed at once needs
    // no second attempt.
    if (boxWaitsForSlot)
        for (auto const& cell : GiftBoxCellStore::All())
            cell->OnCellStatusChanged.Add(*this, [this] { AttemptRegrantGiftbox(); });
    // Kept in a member because the view presents these stages and PlayAgain later hands them to
    // the replay.
    recentlyUnlockedLockedStages = LockedStageSchedule::UpdateAfterMatch(results->Stage->IsLockedStage);

    // Comes last, because Initialize copies the answers gathered above and starts playing before
    // it returns.
    view->Initialize({
        .Data = results,
        .Replay = replay,
        .ReplayDisplayManager = replayDisplayManager,
        .Info = {canPlayAgain, CanOpenBox(), CanUpgradeGiftbox(Quizora::User->Level, results->PlayerRewards)},
        .GiftBoxCellsOverflow = boxWaitsForSlot,
        .RecentlyUnlockedLockedStages = recentlyUnlockedLockedStages,
        .OnAdViewed = WhileAlive(*this, [this](std::string const& placement) { OnAdViewed(placement); }),
        .ShowRatingPrompt = [this](auto const& trigger, Callback onClose) { ShowRatingPromptModal(trigger, onClose); },
        .TriggerLTO =
            [this](Callback resume) {
                TriggerLTO({Model::OfferGroup::Trigger::EnterResults}, false, std::move(resume));
            },
        .ConfirmReturn = [this](Callback leave) { ConfirmLosingBox(std::move(leave)); },
    });
}

// Leaving.

void ResultsController::PlayAgain() {
    // Prepare reports whether there is a next match to load. If not, the player gets a dialog
    // whose two buttons both lead to the lobby.
    if (replay->Prepare(recentlyUnlockedLockedStages))
        return TransitionToScene(SceneNames::Game, TransitionScene::Loader);

    // An event that ended while the results were open is an ordinary reason to have no match, and
    // gets its own text. Other reasons are logged as an exception.
    bool const eventOver = results->Stage->EventIsOver() || !replay->FinishedMode().EligibleToPlayAgain();
    if (!eventOver)
        Com::Tarv::Utilities::Log::Exception("Results", "No match could be made on " + results->Stage->Reference);
    Callback const leave = WhileAlive(*this, [this] { ReturnToLobby(); });
    ShowConfirmationModal(
        {.Title = TranslationStore::GetText(eventOver ? "event_ended.title" : "results.no_match.title"),
         .Description = TranslationStore::GetText(eventOver ? "event_ended.description" : "results.no_match"),
         .OnCancel = leave,
         .OnOk = leave});
}

void ResultsController::ReturnToLobby() {
    replay->Decline();
    TransitionToScene(SceneNames::Lobby, TransitionScene::Loader);
}

// While the animations run, the press is taken here and a dialog asks before leaving, with a
// different text if a box still waits. Once they are complete, false leaves the press to the
// caller.
bool ResultsController::HandleBackButtonPressed() {
    if (BaseController::HandleBackButtonPressed()) return true;
    if (view->AnimationsComplete()) return false;
    ToggleQuitOverlay(boxWaitsForSlot ? "results.leave_without_box" : "results.leave", Name(),
                      [this] { TransitionToScene(SceneNames::Lobby, TransitionScene::Loader); });
    return true;
}

// The replay display manager goes first and receives leaving as a callback; the question about the
// box follows when it calls that, and then the lobby.
void ResultsController::QuitAction() {
    auto const leave = WhileAlive(*this, [this] { ConfirmLosingBox([this] { ReturnToLobby(); }); });
    replayDisplayManager->QueueForfeitDiscountWithClickLogs({}, leave, {}, results->Stage);
}

// Without a waiting box, leave is called directly and not through SafeInvoke, so it must be set.
void ResultsController::ConfirmLosingBox(Callback leave) {
    if (!boxWaitsForSlot) return leave();
    ToggleQuitOverlay("results.leave_without_box", Name(), std::move(leave));
}

// Ads and the store.

void ResultsController::OnAdViewed(std::string const& placement) {
    // The grant is made while the argument is evaluated, so the view animates what was really
    // added.
    view->ShowAdMultiplierAnim(placement, ResultsAdBonus(*results, replay->FinishedMode()).OnAdViewed(placement));
}

void ResultsController::ShowMiniStore(std::shared_ptr<MiniStoreData> const& data) {
    if (!data) return;
    Game::IMode const& mode = replay->FinishedMode();
    // Logging place and bet scale go into the data before Show hands it to the shop.
    data->SetLoggingLocationShown("results_view", results->Stage->Reference, QuizoraLogger::MatchId(),
                                  mode.LoggingRoundReference());
    data->SetBetScale(mode.SoftCurrencyBet());
    miniStore->Show(data);
}

// The won box.

void ResultsController::AttemptRegrantGiftbox() {
    Game::IGiftboxGranter* const granter = replay->FinishedMode().GetGiftboxGranter();
    // The order matters: GrantGiftBox has effects and is reached just when a box still waits and
    // the mode has a granter. If it fails, the flag stays set and the next cell change tries
    // again.
    if (!boxWaitsForSlot || !granter ||
        !granter->GrantGiftBox(results->PlayerRewards, results->NumberOfQuestionsAnsweredCorrectly,
                               results->GiftboxAffectedByVipMilestonePerk))
        return;
    boxWaitsForSlot = false;
    view->GiftBox().ReinitializeGiftBoxCells(false);
    // The box is not animated here but when the box opening view reports that it is done.
    repeatGiftBoxAnimOnBoxOpenViewComplete = true;
}

void ResultsController::OnGiftboxUpgraded(Callback const& onComplete) {
    // The upgraded box needs no slot any more. Clearing the flag stops later cell changes from
    // granting the box again and ends the warning on leaving.
    boxWaitsForSlot = false;
    view->GiftBox().ReinitializeGiftBoxCells(false);
    view->GiftBox().OnGiftboxUpgraded();
    SafeInvoke(onComplete);
}

void ResultsController::OnBoxOpenViewComplete() {
    // The exchange uses the request up, so closing another box later repeats nothing. CanOpenBox
    // is asked afresh, as the tutorial may have moved on since the start.
    if (std::exchange(repeatGiftBoxAnimOnBoxOpenViewComplete, false)) view->RepeatGiftBoxAnim(CanOpenBox());
}

// The rating prompt waits until nothing else is going on.

void ResultsController::RatingPromptQualifiedAction(RatingTrigger const& trigger) {
    // A trigger that comes before the view is set up is dropped.
    if (view->Initialized()) view->QueueRatingPrompt(trigger);
}

void ResultsController::Update() {
    BaseController::Update();
    // Compared with the frame before: the branch below runs in the one frame where covered goes
    // from true to false.
    bool const covered = miniStore->Showing() || RewardsAreOnShow();
    // The button of the next match stands where the shop's way back was, and the last tap on a box.
    if (std::exchange(wasCovered, covered) && !covered)
        for (auto* const button : view->Owner().GetAllBelow<JButton>()) button->ExpectNewTaps();
    // Catches prompts that were queued after the sequence had passed its own rating step.
    if (view->RatingPromptWaits() && view->AnimationsComplete() && !covered && Modals().NumberOfModalsOnStack() == 0)
        view->ShowRatingPromptIfQueued();
}
