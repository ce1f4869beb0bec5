/*
 * Plays the result of a versus question through a panel and then moves the gift boxes from there
 * to the avatars. The panel gets its texts, one or two boxes and a callback, and the boxes start
 * moving only in that callback. Wins also place boxes on other rungs first. Callers learn of the
 * end through onComplete, which is handed on to the last move, so dropping it on any path would
 * leave them waiting.
 */
#include "match/screens/versus/BasicPvPProgressViewAnimator.h"

#include "core/scheduling/GroupLock.h"
#include "match/screens/versus/BasicPvPResultPanel.h"
#include "ui/ScreenKit.h"
#include "ui/sound/SoundManager.h"

using BasicAnimator = BasicPvPProgressViewAnimator;

template <> struct Describe<BasicAnimator> {
    static constexpr std::string_view name = "BasicPvPProgressViewAnimator";
    static constexpr FieldList fields{Field{"panel", &BasicAnimator::basicResultPanel}};
};
template struct Registered<BasicAnimator>;

static void MoveBoxPlainly(ProgressViewGiftBoxHolder& from, ProgressViewGiftBoxHolder& to, Callback onComplete) {
    from.MoveBoxTo(to, std::move(onComplete), ProgressViewGiftBoxHolder::MoveBoxMode::ReparentBeforeMoving);
}

void BasicAnimator::ShowWin(std::string const& earned, bool withTip, Callback placeOtherBoxes, Callback onComplete) {
    SoundManager::PlaySound("win");
    basicResultPanel->Show(TranslationStore::GetText("pvp_result_win.info"),
                           withTip ? TranslationStore::GetText("pvp_result_win.tip") : "", BoxWithProgress(earned),
                           std::nullopt, [=, this] {
                               // Runs later, when the panel calls back, so the closure holds its
                               // own copies of the callbacks. The other boxes are placed before
                               // the won one sets off.
                               placeOtherBoxes();
                               MoveBoxPlainly(basicResultPanel->PrimaryBoxHolder(), *playerAvatarBoxHolder, onComplete);
                           });
}

void BasicAnimator::ShowVersusWin(std::string const& earned, BoxOnRung const& next, BoxOnRung const& last,
                                  Callback onComplete) {
    // Copies both rungs, since the references passed in may be gone by the time the panel calls
    // back.
    auto const placeOthers = [=, this] {
        Place(next);
        Place(last, true);
    };
    ShowWin(earned, true, placeOthers, std::move(onComplete));
}

void BasicAnimator::ShowVersusWinOnSecondLastQuestion(std::string const& earned, BoxOnRung const& previous,
                                                      BoxOnRung const& next, Callback onComplete) {
    // Here the previous rung takes the part of the next one, and the next rung that of the last,
    // so it is the next one that is placed with the extra flag.
    ShowVersusWin(earned, previous, next, std::move(onComplete));
}

void BasicAnimator::ShowVersusWinOnLastQuestion(std::string const& earned, BoxOnRung const& first,
                                                BoxOnRung const& previous, Callback onComplete) {
    // Nothing lies above the last question, so the boxes go to the first and the previous rung,
    // neither with the flag, and the panel shows no tip.
    auto const placeOthers = [=, this] {
        Place(first);
        Place(previous);
    };
    ShowWin(earned, false, placeOthers, std::move(onComplete));
}

void BasicAnimator::ShowVersusLoss(std::string const& opponentsBox, Callback onComplete) {
    SoundManager::PlaySound("lose");
    basicResultPanel->Show(
        TranslationStore::GetText("pvp_result_lose.info"), TranslationStore::GetText("pvp_result_lose.tip"),
        PlainBox(opponentsBox), std::nullopt,
        [=, this] { MoveBoxPlainly(basicResultPanel->PrimaryBoxHolder(), *opponentAvatarBoxHolder, onComplete); });
}

void BasicAnimator::ShowVersusTie(std::string const& box, Callback onComplete) {
    auto const shareBoxes = [=, this] {
        // Two boxes move at once, so each move gets a key of its own instead of onComplete;
        // handing onComplete to both would report the end twice.
        auto const keys = GroupLock(onComplete).GetNewKeys(2);
        MoveBoxPlainly(basicResultPanel->PrimaryBoxHolder(), *playerAvatarBoxHolder, keys[0]);
        MoveBoxPlainly(basicResultPanel->SecondaryBoxHolder(), *opponentAvatarBoxHolder, keys[1]);
    };
    SoundManager::PlaySound("safe");
    basicResultPanel->Show(TranslationStore::GetText("pvp_result_tie.info"),
                           TranslationStore::GetText("pvp_result_tie.tip"), BoxWithProgress(box), PlainBox(box),
                           shareBoxes);
}

// There is nothing to animate in this phase, so it completes at once, within the call itself.
void BasicAnimator::ShowReachBoxBeforeQuestionClimbPhase(Holder&, Callback onComplete) { onComplete(); }

void BasicAnimator::ShowEarnMiddleBoxAfterQuestionClimbPhase(Holder& rung, std::string const&, Callback onComplete) {
    MoveBoxPlainly(rung, *playerAvatarBoxHolder, std::move(onComplete));
}

void BasicAnimator::ShowEarnTopBoxAfterQuestionClimbPhase(Holder& rung, Callback onComplete) {
    // The rays are switched off before the box leaves its rung, so they don't travel with it. The
    // rung may hold no box, hence the check.
    if (rung.GiftBox()) rung.GiftBox()->SetGodRaysActive(false);
    MoveBoxPlainly(rung, *playerAvatarBoxHolder, std::move(onComplete));
}
