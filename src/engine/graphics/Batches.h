// The vertices of everything on screen in one buffer, cut into as few drawing calls as their order allows: a call mixes
// several textures and clipping rectangles, and each vertex names its own.
#pragma once
#include "engine/graphics/DrawList.h"
#include "engine/graphics/Program.h"
#include "engine/values/Color.h"

class Mesh;

class Batches {
public:
    void Clear();
    // Appends the item behind everything so far.
    void Add(DrawItem& item, DrawScope const& scope, Mesh const& mesh);
    // The item has as many vertices and triangles as before, only other ones.
    void Replace(DrawItem const& item, DrawScope const& scope, Mesh const& mesh);

    // Sends what has changed to the GPU, then draws it all.
    void Draw();

    std::size_t CallCount() const { return calls.size(); }
    std::size_t VertexCount() const { return vertices.size(); }

private:
    struct PlainVertex {
        float x, y;
        float u, v;
        Color32 color;
        std::uint8_t texture, clip, unused[2];
    };
    struct Call {
        Material const* material = nullptr;
        Program const* program = nullptr; // the material's own
        DrawRole role = DrawRole::Picture;
        int shapes = 0;
        std::uint32_t firstVertex = 0;
        std::uint32_t firstIndex = 0;
        std::uint32_t indexCount = 0;
        std::uint32_t firstExtra = 0;
        int textureCount = 0;
        int clipCount = 0;
        bool clipped = false;
        float unit = 1;
        std::array<Texture const*, Program::maxTextures> textures{};
        std::array<Clip, Program::maxClips> clips{};

        // Where it is among the textures or clips of this call; below zero when there is no room for one more.
        int SlotOf(Texture const* texture);
        int SlotOf(Clip const& clip);
    };

    Call& CallFor(DrawItem& item, DrawScope const& scope);
    void WriteVertices(DrawItem const& item, DrawScope const& scope, Mesh const& mesh);
    void AddExtras(Program const& program, Mesh const& mesh);
    void ReadPictures() const;
    void Upload();
    void PointToVertices(Program const& program, Call const& call) const;
    void Issue(Call const& call);

    std::vector<PlainVertex> vertices;
    std::vector<std::uint32_t> indices; // counted from the first vertex of their call
    std::vector<Vector4> extras;        // what the programs of materials ask for
    std::vector<Call> calls;

    std::uint32_t changedFrom = 0;
    std::uint32_t changedTo = 0;
    bool allChanged = true;
    unsigned vertexBuffer = 0;
    unsigned indexBuffer = 0;
    unsigned extraBuffer = 0;
};
