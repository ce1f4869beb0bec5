// Names the question that brings the next gift box, for players who don't see the ladder. The box wiggles now and then.
#pragma once
#include "engine/frame/Routine.h"
#include "engine/objects/Component.h"

#include <string>

template <class T> struct Describe;
class LocalizedText;
class TweenAnimator;
namespace View {
class ProgressViewGiftBox;
}

class NextMajorMilestoneWidget : public Component {
public:
    static constexpr float TimeBetweenBoxWigglesSeconds = 5;
    static constexpr char const* WiggleAnimationName = "wiggle";

    void SetNextMilestone(int questionNumber, std::string const& boxReference, std::string const& stageReference,
                          int giftBoxGrindProgressAmount, int battlePassProgressAmount);

private:
    friend struct Describe<NextMajorMilestoneWidget>;

    Routine WiggleMilestoneBox();

    Ref<View::ProgressViewGiftBox> milestoneBox;
    Ref<LocalizedText> questionNumberText;
    Ref<TweenAnimator> tweenAnimator;
    RoutineHandle wiggleRoutine;
};
