/*
 * Plays a dialog's entrance and exit, with the triggers of an Animator if there is one and
 * otherwise by fading a CanvasGroup. Either way the end arrives at FinishedAnimating, which runs
 * the callback stored last.
 */
#include "ui/dialogs/ModalContentAnimator.h"

#include "ui/ScreenKit.h"
#include "ui/sound/SoundManager.h"

template <> struct Describe<ModalContentAnimator> {
    static constexpr std::string_view name = "ModalContentAnimator";
    static constexpr FieldList fields{Member<&ModalContentAnimator::animator, Optional>,
                                      Member<&ModalContentAnimator::sound>};
    static constexpr FieldList operations{Operation{"FinishedAnimating", &ModalContentAnimator::FinishedAnimating}};
};
template struct Registered<ModalContentAnimator>;

static constexpr float plainFadeSeconds = 0.18f;

void ModalContentAnimator::Show(Callback onFinished) {
    onFinishedAnimating = std::move(onFinished);
    SoundManager::PlaySound(sound);
    Animator* const clips = Clips();
    if (!clips) return Fade(0, 1);
    // A "Hide" still pending from before must not send the dialog out again as it comes in.
    clips->ResetTrigger("Hide");
    clips->SetTrigger("PopIn");
}

void ModalContentAnimator::Hide(Callback onFinished) {
    onFinishedAnimating = std::move(onFinished);
    Animator* const clips = Clips();
    // Starts from the present alpha, so a dialog hidden halfway through its entrance doesn't flash
    // up first.
    if (!clips) return Fade(Owner().GetOrAdd<CanvasGroup>().Alpha(), 0);
    clips->ResetTrigger("PopIn");
    clips->SetTrigger("Hide");
}

float ModalContentAnimator::TotalTime() const { return Clips() ? Clips()->TotalLength() : 2 * plainFadeSeconds; }

Animator* ModalContentAnimator::Clips() const { return animator ? animator.Get() : Owner().Get<Animator>(); }

void ModalContentAnimator::Fade(float from, float to) {
    // Left running, the old fade would pull the alpha its own way and report its end to the new
    // callback.
    Tweens::Cancel(fade);
    Owner().GetOrAdd<CanvasGroup>().SetAlpha(from);
    fade = Tweens::Alpha(Owner(), to, plainFadeSeconds)->SetOnComplete([this] { FinishedAnimating(); }).Id();
}
