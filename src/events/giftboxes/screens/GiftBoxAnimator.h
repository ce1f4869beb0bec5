// Moves a gift box: it drops, opens, lets its cards go, and lifts its lid a little while it waits for the player.
// Every box can peek; the rest needs the template giftboxes/OpeningBox.
#pragma once
#include "core/Callback.h"
#include "engine/frame/Waiting.h"
#include "engine/objects/Component.h"

class Animator;
class Text;
template <class T> struct Describe;

class GiftBoxAnimator : public Component {
public:
    // What the stack of cards in the open box says.
    struct CardCountData {
        int Count = 0;
        bool ShowStar = false;
    };

    void PlayBoxDropAnimation(Callback onComplete);
    void PlayBoxOpenAnimation(CardCountData count, Callback onComplete);
    void SkipBoxOpenAnimation(CardCountData count);
    void PlayCardReleaseAnimation(CardCountData count);
    void SkipCardReleaseAnimation(CardCountData count);
    void PlayBoxFinishedReleasingCardsAnimation();
    void UpdateCardCount(CardCountData count);

    void PlayBoxPeekRightAnimation(bool open);
    void PlayBoxPeekLeftAnimation(bool open);
    void SetDustParticleEffect(bool on);

    // Called by the clips.
    void AnimationFinished();
    void Land();
    void Rattle();
    void Burst();

private:
    friend struct Describe<GiftBoxAnimator>;

    Animator& Woken();

    Ref<Animator> boxAnimator;
    Ref<Text> cardCountText;
    Ref<SceneObject> cardStarIcon;
    Ref<SceneObject> frontCardObject;
    Ref<SceneObject> backCardObject;
    Ref<SceneObject> dustParticleEffect;
    Callback onCloseAction;
    WaitHandle pendingCountUpdate;
};
