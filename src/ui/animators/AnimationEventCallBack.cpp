/*
 * Registers the component together with its operation, so that an animation's event can call
 * AnimationEvent by name.
 */
#include "ui/animators/AnimationEventCallBack.h"

#include "engine/assets/Registered.h"

template <> struct Describe<AnimationEventCallBack> {
    static constexpr std::string_view name = "AnimationEventCallBack";
    static constexpr FieldList<> fields{};
    static constexpr FieldList operations{Operation{"AnimationEvent", &AnimationEventCallBack::AnimationEvent}};
};
template struct Registered<AnimationEventCallBack>;
