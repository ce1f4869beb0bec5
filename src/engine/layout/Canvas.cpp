/*
 * Keeps one shared list of the enabled canvases and derives from it the sorted layers. Whatever
 * may alter the order only sets a flag, and the next call of Layers() sorts again. Apart from
 * that, a canvas without another above it is sized and scaled to the screen when it is enabled,
 * gets another parent or the window is resized.
 */
#include "engine/layout/Canvas.h"

#include "engine/assets/Registered.h"
#include "engine/layout/CanvasScaler.h"
#include "engine/layout/Screen.h"
#include "engine/objects/Lifecycle.h"
#include "engine/objects/Scene.h"

template <> struct Describe<Canvas> {
    static constexpr std::string_view name = "Canvas";
    static constexpr FieldList fields{
        Member<&Canvas::sortingOrder>,
        Member<&Canvas::overrideSorting>,
        Member<&Canvas::tappable>,
    };
};
template struct Registered<Canvas>;

namespace {
// All enabled canvases, and those that sort themselves in their order.
struct Surfaces {
    std::vector<Canvas*> enabled;
    std::vector<Canvas*> layers;
    std::unordered_set<SceneObject const*> ofLayers; // their objects
    // The hierarchy version at the last sort: a move in the tree can reorder canvases of equal
    // order without a call to any of them.
    std::uint32_t sortedFor = 0;
    bool changed = true;
};
}
static Surfaces& All() {
    static Surfaces surfaces;
    return surfaces;
}

void Canvas::SetSortingOrder(int to) {
    sortingOrder = to;
    All().changed = true;
}
void Canvas::SetOverrideSorting(bool on) {
    overrideSorting = on;
    All().changed = true;
}

Canvas* Canvas::Of(SceneObject const& object) { return object.GetAbove<Canvas>(); }
bool Canvas::IsRoot() const { return !Owner().Parent() || !Of(*Owner().Parent()); }
Canvas& Canvas::Root() {
    Canvas* root = this;
    while (SceneObject* const above = root->Owner().Parent()) {
        // The search starts at the parent, since Of() also finds a canvas on the object itself and
        // would never get further.
        Canvas* const next = Of(*above);
        if (!next) break;
        root = next;
    }
    return *root;
}

// The way down to an object, by scene and places among siblings: sorts as the hierarchy does.
static std::vector<std::size_t> PlaceInHierarchy(SceneObject const& object) {
    std::vector<std::size_t> place;
    for (SceneObject const* at = &object; at; at = at->Parent()) place.push_back(at->SiblingIndex());
    auto const scenes = Scenes::Loaded();
    auto const scene = std::find_if(scenes.begin(), scenes.end(), [&](auto& s) { return s.get() == object.InScene(); });
    // The scene goes in last and so comes first once reversed: the second child of the first root
    // in the first scene gives 0, 0, 1. A scene that is not in the list counts as behind the
    // others.
    place.push_back(static_cast<std::size_t>(scene - scenes.begin()));
    std::reverse(place.begin(), place.end());
    return place;
}

// The result is the shared list itself, so a later call or a canvas being disabled changes it
// under whoever still holds it.
std::vector<Canvas*> const& Canvas::Layers() {
    Surfaces& surfaces = All();
    if (!surfaces.changed && surfaces.sortedFor == Lifecycle::HierarchyVersion()) return surfaces.layers;
    surfaces.changed = false;
    surfaces.sortedFor = Lifecycle::HierarchyVersion();

    std::vector<std::tuple<int, std::vector<std::size_t>, Canvas*>> order;
    for (Canvas* const canvas : surfaces.enabled)
        if (canvas->SortsItself()) order.emplace_back(canvas->sortingOrder, PlaceInHierarchy(canvas->Owner()), canvas);
    // Compares the order first, then the places number by number. A parent's place is the
    // beginning of its child's, so with equal orders the parent comes first and is drawn below.
    std::sort(order.begin(), order.end());
    surfaces.layers.clear();
    surfaces.ofLayers.clear();
    for (auto const& entry : order) {
        surfaces.layers.push_back(std::get<Canvas*>(entry));
        surfaces.ofLayers.insert(&surfaces.layers.back()->Owner());
    }
    return surfaces.layers;
}

bool Canvas::IsLayer(SceneObject const& object) {
    Layers(); // brought up to date
    return All().ofLayers.contains(&object);
}

void Canvas::FitToScreen() {
    if (!IsRoot()) return;
    CanvasScaler const* const scaler = Owner().Get<CanvasScaler>();
    float const pixelsPerUnit =
        CanvasScaler::PixelsPerUnit(Screen::Size(), scaler && scaler->Enabled() ? scaler->MatchWidthOrHeight() : 1);
    // Makes the canvas as high as the visible world for any match: its height in units is the
    // screen's divided by pixelsPerUnit, which cancels out here.
    float const scale = pixelsPerUnit * Screen::worldHeight / Screen::Size().y;
    RectTransform& place = Transform();
    place.SetPivot({0.5f, 0.5f});
    place.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    place.SetSizeDelta(Screen::Size() / pixelsPerUnit);
    place.SetScale({scale, scale});
    place.SetPosition({0, 0});
}

float Canvas::ScaleFactor() const { return Screen::PixelsPerUnit(Transform().ToWorld()); }

void Canvas::OnEnable() {
    All().enabled.push_back(this);
    All().changed = true;
    FitToScreen();
}
void Canvas::OnDisable() {
    std::erase(All().enabled, this);
    // Taken out at once, so that the list holds no pointer to a disabled canvas until the next
    // sort. The set of objects may lag behind, as IsLayer() sorts before it looks.
    std::erase(All().layers, this);
    All().changed = true;
}
void Canvas::OnParentChanged() {
    All().changed = true;
    FitToScreen();
}
void Canvas::FieldsChanged() { All().changed = true; }

static ListenerToken const fitting = Screen::Resized().Add([] {
    // Counts by index and reads the size anew each time, since a list that grows meanwhile would
    // invalidate iterators.
    for (std::size_t i = 0; i < All().enabled.size(); ++i) All().enabled[i]->FitToScreen();
});
