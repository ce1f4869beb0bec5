// One thing in a scene: a name, a place, components that give it behaviour, and children that move with it.
//
// A tree of objects sleeps until it hangs in a scene: then its components wake, all of them before the first one
// starts.
#pragma once
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/objects/ComponentType.h"
#include "engine/objects/RectTransform.h"

class Scene;
struct LayoutNode;

class SceneObject final : public Referable {
public:
    // A new object in a scene, below `parent` or at the top of the running scene.
    static SceneObject& Create(std::string name, SceneObject* parent = nullptr);
    // A tree that is in no scene yet; hang it with `Adopt`.
    static std::unique_ptr<SceneObject> Detached(std::string name);
    ~SceneObject() override;

    std::string const& Name() const { return name; }
    void SetName(std::string to) { name = std::move(to); }
    std::string const& Tag() const { return tag; }
    void SetTag(std::string to) { tag = std::move(to); }
    // "/Root/Panel/Label"
    std::string Path() const;

    RectTransform& Transform() { return transform; }
    RectTransform const& Transform() const { return transform; }

    // Its own flag; and whether it and all above it are active, up to a scene.
    bool ActiveSelf() const { return activeSelf; }
    bool ActiveInHierarchy() const { return activeInHierarchy; }
    void SetActive(bool on);

    SceneObject* Parent() const;
    SceneObject& Root();
    Scene* InScene() const;
    // In drawing order; destroyed ones are listed until the frame ends, so test them where it matters.
    std::span<std::unique_ptr<SceneObject> const> Children() const { return children; }
    std::size_t ChildCount() const { return children.size(); }
    SceneObject& Child(std::size_t index) const { return *children.at(index); }
    bool IsBelow(SceneObject const& other) const;

    // None: to the top of its scene. Unless the place is kept, anchors and offsets apply to the new parent as they
    // stand.
    void SetParent(SceneObject* to, bool keepPlace = true);
    SceneObject& Adopt(std::unique_ptr<SceneObject> tree);
    std::size_t SiblingIndex() const;
    void SetSiblingIndex(std::size_t index);
    void SetAsFirstSibling() { SetSiblingIndex(0); }
    void SetAsLastSibling();

    // Below this object: by path "Panel/Label", or by exact name anywhere.
    SceneObject* Find(std::string_view path) const;
    SceneObject* FindBelow(std::string_view exactName) const;

    template <class T> T& Add() {
        auto made = std::make_unique<T>();
        T& added = *made;
        AddComponent(std::move(made), ComponentType::Of<T>());
        return added;
    }
    Component& AddComponent(std::unique_ptr<Component> component, ComponentType const& type);
    std::span<std::unique_ptr<Component> const> Components() const { return components; }

    // Look-ups skip what is destroyed and take components in hierarchy order, this object first.
    template <class T> T* Get() const;
    template <class T> std::vector<T*> GetAll() const;
    template <class T> T* GetBelow(bool alsoInactive = false) const;
    template <class T> std::vector<T*> GetAllBelow(bool alsoInactive = false) const;
    template <class T> T* GetAbove() const;
    template <class T> T& GetOrAdd() {
        T* const found = Get<T>();
        return found ? *found : Add<T>();
    }

    // What layout remembers of it.
    LayoutNode& NodeInLayout();

private:
    friend class Lifecycle;
    friend class RectTransform;
    friend class Scene;
    explicit SceneObject(std::string objectName);
    template <class T, class Visit> bool VisitBelow(bool alsoInactive, Visit&& visit) const;

    std::string name;
    std::string tag;
    RectTransform transform{*this};
    SceneObject* parent = nullptr; // the scene's hidden root for objects at the top
    Scene* scene = nullptr;        // set on a scene's hidden root only
    std::vector<std::unique_ptr<SceneObject>> children;
    std::vector<std::unique_ptr<Component>> components;
    std::unique_ptr<LayoutNode> layoutNode;
    bool activeSelf = true;
    bool activeInHierarchy = false;
    bool dying = false; // OnDisable and OnDestroy are running
};

// Runs OnDisable and OnDestroy of the whole tree now; it is freed when the frame ends. With a delay: after so many
// seconds of scaled time.
void Destroy(SceneObject& object);
void Destroy(SceneObject& object, float afterSeconds);

template <class T> T* SceneObject::Get() const {
    for (auto const& component : components)
        if (!component->Destroyed())
            if (auto* const found = dynamic_cast<T*>(component.get())) return found;
    return nullptr;
}

template <class T> std::vector<T*> SceneObject::GetAll() const {
    std::vector<T*> all;
    for (auto const& component : components)
        if (!component->Destroyed())
            if (auto* const found = dynamic_cast<T*>(component.get())) all.push_back(found);
    return all;
}

// Stops as soon as `visit` answers true.
template <class T, class Visit> bool SceneObject::VisitBelow(bool alsoInactive, Visit&& visit) const {
    if (Destroyed() || (!alsoInactive && !activeSelf)) return false;
    for (auto const& component : components)
        if (!component->Destroyed())
            if (auto* const found = dynamic_cast<T*>(component.get()); found && visit(found)) return true;
    for (auto const& child : children)
        if (child->VisitBelow<T>(alsoInactive, visit)) return true;
    return false;
}

template <class T> T* SceneObject::GetBelow(bool alsoInactive) const {
    T* first = nullptr;
    VisitBelow<T>(alsoInactive, [&](T* found) { return (first = found) != nullptr; });
    return first;
}

template <class T> std::vector<T*> SceneObject::GetAllBelow(bool alsoInactive) const {
    std::vector<T*> all;
    VisitBelow<T>(alsoInactive, [&](T* found) {
        all.push_back(found);
        return false;
    });
    return all;
}

template <class T> T* SceneObject::GetAbove() const {
    for (SceneObject const* object = this; object; object = object->Parent())
        if (T* const found = object->Get<T>()) return found;
    return nullptr;
}
