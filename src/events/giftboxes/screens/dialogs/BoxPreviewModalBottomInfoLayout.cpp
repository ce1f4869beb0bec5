/*
 * Switches one line of a dialog between texts that exclude each other: a fixed label, a formatted
 * unlock time, or a running clock. Each Show method clears the line through DisableAll and then
 * turns on its own parts, so they can be called in any order. The clock pulls its time from a
 * function given by the caller, and the same reading refreshes the discount marks. When the wait
 * is shortened, the clock stops and a routine runs its text down to the new time before it reports
 * back.
 */
#include "events/giftboxes/screens/dialogs/BoxPreviewModalBottomInfoLayout.h"

#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"
#include "ui/progress/SimpleClock.h"

template <> struct Describe<BoxPreviewModalBottomInfoLayout> {
    using Self = BoxPreviewModalBottomInfoLayout;
    static constexpr std::string_view name = "BoxPreviewModalBottomInfoLayout";
    static constexpr FieldList fields{
        Member<&Self::timeDiscountIcon>,        Member<&Self::battlePassDiscountIcon>,
        Member<&Self::anotherBoxInfoLabel>,     Member<&Self::buyAndOpenLabel>,
        Member<&Self::remainingTimeClockLabel>, Member<&Self::previewUnlockTimeText>,
        Member<&Self::timeDiscountLabelText>,   Member<&Self::remainingTimeClock>,
    };
};
template struct Registered<BoxPreviewModalBottomInfoLayout>;

void BoxPreviewModalBottomInfoLayout::ShowBuyAndOpenText() {
    DisableAll();
    buyAndOpenLabel->SetActive(true);
}

void BoxPreviewModalBottomInfoLayout::ShowAnotherBoxInfoText() {
    DisableAll();
    anotherBoxInfoLabel->SetActive(true);
}

void BoxPreviewModalBottomInfoLayout::ShowPreviewUnlockTimeText(RemainingTimeData const& time) {
    DisableAll();
    previewUnlockTimeText->Owner().SetActive(true);
    previewUnlockTimeText->SetText(
        TranslationStore::Format("box_preview_modal.unlock_time", {TextFormatter::LongDuration(time.AfterDiscount)}));
    // Has to follow DisableAll, which would switch the discount marks off again.
    ShowDiscounts(time);
}

void BoxPreviewModalBottomInfoLayout::ShowTimeRemainingText(std::function<RemainingTimeData()> timeRemaining) {
    DisableAll();
    remainingTimeClockLabel->SetActive(true);
    remainingTimeClock->Owner().SetActive(true);
    // The function is moved into the clock's own callback, so it outlives this call. Text and
    // discount marks come from a single reading and cannot disagree. The callback uses this, so
    // the clock must not tick once the layout is gone.
    remainingTimeClock->Initialize([this, timeRemaining = std::move(timeRemaining)] {
        RemainingTimeData const time = timeRemaining();
        ShowDiscounts(time);
        return time.AfterDiscount;
    });
    remainingTimeClock->StartTicking();
}

void BoxPreviewModalBottomInfoLayout::DisableAll() {
    // The clock stops before the parts are hidden: a further tick would call ShowDiscounts and
    // could bring the discount icons back beside another text.
    remainingTimeClock->StopTicking();
    for (SceneObject* const part :
         {timeDiscountIcon.Get(), battlePassDiscountIcon.Get(), anotherBoxInfoLabel.Get(), buyAndOpenLabel.Get(),
          remainingTimeClockLabel.Get(), &previewUnlockTimeText->Owner(), &timeDiscountLabelText->Owner(),
          &remainingTimeClock->Owner()})
        part->SetActive(false);
}

void BoxPreviewModalBottomInfoLayout::ShowDiscounts(RemainingTimeData const& time) {
    using enum TimeDiscount::DiscountReason;
    // With no time left there is nothing to discount, so all three marks go off. Otherwise each is
    // judged by itself, and both icons can show at once. The old duration is written even while
    // its label is hidden.
    bool const waits = time.AfterDiscount > TimeSpan::zero();
    timeDiscountIcon->SetActive(waits && time.AffectedByDiscountReason(DynamicEvent));
    battlePassDiscountIcon->SetActive(waits && time.AffectedByDiscountReason(BattlePass));
    timeDiscountLabelText->Owner().SetActive(waits && time.IsDiscountedByEvent());
    timeDiscountLabelText->SetText(
        TranslationStore::Format("clock.discount.was", {TextFormatter::LongDuration(time.BeforeDiscount)}));
}

void BoxPreviewModalBottomInfoLayout::AnimateRemainingTimeToNewValue(RemainingTimeData const& time,
                                                                     Callback onComplete) {
    // A tick during the run-down would write the caller's time over the animated text.
    remainingTimeClock->StopTicking();
    StartRoutine(RunDown(time.AfterDiscount, std::move(onComplete)));
}

// Both arguments are taken by value because the routine is suspended several times, and references
// to the caller's variables could dangle by then. The pauses match the tweens they follow: 0.15 +
// 0.25 + 0.5 + 0.25 makes 1.15 seconds before onComplete runs.
Routine BoxPreviewModalBottomInfoLayout::RunDown(TimeSpan target, Callback onComplete) {
    co_await Seconds(0.15f);
    Tweens::Scale(Owner(), {1.2f, 1.2f}, 0.25f)->SetEase(Ease::OutQuad);
    co_await Seconds(0.25f);
    remainingTimeClock->AnimateText(target, 0.5f);
    co_await Seconds(0.5f);
    Tweens::Scale(Owner(), {1, 1}, 0.25f)->SetEase(Ease::InQuad);
    co_await Seconds(0.25f);
    SafeInvoke(onComplete);
}

void BoxPreviewModalBottomInfoLayout::OnDisable() {
    remainingTimeClock->StopTicking();
    // A run-down that is cut off by hiding could leave the layout at a scale of 1.2, and it would
    // come back enlarged.
    Transform().SetScale({1, 1});
}
