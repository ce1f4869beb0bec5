/*
 * Multiplies the colours of the graphics, shadow effects and ColorFXImageGroups below the object
 * by a factor, in one step or over a tween. The first fade collects them, and each entry keeps its
 * base colour, so that repeated tints start from the base and don't pile up.
 */
#include "ui/colours/TintGroup.h"

#include "engine/assets/Registered.h"
#include "engine/graphics/ShadowEffect.h"
#include "ui/colours/ColorFXImage.h"

template <> struct Describe<TintGroup> {
    static constexpr std::string_view name = "TintGroup";
    static constexpr FieldList fields{Member<&TintGroup::tint>};
};
template struct Registered<TintGroup>;

void TintGroup::Tint(Tweening const& tweenParams) { FadeTo(tint, tweenParams); }
void TintGroup::UnTint(Tweening const& tweenParams) { FadeTo(Color{}, tweenParams); }

void TintGroup::SetTintColorAndApply(Color const& to, Tweening const& tweenParams) {
    tint = to;
    Tint(tweenParams);
}

void TintGroup::ReinitializeComponents() {
    // The old list goes, and the present colours become the base. Called while a tint of 0.5 is
    // on, it makes 0.5 the base of what was 1, and the next such tint gives 0.25.
    tintableComponents.emplace();
    auto const collect = [&]<class T>(Color (T::*get)() const, auto set) {
        for (T* const found : Owner().GetAllBelow<T>(true))
            tintableComponents->push_back(
                {(found->*get)(), (found->*get)(), [part = Ref<T>(found), set](Color const& to) {
                     if (part) (part.Get()->*set)(to);
                 }});
    };
    collect(&Graphic::Tint, &Graphic::SetTint);
    collect(&ShadowEffect::EffectColor, &ShadowEffect::SetEffectColor);
    collect(&ColorFXImageGroup::GroupColor, &ColorFXImageGroup::SetColor);
}

void TintGroup::CancelAllRunningTweens() { std::exchange(colorTintTween, {}).Cancel(); }

void TintGroup::FadeTo(Color const& factor, Tweening const& tweenParams) {
    if (!tintableComponents) ReinitializeComponents();
    auto const step = [self = Ref<TintGroup>(this), factor](float way) {
        if (!self) return;
        for (TintableComponent& entry : *self->tintableComponents) {
            Color const target = entry.BaseColor * factor;
            // The blend starts from the last colour applied, so a new fade goes on from where an
            // interrupted one stopped. An ease that swings below 0 or above 1 is held at the
            // present colour or the target.
            entry.CurrentColor = way >= 1 ? target : Lerp(entry.CurrentColor, target, std::max(way, 0.f));
            entry.apply(entry.CurrentColor);
        }
    };
    if (!tweenParams) return step(1);
    colorTintTween = Tweens::Value(Owner(), 0.f, 1.f, tweenParams->Time, step)
                         ->SetEase(tweenParams->EaseType)
                         .SetOnComplete(tweenParams->OnComplete);
}
