// Chooses between the plain and the polished way to show the end of the race, and the boxes of the climb.
#pragma once
#include "match/screens/versus/IPvPProgressViewAnimator.h"

class PvPProgressViewAnimationDispatcher : public Component {
public:
    void Initialize(ProgressViewGiftBoxInitializerFactory const& factory, ProgressViewGiftBoxHolder& ofPlayer,
                    ProgressViewGiftBoxHolder& ofOpponent);

    IPvPProgressViewAnimator& AnimatorToUseForPvPResultUX() const;
    IPvPProgressViewAnimator& AnimatorToUseForClimbPhaseReachBoxUX() const;
    bool AnimatorSupportsSkippablePvPResultUX() const;

    // With `skip` the end shows at once, and the callback is not used.
    void ShowVersusWin(std::string const& earned, BoxOnRung const& next, BoxOnRung const& last, bool skip,
                       Callback onComplete);
    void ShowVersusWinOnSecondLastQuestion(std::string const& earned, BoxOnRung const& previous, BoxOnRung const& next,
                                           bool skip, Callback onComplete);
    void ShowVersusWinOnLastQuestion(std::string const& earned, BoxOnRung const& first, BoxOnRung const& previous,
                                     bool skip, Callback onComplete);
    void ShowVersusLoss(std::string const& opponentsBox, bool skip, Callback onComplete);
    void ShowVersusTie(std::string const& box, bool skip, Callback onComplete);

private:
    friend struct Describe<PvPProgressViewAnimationDispatcher>;

    bool CanSkip(std::string const& what) const;

    Ref<IPvPProgressViewAnimator> basicAnimator;
    Ref<IPvPProgressViewAnimator> polishedAnimator;
};
