// A picture on a grid whose four edges are Bézier curves between corners that can be moved: a banner that bends.
#pragma once
#include "engine/graphics/Image.h"

class CurvedImage : public Image {
public:
    // Top left, top right, bottom right, bottom left.
    struct Corner {
        Vector2 offset;     // from the rectangle's corner
        Vector2 inTangent;  // along the edge to the next corner
        Vector2 outTangent; // with which the edge from the corner before arrives
    };
    using Corners = std::array<Corner, 4>;

    Vector2 GetPosition(std::size_t index) const;
    void SetPosition(std::size_t index, Vector2 position);
    Vector2 GetInTangent(std::size_t index) const { return GetPosition(index) - corners.at(index).inTangent; }
    void SetInTangent(std::size_t index, Vector2 point);
    Vector2 GetOutTangent(std::size_t index) const { return GetPosition(index) + corners.at(index).outTangent; }
    void SetOutTangent(std::size_t index, Vector2 point);
    Corners const& GetCornerInfo() const { return corners; }
    void SetCornerInfo(Corners const& to);

    void BuildMesh(Mesh& mesh) override;

private:
    friend struct Describe<CurvedImage>;
    static constexpr float TANGENT_SCALE = 50;

    Vector2 OnEdge(std::size_t from, float way) const;
    Vector2 PointAt(float right, float down) const;

    int verticalSections = 1;
    int horizontalSections = 1;
    Corners corners{{{{}, {TANGENT_SCALE, 0}, {0, TANGENT_SCALE}},
                     {{}, {0, -TANGENT_SCALE}, {TANGENT_SCALE, 0}},
                     {{}, {-TANGENT_SCALE, 0}, {0, -TANGENT_SCALE}},
                     {{}, {0, TANGENT_SCALE}, {-TANGENT_SCALE, 0}}}};
};
