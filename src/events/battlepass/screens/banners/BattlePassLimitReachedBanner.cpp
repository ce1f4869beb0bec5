/*
 * Passes whole points as floats to a progress bar. Initialize sets the maximum and the starting
 * value, then AnimateToProgressMade lets the bar move and hands it the callback for the end. The
 * animation sets no maximum of its own, so Initialize has to come first.
 */
#include "events/battlepass/screens/banners/BattlePassLimitReachedBanner.h"

#include "ui/ScreenKit.h"
#include "ui/progress/ProgressBar.h"

template <> struct Describe<View::BattlePassLimitReachedBanner> {
    static constexpr std::string_view name = "BattlePassLimitReachedBanner";
    static constexpr FieldList fields{Member<&View::BattlePassLimitReachedBanner::progressBar>};
};
template struct Registered<View::BattlePassLimitReachedBanner>;

void View::BattlePassLimitReachedBanner::Initialize(int maxValue, int currentProgress) {
    progressBar->SetMaxProgress(static_cast<float>(maxValue));
    progressBar->SetProgress(static_cast<float>(currentProgress));
}

void View::BattlePassLimitReachedBanner::AnimateToProgressMade(int progressMade, float duration, Callback onComplete) {
    progressBar->AnimateProgress(static_cast<float>(progressMade), duration, {}, std::move(onComplete));
}
