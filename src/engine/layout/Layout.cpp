/*
 * Lays out dirty objects in rounds. MarkDirty() puts an object on a waiting list, and Settle()
 * moves that list into levels by depth. For widths and then for heights, wanted sizes are
 * collected from the deepest level up and given out from the top down. Each object's LayoutNode
 * holds the cached sizes, the last size seen, and the flags that keep it from being listed twice.
 */
#include "engine/layout/Layout.h"

#include "engine/frame/Guard.h"
#include "engine/layout/ILayoutArranger.h"
#include "engine/layout/LayoutNode.h"
#include "engine/objects/Lifecycle.h"

namespace {
struct Work {
    // References instead of pointers, as an object may be destroyed between being marked and being
    // laid out.
    std::vector<Ref<SceneObject>> waiting;
    // The objects of the round under way, by their depth in the tree.
    std::vector<std::vector<SceneObject*>> levels;
    // Set while a round runs, so that a nested Settle() returns at once.
    bool arranging = false;
};
}
static Work& Pending() {
    static Work work;
    return work;
}

static std::size_t Index(Axis axis) { return static_cast<std::size_t>(axis); }

// Calls `visit` with every enabled component that takes this part in layout. One that throws is reported, and the rest
// is laid out all the same.
template <auto role, class Visit> static void ForEach(SceneObject const& object, Visit&& visit) {
    for (auto const& component : object.Components()) {
        // The role is a member of the component's type: a function that casts to the interface, or
        // null for a type without that role.
        auto const as = component->Type().*role;
        if (!as || !component->Enabled() || component->Destroyed()) continue;
        try {
            visit(*as(*component));
        } catch (...) {
            ReportCaught("layout of " + object.Path() + " " + std::string(component->TypeName()));
        }
    }
}
template <class Visit> static void ForEachElement(SceneObject const& object, Visit&& visit) {
    ForEach<&ComponentType::layoutElement>(object, visit);
}
template <class Visit> static void ForEachArranger(SceneObject const& object, Visit&& visit) {
    ForEach<&ComponentType::layoutArranger>(object, visit);
}

bool Layout::TakesPart(SceneObject const& child) {
    if (!child.ActiveSelf() || child.Destroyed()) return false;
    bool ignored = false;
    // One element that ignores layout is enough to take the object out of its group.
    ForEachElement(child, [&](ILayoutElement& element) { ignored |= element.IgnoresLayout(); });
    return !ignored;
}

static bool Arranges(SceneObject const& object) {
    bool any = false;
    ForEachArranger(object, [&](ILayoutArranger&) { any = true; });
    return any;
}
static bool PlacesChildren(SceneObject const& object) {
    bool any = false;
    ForEachArranger(object, [&](ILayoutArranger& arranger) { any |= arranger.PlacesChildren(); });
    return any;
}

// The group that an object stands in, or none.
static SceneObject* GroupOf(SceneObject const& object) {
    SceneObject* const parent = object.Parent();
    // An object that is inactive or ignores layout has no group here, even below a parent that
    // places children.
    return parent && PlacesChildren(*parent) && Layout::TakesPart(object) ? parent : nullptr;
}

bool Layout::SizedByGroup(SceneObject const& object, Axis axis) {
    SceneObject const* const group = GroupOf(object);
    bool sized = false;
    if (group) ForEachArranger(*group, [&](ILayoutArranger& arranger) { sized |= arranger.SizesChildren(axis); });
    return sized;
}

void Layout::MarkDirty(SceneObject& object) {
    LayoutNode& node = object.NodeInLayout();
    // Forgets both axes before the early return, so that an object already waiting, or one that is
    // never queued, is still asked afresh the next time.
    node.known = {};
    if (node.waiting || (!Arranges(object) && !GroupOf(object))) return;
    node.waiting = true;
    Pending().waiting.push_back(&object);
}

// Of one value of the sizes: the highest priority counts, and among equals the largest.
namespace {
// Minimum, preferred and flexible each have their own, so they may come from different components.
// After 50 at priority 0, a 30 at priority 1 wins, and then a 40 at priority 1 replaces it. Values
// below zero are no answer and do not count, whatever their priority.
struct Strongest {
    float value = -1;
    int priority = 0;

    void Hear(float sizes, int from) {
        if (sizes < 0 || (value >= 0 && (from < priority || (from == priority && sizes <= value)))) return;
        value = sizes;
        priority = from;
    }
    float OrZero() const { return std::max(value, 0.f); }
};
}

