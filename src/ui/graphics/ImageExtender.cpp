/*
 * Runs each vertex of a finished image mesh through a hook for subclasses, and lets them add
 * vertices whose texture coordinates follow from their place.
 */
#include "ui/graphics/ImageExtender.h"

#include "core/scene/ImageElementExtensions.h"

void ImageExtender::BuildMesh(Mesh& mesh) {
    Image::BuildMesh(mesh);
    for (std::size_t i = 0; i < mesh.VertexCount(); ++i) {
        Vertex vertex = mesh.Get(i);
        ModifyVertex(vertex);
        mesh.Set(i, vertex);
    }
}

Rect ImageExtender::DrawingRect() const { return ImageExtensions::GetAspectAdjustedPixelRect(*this); }

std::uint32_t ImageExtender::AddVertexAt(Mesh& mesh, Vector2 point, Color const& shade) const {
    Rect const place = DrawingRect(), uv = TextureRect();
    // Without width or height the share is 0 instead of a division by zero. In a place that starts
    // at 10 and is 40 wide, x 30 gives 0.5.
    auto const along = [](float offset, float length) { return length > 0 ? offset / length : 0; };
    return mesh.AddVertex({point.x, point.y, 0}, shade.ToBytes(),
                          {LerpClamped(uv.x, uv.Max().x, along(point.x - place.x, place.width)),
                           LerpClamped(uv.y, uv.Max().y, along(point.y - place.y, place.height)), 0, 0});
}
