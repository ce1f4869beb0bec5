/*
 * Passes each request about the end of a race to one of two animators, picked by an A/B test at
 * the time of the call. Initialize has to come first, because it gives the animators their box
 * factory and avatar places. Without `skip` a request goes to the animator's Show method along
 * with the callback. With `skip` it goes to the matching Skip method, but only if CanSkip finds
 * that the animator supports it.
 */
#include "match/screens/versus/PvPProgressViewAnimationDispatcher.h"

#include "data/settings/ABTests.h"
#include "ui/ScreenKit.h"

using ResultDispatcher = PvPProgressViewAnimationDispatcher;

template <> struct Describe<ResultDispatcher> {
    static constexpr std::string_view name = "PvPProgressViewAnimationDispatcher";
    static constexpr FieldList fields{Field{"basic", &ResultDispatcher::basicAnimator},
                                      Field{"polished", &ResultDispatcher::polishedAnimator}};
};
template struct Registered<ResultDispatcher>;

void ResultDispatcher::Initialize(ProgressViewGiftBoxInitializerFactory const& factory,
                                  ProgressViewGiftBoxHolder& ofPlayer, ProgressViewGiftBoxHolder& ofOpponent) {
    // Both are prepared, whichever is in use, because the choice is made anew at each call and
    // differs between the race and the climb.
    basicAnimator->Initialize(factory, ofPlayer, ofOpponent);
    polishedAnimator->Initialize(factory, ofPlayer, ofOpponent);
}

// The test is read on every call and the answer is not stored.
IPvPProgressViewAnimator& ResultDispatcher::AnimatorToUseForPvPResultUX() const {
    return ABTests::IsActive(ABTests::UX_POLISHED_BEAT_OPPONENT) ? *polishedAnimator : *basicAnimator;
}

// This depends on a test of its own, so the climb can be polished while the end of the race is
// plain, or the other way round.
IPvPProgressViewAnimator& ResultDispatcher::AnimatorToUseForClimbPhaseReachBoxUX() const {
    return ABTests::IsActive(ABTests::UX_POLISHED_BRONZE_TO_SILVER) ? *polishedAnimator : *basicAnimator;
}

bool ResultDispatcher::AnimatorSupportsSkippablePvPResultUX() const {
    return AnimatorToUseForPvPResultUX().SupportsSkippablePvPResultUX();
}

// Guards the Skip calls, because the interface's own versions are empty and a skip would vanish
// without a trace. `what` serves only the log: "VersusTie" gives "Attempted to skip 'VersusTie',
// but…".
bool ResultDispatcher::CanSkip(std::string const& what) const {
    if (AnimatorSupportsSkippablePvPResultUX()) return true;
    Com::Tarv::Utilities::Log::Exception("PvPProgressViewAnimationDispatcher",
                                         "Attempted to skip '" + what +
                                             "', but the current animator doesn't support skippable PvP results UX.");
    return false;
}

void ResultDispatcher::ShowVersusWin(std::string const& earned, BoxOnRung const& next, BoxOnRung const& last, bool skip,
                                     Callback onComplete) {
    // The return ends the method, so Show and Skip never both run. With `skip` the caller must
    // carry on by itself, since nothing calls back. If the plain animator is active, a skip is
    // logged and the boxes stay as they are.
    if (!skip) return AnimatorToUseForPvPResultUX().ShowVersusWin(earned, next, last, std::move(onComplete));
    if (CanSkip("VersusWin")) AnimatorToUseForPvPResultUX().SkipVersusWin(earned, next, last);
}

void ResultDispatcher::ShowVersusWinOnSecondLastQuestion(std::string const& earned, BoxOnRung const& previous,
                                                         BoxOnRung const& next, bool skip, Callback onComplete) {
    // The boxes go on in the order `previous`, `next`, and must keep it, as both have the same
    // type.
    if (!skip)
        return AnimatorToUseForPvPResultUX().ShowVersusWinOnSecondLastQuestion(earned, previous, next,
                                                                               std::move(onComplete));
    if (CanSkip("VersusWinOnSecondLastQuestion"))
        AnimatorToUseForPvPResultUX().SkipVersusWinOnSecondLastQuestion(earned, previous, next);
}

void ResultDispatcher::ShowVersusWinOnLastQuestion(std::string const& earned, BoxOnRung const& first,
                                                   BoxOnRung const& previous, bool skip, Callback onComplete) {
    // Here the order is `first`, `previous`, for showing and for skipping alike.
    if (!skip)
        return AnimatorToUseForPvPResultUX().ShowVersusWinOnLastQuestion(earned, first, previous,
                                                                         std::move(onComplete));
    if (CanSkip("VersusWinOnLastQuestion"))
        AnimatorToUseForPvPResultUX().SkipVersusWinOnLastQuestion(earned, first, previous);
}

void ResultDispatcher::ShowVersusLoss(std::string const& opponentsBox, bool skip, Callback onComplete) {
    // A loss names only the opponent's box; no rung changes.
    if (!skip) return AnimatorToUseForPvPResultUX().ShowVersusLoss(opponentsBox, std::move(onComplete));
    if (CanSkip("VersusLoss")) AnimatorToUseForPvPResultUX().SkipVersusLoss(opponentsBox);
}

void ResultDispatcher::ShowVersusTie(std::string const& box, bool skip, Callback onComplete) {
    // One name is enough for a tie, because the animator gives both sides the same box.
    if (!skip) return AnimatorToUseForPvPResultUX().ShowVersusTie(box, std::move(onComplete));
    if (CanSkip("VersusTie")) AnimatorToUseForPvPResultUX().SkipVersusTie(box);
}
