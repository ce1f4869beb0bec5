/*
 * Fades between stages with two images: one takes over the old sprite while the other fades in
 * with the new one.
 */
#include "lobby/stages/screens/StageBackdrop.h"

#include "ui/ScreenKit.h"
#include "ui/tween/TweenHelper.h"

template <> struct Describe<StageBackdrop> {
    static constexpr std::string_view name = "StageBackdrop";
    static constexpr FieldList fields{Member<&StageBackdrop::stageBackgrounds>, Member<&StageBackdrop::before>,
                                      Member<&StageBackdrop::now>};
};
template struct Registered<StageBackdrop>;

void StageBackdrop::Show(std::shared_ptr<Sprite const> const& light) {
    // A stage without a sprite keeps the current light, and the same light doesn't fade again.
    if (!light || light == shown) return;
    if (shown) before->SetSprite(shown);
    shown = light;
    now->SetSprite(light);
    Tweens::CancelAllOf(now->Owner());
    TweenHelper::ImageAlpha(*now, 1, 0.35f, 0);
}
