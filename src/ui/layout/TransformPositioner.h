// Puts a rectangle into one of the placements that its template lists.
#pragma once
#include "core/scene/LayoutExtensions.h"
#include "engine/objects/SceneObject.h"

class TransformPositioner : public Component {
public:
    // Nothing moves when there is no such placement.
    void SetPosition(std::string_view name);
    void SetPosition(int index);

private:
    friend struct Describe<TransformPositioner>;

    std::vector<UIPosition> positions;
    Ref<SceneObject> positionable;
};
