// The scene in which a match is played. It shows one screen at a time, and moves the match on when that one is done:
//
//     [favourite subjects] - matchmaking - [pick a subject] - ladder - question - ladder - ... - the results scene
//
// The mini store may come in between, and leads back to where the player was.
#pragma once
#include "engine/frame/Routine.h"
#include "match/Match.h"
#include "scenes/BaseController.h"

#include <any>

class FTUEChooseCategoryController;
class PickACategoryController;
class GameModals;
class GrantedRewards;
class ISubViewController;
class MatchMakingController;
class MiniStoreController;
class ProgressController;
class QuestionController;

class GameController : public BaseController {
public:
    void Start() override;
    void OnDestroy() override;
    std::string Name() const override { return "game"; }

    // None until the player has chosen his favourite subjects.
    Game::Match const* Match() const { return match.get(); }

    // For tools, from the first look at the ladder on (GameControllerTools.cpp). Right answers, but not to the last
    // question; and the end on a rung, which stays open unless it is the last.
    void SkipQuestions(int numberOfQuestions);
    void EndGame(int tierCompleted);
    // Takes the place of the open question, or else of the next one.
    void QuestionForce(std::string const& reference);

protected:
    void QuitAction() override;
    // The prompt waits for the end of the match.
    void RatingPromptQualifiedAction(RatingTrigger const& trigger) override { qualificationsForRatingPrompt = trigger; }

private:
    friend struct Describe<GameController>;

    bool MatchIsAtStake() const;
    std::string QuestionBeforeLeaving() const;
    void ListenToMatch();
    void OnWindowClosed();
    bool InitializeGameParameters();
    void QueueEnterActions();
    void InitializeFtueChooseCategoryController(Callback resume);
    void InitializeMiniStore();
    void ShowMatchmaking();
    void OnMatchmakingComplete();
    void ShowPickACategory();
    void OnCategorySelectionComplete(CategorySelection const& selection);
    void InitializeProgressAndQuestionControllers();
    void ShowLadderFirstTime();

    void ShowSubView(ISubViewController& subView, std::any const& data = {});
    void ShowPreviousSubView();

    void OnProgressComplete();
    bool ShopOrRewardsAreOpen() const;
    Routine GoOnWhenAllIsClosed();
    void OnQuestionComplete();
    void DecideQuestion(bool right);
    void AnswerRight(int numberOfQuestions);
    void HandlePowerupUsageRequest(Game::PowerupUseRequest const& request);

    bool MinistorePopupLimitReached() const;
    void QueueShowMiniStore(std::shared_ptr<MiniStoreData> const& request);
    void FlushQueuedShowMiniStore(Callback onComplete, bool overrideShowLimit);
    void ShowMiniStore(std::shared_ptr<MiniStoreData> const& request);

    void FinishGame();
    Routine GoToResultsWhenFree();
    void Celebrate(Callback onClose);
    void ShowVipNoAdsTargetedMessageIfEligible(Callback onComplete);

    Ref<PickACategoryController> pickACategoryController;
    Ref<FTUEChooseCategoryController> ftueChooseCategoryController;
    Ref<MatchMakingController> matchmakingController;
    std::vector<Ref<QuestionController>> questionControllers;
    std::vector<Ref<ProgressController>> progressControllers;
    Ref<GameModals> gameModals;
    Ref<MiniStoreController> miniStore;

    std::shared_ptr<Game::IMode> mode;
    std::shared_ptr<Game::Match> match;
    Ref<ProgressController> progressController;
    Ref<QuestionController> questionController;
    // All of them are parts of the scene, and last as long as it does.
    ISubViewController* activeSubViewController = nullptr;
    ISubViewController* previousSubView = nullptr;
    bool hasLeft = false; // nothing more of the match begins, and nothing is charged
    bool hadHighscoreOnStage = false;
    bool isHighscoreOnStage = false;
    bool automaticallyShowedMiniStoreThisGame = false;
    RatingTrigger qualificationsForRatingPrompt;
    std::shared_ptr<GrantedRewards> keptBack; // what the results are going to show
};
