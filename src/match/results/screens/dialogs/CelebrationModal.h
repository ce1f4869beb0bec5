// Fills the screen at the end of a match in which the player reached the top of the ladder, or a new best on the stage.
#pragma once
#include "ui/dialogs/GenericModal.h"

class Animator;

class CelebrationModal : public GenericModal {
public:
    enum class CelebrationTheme { Highscore, Quizora };

    void Initialize(CelebrationTheme shownTheme, Callback onClose);
    bool HideWhenOtherModalShowsOnTop() const override { return false; }

private:
    friend struct Describe<CelebrationModal>;
    void BeforeShow() override;
    void OnShowComplete() override;

    Ref<::Animator> celebrationAnimator;
    Ref<JButton> dismissButton;
    Ref<SceneObject> highScore;
    Ref<SceneObject> topPrize;
    CelebrationTheme theme = CelebrationTheme::Highscore;
};
