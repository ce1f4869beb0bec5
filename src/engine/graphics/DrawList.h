// What is drawn, back to front, and what the parts of the tree have in common. It is made anew only when the tree has
// changed; between two frames it remembers how each graphic was drawn.
#pragma once
#include <memory>
#include <vector>

#include "engine/values/Geometry.h"

class Canvas;
class CanvasGroup;
class Graphic;
class Material;
class RectMask;
class SceneObject;
class ShapeMask;
class Texture;

// In pixels.
struct Clip {
    Rect area{-1e6f, -1e6f, 2e6f, 2e6f};
    Vector2 softness;

    bool operator==(Clip const&) const = default;
    bool Everything() const { return *this == Clip{}; }
};

// The groups and masks that graphics stand in.
struct DrawScope {
    int above = -1;
    CanvasGroup const* group = nullptr;
    RectMask* mask = nullptr;
    int shapes = 0; // how many shape masks cut it out

    float opacity = 1;
    Clip clip;
    bool changed = true;
};

enum class DrawRole : std::uint8_t { Picture, BeginsShape, EndsShape };

struct DrawItem {
    Graphic* graphic;
    int scope;
    DrawRole role = DrawRole::Picture;
    ShapeMask const* shape = nullptr;

    // How it was last seen.
    std::uint32_t transformVersion = 0;
    std::uint32_t meshVersion = 0;
    std::uint32_t materialVersion = 0;
    bool visible = false;
    Affine place; // from its own space to pixels
    std::shared_ptr<Material const> material;
    std::shared_ptr<Texture const> texture;

    // Where it is in the buffers.
    std::uint32_t firstVertex = 0;
    std::uint32_t vertexCount = 0;
    std::uint8_t textureSlot = 0;
    std::uint8_t clipSlot = 0;
};

class DrawList {
public:
    std::vector<DrawItem> items;
    std::vector<DrawScope> scopes;
    bool clipsMoved = false; // since the last drawing

    // True when the tree had changed, and all is to be looked at again.
    bool Refresh();
    // Works out opacity and clipping, and tells those who want to know what is clipped away.
    void RefreshScopes();

private:
    void Visit(SceneObject& object, int scope, bool layerTop);
    int AddScope(int above);
    int ScopeAbove(SceneObject const* object);

    std::uint32_t madeFor = 0;
    std::vector<Canvas*> layers;
};
