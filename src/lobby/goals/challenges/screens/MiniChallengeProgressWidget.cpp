/*
 * Shows the challenge during a match and animates what has changed since it was last drawn.
 * Initialize must come first: it draws the present state and keeps it in `shown`, together with
 * the choice between bar and check mark. AnimateToNewProgress compares `shown` with the
 * challenge's new progress, and moves the bar, stamps the check mark or does nothing. In each case
 * the callback is passed on or called, so a caller can wait for it.
 */
#include "lobby/goals/challenges/screens/MiniChallengeProgressWidget.h"

#include "core/numbers/MathTools.h"
#include "lobby/goals/challenges/screens/MiniChallengeEntry.h"
#include "match/IMode.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/format/TextFormatter.h"
#include "ui/progress/ProgressBar.h"
#include "ui/tooltips/Tooltip.h"

template <> struct Describe<MiniChallengeProgressWidget> {
    using Self = MiniChallengeProgressWidget;
    static constexpr std::string_view name = "MiniChallengeProgressWidget";
    static constexpr FieldList fields{
        Member<&Self::progressBar>,          Member<&Self::checkmarkContainer>, Member<&Self::checkmark>,
        Member<&Self::shortDescription>,     Member<&Self::tooltipButton>,      Member<&Self::tooltip>,
        Member<&Self::tooltipRewardDisplay>,
    };
};
template struct Registered<MiniChallengeProgressWidget>;

void MiniChallengeProgressWidget::Initialize(Game::IMode const& mode) {
    auto const challenge = mode.GameMiniChallenge();
    Owner().SetActive(challenge != nullptr);
    if (!challenge) return;
    auto const data = MiniChallengeViewData::Create(*challenge, mode.TierInfos());
    // Set before ShowCount below, which takes the requirement from it.
    shown = data.Progress;
    useProgressBar = data.UseProgressBar;

    progressBar->Owner().SetActive(useProgressBar);
    progressBar->SetMaxProgress(static_cast<float>(std::max(shown.MaxValue, 1)));
    progressBar->SetProgress(static_cast<float>(shown.CurrentProgress));
    ShowCount(shown.CurrentProgress);
    checkmarkContainer->SetActive(!useProgressBar);
    checkmark->Owner().SetActive(shown.Completed);
    shortDescription->SetText(data.Description);

    tooltip->Hide();
    tooltip->SetText(data.Description);
    MiniChallengeEntry::ShowReward(*tooltipRewardDisplay, data.Reward);
    tooltipButton->SetAction([this] {
        // Read at the tap rather than now, so the tooltip follows a widget that has moved since.
        tooltip->SetWorldXPositionToFollow(Transform().ToWorld({}).x);
        tooltip->Show();
    });
}

void MiniChallengeProgressWidget::AnimateToNewProgress(Game::IMode const& mode, Callback onComplete) {
    auto const challenge = mode.GameMiniChallenge();
    if (!challenge) return void(SafeInvoke(onComplete));
    // `shown` takes the new progress before the animation runs, so the callbacks below already see
    // the target.
    auto const before = std::exchange(shown, challenge->GetProgress(mode.TierInfos()));
    // The callback is moved away only inside a branch that returns, so it is still whole for the
    // lines after it.
    if (useProgressBar && before.CurrentProgress < shown.CurrentProgress)
        return progressBar->AnimateProgress(
            static_cast<float>(shown.CurrentProgress), 0.2f,
            [this](float value) { ShowCount(static_cast<int>(value)); },
            [this, onComplete = std::move(onComplete)] {
                // The cast on the way cuts off decimals, so 1.9 of 2 reads as 1. This sets the
                // exact count at the end.
                ShowCount(shown.CurrentProgress);
                SafeInvoke(onComplete);
            });
    if (shown.Completed && !before.Completed) return AnimateCheckmark(std::move(onComplete));
    SafeInvoke(onComplete);
}

void MiniChallengeProgressWidget::ShowCount(int count) {
    progressBar->SetText(TextFormatter::CommaFraction(count, shown.MaxValue));
}

// The mark shrinks from 1.35 past its size to 0.85 and settles at 1, while it fades in.
void MiniChallengeProgressWidget::AnimateCheckmark(Callback onComplete) {
    auto const stamp = [this](float t) {
        float const scale = MathTools::FloatLerpThreePoint(1.35f, 0.85f, 1, t);
        checkmark->Transform().SetScale({scale, scale});
        checkmark->SetAlpha(t);
    };
    // Sets the first frame before the mark is switched on, or it could show for a moment at its
    // old size and full strength.
    stamp(0);
    checkmark->Owner().SetActive(true);
    Tweens::Value(Owner(), 0, 1, 0.4f, stamp)->SetEase(Ease::InCubic).SetOnComplete(std::move(onComplete));
}
