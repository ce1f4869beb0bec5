// Shows on the ladder how the race has ended, and moves the boxes: the one that is won flies to the winner, and the
// better ones take their places further up. Boxes are named by their references.
#pragma once
#include "events/giftboxes/screens/ladder/ProgressViewGiftBoxHolder.h"

struct BoxOnRung {
    std::string Reference;
    Ref<ProgressViewGiftBoxHolder> Holder;
};

class IPvPProgressViewAnimator : public Component {
public:
    using Holder = ProgressViewGiftBoxHolder;

    virtual bool SupportsSkippablePvPResultUX() const = 0;
    virtual void Initialize(ProgressViewGiftBoxInitializerFactory const& factory, Holder& ofPlayer,
                            Holder& ofOpponent) {
        giftBoxInitializerFactory = factory;
        playerAvatarBoxHolder = ofPlayer;
        opponentAvatarBoxHolder = ofOpponent;
    }

    virtual void ShowVersusWin(std::string const& earned, BoxOnRung const& next, BoxOnRung const& last,
                               Callback onComplete) = 0;
    virtual void ShowVersusWinOnSecondLastQuestion(std::string const& earned, BoxOnRung const& previous,
                                                   BoxOnRung const& next, Callback onComplete) = 0;
    virtual void ShowVersusWinOnLastQuestion(std::string const& earned, BoxOnRung const& first,
                                             BoxOnRung const& previous, Callback onComplete) = 0;
    virtual void ShowVersusLoss(std::string const& opponentsBox, Callback onComplete) = 0;
    virtual void ShowVersusTie(std::string const& box, Callback onComplete) = 0;

    // Each shows the end at once, whether its animation has begun or not.
    virtual void SkipVersusWin(std::string const&, BoxOnRung const&, BoxOnRung const&) {}
    virtual void SkipVersusWinOnSecondLastQuestion(std::string const&, BoxOnRung const&, BoxOnRung const&) {}
    virtual void SkipVersusWinOnLastQuestion(std::string const&, BoxOnRung const&, BoxOnRung const&) {}
    virtual void SkipVersusLoss(std::string const&) {}
    virtual void SkipVersusTie(std::string const&) {}

    // The climb: the middle or the top box is played for next, or has been won.
    virtual void ShowReachBoxBeforeQuestionClimbPhase(Holder& rung, Callback onComplete) = 0;
    virtual void ShowEarnMiddleBoxAfterQuestionClimbPhase(Holder& rung, std::string const& boxName,
                                                          Callback onComplete) = 0;
    virtual void ShowEarnTopBoxAfterQuestionClimbPhase(Holder& rung, Callback onComplete) = 0;

protected:
    ProgressViewGiftBoxInitializer PlainBox(std::string const& reference) const {
        return giftBoxInitializerFactory.GetInitializer(reference, false, false);
    }
    // With the medals that it brings.
    ProgressViewGiftBoxInitializer BoxWithProgress(std::string const& reference, bool godRays = false) const {
        return giftBoxInitializerFactory.GetInitializer(reference, godRays, true);
    }
    void Place(BoxOnRung const& box, bool godRays = false) const {
        box.Holder->InstantiateNewGiftBox(BoxWithProgress(box.Reference, godRays));
    }

    Ref<Holder> playerAvatarBoxHolder;
    Ref<Holder> opponentAvatarBoxHolder;

private:
    ProgressViewGiftBoxInitializerFactory giftBoxInitializerFactory;
};
