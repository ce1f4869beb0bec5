/*
 * Hands its own object to Destroy at the start, with destroyTime as the delay.
 */
#include "ui/animators/AutoDestroy.h"

#include "engine/assets/Registered.h"

template <> struct Describe<AutoDestroy> {
    static constexpr std::string_view name = "AutoDestroy";
    static constexpr FieldList fields{Member<&AutoDestroy::destroyTime>};
};
template struct Registered<AutoDestroy>;

void AutoDestroy::Start() { Destroy(Owner(), destroyTime); }
