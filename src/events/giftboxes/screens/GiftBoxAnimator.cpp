/*
 * Turns calls from the screens into triggers and flags on the box's animator, and keeps the card
 * stack's figures in step with the motion. Dropping and opening store a callback, which runs when
 * AnimationFinished is called. Releasing a card changes the count after a delay, and skipping the
 * release changes it at once.
 */
#include "events/giftboxes/screens/GiftBoxAnimator.h"

#include "core/numbers/Numbers.h"
#include "ui/ScreenKit.h"
#include "ui/sound/SoundManager.h"

template <> struct Describe<GiftBoxAnimator> {
    static constexpr std::string_view name = "GiftBoxAnimator";
    static constexpr FieldList fields{
        Member<&GiftBoxAnimator::boxAnimator>,
        Member<&GiftBoxAnimator::cardCountText, Optional>,
        Member<&GiftBoxAnimator::cardStarIcon, Optional>,
        Member<&GiftBoxAnimator::frontCardObject, Optional>,
        Member<&GiftBoxAnimator::backCardObject, Optional>,
        Member<&GiftBoxAnimator::dustParticleEffect, Optional>,
    };
    static constexpr FieldList operations{
        Operation{"AnimationFinished", &GiftBoxAnimator::AnimationFinished},
        Operation{"Land", &GiftBoxAnimator::Land},
        Operation{"Rattle", &GiftBoxAnimator::Rattle},
        Operation{"Burst", &GiftBoxAnimator::Burst},
    };
};
template struct Registered<GiftBoxAnimator>;

static constexpr float secondsUntilCardHasLeft = 0.5f;

void GiftBoxAnimator::PlayBoxDropAnimation(Callback onComplete) {
    onCloseAction = std::move(onComplete);
    Woken().SetTrigger("DropTrigger");
}

void GiftBoxAnimator::PlayBoxOpenAnimation(CardCountData count, Callback onComplete) {
    onCloseAction = std::move(onComplete);
    UpdateCardCount(count);
    Woken().SetTrigger("OpenTrigger");
}

void GiftBoxAnimator::SkipBoxOpenAnimation(CardCountData count) {
    UpdateCardCount(count);
    Woken().SetTrigger("OpenSkipTrigger");
}

void GiftBoxAnimator::PlayCardReleaseAnimation(CardCountData count) {
    // Uses the animator as it is, without waking it, so one of the calls that go through Woken has
    // to come first.
    boxAnimator->SetTrigger("ReleaseCardTrigger");
    // The old count stays on the stack until the card has had half a second to leave it.
    pendingCountUpdate = Waiting::After(*this, secondsUntilCardHasLeft, [this, count] { UpdateCardCount(count); });
}

void GiftBoxAnimator::SkipCardReleaseAnimation(CardCountData count) {
    // Without this, a release still waiting would later write its older count over the one set
    // here.
    Waiting::Cancel(pendingCountUpdate);
    UpdateCardCount(count);
    boxAnimator->SetTrigger("ReleaseCardSkipTrigger");
}

void GiftBoxAnimator::PlayBoxFinishedReleasingCardsAnimation() {
    boxAnimator->SetTrigger("FinishedReleasingCardsTrigger");
}

void GiftBoxAnimator::UpdateCardCount(CardCountData count) {
    // A count of 0 hides both cards, 1 shows the front card only, and 2 or more shows the back
    // card too. A star shows the front card whatever the count.
    frontCardObject->SetActive(count.ShowStar || count.Count > 0);
    cardStarIcon->SetActive(count.ShowStar);
    cardCountText->Owner().SetActive(!count.ShowStar);
    if (count.ShowStar) return;
    cardCountText->SetText(NumberText(count.Count));
    backCardObject->SetActive(count.Count > 1);
}

void GiftBoxAnimator::PlayBoxPeekRightAnimation(bool open) { Woken().SetBool("PeekRightBool", open); }
void GiftBoxAnimator::PlayBoxPeekLeftAnimation(bool open) { Woken().SetBool("PeekLeftBool", open); }

void GiftBoxAnimator::SetDustParticleEffect(bool on) {
    if (dustParticleEffect) dustParticleEffect->SetActive(on);
}

void GiftBoxAnimator::AnimationFinished() {
    // The callback is taken out before it runs, so it runs once, and an animation that it starts
    // can store a callback of its own.
    SafeInvoke(std::exchange(onCloseAction, {}));
    SoundManager::PlaySound("Giftbox_Open");
}

void GiftBoxAnimator::Land() { SoundManager::PlaySound("box-land"); }
void GiftBoxAnimator::Rattle() { SoundManager::PlaySound("box-shake"); }
void GiftBoxAnimator::Burst() { SoundManager::PlaySound("box-burst"); }

// Most boxes only stand there, so their animators sleep until they are needed.
Animator& GiftBoxAnimator::Woken() {
    boxAnimator->SetEnabled(true);
    return *boxAnimator;
}
