// A rectangle with round corners, with or without a border, sharp at every size and without a picture of its own.
#pragma once
#include "engine/graphics/Graphic.h"

class RoundedBox : public Graphic {
public:
    void SetRadius(float to);
    // A width of zero is no border.
    void SetBorder(float width, Color shade);

    void BuildMesh(Mesh& mesh) override;

private:
    friend struct Describe<RoundedBox>;

    float radius = 16;
    float borderWidth = 0;
    Color borderColor;
};
