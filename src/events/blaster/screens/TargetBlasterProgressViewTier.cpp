/*
 * Gives a rung its look for one state. UpdateTier is the way in: it first brings the rung back to
 * a neutral look through ResetTier and then adds what the state calls for, so an earlier particle
 * effect, fade or failed background does not linger. The top rung has its own background and name
 * text, and of the states it reacts to Active alone.
 */
#include "events/blaster/screens/TargetBlasterProgressViewTier.h"

#include "ui/ScreenKit.h"
#include "ui/instantiators/PrefabInstantiator.h"

template <> struct Describe<TargetBlasterProgressViewTier> {
    using Self = TargetBlasterProgressViewTier;
    static constexpr std::string_view name = "TargetBlasterProgressViewTier";
    static constexpr FieldList fields{
        Member<&Self::backgroundSprite>,
        Member<&Self::currentTextColor>,
        Member<&Self::failedBackgroundSprite>,
        Member<&Self::tierParticleInstantiator>,
        Member<&Self::tierBackground>,
        Member<&Self::tierTopBackground>,
        Member<&Self::tierAnimationBackgroundImage>,
        Member<&Self::tierNameText>,
        Member<&Self::topTierNameText>,
        Member<&Self::canvasGroup>,
    };
};
template struct Registered<TargetBlasterProgressViewTier>;

void TargetBlasterProgressViewTier::ResetTier(TargetBlasterProgressView::TierInfo const& info) {
    // The fade of a just claimed rung runs on this owner; left alive, it would go on overwriting
    // the alpha set below.
    Tweens::CancelAllOf(Owner());
    tierParticleInstantiator->DestroyObject();
    tierAnimationBackgroundImage->SetActive(false);
    canvasGroup->SetAlpha(1);
    tierBackground->SetSprite(backgroundSprite);
    tierBackground->Owner().SetActive(!info.TopTier);
    tierTopBackground->SetActive(info.TopTier);
    tierNameText->Owner().SetActive(!info.TopTier);
    tierNameText->SetText(info.Label);
    topTierNameText->SetText(info.Label);
}

void TargetBlasterProgressViewTier::UpdateTier(TargetBlasterProgressView::TierInfo const& info, States state,
                                               int tiersLeft) {
    ResetTier(info);
    // With 0 tiers left the particles are "top", with 1 or 2 "medium", from 3 on "small".
    if (state == States::Active)
        tierParticleInstantiator->InstantiateByDictionary(tiersLeft == 0 ? "top" : tiersLeft <= 2 ? "medium" : "small");
    if (info.TopTier) return;

    tierAnimationBackgroundImage->SetActive(state == States::Active);
    // Set in both cases because ResetTier leaves the tint as it was.
    tierNameText->SetTint(state == States::Active ? currentTextColor : Color());
    if (state == States::Claimed) canvasGroup->SetAlpha(ClaimedAlpha);
    if (state == States::Failed) tierBackground->SetSprite(failedBackgroundSprite);
    // The alpha stays at 1 for 0.3 seconds and then sinks within 0.7 to 0.35, the value a Claimed
    // rung has at once.
    if (state == States::JustClaimed)
        Tweens::Value(Owner(), 1, ClaimedAlpha, 0.7f, [this](float alpha) { canvasGroup->SetAlpha(alpha); })
            ->SetEase(Ease::InOutSine)
            .SetDelay(0.3f);
}
