/*
 * Runs the ribbon clips and lets them steer the boxes. Each public Play method passes a trigger, a
 * text, a sound and a set of callbacks to the private Play, and then fills the box places. From
 * there the clip leads: it calls the operations listed below, which bounce a box or hand its place
 * to the caller's mover. OnComplete ends the run and calls back, while HideAndCancelAnimations
 * ends it silently.
 */
#include "match/screens/versus/RibbonPvPResultPanel.h"

#include "ui/ScreenKit.h"
#include "ui/sound/SoundManager.h"

template <> struct Describe<RibbonPvPResultPanel> {
    using Self = RibbonPvPResultPanel;
    static constexpr std::string_view name = "RibbonPvPResultPanel";
    static constexpr FieldList fields{
        Field{"centerBox", &Self::centerBoxHolder},
        Field{"leftBox", &Self::leftBoxHolder},
        Field{"rightBox", &Self::rightBoxHolder},
        Member<&Self::animator>,
        Field{"goldText", &Self::goldRibbonText},
        Field{"redText", &Self::redRibbonText},
        Member<&Self::confetti>,
    };
    // The clips reach these private methods through the names given here, so a name must change
    // together with the clips that use it. Without the OnComplete call the panel would neither
    // hide nor tell its caller.
    static constexpr FieldList operations{
        Operation{"MoveBoxFromBoard", &Self::MoveBoxFromBoard},
        Operation{"MoveBoxToDestination", &Self::MoveBoxToDestination},
        Operation{"MoveLeftBoxToDestination", &Self::MoveLeftBoxToDestination},
        Operation{"MoveRightBoxToDestination", &Self::MoveRightBoxToDestination},
        Operation{"PlayCenterBoxBounce", &Self::PlayCenterBoxBounce},
        Operation{"PlayLeftBoxBounce", &Self::PlayLeftBoxBounce},
        Operation{"PlayRightBoxBounce", &Self::PlayRightBoxBounce},
        Operation{"OnComplete", &Self::OnComplete},
    };
};
template struct Registered<RibbonPvPResultPanel>;

// The key "win" becomes "pvp_result.ribbon_modal.win".
static std::string RibbonText(std::string const& key) {
    return TranslationStore::GetText("pvp_result.ribbon_modal." + key);
}

void RibbonPvPResultPanel::Play(std::string_view trigger, std::string const& message, std::string_view sound,
                                AnimationCallbackData callbacks) {
    // The reset must come first: it empties the callbacks and destroys the boxes of the last run.
    // That is also why the callbacks are stored after it, and why the Play methods create their
    // boxes only once this method has returned.
    HideAndCancelAnimations();
    callbackData = std::move(callbacks);
    goldRibbonText->SetText(message);
    redRibbonText->SetText(message);
    // An earlier win may have left the confetti on. Only PlayWinAnimation turns it on again.
    confetti->SetActive(false);
    // The reset has just switched the panel off, so it is switched on again before the trigger is
    // set.
    Owner().SetActive(true);
    animator->SetTrigger(trigger);
    SoundManager::PlaySound(sound);
}

void RibbonPvPResultPanel::PlayWinAnimation(NewBox const& box, Move moveBox, Callback onComplete) {
    Play("AppearWithOneBox", RibbonText("win"), "win", {.Center = moveBox, .OnComplete = onComplete});
    centerBoxHolder->InstantiateNewGiftBox(box);
    confetti->SetActive(true);
}

void RibbonPvPResultPanel::PlayLoseAnimation(NewBox const& box, Move moveBox, Callback onComplete) {
    Play("Lose", RibbonText("lose"), "lose", {.Center = moveBox, .OnComplete = onComplete});
    centerBoxHolder->InstantiateNewGiftBox(box);
}

void RibbonPvPResultPanel::PlayTieAnimation(NewBox const& box, Move movePlayerBox, Move moveOpponentBox,
                                            Callback onComplete) {
    // The player's mover is tied to the left place and the opponent's to the right one. One
    // initializer makes both boxes.
    Play("AppearWithTwoBoxes", RibbonText("tie"), "safe",
         {.Left = movePlayerBox, .Right = moveOpponentBox, .OnComplete = onComplete});
    leftBoxHolder->InstantiateNewGiftBox(box);
    rightBoxHolder->InstantiateNewGiftBox(box);
}

void RibbonPvPResultPanel::PlayKeepClimbingForOneBetterPrizeAnimation(NewBox const& next, Move moveNextBox,
                                                                      Callback onComplete) {
    // This uses the same trigger as a win, with another text and sound and no confetti.
    Play("AppearWithOneBox", RibbonText("new_reward_keep_climbing"), "Whoosh",
         {.Center = moveNextBox, .OnComplete = onComplete});
    centerBoxHolder->InstantiateNewGiftBox(next);
}

void RibbonPvPResultPanel::PlayKeepClimbingForTwoBetterPrizesAnimation(NewBox const& next, NewBox const& last,
                                                                       Move moveNextBox, Move moveLastBox,
                                                                       Callback onComplete) {
    // The sides are the reverse of the parameter order: `last` goes left and `next` goes right.
    // Box and mover must change sides together, or each box would fly to the other's rung.
    Play("AppearWithTwoBoxes", RibbonText("new_reward_keep_climbing"), "Whoosh",
         {.Left = moveLastBox, .Right = moveNextBox, .OnComplete = onComplete});
    leftBoxHolder->InstantiateNewGiftBox(last);
    rightBoxHolder->InstantiateNewGiftBox(next);
}

void RibbonPvPResultPanel::PlayEarnRewardFromBoardAnimation(Move moveBoxFromBoard, Move moveBox,
                                                            std::string const& boxName, Callback onComplete) {
    // The box name is put into the translated text. No box is created, since FromBoard is given
    // the centre place to bring one in, and Center later sends it on from the same place.
    Play("EarnRewardFromBoard", Format(RibbonText("new_reward_earned"), {boxName}), "safe",
         {.FromBoard = moveBoxFromBoard, .Center = moveBox, .OnComplete = onComplete});
}

void RibbonPvPResultPanel::HideAndCancelAnimations() {
    for (auto const& holder : {centerBoxHolder, leftBoxHolder, rightBoxHolder})
        holder->ClearGiftBoxAssignmentAndDestroyPrefab();
    // The callbacks are dropped without being called, so a queue that waits for this ribbon does
    // not move on.
    callbackData = {};
    // A trigger that is still set would disturb the next ribbon.
    animator->Rebind();
    Owner().SetActive(false);
}

void RibbonPvPResultPanel::PlayCenterBoxBounce() {
    // The place may be empty when the clip calls, for example after the box has left, and then
    // there is nothing to bounce.
    if (auto* const box = centerBoxHolder->GiftBox()) box->PlayGoldEmphasisBounceLeftAnimation();
}

void RibbonPvPResultPanel::PlayLeftBoxBounce() {
    if (auto* const box = leftBoxHolder->GiftBox()) box->PlayGoldEmphasisBounceLeftAnimation();
}

// The right box has a bounce of its own, while the centre box shares the one of the left.
void RibbonPvPResultPanel::PlayRightBoxBounce() {
    if (auto* const box = rightBoxHolder->GiftBox()) box->PlayGoldEmphasisBounceRightAnimation();
}

void RibbonPvPResultPanel::OnComplete() {
    // The panel hides before it calls back, and the callbacks are taken out first. The callback
    // may start the next ribbon at once, and hiding or clearing afterwards would wipe out that new
    // run.
    Owner().SetActive(false);
    SafeInvoke(std::exchange(callbackData, {}).OnComplete);
}
