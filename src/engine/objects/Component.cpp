/*
 * Ties a component to its object and passes the work on to Lifecycle and Routines. Without an
 * object, Owner and Transform throw, while ActiveAndEnabled is false.
 */
#include "engine/objects/Component.h"

#include "engine/frame/Routine.h"
#include "engine/objects/Lifecycle.h"

SceneObject& Component::Owner() const {
    if (!owner) throw MissingReference();
    return *owner;
}
RectTransform& Component::Transform() const { return Owner().Transform(); }

void Component::SetEnabled(bool on) {
    if (on == enabled) return;
    enabled = on;
    // Without an owner only the flag is kept.
    if (owner) Lifecycle::EnabledChanged(*this);
}
bool Component::ActiveAndEnabled() const { return enabled && owner && owner->ActiveInHierarchy(); }

RoutineHandle Component::StartRoutine(Routine routine) { return Routines::Start(*this, std::move(routine)); }
// Stops the handle's routine without asking which component started it.
void Component::StopRoutine(RoutineHandle const& routine) { routine.Stop(); }
void Component::StopAllRoutines() { Routines::StopAllOf(*this); }

std::string_view Component::TypeName() const { return type ? std::string_view(type->name) : "Component"; }
