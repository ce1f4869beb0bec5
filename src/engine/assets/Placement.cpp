/*
 * Turns the placing attributes of a template element into anchors, size, offsets and the like on
 * an object's RectTransform. Apply asks for the attributes one by one and hands each to a small
 * reader that accepts short forms, such as one number for both axes. The order of its steps
 * matters, because anchors decide which axes stretch, and size and inset treat those axes
 * differently.
 */
#include "engine/assets/Placement.h"

#include "engine/graphics/Sprite.h"

namespace {
// Both corners are fractions of the parent, from 0, 0 at the bottom left to 1, 1 at the top right.
// Where min and max are equal on an axis the object hangs at a point, elsewhere it stretches along
// that axis.
struct Anchors {
    std::string_view name;
    Vector2 min;
    Vector2 max;
};
constexpr Anchors anchorNames[]{
    {"stretch", {0, 0}, {1, 1}},          {"center", {.5f, .5f}, {.5f, .5f}}, {"top", {.5f, 1}, {.5f, 1}},
    {"bottom", {.5f, 0}, {.5f, 0}},       {"left", {0, .5f}, {0, .5f}},       {"right", {1, .5f}, {1, .5f}},
    {"topLeft", {0, 1}, {0, 1}},          {"topRight", {1, 1}, {1, 1}},       {"bottomLeft", {0, 0}, {0, 0}},
    {"bottomRight", {1, 0}, {1, 0}},      {"acrossTop", {0, 1}, {1, 1}},      {"acrossBottom", {0, 0}, {1, 0}},
    {"acrossMiddle", {0, .5f}, {1, .5f}}, {"downLeft", {0, 0}, {0, 1}},       {"downRight", {1, 0}, {1, 1}},
    {"downMiddle", {.5f, 0}, {.5f, 1}},
};
}

static Vector2 Point(TemplateSource const& from) {
    Vector2 point;
    TemplateValue<Vector2>::Read(point, from);
    return point;
}

// One number stands for both axes.
static Vector2 OneOrTwo(TemplateSource const& from) {
    // "2" gives {2, 2}, while "2 3" is read as a point.
    if (TemplateText::Words(from.Text()).size() > 1) return Point(from);
    float const both = TemplateText::Number(from, from.Text());
    return {both, both};
}

// Left, bottom, right, top; two numbers are for the sides and for bottom and top, one is for all.
static Edges Inset(TemplateSource const& from) {
    Edges edges;
    // Three words come here as well and fail, since Edges takes four numbers. Below, "10 20"
    // becomes left 10, bottom 20, right 10, top 20.
    if (TemplateText::Words(from.Text()).size() > 2) {
        TemplateValue<Edges>::Read(edges, from);
        return edges;
    }
    Vector2 const both = OneOrTwo(from);
    return {both.x, both.y, both.x, both.y};
}

static void SetAnchors(RectTransform& place, TemplateSource const& from) {
    auto const named = std::find_if(std::begin(anchorNames), std::end(anchorNames),
                                    [&](Anchors const& anchors) { return anchors.name == from.Text(); });
    if (named != std::end(anchorNames)) {
        place.SetAnchors(named->min, named->max);
    } else {
        // A text that is no known name must be four fractions: "0 0.5 1 1" covers the upper half
        // of the parent.
        Edges edges;
        TemplateValue<Edges>::Read(edges, from);
        place.SetAnchors({edges.left, edges.bottom}, {edges.right, edges.top});
    }
    // A position measured from the old anchors would mean nothing here. An offset must therefore
    // be applied after this, or it is lost.
    place.SetAnchoredPosition({0, 0});
}

// The size counts where the object does not stretch with its parent.
static void SetSize(RectTransform& place, Vector2 size) {
    // On a stretched axis the delta is what is added to the parent's span, so 0 fills it exactly.
    // With "acrossTop", a size of 300 80 becomes {0, 80}.
    Vector2 const apart = place.AnchorMax() - place.AnchorMin();
    place.SetSizeDelta({apart.x == 0 ? size.x : 0, apart.y == 0 ? size.y : 0});
}

// A used template that stretches by itself is held in the middle instead.
static void StopStretching(RectTransform& place) {
    Vector2 min = place.AnchorMin();
    Vector2 max = place.AnchorMax();
    // An axis that doesn't stretch keeps its anchor, so something hung at the top stays there.
    if (min.x != max.x) min.x = max.x = .5f;
    if (min.y != max.y) min.y = max.y = .5f;
    place.SetAnchors(min, max);
}

static void SetInset(RectTransform& place, Edges const& inset) {
    // Axes that don't stretch keep the offsets read here. On the others the upper offsets are
    // negative, because they run inwards from the upper anchor: an inset of 10 gives low 10 and
    // high -10.
    Vector2 const apart = place.AnchorMax() - place.AnchorMin();
    Vector2 low = place.OffsetMin();
    Vector2 high = place.OffsetMax();
    if (apart.x != 0) {
        low.x = inset.left;
        high.x = -inset.right;
    }
    if (apart.y != 0) {
        low.y = inset.bottom;
        high.y = -inset.top;
    }
    place.SetOffsets(low, high);
}

bool Placement::IsAttribute(std::string_view name) {
    // These are the names that Apply asks for; a new one has to be added in both places.
    static constexpr std::string_view known[]{"tag",   "active", "anchors", "pivot",    "size",
                                              "inset", "offset", "scale",   "rotation", "turn"};
    return std::find(std::begin(known), std::end(known), name) != std::end(known);
}

void Placement::Apply(SceneObject& object, Attribute const& attribute) {
    RectTransform& place = object.Transform();
    if (auto const tag = attribute("tag")) object.SetTag(std::string(tag->Text()));
    if (auto const active = attribute("active")) {
        bool on = true;
        TemplateValue<bool>::Read(on, *active);
        object.SetActive(on);
    }
    if (auto const pivot = attribute("pivot")) place.SetPivot(Point(*pivot));

    auto const anchors = attribute("anchors");
    auto const size = attribute("size");
    // Anchors given without a size keep this size on the axes that don't stretch.
    Vector2 const before = place.SizeDelta();
    if (anchors) SetAnchors(place, *anchors);
    if (size && !anchors) StopStretching(place);
    if (size || anchors) SetSize(place, size ? Point(*size) : before);

    // Comes after the anchors, which reset the position. The inset follows, so on stretched axes
    // it has the last word over size and offset.
    if (auto const offset = attribute("offset")) place.SetAnchoredPosition(Point(*offset));
    if (auto const inset = attribute("inset")) SetInset(place, Inset(*inset));
    if (auto const scale = attribute("scale")) place.SetScale(OneOrTwo(*scale));
    if (auto const rotation = attribute("rotation"))
        place.SetRotation(TemplateText::Number(*rotation, rotation->Text()));
    if (auto const turn = attribute("turn")) place.SetTurn(TemplateText::Number(*turn, turn->Text()));
}
