// Something that is to stand out above a shade: whether it takes taps there, and how its canvas must sort for that.
#pragma once
#include "engine/objects/SceneObject.h"

#include <optional>

struct CanvasProperties {
    bool OverrideSortOrder = false;
    int SortOrder = 0;
};

struct ShowableObject {
    Ref<SceneObject> Object;
    bool Interactable = false;
    std::optional<CanvasProperties> CanvasPropertiesToForce;
};
