// The pig of the dialogs: it hops when it can be opened, and it shakes, cracks and bursts when it was bought.
#pragma once
#include "engine/objects/Component.h"
#include "events/piggybank/PiggyBankPayloads.h"

template <class T> struct Describe;
class Animator;
class Particles;
class PiggyBankIconController;

class PiggyBankDisplay : public Component {
public:
    static constexpr float READY_ANIMATION_DURATION = 1.2f;
    static constexpr float BREAK_ANIMATION_DURATION = 1.3f;

    void Initialize(PiggyBankViewState state);
    void PlayReadyAnimation(Callback onComplete = {});
    void PlaySparkleAnimation();
    void StopSparkleAnimation();
    void PlayBreakAnimation(Callback onComplete = {});
    // Something comes out of the broken pig.
    void PlayCardReleaseAnimation();

    // Called by the clips.
    void Hop();
    void Crack();
    void Burst();

private:
    friend struct Describe<PiggyBankDisplay>;
    void PlayGemParticles();

    Ref<Animator> piggyAnimator;
    Ref<Particles> sparklesParticle;
    Ref<SceneObject> gemsParticle;
    Ref<PiggyBankIconController> piggyIconController;
};
