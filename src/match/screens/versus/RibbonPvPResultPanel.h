// A ribbon across the ladder with up to two boxes below it. Its clips say when a box bounces and when it leaves; where
// it flies to is the caller's business. It hides itself at the end.
#pragma once
#include "events/giftboxes/screens/ladder/ProgressViewGiftBoxHolder.h"

class Animator;
class Text;

class RibbonPvPResultPanel : public Component {
public:
    using NewBox = ProgressViewGiftBoxInitializer;
    // Is given the place on the panel.
    using Move = std::function<void(ProgressViewGiftBoxHolder&)>;

    void PlayWinAnimation(NewBox const& box, Move moveBox, Callback onComplete);
    void PlayLoseAnimation(NewBox const& box, Move moveBox, Callback onComplete);
    void PlayTieAnimation(NewBox const& box, Move movePlayerBox, Move moveOpponentBox, Callback onComplete);
    void PlayKeepClimbingForOneBetterPrizeAnimation(NewBox const& next, Move moveNextBox, Callback onComplete);
    void PlayKeepClimbingForTwoBetterPrizesAnimation(NewBox const& next, NewBox const& last, Move moveNextBox,
                                                     Move moveLastBox, Callback onComplete);
    // It begins without a box; the first move brings one.
    void PlayEarnRewardFromBoardAnimation(Move moveBoxFromBoard, Move moveBox, std::string const& boxName,
                                          Callback onComplete);

    // No callback follows.
    void HideAndCancelAnimations();

private:
    friend struct Describe<RibbonPvPResultPanel>;

    struct AnimationCallbackData {
        Move FromBoard{};
        Move Center{};
        Move Left{};
        Move Right{};
        Callback OnComplete{};
    };

    void Play(std::string_view trigger, std::string const& message, std::string_view sound,
              AnimationCallbackData callbacks);

    // Called by the clips.
    void MoveBoxFromBoard() { SafeInvoke(callbackData.FromBoard, *centerBoxHolder); }
    void MoveBoxToDestination() { SafeInvoke(callbackData.Center, *centerBoxHolder); }
    void MoveLeftBoxToDestination() { SafeInvoke(callbackData.Left, *leftBoxHolder); }
    void MoveRightBoxToDestination() { SafeInvoke(callbackData.Right, *rightBoxHolder); }
    void PlayCenterBoxBounce();
    void PlayLeftBoxBounce();
    void PlayRightBoxBounce();
    void OnComplete();

    Ref<ProgressViewGiftBoxHolder> centerBoxHolder;
    Ref<ProgressViewGiftBoxHolder> leftBoxHolder;
    Ref<ProgressViewGiftBoxHolder> rightBoxHolder;
    Ref<Animator> animator;
    Ref<Text> goldRibbonText;
    Ref<Text> redRibbonText;
    Ref<SceneObject> confetti;
    AnimationCallbackData callbackData;
};
