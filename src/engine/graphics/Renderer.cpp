/*
 * Turns the list of graphics into batches and draws them. Prepare refreshes the list and rebuilds
 * dirty meshes, Compose places each item in pixels and updates the batches, and Draw sends them,
 * so they belong in that order. All share one Stage, whose orderChanged gathers reasons for a full
 * rebuild until Compose has done it; otherwise only the changed items are replaced.
 */
#include "engine/graphics/Renderer.h"

#include "engine/graphics/Batches.h"
#include "engine/graphics/Graphic.h"
#include "engine/graphics/ShapeMask.h"
#include "engine/layout/Screen.h"

namespace {
struct Stage {
    DrawList list;
    Batches batches;
    std::vector<DrawItem*> changed;
    bool orderChanged = true; // other graphics than last time, or with other textures or sizes
    Vector2 screen;
};
}

static Stage& Now() {
    static auto* const stage = new Stage; // outlives everything that may still be drawn
    return *stage;
}

void Renderer::Prepare() {
    Stage& stage = Now();
    // Added to the flag rather than assigned, so that a change found earlier isn't lost before
    // Compose.
    stage.orderChanged |= stage.list.Refresh();
    stage.list.RefreshScopes();
    for (DrawItem const& item : stage.list.items)
        if (item.graphic->meshDirty) item.graphic->RebuildMesh();
}

// The upright box around a turned rectangle, without visiting its corners. For 100 by 40 turned by
// 90 degrees, a and d are 0 and b and c are 1 and -1, so the half size is 20 by 50.
static Rect PixelBounds(Rect const& own, Affine const& place) {
    Vector2 const center = place(own.Center());
    Vector2 const half{(std::abs(place.a) * own.width + std::abs(place.c) * own.height) / 2,
                       (std::abs(place.b) * own.width + std::abs(place.d) * own.height) / 2};
    return Rect::FromCorners(center - half, center + half);
}

// Skips an item whose versions and scope are unchanged, except when its shape mask has just
// stopped showing it: then it must go on, to be taken out of the batches.
void Renderer::LookAt(DrawItem& item, DrawScope const& scope) {
    Graphic const& graphic = *item.graphic;
    RectTransform const& transform = graphic.Transform();
    bool const shown = item.role != DrawRole::Picture || !item.shape || item.shape->ShowsGraphic();
    if (item.transformVersion == transform.Version() && item.meshVersion == graphic.meshVersion &&
        item.materialVersion == graphic.materialVersion && !scope.changed && (shown || !item.visible))
        return;

    Stage& stage = Now();
    if (item.materialVersion != graphic.materialVersion) {
        auto texture = graphic.MainTexture();
        if (texture != item.texture || graphic.material != item.material) stage.orderChanged = true;
        item.texture = std::move(texture);
        item.material = graphic.material;
    }
    // World space has its origin in the middle of the screen, pixels in the lower left corner. The
    // scale comes from the height alone, so a wider screen shows more world.
    float const pixels = Screen::Size().y / Screen::worldHeight;
    item.place = Affine{pixels, 0, 0, pixels, Screen::Size().x / 2, Screen::Size().y / 2} * transform.ToWorld();
    // Only upright graphics are rounded; a turned one has no edges that could fall on whole
    // pixels.
    if (item.place.b == 0 && item.place.c == 0 && graphic.OnWholePixels())
        item.place.tx = std::round(item.place.tx), item.place.ty = std::round(item.place.ty);

    Rect const bounds = PixelBounds(graphic.bounds, item.place);
    bool const visible = shown && scope.opacity > 0 && !graphic.drawn.triangles.empty() &&
                         bounds.Overlaps({0, 0, stage.screen.x, stage.screen.y}) && bounds.Overlaps(scope.clip.area);
    // Appearing, vanishing or a new mesh alters what the batches hold, so replacing in place won't
    // do. A mere move or new colour gets by with the changed list.
    if (visible != item.visible || (visible && item.meshVersion != graphic.meshVersion)) stage.orderChanged = true;
    if (visible) stage.changed.push_back(&item);
    item.visible = visible;
    item.transformVersion = transform.Version();
    item.meshVersion = graphic.meshVersion;
    item.materialVersion = graphic.materialVersion;
}

void Renderer::Compose() {
    Stage& stage = Now();
    if (stage.screen != Screen::Size()) {
        stage.screen = Screen::Size();
        // A new size moves every item in pixels although its transform is the same; dropping the
        // remembered version gets LookAt past its early return.
        for (DrawItem& item : stage.list.items) item.transformVersion = 0;
    }
    // A mesh that was built may have changed the tree.
    if (stage.list.Refresh()) {
        stage.orderChanged = true;
        stage.list.RefreshScopes();
    }
    auto const scopeOf = [&](DrawItem const& item) -> DrawScope const& {
        return stage.list.scopes[static_cast<std::size_t>(item.scope)];
    };
    stage.changed.clear();
    for (DrawItem& item : stage.list.items) LookAt(item, scopeOf(item));
    // Only after the whole loop, since several items can share a scope and each has to see the
    // change.
    for (DrawScope& scope : stage.list.scopes) scope.changed = false;

    // Batches carry the clipping rectangles they were made with.
    stage.orderChanged |= std::exchange(stage.list.clipsMoved, false);
    if (stage.orderChanged) {
        stage.batches.Clear();
        for (DrawItem& item : stage.list.items)
            if (item.visible) stage.batches.Add(item, scopeOf(item), item.graphic->drawn);
    } else
        for (DrawItem const* const item : stage.changed)
            stage.batches.Replace(*item, scopeOf(*item), item->graphic->drawn);
    stage.orderChanged = false;
}

void Renderer::Draw() { Now().batches.Draw(); }

Renderer::Figures Renderer::LastDrawing() {
    Stage const& stage = Now();
    auto const visible =
        std::count_if(stage.list.items.begin(), stage.list.items.end(), [](auto& i) { return i.visible; });
    return {stage.batches.CallCount(), static_cast<std::size_t>(visible), stage.batches.VertexCount()};
}
