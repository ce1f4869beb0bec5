/*
 * Plays the pig's animations, particles and sounds. Initialize puts everything back to rest and
 * picks the picture; after that the ready and break animations are started from outside, and their
 * callbacks follow after fixed times. The sounds and the gems hang on operations of their own,
 * apart from those waits.
 */
#include "events/piggybank/screens/PiggyBankDisplay.h"

#include "engine/motion/Particles.h"
#include "events/piggybank/screens/PiggyBankIconController.h"
#include "ui/ScreenKit.h"
#include "ui/sound/SoundManager.h"

template <> struct Describe<PiggyBankDisplay> {
    static constexpr std::string_view name = "PiggyBankDisplay";
    static constexpr FieldList fields{
        Field{"animator", &PiggyBankDisplay::piggyAnimator},
        Field{"sparkles", &PiggyBankDisplay::sparklesParticle},
        Field{"gems", &PiggyBankDisplay::gemsParticle},
        Field{"icons", &PiggyBankDisplay::piggyIconController},
    };
    static constexpr FieldList operations{
        Operation{"Hop", &PiggyBankDisplay::Hop},
        Operation{"Crack", &PiggyBankDisplay::Crack},
        Operation{"Burst", &PiggyBankDisplay::Burst},
    };
};
template struct Registered<PiggyBankDisplay>;

void PiggyBankDisplay::Initialize(PiggyBankViewState state) {
    // The animator is set back first, so that a pig which was ready or broken before starts from
    // rest; "Ready" is then cleared on the fresh state.
    piggyAnimator->Rebind();
    piggyAnimator->SetBool("Ready", false);
    sparklesParticle->Owner().SetActive(false);
    gemsParticle->SetActive(false);
    piggyIconController->UpdateIcon(state);
}

void PiggyBankDisplay::PlayReadyAnimation(Callback onComplete) {
    piggyAnimator->SetBool("Ready", true);
    PlaySparkleAnimation();
    // The end is told by time, not by the animator: 1.2 seconds after the start. Without a
    // callback no wait is begun.
    if (onComplete) Waiting::After(*this, READY_ANIMATION_DURATION, std::move(onComplete));
}

void PiggyBankDisplay::PlaySparkleAnimation() {
    // Initialize switched the whole object off, so it must be on before emitting can show. Clear
    // removes sparkles left from the last time.
    sparklesParticle->Owner().SetActive(true);
    sparklesParticle->Clear();
    sparklesParticle->SetEmitting(true);
}

void PiggyBankDisplay::StopSparkleAnimation() { sparklesParticle->SetEmitting(false); }

void PiggyBankDisplay::PlayBreakAnimation(Callback onComplete) {
    piggyAnimator->SetTrigger("Break");
    StopSparkleAnimation();
    // The pictures are hidden only when the 1.3 seconds are over, and before `onComplete`, so
    // whoever goes on from there finds no pig picture left.
    Waiting::After(*this, BREAK_ANIMATION_DURATION, [this, onComplete = std::move(onComplete)] {
        piggyIconController->ResetIcons();
        SafeInvoke(onComplete);
    });
}

void PiggyBankDisplay::PlayCardReleaseAnimation() { piggyAnimator->SetTrigger("Release"); }

// Off and on, so that they start anew.
void PiggyBankDisplay::PlayGemParticles() {
    gemsParticle->SetActive(false);
    gemsParticle->SetActive(true);
}

void PiggyBankDisplay::Hop() { SoundManager::PlaySound("piggy-hop"); }
void PiggyBankDisplay::Crack() { SoundManager::PlaySound("piggy-crack"); }

void PiggyBankDisplay::Burst() {
    SoundManager::PlaySound("piggy-burst");
    PlayGemParticles();
}
