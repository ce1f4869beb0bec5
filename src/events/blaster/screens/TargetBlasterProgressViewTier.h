// A rung of the way to a target. The last one bears its picture.
#pragma once
#include "events/blaster/screens/TargetBlasterProgressView.h"

struct Sprite;
namespace Utilities {
class PrefabInstantiator;
}

// Has no memory of its state: whoever shows it passes info and state anew with each UpdateTier.
class TargetBlasterProgressViewTier : public Component {
public:
    // Both the alpha of a Claimed rung and the end of the JustClaimed fade, so the two must stay
    // equal.
    static constexpr float ClaimedAlpha = 0.35f;
    using States = TargetBlasterProgressView::TierStateType;

    // `tiersLeft` matters for Active alone, where it picks the particles.
    void UpdateTier(TargetBlasterProgressView::TierInfo const& info, States state, int tiersLeft);

private:
    friend struct Describe<TargetBlasterProgressViewTier>;

    void ResetTier(TargetBlasterProgressView::TierInfo const& info);

    std::shared_ptr<Sprite const> backgroundSprite;
    // Tints the name while the rung is Active; otherwise a default Color does.
    Color currentTextColor;
    std::shared_ptr<Sprite const> failedBackgroundSprite;
    Ref<Utilities::PrefabInstantiator> tierParticleInstantiator;
    Ref<Image> tierBackground;
    Ref<SceneObject> tierTopBackground;
    Ref<SceneObject> tierAnimationBackgroundImage;
    Ref<Text> tierNameText;
    Ref<Text> topTierNameText;
    Ref<CanvasGroup> canvasGroup;
};
