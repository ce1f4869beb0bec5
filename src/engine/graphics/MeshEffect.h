// Changes how the graphic beside it is drawn: under a shadow, along a gradient. Whenever the effect changes, comes or
// goes, the graphic builds its mesh anew.
#pragma once
#include "engine/graphics/Graphic.h"

class MeshEffect : public Component, public IMeshEffect {
public:
    void OnEnable() override { MarkGraphicDirty(); }
    void OnDisable() override { MarkGraphicDirty(); }
    void FieldsChanged() override { MarkGraphicDirty(); }

protected:
    void MarkGraphicDirty();
};
