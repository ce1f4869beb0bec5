// The plain way: a panel says how the race has ended and waits for a tap; then the boxes move.
#pragma once
#include "match/screens/versus/IPvPProgressViewAnimator.h"

class BasicPvPResultPanel;

// Only the Show methods are overridden here. The Skip methods stay the empty ones of the
// interface, so a skip sent straight to this class draws nothing.
class BasicPvPProgressViewAnimator : public IPvPProgressViewAnimator {
public:
    // The dispatcher asks this before it passes on a skip. The answer must stay false as long as
    // the Skip methods above it in the hierarchy do nothing, or a skipped result would leave the
    // ladder unchanged.
    bool SupportsSkippablePvPResultUX() const override { return false; }

    void ShowVersusWin(std::string const& earned, BoxOnRung const& next, BoxOnRung const& last,
                       Callback onComplete) override;
    // Here `previous` comes before `next`. Both have the same type, so the compiler does not
    // notice a swap.
    void ShowVersusWinOnSecondLastQuestion(std::string const& earned, BoxOnRung const& previous, BoxOnRung const& next,
                                           Callback onComplete) override;
    void ShowVersusWinOnLastQuestion(std::string const& earned, BoxOnRung const& first, BoxOnRung const& previous,
                                     Callback onComplete) override;
    void ShowVersusLoss(std::string const& opponentsBox, Callback onComplete) override;
    void ShowVersusTie(std::string const& box, Callback onComplete) override;

    void ShowReachBoxBeforeQuestionClimbPhase(Holder& rung, Callback onComplete) override;
    void ShowEarnMiddleBoxAfterQuestionClimbPhase(Holder& rung, std::string const& boxName,
                                                  Callback onComplete) override;
    void ShowEarnTopBoxAfterQuestionClimbPhase(Holder& rung, Callback onComplete) override;

private:
    friend struct Describe<BasicPvPProgressViewAnimator>;

    void ShowWin(std::string const& earned, bool withTip, Callback placeOtherBoxes, Callback onComplete);

    Ref<BasicPvPResultPanel> basicResultPanel;
};
