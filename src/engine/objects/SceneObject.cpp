/*
 * Keeps the tree of scene objects: a parent owns its children, and each child points back to its
 * parent with a plain pointer. At the very top of a scene hangs a hidden object with `scene` set,
 * so moving to the top is the same work as moving below another parent. Changes to the tree or to
 * the active flag are finished first and told to `Lifecycle` afterwards, so that it meets a tree
 * that is whole.
 */
#include "engine/objects/SceneObject.h"

#include "engine/layout/LayoutNode.h"
#include "engine/objects/Lifecycle.h"
#include "engine/objects/Scene.h"

SceneObject::SceneObject(std::string objectName)
    : name(std::move(objectName)) {}
// The body runs before the members go, so `Lifecycle` is told while children and components are
// still there.
SceneObject::~SceneObject() { Lifecycle::Forget(*this); }

std::unique_ptr<SceneObject> SceneObject::Detached(std::string name) {
    // The constructor is private, so `make_unique` can't reach it.
    return std::unique_ptr<SceneObject>(new SceneObject(std::move(name)));
}

SceneObject& SceneObject::Create(std::string name, SceneObject* parent) {
    auto made = Detached(std::move(name));
    return parent ? parent->Adopt(std::move(made)) : Scenes::Running().Adopt(std::move(made));
}

LayoutNode& SceneObject::NodeInLayout() {
    // Made at the first request, so an object that nobody asks about carries only an empty
    // pointer.
    if (!layoutNode) layoutNode = std::make_unique<LayoutNode>();
    return *layoutNode;
}

// Climbs through `Parent()`, which leaves the hidden root out: "/Root" becomes "/Root/Panel", then
// "/Root/Panel/Label".
std::string SceneObject::Path() const { return (Parent() ? Parent()->Path() : "") + "/" + name; }

void SceneObject::SetActive(bool on) {
    // Setting the same value again must not reach `Lifecycle` as a change.
    if (on == activeSelf) return;
    activeSelf = on;
    Lifecycle::ActivityChanged(*this);
    Lifecycle::ChildrenChanged(parent);
}

// The hidden root counts as no parent here. Code that needs it, such as `SiblingIndex` and
// `IsBelow`, reads the field `parent` instead.
SceneObject* SceneObject::Parent() const { return parent && !parent->scene ? parent : nullptr; }
SceneObject& SceneObject::Root() { return Parent() ? parent->Root() : *this; }
// The climb ends at the uppermost object; in a detached tree its `scene` is null, which means no
// scene.
Scene* SceneObject::InScene() const { return parent ? parent->InScene() : scene; }

// Starts at the parent, so no object is below itself. `SetParent` relies on this walk to keep the
// tree free of circles.
bool SceneObject::IsBelow(SceneObject const& other) const {
    for (SceneObject const* above = parent; above; above = above->parent)
        if (above == &other) return true;
    return false;
}

SceneObject& SceneObject::Adopt(std::unique_ptr<SceneObject> tree) {
    // The tree must not be null. The reference outlives the move into the list, because only the
    // pointer moves and not the object.
    SceneObject& adopted = *tree;
    adopted.parent = this;
    children.push_back(std::move(tree));
    adopted.transform.Invalidate();
    Lifecycle::ActivityChanged(adopted);
    Lifecycle::ChildrenChanged(this);
    return adopted;
}

// Gives an object the place, size, scale and rotation in the world that it had below another parent.
static void StayInPlace(RectTransform& transform, Vector2 size, Affine const& before, Affine const& above) {
    // The lengths of the upper matrix's axes are its scale. A width scaled by 3 in the world below
    // a parent scaled by 2 needs 1.5 of its own. With a scale of 0 above nothing can be divided,
    // so scale and rotation then stay as they are.
    float const wide = std::hypot(above.a, above.b), high = std::hypot(above.c, above.d);
    if (wide > 0 && high > 0) {
        float const mirrored = before.Determinant() < 0 ? -1.f : 1.f;
        float const turned = std::atan2(before.b, before.a) - std::atan2(above.b, above.a);
        transform.SetScale({std::hypot(before.a, before.b) / wide, mirrored * std::hypot(before.c, before.d) / high});
        transform.SetRotation(turned * 180 / std::numbers::pi_v<float>);
    }
    transform.SetTurn(0);
    transform.SetSize(size);
    transform.SetPosition({before.tx, before.ty});
}