// The size an object has without any layout: as it stood before the first one, or as the game has set it since.
static float OwnSize(SceneObject& object, Axis axis) {
    float& own = Along(axis, object.NodeInLayout().own);
    // Below zero means not yet noted. It is kept from then on, since the transform will soon hold
    // what a group has given.
    if (own < 0) own = Along(axis, object.Transform().Size());
    return own;
}

static LayoutSizes Ask(SceneObject& object, Axis axis) {
    Strongest min, preferred, flexible;
    ForEachElement(object, [&](ILayoutElement& element) {
        LayoutSizes const sizes = element.Sizes(axis);
        int const priority = element.LayoutPriority();
        min.Hear(sizes.min, priority);
        preferred.Hear(sizes.preferred, priority);
        flexible.Hear(sizes.flexible, priority);
    });
    // Only when no element has any answer does the object's own size count; a single answer leaves
    // the other values at zero.
    if (min.value < 0 && preferred.value < 0 && flexible.value < 0) {
        float const own = OwnSize(object, axis);
        return {own, own, 0};
    }
    // The preferred size is never below the minimum: 80 and 50 become 80 and 80.
    return {min.OrZero(), std::max(min.OrZero(), preferred.OrZero()), flexible.OrZero()};
}

LayoutSizes Layout::SizesOf(SceneObject& object, Axis axis) {
    LayoutNode& node = object.NodeInLayout();
    // A height is valid only for the width it was asked with, so another width discards the cached
    // one even if nobody marked the object dirty.
    float const width = axis == Axis::Vertical ? object.Transform().Size().x : 0;
    if (node.known[Index(axis)] && (axis == Axis::Horizontal || width == node.widthAsked))
        return node.sizes[Index(axis)];
    if (axis == Axis::Vertical) node.widthAsked = width;
    node.sizes[Index(axis)] = Ask(object, axis);
    node.known[Index(axis)] = true;
    return node.sizes[Index(axis)];
}

Vector2 Layout::PreferredSize(SceneObject& object) {
    return {SizesOf(object, Axis::Horizontal).preferred, SizesOf(object, Axis::Vertical).preferred};
}

static void Queue(SceneObject& object) {
    LayoutNode& node = object.NodeInLayout();
    // An inactive object is dropped, not kept for later; it has to be marked again once it is
    // active.
    if (node.queued || !object.ActiveInHierarchy()) return;
    node.queued = true;
    std::size_t depth = 0;
    for (SceneObject const* above = object.Parent(); above; above = above->Parent()) ++depth;
    auto& levels = Pending().levels;
    // May move the inner lists while a pass walks through them, which is why the passes go by
    // index and hold no reference to a level.
    if (levels.size() <= depth) levels.resize(depth + 1);
    levels[depth].push_back(&object);
}

void Layout::Place(SceneObject& child, Axis axis, float offset, float size) {
    RectTransform& place = child.Transform();
    // Offsets count from the left and from the top, and y grows upwards, so the upper edge is
    // anchor 1.
    float const edge = axis == Axis::Horizontal ? 0 : 1;
    bool const stretched = Along(axis, place.AnchorMin()) != Along(axis, place.AnchorMax());
    // Between stretched anchors the size delta is only the difference to the parent, so the real
    // size is taken before the anchors are joined.
    float const before = stretched ? Along(axis, place.Size()) : Along(axis, place.SizeDelta());
    float const after = size < 0 ? before : size;

    Vector2 min = place.AnchorMin(), max = place.AnchorMax();
    Vector2 delta = place.SizeDelta(), position = place.AnchoredPosition();
    Along(axis, min) = Along(axis, max) = edge;
    Along(axis, delta) = after;
    // Turns the offset of an edge into the place of the pivot: 20 from the top, 100 high and with
    // the pivot in the middle gives -20 - 50 = -70.
    Along(axis, position) =
        axis == Axis::Horizontal ? offset + after * place.Pivot().x : -offset - after * (1 - place.Pivot().y);
    place.SetAnchors(min, max);
    place.SetSizeDelta(delta);
    place.SetAnchoredPosition(position);

    LayoutNode& node = child.NodeInLayout();
    // A child of the same size has nothing to arrange anew, so the work does not spread below it.
    if (after == Along(axis, node.size)) return;
    // Noted as given by layout; SizeChanged() would otherwise take it for a size set from outside.
    Along(axis, node.size) = after;
    // Children lie one level deeper, so the pass from the top down still reaches this one.
    Queue(child);
}

