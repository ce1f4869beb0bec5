// The triangles a graphic is drawn with, in its own space. What a stream lacks at the end counts as its default, so a
// plain picture fills only positions, colours and the first texture coordinate.
#pragma once
#include <array>
#include <cstdint>
#include <vector>

#include "engine/values/Color.h"
#include "engine/values/Geometry.h"

// One corner with everything it can carry: for effects that edit a mesh vertex by vertex.
struct Vertex {
    Vector3 position;
    Color32 color;
    std::array<Vector4, 4> uv{};
    Vector3 normal{0, 0, -1};
    Vector4 tangent{1, 0, 0, -1};
};

class Mesh {
public:
    std::vector<Vector3> positions;
    std::vector<Color32> colors;
    std::array<std::vector<Vector4>, 4> uv;
    std::vector<Vector3> normals;
    std::vector<Vector4> tangents;
    std::vector<std::uint32_t> triangles;

    std::size_t VertexCount() const { return positions.size(); }
    void Clear();

    // Returns the new vertex's index.
    std::uint32_t AddVertex(Vector3 position, Color32 color, Vector4 uv0 = {});
    std::uint32_t AddVertex(Vertex const& vertex);
    // On the way from one vertex to another, with everything they carry in between.
    std::uint32_t AddBetween(std::uint32_t from, std::uint32_t to, float way);
    void AddTriangle(std::uint32_t a, std::uint32_t b, std::uint32_t c);
    // Bottom left, top left, top right, bottom right.
    void AddQuad(Rect const& place, Rect const& texture, Color32 color);

    Vertex Get(std::size_t index) const;
    void Set(std::size_t index, Vertex const& vertex);
};
