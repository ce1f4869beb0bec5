// The base of pictures that hand something to their shader with every vertex: the picture is laid out as usual, simple
// or sliced, and each vertex then passes through `ModifyVertex`.
#pragma once
#include "engine/graphics/Image.h"

class ImageExtender : public Image {
public:
    Sprite const* ActiveSprite() const { return ShownSprite(); }
    void BuildMesh(Mesh& mesh) override;

protected:
    virtual void ModifyVertex(Vertex&) const {}
    // Where the picture lies in the element and in its texture.
    Rect DrawingRect() const;
    Rect TextureRect() const { return ActiveSprite() ? ActiveSprite()->ElementUv() : Rect{0, 0, 1, 1}; }
    // A vertex at a point of the drawing rectangle, with the texture coordinate that belongs there.
    std::uint32_t AddVertexAt(Mesh& mesh, Vector2 point, Color const& shade) const;
};
