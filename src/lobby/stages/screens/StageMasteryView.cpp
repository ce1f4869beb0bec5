/*
 * Shows a stage's mastery as a row of stars, a progress bar and a popup that explains them.
 * Initialize must have run with show set before UpdateStageMasteryStars will display anything. The
 * popup belongs to a page with a shared overlay, so each toggle is reported through the callback.
 */
#include "lobby/stages/screens/StageMasteryView.h"

#include "lobby/stages/PlayerStageDataManager.h"
#include "lobby/stages/records/Stage.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/format/TextFormatter.h"
#include "ui/progress/ProgressBar.h"

template <> struct Describe<View::StageMasteryView> {
    using Self = View::StageMasteryView;
    static constexpr std::string_view name = "StageMasteryView";
    static constexpr FieldList fields{
        Member<&Self::starsSection>, Member<&Self::stars>,     Member<&Self::popup>,
        Member<&Self::popupButton>,  Member<&Self::popupText>, Member<&Self::progressBar>,
    };
};
template struct Registered<View::StageMasteryView>;

namespace View {

void StageMasteryView::Initialize(bool show, Callback onPopupToggled) {
    // Leaving here keeps hasInitialized false, and every later update then hides the section.
    if (!show) return;
    updatePopupOverlay = std::move(onPopupToggled);
    hasInitialized = true;
    popupButton->SetAction([this] { ToggleStageMasteryPopup(); });
    progressBar->Initialize(0);
}

void StageMasteryView::UpdateStageMasteryStars(bool unlocked, Model::Stage const& stage) {
    std::int64_t const cash = PlayerStageDataManager::GetCashTotalForStage(stage.Reference);
    auto const progress = stage.GetStageMasteryProgress(cash);
    // A stage without progress data is hidden too, so progress can be dereferenced after the
    // return below.
    starsSection->SetActive(unlocked && hasInitialized && progress);
    if (!starsSection->ActiveSelf()) return;

    popupText->SetText(TranslationStore::Format("stage_view.stage_mastery_info", {stage.Name()}));
    popup->SetActive(false);
    int const earned = stage.GetMasteryStarsForStage(cash);
    // With 2 stars earned, the objects at index 0 and 1 are on and the rest are off.
    for (int index = 0; auto const& star : stars) star->SetActive(index++ < earned);
    progressBar->SetMaxProgress(static_cast<float>(progress->Span));
    progressBar->SetProgress(static_cast<float>(progress->Gained));
    progressBar->SetText(earned == stage.GetMaxMasteryLevelForStage()
                             ? TranslationStore::GetText("results.mastered")
                             : TextFormatter::CashFraction(progress->Gained, progress->Span));
}

void StageMasteryView::ToggleStageMasteryPopup() {
    popup->SetActive(!popup->ActiveSelf());
    // Called after the popup has changed, because the overlay is set from what is open at that
    // moment.
    SafeInvoke(updatePopupOverlay);
}

}
