/*
 * Flattens a template and those it uses into lists of objects, components and field values that
 * refer to each other by index, then makes any number of trees from them. The constructor walks
 * the XML recursively, giving each template its own scope of names, and checks required references
 * once everything is gathered. Build changes nothing in the plan: it makes the objects, then the
 * components, then reads the fields, and finally tells components and listeners. Indices hold for
 * both plan and copy, so the lists may only grow at their ends.
 */
#include "engine/assets/TemplatePlan.h"

#include "engine/assets/Placement.h"
#include "engine/assets/Registered.h"
#include "engine/assets/Template.h"
#include "engine/assets/TemplateCopies.h"

// The parent of the outermost root, which has no object above it.
static constexpr std::size_t none = static_cast<std::size_t>(-1);

// The elements of components are capitalised.
static bool IsComponent(pugi::xml_node node) { return std::isupper(static_cast<unsigned char>(node.name()[0])) != 0; }
static bool IsUse(pugi::xml_node node) { return std::string_view(node.name()) == "use"; }
// These attributes describe the object itself, so on a `use` they are not taken for overrides.
static bool IsOwn(std::string_view attribute) { return attribute == "name" || Placement::IsAttribute(attribute); }

// Takes the last word off a path of words with dots, and returns it.
static std::string_view CutLast(std::string_view& path) {
    // Without a dot, npos + 1 wraps to 0 and the whole path is the last word. "label.Text.size"
    // gives "size" and leaves "label.Text".
    std::size_t const dot = path.rfind('.');
    std::string_view const last = path.substr(dot + 1);
    path = dot == path.npos ? std::string_view{} : path.substr(0, dot);
    return last;
}

TemplatePlan::TemplatePlan(Template const& of) {
    AddTemplate(of, none, NewScope());
    // Must come last: a `use` may supply a reference that the component inside its template lacks.
    CheckReferences();
}

// Scopes are held by pointer because written values and other scopes keep their addresses while
// this list grows.
TemplateScope& TemplatePlan::NewScope() { return *scopes.emplace_back(std::make_unique<TemplateScope>()); }

std::size_t TemplatePlan::AddTemplate(Template const& of, std::size_t parent, TemplateScope& scope) {
    // A cycle would recurse without end, so nesting is cut off: 30 templates inside each other
    // pass, the 31st throws, even if none repeats.
    if (++depth > 30) throw TemplateError(of.Name() + " uses itself");
    scope.root = Add(of.File(), of.File().document.document_element(), parent, scope);
    // With no object marked as content, children of a `use` go under the root.
    if (!scope.content) scope.content = scope.root;
    // Entered after the recursion, so a used template stands before the one that uses it; Build
    // raises its events in this order.
    roots.emplace_back(of.Name(), scope.root);
    --depth;
    return scope.root;
}

// Returns the index of the object made; for a `use` that is the root of the inner template.
std::size_t TemplatePlan::Add(TemplateFile const& file, pugi::xml_node node, std::size_t parent, TemplateScope& scope) {
    std::string_view const element = node.name();
    if (element == "use") return AddUsed(file, node, parent, scope);
    if (element != "object") file.Fail(node, "<" + std::string(element) + "> is neither object nor use");
    for (pugi::xml_attribute const attribute : node.attributes())
        if (!IsOwn(attribute.name()) && std::string_view(attribute.name()) != "content")
            file.Fail(node, "object has no " + std::string(attribute.name()));

    std::size_t const object = objects.size();
    // Pushed before its contents are read, so a parent's index is lower than its children's. Build
    // relies on it.
    objects.push_back({SceneObject::Detached(node.attribute("name").as_string("object")), parent});
    Place(file, node, object);
    Know(node, object, scope);
    // If several objects are marked, the last one in the file wins.
    if (node.attribute("content").as_bool()) scope.content = object;
    AddContents(file, node, scope, object, object);
    return object;
}

