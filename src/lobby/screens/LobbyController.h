// The scene between matches. It brings the timed features up to date, sets up its tabs, greets the player with one
// thing at a time, and answers whatever the features ask of it on the bus, above all to start a match.
#pragma once
#include "events/EventFwd.h"
#include "lobby/Greetings.h"
#include "scenes/BaseController.h"

class ExpertView;
struct GoToStoreData;
class HomeView;
class InboxPopupMessageController;
class MiniStoreController;
class LobbyPanelController;
struct LeagueSeasonRolloverData;
struct LockedFeatureModalData;
namespace Game {
class IMode;
struct PlayStageParameters;
}
namespace Model {
struct LockedStage;
struct PlayerBattlePass;
struct TugOfWarRewardData;
}
namespace MatchStart {
struct Overrides;
}
namespace QuizoraLogger {
enum class LocationContext;
}
namespace View {
struct StageUnlockData;
}

class LobbyController : public BaseController {
public:
    void Awake() override;
    void Start() override;
    void Update() override;
    std::string Name() const override { return "lobby"; }

    // Leaves for the game scene, which takes the price; or stays, and a dialog says why.
    void StartGame(Game::PlayStageParameters const& parameters, std::shared_ptr<Game::IMode> overrideMode = nullptr);
    // For tools: a versus match on the player's last unlocked stage, unless the switches rule out what is asked for.
    void PvPStartGame(MatchStart::Overrides const& overrides);
    void TargetBlasterStartGame(int numQuestions);
    // It shows when the next reward has been on show, and the lobby is at rest again.
    void QueueRatingPromptModal(RatingTrigger trigger) { queuedRatingPromptTrigger = std::move(trigger); }
    // The greetings wait while boxes are opened.
    void ShowBoxOpenView(BoxOpenViewData const& data) override;
    // True when the home tab had a page open.
    bool CloseSubView();

protected:
    bool HandleBackButtonPressed() override;
    // Several new things at once lead to the wardrobe.
    CosmeticItemReceivedData GetCosmeticItemRecievedModalData(GrantedRewards const& granted) override;
    void RatingPromptQualifiedAction(RatingTrigger const& trigger) override;
    void ActiveEventsChanged() override;

private:
    friend struct Describe<LobbyController>;
    void RefreshTimedFeatures();
    void InitializePanels();
    void OnActiveEventsStarted(LiveEvents const& events);
    void DisplayActiveEventsChanged();
    void GiftBoxCellCountUpdated();
    // The player stands on the home page, and nothing covers it.
    bool IsAtRest() const;
    // Whoever turns to something else is neither followed there nor called back.
    void PauseGreetings();
    void GoOnGreeting();
    // What the greetings had no room for can wait, and nobody is asked after a defeat.
    void CallForRatingPrompt() { ratingPromptIsDue = !greetings.InProgress() && !Greetings::AfterDefeat(); }

    // LobbyControllerRequests.cpp
    void CelebrateStage(View::StageUnlockData data);
    void ListenForStagesAndPages();
    void ListenForShops();
    void GoToStore(GoToStoreData const& data);
    void GoToLobbyStore(std::string const& itemReference);
    HomeView& Home();
    void ShowCalendarModal(bool autoTrigger, Callback onClose);
    void ShowLockedFeatureModal(LockedFeatureModalData const& data, Callback onClose = {});
    void ShowTugOfWarResults(Model::TugOfWarRewardData const& result);
    void ShowTugOfWarRewardModal(Model::TugOfWarRewardData const& result);

    // LobbyControllerLeagues.cpp
    void ListenForLeagues();
    void UpdateLeaderboards();
    void UpdateFriendsAndLeaderboards();
    void StartCheckingForLeagueSeasonRollover();
    void CheckLeagueSeasonRollover();
    void OnLeagueSeasonRollover(std::shared_ptr<LeagueSeasonRolloverData> const& result);

    // LobbyControllerExperts.cpp
    ExpertView& Experts() const;
    void ListenForExperts();
    void UpdateExpertPanel();
    void OnExpertUpgrade(std::shared_ptr<Model::PlayerExpert> const& expert);

    // LobbyControllerBattlePass.cpp
    bool UpdateBattlePassEvents();
    void InitializeBattlePassPanel();
    void ListenForBattlePass();
    void BattlePassPanelPurchaseButton(Model::PlayerBattlePass const& pass);
    void PurchaseBattlePassPremium(QuizoraLogger::LocationContext locationContext);
    void ShowBattlePassLimitReachedModal(Model::PlayerBattlePass const& pass, Callback onClose = {},
                                         Callback onFollow = {});
    void ShowBattlePassExtraPointsModal(Model::PlayerBattlePass const& pass, Callback onClose = {},
                                        Callback onFollow = {});
    void QueueBattlePassPrompt();

    // LobbyControllerCosmetics.cpp
    void ListenForCosmetics();

    // LobbyControllerEnterQueue.cpp
    void QueueEnterActions();
    void QueueWhatIsUntold();
    void QueueRewardsOfEndedEvents(Greetings& queue);
    void QueueLateRewards();
    void QueueLatePurchases(Greetings& queue);
    void QueueRetroactiveLevelUp();
    void QueueStageUnlocks();
    void QueueOverflowGiftBoxes(Greetings& queue);
    void QueueLeagueResults();
    void QueueLeaguesOrGoalsView();
    void QueueDailyCalendar();
    void QueueVipPrompt();
    void RunLobbyEnterTutorials(Callback resume);
    void QueueUnlockedFeatures();
    void QueuePiggyBank();
    void QueueOffers();
    void QueueStepUpOffer();
    void QueueLockedStageExpiryPrompts();
    void QueueEarlyEngagementReminder();
    void QueueEventEndingSoonModal();
    void QueueWaitingRatingPrompt();
    void QueueInboxPopups();
    void QueueActionqueueDependantActions();

    Ref<LobbyPanelController> lobbyPanels;
    Ref<SceneObject> navigationBar;
    Ref<HomeView> homePanel;
    Ref<MiniStoreController> miniStore;
    Ref<InboxPopupMessageController> popups;
    Greetings greetings{*this};
    // What comes up while the player is here, or was left to be shown later. It begins once the lobby is at rest.
    Greetings later{*this};
    std::vector<std::shared_ptr<Model::LockedStage const>> recentlyUnlockedLockedStages;
    RatingTrigger queuedRatingPromptTrigger;
    bool ratingPromptIsDue = false;
    DateTime lastLookAtEvents; // what began later is new to the player
    WaitHandle leaderboardUpdates;
    WaitHandle checkingForLeagueSeasonRollover;
};
