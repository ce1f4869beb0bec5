/*
 * Shows a sprite on an icon and, when asked, waits frame by frame until it is near its target,
 * then creates the effect there.
 */
#include "ui/animators/FlyingObject.h"

#include "engine/assets/Registered.h"
#include "engine/assets/Template.h"
#include "engine/graphics/Image.h"

template <> struct Describe<FlyingObject> {
    static constexpr std::string_view name = "FlyingObject";
    static constexpr FieldList fields{Member<&FlyingObject::currencyDictionary>, Member<&FlyingObject::icon>,
                                      Member<&FlyingObject::effect>};
};
template struct Registered<FlyingObject>;

void FlyingObject::SetSprite(std::string_view key) { SetSprite(currencyDictionary->Get(key)); }
void FlyingObject::SetSprite(std::shared_ptr<Sprite const> sprite) { icon->SetSprite(std::move(sprite)); }

void FlyingObject::PlayEffectOnTarget(SceneObject& target) {
    // Without an effect there is nothing to wait for.
    if (effect && Owner().ActiveInHierarchy()) StartRoutine(AwaitArrival(target));
}

// Holds a Ref across the frames, so that a target destroyed meanwhile ends the wait without an
// effect.
Routine FlyingObject::AwaitArrival(Ref<SceneObject> target) {
    constexpr float nearInWorldUnits = 1.5f;
    while (target && (target->Transform().Position() - Transform().Position()).Length() > nearInWorldUnits)
        co_await NextFrame();
    if (target) effect->Instantiate(target.Get());
}
