/*
 * Plays one of two celebrations, chosen by the theme that Initialize stores. Initialize has to run
 * before the modal shows, because BeforeShow picks the artwork from that theme and OnShowComplete
 * picks the sound and the animation.
 */
#include "match/results/screens/dialogs/CelebrationModal.h"

#include "ui/ScreenKit.h"
#include "ui/sound/SoundManager.h"

template <> struct Describe<CelebrationModal> {
    using Base = GenericModal;
    static constexpr std::string_view name = "CelebrationModal";
    static constexpr FieldList fields{
        Member<&CelebrationModal::celebrationAnimator>,
        Member<&CelebrationModal::dismissButton>,
        Member<&CelebrationModal::highScore>,
        Member<&CelebrationModal::topPrize>,
    };
};
template struct Registered<CelebrationModal>;

void CelebrationModal::Initialize(CelebrationTheme shownTheme, Callback onClose) {
    theme = shownTheme;
    // One callback serves the dismiss button, the close button and the back button, so each way
    // out passes the same onClose to Dismiss.
    Callback const close = [this, onClose = std::move(onClose)] { Dismiss(onClose); };
    dismissButton->SetAction(close);
    SetCloseAndBackButtonAction(close);
}

void CelebrationModal::BeforeShow() {
    highScore->SetActive(theme == CelebrationTheme::Highscore);
    topPrize->SetActive(theme == CelebrationTheme::Quizora);
}

// Must test the theme the same way as BeforeShow, or the animation would not fit the visible
// artwork.
void CelebrationModal::OnShowComplete() {
    bool const top = theme == CelebrationTheme::Quizora;
    SoundManager::PlaySound(top ? "legendary" : "goal");
    celebrationAnimator->SetTrigger(top ? "Quizora" : "HighScore");
}