std::size_t TemplatePlan::AddUsed(TemplateFile const& file, pugi::xml_node node, std::size_t parent,
                                  TemplateScope& scope) {
    char const* const name = node.attribute("template").value();
    std::shared_ptr<Template const> const inner = Template::Get(name);
    if (!inner) file.Fail(node, "use.template \"" + std::string(name) + "\" names no template");
    // Parts and fills keep nodes and views into the inner file, so the plan has to own a share of
    // it.
    used.push_back(inner);

    TemplateScope& innerScope = NewScope();
    std::size_t const object = AddTemplate(*inner, parent, innerScope);
    // Renamed before Know and the entry in uses, which both read the name from the model.
    if (pugi::xml_attribute const given = node.attribute("name")) objects[object].model->SetName(given.value());
    // The inner root has already been placed by its own file; what the `use` says is applied over
    // that.
    Place(file, node, object);
    Know(node, object, scope);
    // Components go on the inner root, but child objects go under the inner template's content
    // object.
    AddContents(file, node, scope, object, *innerScope.content);
    // Overrides come after the inner template's fills in the list, and Build reads in that order,
    // so the outer value is read last.
    for (pugi::xml_attribute const attribute : node.attributes())
        if (!IsOwn(attribute.name()) && std::string_view(attribute.name()) != "template")
            Override(file, node, attribute, scope, innerScope);
    // A `use` without a name is entered under the inner root's name. If two share a name, the
    // first keeps it.
    scope.uses.try_emplace(objects[object].model->Name(), &innerScope);
    return object;
}

void TemplatePlan::AddContents(TemplateFile const& file, pugi::xml_node node, TemplateScope& scope, std::size_t object,
                               std::size_t content) {
    for (pugi::xml_node const child : node.children()) {
        if (child.type() != pugi::node_element) continue;
        if (IsComponent(child))
            AddComponent(file, child, scope, object);
        else
            Add(file, child, content, scope);
    }
}

void TemplatePlan::AddComponent(TemplateFile const& file, pugi::xml_node node, TemplateScope& scope,
                                std::size_t object) {
    ComponentEntry const* const entry = ComponentRegistry::Find(node.name());
    if (!entry) file.Fail(node, "there is no component " + std::string(node.name()));
    // On a `use`, the element fills more fields of the component that is there already.
    auto part = parts.end();
    // Under a plain object the search is skipped, so writing a component twice there adds two of
    // them.
    if (IsUse(node.parent()))
        part = std::find_if(parts.begin(), parts.end(),
                            [&](Part const& there) { return there.object == object && there.entry == entry; });
    if (part == parts.end()) part = parts.insert(part, {object, entry, &file, node});

    // Fills keep an index rather than a pointer, since a later insert may move the parts.
    auto const index = static_cast<std::size_t>(part - parts.begin());
    for (pugi::xml_attribute const attribute : node.attributes()) {
        // Belongs to the component as such and not to its registered fields, so it is kept on the
        // part.
        if (std::string_view(attribute.name()) == "enabled")
            part->enabled = attribute.as_bool();
        else
            AddFill(index, WrittenValue(file, entry->name, attribute, node).In(scope));
    }
    for (pugi::xml_node const child : node.children())
        if (child.type() == pugi::node_element) AddFill(index, WrittenValue(file, entry->name, child).In(scope));
}

void TemplatePlan::AddFill(std::size_t part, WrittenValue const& value) {
    FieldAccess const* const field = parts[part].entry->Field(value.Name());
    if (!field) value.Fail("is unknown");
    fills.push_back({part, field, value});
}

// Changes something inside a used template: `label.text="@ok"` the first field of that name on the object,
// `label.Text.size="20"` that of one component, `Button.interactable="false"` one on the root, `label.offset="0 4"` the
// object's place.
void TemplatePlan::Override(TemplateFile const& file, pugi::xml_node node, pugi::xml_attribute attribute,
                            TemplateScope const& scope, TemplateScope const& inner) {
    // Taken apart from the right. "label.Text.size" gives field "size", component "Text" and
    // object "label"; "Button.interactable" gives component "Button" and an empty path, which
    // means the inner root.
    std::string_view path = attribute.name();
    std::string_view const field = CutLast(path);
    if (path.empty()) file.Fail(node, "use has no " + std::string(field) + "; a field inside is written object.field");
    std::string_view const last = path.substr(path.rfind('.') + 1);
    bool const namesComponent = std::isupper(static_cast<unsigned char>(last.front())) != 0;
    std::string_view const component = namesComponent ? CutLast(path) : std::string_view{};

    WrittenValue const value(file, {}, attribute, node);
    // The object's name is looked up in the inner scope, which is complete by now, while the value
    // further down is read in the outer scope.
    std::size_t const object = path.empty() ? inner.root : value.In(inner).IndexOf("#" + std::string(path));
    if (!namesComponent && Placement::IsAttribute(field)) {
        Place(file, node, object, std::string(path) + ".");
        return;
    }
    // Without a component name, the first part of the object that has such a field takes the
    // value.
    for (std::size_t part = 0; part < parts.size(); ++part) {
        ComponentEntry const& entry = *parts[part].entry;
        if (parts[part].object != object || (namesComponent && entry.name != component)) continue;
        if (FieldAccess const* const access = entry.Field(field)) {
            fills.push_back({part, access, value.In(scope)});
            return;
        }
    }
    value.Fail("names no field inside the template");
}

