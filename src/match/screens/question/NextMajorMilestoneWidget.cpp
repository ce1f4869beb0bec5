/*
 * Shows the question number and gift box of the next milestone, and keeps the box wiggling through
 * a routine. Each call to SetNextMilestone replaces the content and starts the wiggle's wait
 * afresh.
 */
#include "match/screens/question/NextMajorMilestoneWidget.h"

#include "events/giftboxes/screens/ladder/ProgressViewGiftBox.h"
#include "ui/ScreenKit.h"
#include "ui/texts/LocalizedText.h"
#include "ui/tween/TweenAnimator.h"

template <> struct Describe<NextMajorMilestoneWidget> {
    static constexpr std::string_view name = "NextMajorMilestoneWidget";
    static constexpr FieldList fields{
        Member<&NextMajorMilestoneWidget::milestoneBox>,
        Member<&NextMajorMilestoneWidget::questionNumberText>,
        Member<&NextMajorMilestoneWidget::tweenAnimator>,
    };
};
template struct Registered<NextMajorMilestoneWidget>;

void NextMajorMilestoneWidget::SetNextMilestone(int questionNumber, std::string const& boxReference,
                                                std::string const& stageReference, int giftBoxGrindProgressAmount,
                                                int battlePassProgressAmount) {
    // Has to come before the routine starts, whose loop ends at once on an inactive widget.
    Owner().SetActive(true);
    questionNumberText->SetValues(FormatValues{questionNumber});
    questionNumberText->UpdateText();
    milestoneBox->Initialize(boxReference, stageReference, false, true, giftBoxGrindProgressAmount,
                             battlePassProgressAmount);
    // Without this a second call would leave two loops wiggling the same box.
    wiggleRoutine.Stop();
    wiggleRoutine = StartRoutine(WiggleMilestoneBox());
}

Routine NextMajorMilestoneWidget::WiggleMilestoneBox() {
    while (ActiveAndEnabled()) {
        // The wait comes first, so a newly set box stands still for five seconds.
        co_await Seconds(TimeBetweenBoxWigglesSeconds);
        tweenAnimator->PlayAnimationByName(WiggleAnimationName, &milestoneBox->Owner());
    }
}
