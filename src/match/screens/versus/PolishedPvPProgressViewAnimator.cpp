/*
 * Plays the end of a race and the box moves of the climb by joining ribbon clips to box flights.
 * The ribbon panel decides when a box leaves, and the callbacks given to it from here decide where
 * the box goes. Wins may need two ribbons in a row, so they run through one action queue; losses
 * and ties need one ribbon and go straight to the panel. Each Skip method first stops what is
 * running and then puts new boxes directly in their final places.
 */
#include "match/screens/versus/PolishedPvPProgressViewAnimator.h"

#include "match/screens/versus/RibbonPvPResultPanel.h"
#include "ui/ScreenKit.h"

using PolishedAnimator = PolishedPvPProgressViewAnimator;
using BoxMove = ProgressViewGiftBoxHolder::MoveBoxMode;

template <> struct Describe<PolishedAnimator> {
    static constexpr std::string_view name = "PolishedPvPProgressViewAnimator";
    static constexpr FieldList fields{Field{"panel", &PolishedAnimator::ribbonResultPanel}};
};
template struct Registered<PolishedAnimator>;

static constexpr float secondsBetweenRibbons = 0.1f;

// A skip replaces the boxes, and what a box was doing ends with it.
void PolishedAnimator::MoveAndBounce(Holder& from, Holder& to, bool godRays, Callback onComplete) {
    // The flight may end without a box. The callback still runs then, so whoever waits for it is
    // not left hanging.
    Holder::OnMoved const bounce = [=](View::ProgressViewGiftBox* box) {
        if (!box) return void(SafeInvoke(onComplete));
        box->PlayBlueEmphasisBounceAnimation([=] {
            // Boxes from the ribbon start plain, with rays and medals both off, and get them only
            // after the bounce. For the last box of ShowVersusWin that turns (false, false) into
            // (true, true), which is what Place(last, true) asks for at once when the player
            // skips.
            box->SetGodRaysActive(godRays);
            box->SetAdditionaProgressVisible(true);
            SafeInvoke(onComplete);
        });
    };
    from.MoveBoxTo(to, bounce, BoxMove::ReparentAfterMoving);
}

// The opponent's box does not bounce and gets no medals, so it ends as plain as the one that
// SkipVersusLoss puts there.
void PolishedAnimator::MoveToOpponent(Holder& from) {
    from.MoveBoxTo(*opponentAvatarBoxHolder, BoxMove::ReparentAfterMoving);
}

// Wins.

ActionQueue& PolishedAnimator::BeginWin(std::string const& earned) {
    // Steps left over from an earlier win must not run on beside the new ones, so the old queue is
    // cancelled before it is replaced.
    versusWinAnimQueue.Cancel();
    versusWinAnimQueue = ActionQueue(*this);
    // The name is captured by copy because the step can run after the caller's string is gone.
    // `resume` goes to the panel as its end callback, so the next step waits for the ribbon's clip
    // to finish, but not for the box to land.
    versusWinAnimQueue.Enqueue([=, this](Callback resume) {
        ribbonResultPanel->PlayWinAnimation(
            PlainBox(earned), [this](Holder& box) { MoveAndBounce(box, *playerAvatarBoxHolder); }, resume);
    });
    // This is the member itself, not a copy. The caller adds its own steps and then calls Start.
    return versusWinAnimQueue;
}

void PolishedAnimator::SkipWin(std::string const& earned) {
    // The queue has to be cancelled as well as the panel: between two ribbons it is only waiting
    // out its delay, and would otherwise open the second ribbon after the skip.
    versusWinAnimQueue.Cancel();
    ribbonResultPanel->HideAndCancelAnimations();
    playerAvatarBoxHolder->InstantiateNewGiftBox(BoxWithProgress(earned));
}

void PolishedAnimator::ShowVersusWin(std::string const& earned, BoxOnRung const& next, BoxOnRung const& last,
                                     Callback onComplete) {
    // The order is the win ribbon, a pause of 0.1 seconds, the ribbon with the two better boxes,
    // and then the callback. Each mover belongs to the box in the same position: `next` flies to
    // its own rung, and `last` to its rung with god rays.
    ActionQueue& queue = BeginWin(earned);
    queue.EnqueueDelay(*this, secondsBetweenRibbons);
    queue.Enqueue([=, this](Callback resume) {
        ribbonResultPanel->PlayKeepClimbingForTwoBetterPrizesAnimation(
            PlainBox(next.Reference), PlainBox(last.Reference),
            [=, this](Holder& box) { MoveAndBounce(box, *next.Holder); },
            [=, this](Holder& box) { MoveAndBounce(box, *last.Holder, true); }, resume);
    });
    queue.EnqueueImmediateConsuming(std::move(onComplete));
    queue.Start();
}

// SkipWin settles the player's box, and the two rungs follow with the same rays and medals that
// the flights would have left.
void PolishedAnimator::SkipVersusWin(std::string const& earned, BoxOnRung const& next, BoxOnRung const& last) {
    SkipWin(earned);
    Place(next);
    Place(last, true);
}

