// The ladder with both players beside it. It shows what its controller says, step by step, and calls back when a step
// has played. Rungs count from 0, at the bottom.
#pragma once
#include "match/Match.h"
#include "match/screens/versus/IPvPProgressViewAnimator.h"
#include "match/versus/LadderTurn.h"
#include "ui/buttons/JButton.h"

class CanvasGroup;
class MiniChallengeProgressWidget;
class MatchBackdrop;
class PvPProgressViewAnimationDispatcher;
class PvPProgressViewTier;
namespace Utilities {
class MultiPrefabInstantiator;
}
namespace View {
class PowerUpButton;
class ProgressViewAvatarContainer;
}

class PvPProgressView : public Component {
public:
    void Initialize(std::shared_ptr<Game::Match const> ofMatch);
    void Show();
    void Hide() { Owner().SetActive(false); }
    bool IsDisplayed() const { return Owner().ActiveInHierarchy(); }

    // At the start of every turn.
    void ResetState(int currentTier, bool gameOver);
    void ShowOpeningHeadline();
    void ShowHeadline(Game::LadderTurn const& turn);

    // How both react to the question on that rung. A slide down the ladder is not waited for.
    void ShowPrevQuestionResultBothCorrect(int index, Callback onComplete);
    void ShowPrevQuestionResultBothWrong(int index, Callback onComplete);
    void ShowPrevQuestionResultOpponentLostPvP(int index, Callback onComplete);
    void ShowPrevQuestionResultPlayerLostPvP(int index, int safeTier, Callback onComplete);
    void ShowPrevQuestionResultPlayerClimbProgress(int index, Callback onComplete);
    void ShowPrevQuestionResultPlayerLostClimb(int safeTier, int index, Callback onComplete);
    void ShowPrevQuestionResultWalkAway(int index, Callback onComplete);
    void SkipPrevQuestionResultBothCorrect();
    void SkipPrevQuestionResultBothWrong();
    void SkipPrevQuestionResultOpponentLostPvP();
    void SkipPrevQuestionResultPlayerLostPvP(int safeTier);

    // Plays the end of the race, and the boxes of the climb.
    PvPProgressViewAnimationDispatcher& Results() const { return *animationDispatcher; }
    BoxOnRung BoxOn(int index) const;

    void UpdateTiersAfterPhaseChange(int lastCorrectIndex);
    void UpdateForNewTurn(int newTier, bool highlight, bool gameOver);
    void UpdateTiersForNewTurn(int newTier, bool highlight, bool animateJustClaimed);
    // A rung further up turns safe (-1 for none), and the avatars climb.
    void PlayTierUpdateAnimations(int targetTier, bool gameOver, int milestoneIndex, bool enableMilestoneMaker,
                                  Callback onComplete);
    void PlayMilestoneReachedAnimation(int index, bool alphaControl, Callback onComplete);

    void RefreshPowerupButtons();
    void OnPowerupUsed();

    void EnableClickAnywhereOverlayWithOneTimeAction(Callback onTap);
    void DisableClickAnywhereOverlay() { fullScreenButton->SetActive(false); }
    void ShowTapToContinueGraphic() { tapToContinueMessage->SetActive(true); }
    void HideTapToContinueGraphic() { tapToContinueMessage->SetActive(false); }

    MiniChallengeProgressWidget& MiniChallengeWidget() const;

private:
    friend struct Describe<PvPProgressView>;
    using Avatar = View::ProgressViewAvatarContainer;

    int TopTier() const { return static_cast<int>(tiers.size()) - 1; }
    void InstantiateTiers();
    void InitializeAvatars();
    void UpdateProgressVisualsToCurrentState(int index, bool updateOpponent);
    void MoveAvatars(int targetTier, Callback onComplete);
    // Slides when the two rungs differ.
    Ref<Tween> SetAvatarPosition(Avatar& avatar, int targetTier, int originTier, Callback onComplete = {});
    void FreezeInteraction(bool freeze);

    Ref<MatchBackdrop> backdrop;
    Ref<CanvasGroup> content;
    Ref<MiniChallengeProgressWidget> miniChallengeWidget;
    Ref<Text> headline;
    Ref<Text> outlook;
    Ref<Utilities::MultiPrefabInstantiator> tierInstantiator;
    Ref<Avatar> playerAvatarContainer;
    Ref<Avatar> opponentAvatarContainer;
    Ref<SceneObject> tapToContinueMessage;
    Ref<JButton> fullScreenButton;
    Ref<View::PowerUpButton> milestoneMakerPowerupButton;
    Ref<PvPProgressViewAnimationDispatcher> animationDispatcher;

    std::shared_ptr<Game::Match const> match;
    std::vector<Ref<PvPProgressViewTier>> tiers;
    Ref<Tween> playerLostPvPAvatarMoveTween;
};