void SceneObject::SetParent(SceneObject* to, bool keepPlace) {
    // None becomes the hidden root of the object's own scene. Outside a scene it stays null, and
    // the next check leaves.
    if (!to && InScene()) to = &InScene()->Top();
    // What hangs nowhere yet belongs to whoever made it, who hangs it with `Adopt`.
    if (!parent || !to || to == parent || Destroyed() || to->Destroyed() || to == this || to->IsBelow(*this)) return;
    // Both must be read while the old parent still holds the object; afterwards they would be
    // worked out against the new one.
    Vector2 const size = transform.Size();
    Affine const before = transform.ToWorld();

    SceneObject* const left = parent;
    // The old and the new parent differ, so growing the new list leaves this iterator valid. The
    // slot is empty once its pointer has moved, so erasing it frees nothing.
    auto const at = left->children.begin() + static_cast<std::ptrdiff_t>(SiblingIndex());
    to->children.push_back(std::move(*at));
    left->children.erase(at);
    parent = to;
    transform.Invalidate();
    if (keepPlace) StayInPlace(transform, size, before, to->transform.ToWorld());

    Lifecycle::ActivityChanged(*this);
    Lifecycle::ParentChanged(*this);
    Lifecycle::ChildrenChanged(left);
    Lifecycle::ChildrenChanged(to);
}

// Destroyed siblings count too as long as they are listed. Without a parent the answer is 0.
std::size_t SceneObject::SiblingIndex() const {
    if (!parent) return 0;
    auto const& siblings = parent->children;
    return static_cast<std::size_t>(
        std::find_if(siblings.begin(), siblings.end(), [&](auto& c) { return c.get() == this; }) - siblings.begin());
}

void SceneObject::SetSiblingIndex(std::size_t index) {
    if (!parent) return;
    auto& siblings = parent->children;
    auto const from = siblings.begin() + static_cast<std::ptrdiff_t>(SiblingIndex());
    // An index beyond the end means the last place. The list holds at least this object, so the
    // subtraction can't wrap around.
    auto const to = siblings.begin() + static_cast<std::ptrdiff_t>(std::min(index, siblings.size() - 1));
    if (from == to) return;
    // The siblings between both places shift by one and keep their order: in A B C D, A moved to 2
    // gives B C A D, and D moved to 1 gives A D B C.
    if (from < to)
        std::rotate(from, from + 1, to + 1);
    else
        std::rotate(to, from, from + 1);
    Lifecycle::ChildrenChanged(parent);
}

void SceneObject::SetAsLastSibling() {
    if (parent) SetSiblingIndex(parent->children.size() - 1);
}

SceneObject* SceneObject::Find(std::string_view path) const {
    std::string_view const first = path.substr(0, path.find('/'));
    for (auto const& child : children) {
        // For "Panel/Label" the search goes on below "Panel" with "Label". When that fails, a
        // later sibling also called "Panel" gets its turn.
        if (child->Destroyed() || child->name != first) continue;
        if (first.size() == path.size()) return child.get();
        if (SceneObject* const found = child->Find(path.substr(first.size() + 1))) return found;
    }
    return nullptr;
}

// Looks through all that is below one child before it turns to the next, so a deep match there
// comes before a direct child further on.
SceneObject* SceneObject::FindBelow(std::string_view exactName) const {
    for (auto const& child : children) {
        if (child->Destroyed()) continue;
        if (child->name == exactName) return child.get();
        if (SceneObject* const found = child->FindBelow(exactName)) return found;
    }
    return nullptr;
}

Component& SceneObject::AddComponent(std::unique_ptr<Component> component, ComponentType const& type) {
    Component& added = *component;
    // Owner and type are set before `Lifecycle` hears of the component, so it can use both.
    added.owner = this;
    added.type = &type;
    components.push_back(std::move(component));
    Lifecycle::Added(added);
    return added;
}