void PolishedAnimator::ShowVersusWinOnSecondLastQuestion(std::string const& earned, BoxOnRung const& previous,
                                                         BoxOnRung const& next, Callback onComplete) {
    ActionQueue& queue = BeginWin(earned);
    queue.EnqueueDelay(*this, secondsBetweenRibbons);
    queue.Enqueue([=, this](Callback resume) {
        ribbonResultPanel->PlayKeepClimbingForOneBetterPrizeAnimation(
            PlainBox(next.Reference), [=, this](Holder& box) { MoveAndBounce(box, *next.Holder); }, resume);
    });
    // The previous box has no flight. It appears on its rung once the second ribbon has ended, and
    // before the callback, so the ladder is filled when the caller goes on.
    queue.EnqueueImmediateConsuming([=, this] { Place(previous); });
    queue.EnqueueImmediateConsuming(std::move(onComplete));
    queue.Start();
}

void PolishedAnimator::SkipVersusWinOnSecondLastQuestion(std::string const& earned, BoxOnRung const& previous,
                                                         BoxOnRung const& next) {
    // The two ends look alike: the earned box with the player and two more on their rungs, without
    // god rays. `previous` is passed as `first` and `next` as `previous`; each box carries its own
    // holder, so the names make no difference.
    SkipVersusWinOnLastQuestion(earned, previous, next);
}

void PolishedAnimator::ShowVersusWinOnLastQuestion(std::string const& earned, BoxOnRung const& first,
                                                   BoxOnRung const& previous, Callback onComplete) {
    ActionQueue& queue = BeginWin(earned);
    // There is one ribbon only. Both other boxes are placed without a flight as soon as it ends.
    queue.EnqueueImmediateConsuming([=, this] {
        Place(first);
        Place(previous);
        onComplete();
    });
    queue.Start();
}

void PolishedAnimator::SkipVersusWinOnLastQuestion(std::string const& earned, BoxOnRung const& first,
                                                   BoxOnRung const& previous) {
    SkipWin(earned);
    Place(first);
    Place(previous);
}

// Losses and ties.

void PolishedAnimator::ShowVersusLoss(std::string const& opponentsBox, Callback onComplete) {
    ribbonResultPanel->PlayLoseAnimation(
        PlainBox(opponentsBox), [this](Holder& box) { MoveToOpponent(box); }, std::move(onComplete));
}

void PolishedAnimator::SkipVersusLoss(std::string const& opponentsBox) {
    // A loss does not use the queue, so clearing the panel is enough. The panel drops its
    // callbacks without calling them.
    ribbonResultPanel->HideAndCancelAnimations();
    opponentAvatarBoxHolder->InstantiateNewGiftBox(PlainBox(opponentsBox));
}

void PolishedAnimator::ShowVersusTie(std::string const& box, Callback onComplete) {
    // Both sides get a box of the same kind: the left one flies to the player, the right one to
    // the opponent.
    ribbonResultPanel->PlayTieAnimation(
        PlainBox(box), [this](Holder& left) { MoveAndBounce(left, *playerAvatarBoxHolder); },
        [this](Holder& right) { MoveToOpponent(right); }, std::move(onComplete));
}

void PolishedAnimator::SkipVersusTie(std::string const& box) {
    // This hides the ribbon and fills the opponent's place, which leaves only the player's.
    SkipVersusLoss(box);
    playerAvatarBoxHolder->InstantiateNewGiftBox(PlainBox(box));
}

// The climb.

void PolishedAnimator::ShowReachBoxBeforeQuestionClimbPhase(Holder& rung, Callback onComplete) {
    // The box is looked up now and not after the 0.15 seconds. A rung without one goes straight to
    // the callback, so the climb continues.
    Waiting::After(*this, 0.15, [box = Ref(rung.GiftBox()), onComplete = std::move(onComplete)] {
        box ? box->PlayBlueEmphasisBounceAnimation(onComplete) : onComplete();
    });
}

void PolishedAnimator::ShowEarnMiddleBoxAfterQuestionClimbPhase(Holder& rung, std::string const& boxName,
                                                                Callback onComplete) {
    // The medals are hidden for the trip through the ribbon. MoveAndBounce shows them again once
    // the box has bounced at the player's avatar.
    if (rung.GiftBox()) rung.GiftBox()->SetAdditionaProgressVisible(false);
    // The box makes two moves, each started by the clip: from the rung to the centre of the panel,
    // then from there to the player. The second finds a box only if the first has brought it.
    ribbonResultPanel->PlayEarnRewardFromBoardAnimation(
        [rung = Ref(rung)](Holder& center) { rung->MoveBoxTo(center, BoxMove::ReparentBeforeMoving); },
        [this](Holder& box) { MoveAndBounce(box, *playerAvatarBoxHolder); }, boxName, std::move(onComplete));
}

void PolishedAnimator::ShowEarnTopBoxAfterQuestionClimbPhase(Holder& rung, Callback onComplete) {
    // No ribbon is used here. The rays go out before the flight and stay out, since MoveAndBounce
    // is told false, and the callback waits for the bounce.
    if (rung.GiftBox()) rung.GiftBox()->SetGodRaysActive(false);
    MoveAndBounce(rung, *playerAvatarBoxHolder, false, std::move(onComplete));
}
