/*
 * Builds and edits the vertex streams of a mesh, which may be shorter than the positions. Get
 * fills in defaults for what a stream lacks, and Set lengthens a stream only for a value that
 * differs from its default. AddBetween relies on both, so cutting a plain picture doesn't bring it
 * normals or tangents.
 */
#include "engine/graphics/Mesh.h"

void Mesh::Clear() {
    positions.clear();
    colors.clear();
    // Clearing a vector keeps its memory, so the next build can reuse it.
    for (auto& stream : uv) stream.clear();
    normals.clear();
    tangents.clear();
    triangles.clear();
}

std::uint32_t Mesh::AddVertex(Vector3 position, Color32 color, Vector4 uv0) {
    auto const index = static_cast<std::uint32_t>(positions.size());
    positions.push_back(position);
    // Brings the stream level with the earlier vertices, so the new colour gets the same index as
    // its position: with four positions and no colours, four defaults go in before it.
    colors.resize(index);
    colors.push_back(color);
    uv[0].resize(index);
    uv[0].push_back(uv0);
    return index;
}

std::uint32_t Mesh::AddVertex(Vertex const& vertex) {
    // Colour and first coordinate always get an entry; Set then adds the rest only where it isn't
    // default.
    std::uint32_t const index = AddVertex(vertex.position, vertex.color, vertex.uv[0]);
    Set(index, vertex);
    return index;
}

static Vector4 Between(Vector4 a, Vector4 b, float t) {
    return {Lerp(a.x, b.x, t), Lerp(a.y, b.y, t), Lerp(a.z, b.z, t), Lerp(a.w, b.w, t)};
}
static Vector3 Between(Vector3 a, Vector3 b, float t) {
    return {Lerp(a.x, b.x, t), Lerp(a.y, b.y, t), Lerp(a.z, b.z, t)};
}
static Color32 Between(Color32 a, Color32 b, float t) {
    auto const mix = [&](std::uint8_t from, std::uint8_t to) {
        // Rounded, not cut off: a quarter of the way from 10 to 20 is 12.5 and becomes 13.
        return static_cast<std::uint8_t>(std::lround(Lerp(from, to, t)));
    };
    return {mix(a.r, b.r), mix(a.g, b.g), mix(a.b, b.b), mix(a.a, b.a)};
}

std::uint32_t Mesh::AddBetween(std::uint32_t from, std::uint32_t to, float way) {
    // Copies, because adding the new vertex may move the streams in memory.
    Vertex const a = Get(from), b = Get(to);
    Vertex vertex;
    vertex.position = Between(a.position, b.position, way);
    vertex.color = Between(a.color, b.color, way);
    for (std::size_t i = 0; i < uv.size(); ++i) vertex.uv[i] = Between(a.uv[i], b.uv[i], way);
    vertex.normal = Between(a.normal, b.normal, way);
    vertex.tangent = Between(a.tangent, b.tangent, way);
    return AddVertex(vertex);
}

void Mesh::AddTriangle(std::uint32_t a, std::uint32_t b, std::uint32_t c) {
    triangles.insert(triangles.end(), {a, b, c});
}

void Mesh::AddQuad(Rect const& place, Rect const& texture, Color32 color) {
    Vector2 const low = place.Min(), high = place.Max();
    Vector2 const uvLow = texture.Min(), uvHigh = texture.Max();
    std::uint32_t const first = AddVertex({low.x, low.y, 0}, color, {uvLow.x, uvLow.y, 0, 0});
    AddVertex({low.x, high.y, 0}, color, {uvLow.x, uvHigh.y, 0, 0});
    AddVertex({high.x, high.y, 0}, color, {uvHigh.x, uvHigh.y, 0, 0});
    AddVertex({high.x, low.y, 0}, color, {uvHigh.x, uvLow.y, 0, 0});
    // Both triangles run the same way round and share the diagonal from bottom left to top right.
    // Counting from first lets quads be added to a filled mesh.
    AddTriangle(first, first + 1, first + 2);
    AddTriangle(first + 2, first + 3, first);
}

template <class T> static T ValueAt(std::vector<T> const& stream, std::size_t index, T const& otherwise) {
    return index < stream.size() ? stream[index] : otherwise;
}

Vertex Mesh::Get(std::size_t index) const {
    Vertex vertex;
    // An index without a position throws; the other streams fall back to their defaults.
    vertex.position = positions.at(index);
    vertex.color = ValueAt(colors, index, vertex.color);
    for (std::size_t i = 0; i < uv.size(); ++i) vertex.uv[i] = ValueAt(uv[i], index, {});
    vertex.normal = ValueAt(normals, index, vertex.normal);
    vertex.tangent = ValueAt(tangents, index, vertex.tangent);
    return vertex;
}

// A stream grows only for a value that its missing end doesn't stand for.
template <class T> static void Put(std::vector<T>& stream, std::size_t index, T const& value, T const& otherwise) {
    // Writing index 5 into a stream of two makes it six long, with defaults at 2 to 4. Within the
    // stream a default is written like any other value.
    if (index >= stream.size()) {
        if (value == otherwise) return;
        stream.resize(index + 1, otherwise);
    }
    stream[index] = value;
}

void Mesh::Set(std::size_t index, Vertex const& vertex) {
    // Must hold the same defaults that Get fills in, or a vertex read and written back would
    // change.
    static Vertex const plain;
    positions.at(index) = vertex.position;
    Put(colors, index, vertex.color, plain.color);
    for (std::size_t i = 0; i < uv.size(); ++i) Put(uv[i], index, vertex.uv[i], {});
    Put(normals, index, vertex.normal, plain.normal);
    Put(tangents, index, vertex.tangent, plain.tangent);
}
