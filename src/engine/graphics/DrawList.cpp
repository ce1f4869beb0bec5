/*
 * Turns the canvas layers into a flat list of items in drawing order, each pointing to a scope
 * that holds what it shares with its surroundings. The list is rebuilt when the hierarchy version
 * or the layers change. Opacity and clips are worked out apart from that, in one pass over the
 * scopes, so fading or moving needs no new walk through the objects. Scopes refer to the one above
 * by index and stand behind it in the list.
 */
#include "engine/graphics/DrawList.h"

#include "engine/graphics/CanvasGroup.h"
#include "engine/graphics/Graphic.h"
#include "engine/graphics/RectMask.h"
#include "engine/graphics/ShapeMask.h"
#include "engine/layout/Canvas.h"
#include "engine/layout/Screen.h"
#include "engine/objects/Lifecycle.h"

namespace {
// What the drawing wants to know of a component.
enum class Part : std::uint8_t { None, Graphic, Canvas, Group, RectMask, ShapeMask };
}

// Asked once for each class: a cast takes far longer than this look-up.
static Part PartOf(Component const& component) {
    static std::unordered_map<std::type_info const*, Part> known;
    auto const [found, isNew] = known.try_emplace(&typeid(component), Part::None);
    // The casts run for the first object of a class, and derived classes get entries of their own.
    // A class that matches nothing is remembered as None.
    if (isNew) {
        if (dynamic_cast<Graphic const*>(&component)) found->second = Part::Graphic;
        if (dynamic_cast<Canvas const*>(&component)) found->second = Part::Canvas;
        if (dynamic_cast<CanvasGroup const*>(&component)) found->second = Part::Group;
        if (dynamic_cast<RectMask const*>(&component)) found->second = Part::RectMask;
        if (dynamic_cast<ShapeMask const*>(&component)) found->second = Part::ShapeMask;
    }
    return found->second;
}

int DrawList::AddScope(int above) {
    DrawScope scope;
    scope.above = above;
    // Starts with the shape depth of the scope above; Visit raises it where a shape mask begins.
    if (above >= 0) scope.shapes = scopes[static_cast<std::size_t>(above)].shapes;
    scopes.push_back(scope);
    return static_cast<int>(scopes.size()) - 1;
}

// A canvas with an order of its own leaves the masks above it, but not the groups.
int DrawList::ScopeAbove(SceneObject const* object) {
    if (!object) return AddScope(-1);
    // Goes up to the root before adding anything, so outer groups get their scopes first. Only
    // groups are gathered, and without an enabled one here the scope above is passed on.
    int const above = ScopeAbove(object->Parent());
    CanvasGroup const* const group = object->Get<CanvasGroup>();
    if (!group || !group->Enabled()) return above;
    int const scope = AddScope(above);
    scopes.back().group = group;
    return scope;
}

void DrawList::Visit(SceneObject& object, int scope, bool layerTop) {
    if (!object.ActiveInHierarchy() || object.Destroyed()) return;
    RectMask* rectMask = nullptr;
    ShapeMask const* shapeMask = nullptr;
    for (auto const& component : object.Components()) {
        if (!component->Enabled() || component->Destroyed()) continue;
        switch (PartOf(*component)) {
        case Part::Canvas:
            // Such a canvas is a layer itself and is visited from Refresh, so its whole branch is
            // left out here. As the top of a layer it must not stop its own visit.
            if (!layerTop && static_cast<Canvas&>(*component).SortsItself()) return;
            break;
        case Part::Group:
            scope = AddScope(scope);
            scopes.back().group = static_cast<CanvasGroup*>(component.get());
            break;
        case Part::RectMask: rectMask = static_cast<RectMask*>(component.get()); break;
        case Part::ShapeMask: shapeMask = static_cast<ShapeMask*>(component.get()); break;
        default: break;
        }
    }

    // Graphics wait for a second pass because a group or mask may come after them among the
    // components. The group's scope thus covers the object's own graphics too.
    std::size_t const first = items.size();
    for (auto const& component : object.Components())
        if (component->Enabled() && !component->Destroyed() && PartOf(*component) == Part::Graphic)
            items.push_back({static_cast<Graphic*>(component.get()), scope, DrawRole::Picture, shapeMask});
    // Without a shape mask the range is empty and drawShapes adds nothing.
    std::size_t const last = shapeMask ? items.size() : first;

    // The shapes are drawn once more before and after what they cut out.
    auto const drawShapes = [&](DrawRole role) {
        // The range was fixed before, so the copies added here are not copied again.
        for (std::size_t i = first; i < last; ++i) items.push_back({items[i].graphic, items[i].scope, role, shapeMask});
    };
    drawShapes(DrawRole::BeginsShape);
    // Masks apply to the children, not to the object's own graphics, which keep the scope from
    // before. An object with one masking graphic and one child gives picture, beginning, child,
    // ending.
    if (rectMask || last > first) {
        scope = AddScope(scope);
        scopes.back().mask = rectMask;
        if (last > first) ++scopes.back().shapes;
    }
    for (auto const& child : object.Children()) Visit(*child, scope, false);
    drawShapes(DrawRole::EndsShape);
}

bool DrawList::Refresh() {
    // Both must match: layers are compared by content and order, the hierarchy by its version.
    // False tells the caller that items and scopes are still the same ones.
    if (madeFor == Lifecycle::HierarchyVersion() && layers == Canvas::Layers()) return false;
    madeFor = Lifecycle::HierarchyVersion();
    layers = Canvas::Layers();
    items.clear();
    scopes.clear();
    for (Canvas* const layer : layers) Visit(layer->Owner(), ScopeAbove(layer->Owner().Parent()), true);
    return true;
}

void DrawList::RefreshScopes() {
    // One pass from front to back is enough, since the scope above has a lower index and is
    // already up to date.
    for (DrawScope& scope : scopes) {
        DrawScope const* const above = scope.above < 0 ? nullptr : &scopes[static_cast<std::size_t>(scope.above)];
        float opacity = above ? above->opacity : 1;
        Clip clip = above ? above->clip : Clip{};
        // A group of 0.5 inside one of 0.5 gives 0.25, or 0.5 if it ignores its parents. Clips are
        // inherited either way.
        if (scope.group) opacity = scope.group->Alpha() * (scope.group->IgnoresParentGroups() ? 1 : opacity);
        if (scope.mask) {
            Rect const area = scope.mask->Area();
            // The intersection means that a mask within a mask can narrow the area but not widen
            // it.
            Rect const left =
                Rect::FromCorners(Screen::FromWorld(area.Min()), Screen::FromWorld(area.Max())).Intersection(clip.area);
            clip = {left, scope.mask->Softness() * Screen::PixelsPerUnit(scope.mask->Transform().ToWorld())};
            // Culling gets the area that is left after the outer clips, turned back into world
            // space, and whether anything is left at all.
            scope.mask->CullRegistered(Rect::FromCorners(Screen::ToWorld(left.Min()), Screen::ToWorld(left.Max())),
                                       !left.Empty());
        }
        // Compared before the new values are stored below. Both flags are only raised here, so
        // changes from several refreshes add up.
        clipsMoved |= clip != scope.clip;
        scope.changed |= opacity != scope.opacity || clip != scope.clip;
        scope.opacity = opacity;
        scope.clip = clip;
    }
}
