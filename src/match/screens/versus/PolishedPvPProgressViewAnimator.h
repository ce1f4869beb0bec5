// The polished way: a ribbon announces the end of the race, and the boxes fly from it and bounce. It can be skipped.
#pragma once
#include "core/flow/ActionQueue.h"
#include "match/screens/versus/IPvPProgressViewAnimator.h"

class RibbonPvPResultPanel;

class PolishedPvPProgressViewAnimator : public IPvPProgressViewAnimator {
public:
    bool SupportsSkippablePvPResultUX() const override { return true; }

    void ShowVersusWin(std::string const& earned, BoxOnRung const& next, BoxOnRung const& last,
                       Callback onComplete) override;
    void ShowVersusWinOnSecondLastQuestion(std::string const& earned, BoxOnRung const& previous, BoxOnRung const& next,
                                           Callback onComplete) override;
    void ShowVersusWinOnLastQuestion(std::string const& earned, BoxOnRung const& first, BoxOnRung const& previous,
                                     Callback onComplete) override;
    void ShowVersusLoss(std::string const& opponentsBox, Callback onComplete) override;
    void ShowVersusTie(std::string const& box, Callback onComplete) override;

    void SkipVersusWin(std::string const& earned, BoxOnRung const& next, BoxOnRung const& last) override;
    void SkipVersusWinOnSecondLastQuestion(std::string const& earned, BoxOnRung const& previous,
                                           BoxOnRung const& next) override;
    void SkipVersusWinOnLastQuestion(std::string const& earned, BoxOnRung const& first,
                                     BoxOnRung const& previous) override;
    void SkipVersusLoss(std::string const& opponentsBox) override;
    void SkipVersusTie(std::string const& box) override;

    void ShowReachBoxBeforeQuestionClimbPhase(Holder& rung, Callback onComplete) override;
    void ShowEarnMiddleBoxAfterQuestionClimbPhase(Holder& rung, std::string const& boxName,
                                                  Callback onComplete) override;
    void ShowEarnTopBoxAfterQuestionClimbPhase(Holder& rung, Callback onComplete) override;

private:
    friend struct Describe<PolishedPvPProgressViewAnimator>;

    // A race is won once, so one queue serves the three kinds of win.
    ActionQueue& BeginWin(std::string const& earned);
    void SkipWin(std::string const& earned);
    // The box bounces where it lands, and then shows its medals.
    void MoveAndBounce(Holder& from, Holder& to, bool godRays = false, Callback onComplete = {});
    void MoveToOpponent(Holder& from);

    Ref<RibbonPvPResultPanel> ribbonResultPanel;
    ActionQueue versusWinAnimQueue;
};
