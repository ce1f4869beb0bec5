// Whatever is drawn on a canvas: it builds a mesh when it was marked dirty, effects beside it may edit or replace that
// mesh, and the renderer draws the meshes of a canvas in hierarchy order with as few calls as it can.
#pragma once
#include <memory>

#include "engine/graphics/Mesh.h"
#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"

template <class T> struct Describe;
class Material;
class Texture;

// A component beside a graphic that edits its mesh; several work in their order on the object.
class IMeshEffect {
public:
    virtual ~IMeshEffect() = default;
    virtual void ModifyMesh(Mesh& mesh) = 0;
};

class Graphic : public Component {
public:
    Color Tint() const { return color; }
    void SetTint(Color to);
    void SetAlpha(float alpha) { SetTint(color.WithAlpha(alpha)); }

    // None means the plain one that all share.
    std::shared_ptr<Material> const& OwnMaterial() const { return material; }
    void SetMaterial(std::shared_ptr<Material> to);

    // Whether taps stop here.
    bool Tappable() const { return tappable; }
    void SetTappable(bool on) { tappable = on; }

    // The mesh, or only the material and texture, are made anew before the next drawing.
    void MarkDirty() {
        meshDirty = true;
        MarkMaterialDirty();
    }
    void MarkMaterialDirty() { ++materialVersion; }

    // Fills an empty mesh; a plain graphic is one rectangle in its colour.
    virtual void BuildMesh(Mesh& mesh);
    // After the effects: what lies under the edited mesh, such as the shadow of a text.
    virtual void FinishMesh(Mesh&) {}
    // Its origin is moved to whole pixels where it stands upright, so that small letters stay sharp while they scroll.
    virtual bool OnWholePixels() const { return false; }
    // What the mesh is drawn with; none is plain white.
    virtual std::shared_ptr<Texture const> MainTexture() const { return nullptr; }
    // Whether a tap at this point, in the own space, hits; the rectangle was tested already.
    virtual bool Hits(Vector2) const { return true; }

    void OnRectangleChanged() override { MarkDirty(); }
    void FieldsChanged() override { MarkDirty(); }

protected:
    Color color;
    std::shared_ptr<Material> material;
    bool tappable = true;

private:
    friend class Renderer;
    friend struct Describe<Graphic>;
    void RebuildMesh();

    Mesh drawn;
    Rect bounds; // of the mesh, in the own space
    std::uint32_t meshVersion = 0;
    std::uint32_t materialVersion = 1;
    bool meshDirty = true;
};