// Whether what this group wants altogether makes a difference to anybody.
static bool SizesMatter(SceneObject const& group, Axis axis) {
    bool counts = GroupOf(group) != nullptr;
    ForEachArranger(group, [&](ILayoutArranger& arranger) { counts |= arranger.FollowsContent(axis); });
    return counts;
}

static bool ArrangeAlone(SceneObject& child, SceneObject const& group, Axis axis) {
    bool alone = false;
    // Asks every arranger, even after one has agreed, as each may have to place the child.
    ForEachArranger(group, [&](ILayoutArranger& arranger) { alone |= arranger.ArrangeAlone(child, axis); });
    return alone;
}

// From the leaves up: whoever wants another size than before tells the group it stands in.
static void CollectSizes(Axis axis) {
    auto& levels = Pending().levels;
    for (std::size_t depth = levels.size(); depth-- > 0;)
        for (std::size_t i = 0; i < levels[depth].size(); ++i) {
            SceneObject& object = *levels[depth][i];
            SceneObject* const group = GroupOf(object);
            if (!group) continue;
            // Copied before SizesOf() overwrites the stored sizes.
            LayoutSizes const before = object.NodeInLayout().sizes[Index(axis)];
            if (Layout::SizesOf(object, axis) == before) continue;
            group->NodeInLayout().known[Index(axis)] = false;
            // The group joins the level above, which this pass visits next, so a change climbs
            // only as far as it makes a difference. It stops here if the group placed the child
            // alone and nobody depends on the group's size.
            if (!ArrangeAlone(object, *group, axis) || SizesMatter(*group, axis)) Queue(*group);
        }
}

// From the top down: sizes are given, and whoever got another one arranges its own children next.
static void Arrange(Axis axis) {
    auto& levels = Pending().levels;
    for (std::size_t depth = 0; depth < levels.size(); ++depth)
        for (std::size_t i = 0; i < levels[depth].size(); ++i) {
            SceneObject& object = *levels[depth][i];
            ForEachArranger(object, [&](ILayoutArranger& arranger) { arranger.ArrangeSelf(axis); });
            // Without a group, nobody calls Place() for this object, so its size is noted here,
            // after it has sized itself and before its children use it.
            if (!GroupOf(object)) Along(axis, object.NodeInLayout().size) = Along(axis, object.Transform().Size());
            ForEachArranger(object, [&](ILayoutArranger& arranger) { arranger.ArrangeChildren(axis); });
        }
}

static void ArrangeWaiting() {
    for (Ref<SceneObject> const& object : Pending().waiting) {
        if (!object) continue;
        // Cleared before the passes, so that an object marked dirty while they run is listed for
        // the next round.
        object->NodeInLayout().waiting = false;
        Queue(*object);
    }
    Pending().waiting.clear();
    // The levels are kept from widths to heights: whoever got a new width is also asked for its
    // height again.
    for (Axis const axis : {Axis::Horizontal, Axis::Vertical}) {
        CollectSizes(axis);
        Arrange(axis);
    }
    // The levels hold plain pointers, so they are emptied before the round ends.
    for (auto& level : Pending().levels) {
        for (SceneObject* const object : level) object->NodeInLayout().queued = false;
        level.clear();
    }
}

// Components that hear of a new size may ask for more; those that never agree are left as they stand.
void Layout::Settle() {
    if (Pending().arranging) return;
    for (int round = 0; round < 10; ++round) {
        bool const told = Lifecycle::NoticeSizes();
        if (Pending().waiting.empty()) {
            // With nothing waiting, a true answer from NoticeSizes() ends the work, and a false
            // one makes it ask again, within the same ten rounds.
            if (told) return;
            continue;
        }
        Pending().arranging = true;
        ArrangeWaiting();
        Pending().arranging = false;
    }
}

void Layout::RebuildNow(SceneObject& object) {
    // During a round this only marks the object, and the Settle() under way takes it up in its
    // next round.
    MarkDirty(object);
    Settle();
}

void Layout::SizeChanged(SceneObject& object) {
    SceneObject* const group = GroupOf(object);
    if (!group && !Arranges(object)) return;
    LayoutNode& node = object.NodeInLayout();
    Vector2 const size = object.Transform().Size();
    // Equal to what layout itself noted, so nothing came from outside.
    if (node.size == size) return;
    // Only the side that differs becomes the object's own size: from 100 by 50 to 120 by 50, the
    // own width turns 120 and the own height stays.
    if (node.size.x != size.x) node.own.x = size.x;
    if (node.size.y != size.y) node.own.y = size.y;
    node.size = size;
    MarkDirty(object);
    if (group) MarkDirty(*group);
}
