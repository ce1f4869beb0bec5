/*
 * Turns presses and releases into calls of Show, one for each real change, and keeps the latest
 * request made while the object is inactive until OnEnable.
 */
#include "ui/buttons/PressStateButton.h"

#include "engine/objects/SceneObject.h"

void PressStateButton::OnEnable() {
    if (pending) Change(*pending);
}

void PressStateButton::Change(bool held) {
    // A newer request replaces a waiting one: a press and a release while the object is off leave
    // false, and if it was not pressed before, Show is not called.
    pending.reset();
    if (!Owner().ActiveInHierarchy())
        pending = held;
    else if (std::exchange(pressed, held) != held)
        Show(held);
}
