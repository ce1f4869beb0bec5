// The way to the target, between two questions: the rung that was answered is left behind, and the player moves up.
#pragma once
#include "events/blaster/screens/TargetBlasterProgressView.h"
#include "match/screens/ladder/ProgressController.h"

class TargetBlasterProgressController : public ProgressController {
public:
    using TierInfos = std::vector<TargetBlasterProgressView::TierInfo>;

    Game::ProgressControllerType Type() const override { return Game::ProgressControllerType::TargetBlaster; }
    void Initialize(std::shared_ptr<Game::Match> ofMatch) override;

    void Show(std::any const& data) override;
    void Hide() override { view->Hide(); }
    std::string GetLoggingName() const override { return "money_ladder"; }

    void OnShownAfterQuestion() override { PlayTurn(false, false); }
    void OnShownAfterQuestionBeforeGameOver() override { PlayTurn(false, true); }
    void HandlePowerupUsageRequest(Game::PowerupUseRequest const&) override {}
    float DelayBeforeTransitionToResultsAtGameEnd() const override { return 2; }

    // A long ladder is shown in part, with the player about its middle.
    static TierInfos GetTierSubsetToDisplay(std::vector<Model::QuestionTierInfo> const& ladder, int playerIndex,
                                            int displayCapacity);

private:
    friend struct Describe<TargetBlasterProgressController>;

    void OnFirstShown() override { PlayTurn(true, false); }
    void PlayTurn(bool firstShown, bool gameOver);
    void UpdateViewAndPlayAnimation(bool firstShown, Callback onComplete);
    void ShowTapToContinue(Callback onComplete);
    void HideTapToContinue();
    void CompleteTurn();

    Ref<TargetBlasterProgressView> view;

    std::shared_ptr<Game::Match> match;
    bool tapToContinueShowing = false;
    Callback resumeWhenShown;
};