// What the element says of an object's place; with a prefix, of one inside a used template: `more.active="false"`.
void TemplatePlan::Place(TemplateFile const& file, pugi::xml_node node, std::size_t object, std::string const& prefix) {
    // Placement asks by plain name and the prefix is put in front: "offset" with "label." looks
    // for "label.offset". Null means that the attribute isn't written.
    Placement::Apply(*objects[object].model, [&](std::string_view name) -> std::unique_ptr<TemplateSource> {
        pugi::xml_attribute const attribute = node.attribute((prefix + std::string(name)).c_str());
        return attribute ? std::make_unique<WrittenValue>(file, std::string_view{}, attribute, node) : nullptr;
    });
}

void TemplatePlan::Know(pugi::xml_node node, std::size_t object, TemplateScope& scope) {
    // An unnamed object still has a model name, "object" or that of the inner root, but can't be
    // referred to by it in this scope.
    if (node.attribute("name")) scope.objects[objects[object].model->Name()].push_back(object);
}

void TemplatePlan::CheckReferences() const {
    // Pairs of part and field name, gathered from all fills, so a value given by a `use` counts as
    // much as one in the component's own element.
    std::set<std::pair<std::size_t, std::string_view>> given;
    for (Fill const& fill : fills) given.emplace(fill.part, fill.field->name);
    for (std::size_t part = 0; part < parts.size(); ++part)
        for (FieldAccess const& field : parts[part].entry->fields())
            if (field.required && !given.contains({part, field.name}))
                parts[part].file->Fail(parts[part].node, std::string(parts[part].entry->name) +
                                                             " lacks its reference " + std::string(field.name));
}

static void HangLike(RectTransform const& model, RectTransform& place) {
    place.SetAnchors(model.AnchorMin(), model.AnchorMax());
    place.SetPivot(model.Pivot());
    place.SetSizeDelta(model.SizeDelta());
    place.SetAnchoredPosition(model.AnchoredPosition());
    place.SetScale(model.Scale());
    place.SetRotation(model.Rotation());
    place.SetTurn(model.Turn());
}
// Copies neither children nor components: the models have none, and Build adds them from the
// lists.
static std::unique_ptr<SceneObject> CopyOf(SceneObject const& model) {
    auto copy = SceneObject::Detached(model.Name());
    copy->SetTag(model.Tag());
    copy->SetActive(model.ActiveSelf());
    HangLike(model.Transform(), copy->Transform());
    return copy;
}

// The whole tree first, then the fields, since they may name what stands further down.
std::unique_ptr<SceneObject> TemplatePlan::Build() const {
    std::unique_ptr<SceneObject> root;
    std::vector<SceneObject*> made;
    made.reserve(objects.size());
    for (Object const& object : objects) {
        auto copy = CopyOf(*object.model);
        made.push_back(copy.get());
        if (object.parent == none)
            root = std::move(copy);
        else
            made[object.parent]->Adopt(std::move(copy));
    }
    std::vector<Component*> components;
    components.reserve(parts.size());
    // All components are there before the first field is read, since a field may look for a
    // component on any object of the tree.
    for (Part const& part : parts) {
        components.push_back(&made[part.object]->AddComponent(part.entry->make(), *part.entry->type));
        components.back()->SetEnabled(part.enabled);
    }
    // The plan holds indices alone; Among binds them to the objects of this copy.
    for (Fill const& fill : fills) fill.field->read(components[fill.part], fill.value.Among(made.data()));
    // Waits until all fields are read, so no component is told while another is half filled.
    for (Component* const component : components) component->FieldsChanged();
    // Inner templates come first, and one that is used twice is raised twice, with a different
    // root each time.
    for (auto const& [name, object] : roots) TemplateCopies::Made().Raise(name, *made[object]);
    return root;
}

Event<std::string const&, SceneObject&>& TemplateCopies::Made() {
    static Event<std::string const&, SceneObject&> event;
    return event;
}
