// The questions of a match for a target, as rungs that lead up to it, and the player beside them.
#pragma once
#include "core/Callback.h"
#include "engine/objects/Component.h"

class CanvasGroup;
class Image;
class JButton;
class MatchBackdrop;
class TargetBlasterProgressViewTier;
class Text;
class TweenAnimator;
namespace Game {
class IMode;
}
namespace Utilities {
class MultiPrefabInstantiator;
}
namespace View {
class ProgressViewAvatarContainer;
}
template <class T> struct Describe;

class TargetBlasterProgressView : public Component {
public:
    struct TierInfo {
        std::string Label;
        int Index = 0;
        bool TopTier = false;
    };
    enum class AnimationType { GameStartDoNotMove, Correct, WrongAnswer };
    enum class TierStateType { Normal, Active, Claimed, JustClaimed, Failed };
    static constexpr int TierDisplayCapacity = 15;

    void Initialize(Game::IMode const& mode);
    void Show();
    void Hide() { Owner().SetActive(false); }
    bool IsDisplayed() const { return Owner().ActiveInHierarchy(); }

    // `currentIndex` is the rung that the player has reached; behind the last one he has hit the target.
    void UpdateViewAndPlayAnimation(std::vector<TierInfo> const& shown, int currentIndex, int rungs,
                                    AnimationType animation, Callback onComplete);

    void ShowTapToContinue(Callback onTap);
    void HideTapToContinue();

private:
    friend struct Describe<TargetBlasterProgressView>;

    void ShowHeadline(int currentIndex, int rungs, AnimationType animation);
    void HitTarget(Callback onComplete);
    void SetAvatarPosition(int target, int previous, Callback onComplete);

    Ref<MatchBackdrop> backdrop;
    Ref<CanvasGroup> content;
    Ref<Text> headline;
    Ref<Text> outlook;
    Ref<Text> targetNumber;
    Ref<TweenAnimator> tweenAnimator;
    Ref<SceneObject> dart;
    Ref<Utilities::MultiPrefabInstantiator> tierInstantiator;
    Ref<View::ProgressViewAvatarContainer> playerAvatarContainer;
    Ref<SceneObject> tapToContinueMessage;
    Ref<JButton> fullScreenButton;

    std::vector<Ref<TargetBlasterProgressViewTier>> tiers;
};
