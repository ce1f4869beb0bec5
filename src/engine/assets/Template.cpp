#include "engine/assets/Template.h"

#include <pugixml.hpp>

#include "engine/assets/Packaged.h"
#include "engine/assets/Registered.h"
#include "engine/assets/Tables.h"
#include "engine/frame/Guard.h"
#include "engine/objects/Scene.h"
#include "engine/services/CrashReporter.h"

struct Template::File {
    std::string name; // with its ending, for messages
    std::string text;
    pugi::xml_document document;

    File(std::string fileName, std::string content)
        : name(std::move(fileName))
        , text(std::move(content)) {
        auto const result = document.load_buffer(text.data(), text.size());
        if (!result) throw TemplateError(Where(result.offset) + result.description());
    }

    std::string Where(std::ptrdiff_t offset) const {
        auto const end = text.begin() + std::clamp<std::ptrdiff_t>(offset, 0, std::ssize(text));
        return name + ":" + std::to_string(1 + std::count(text.begin(), end, '\n')) + ": ";
    }
};

namespace {
// The objects of one template by name, and the templates used in it.
struct Scope {
    std::map<std::string, std::vector<SceneObject*>, std::less<>> objects;
    std::map<std::string, Scope*, std::less<>> uses;
    SceneObject* root = nullptr;
    SceneObject* content = nullptr;
};

std::function<std::string(std::string const&)>& Translator() {
    static std::function<std::string(std::string const&)> translator;
    return translator;
}

// True for the names of components, whose elements are capitalised.
bool IsComponent(pugi::xml_node node) { return std::isupper(static_cast<unsigned char>(node.name()[0])) != 0; }
}

// One value of a template: the text of an attribute or word, or an element.
template <class File> class Source final : public TemplateSource {
public:
    Source(File const& f, Scope const* s, pugi::xml_node n, std::string l, std::optional<std::string_view> t)
        : file(f)
        , scope(s)
        , node(n)
        , label(std::move(l))
        , text(t) {}

    std::string_view Text() const override { return text ? *text : std::string_view(node.text().get()); }
    bool IsElement() const override { return !text; }
    std::unique_ptr<TemplateSource> Word(std::string_view word) const override {
        return std::make_unique<Source>(file, scope, node, label, word);
    }
    void Fail(std::string_view what) const override {
        std::string shown = text ? " \"" + std::string(*text) + "\"" : "";
        throw TemplateError(file.Where(node.offset_debug()) + label + shown + " " + std::string(what));
    }

    SceneObject& Object(std::string_view reference) const override {
        if (!scope) Fail("can't name an object: there are none in a table");
        if (!reference.starts_with('#')) Fail("names no object: write #name");
        Scope const* within = scope;
        std::string_view path = reference.substr(1);
        for (std::size_t dot; (dot = path.find('.')) != path.npos; path.remove_prefix(dot + 1)) {
            auto const used = within->uses.find(path.substr(0, dot));
            if (used == within->uses.end()) Fail("names no template used in this file");
            within = used->second;
        }
        auto const found = within->objects.find(path);
        if (found == within->objects.end()) Fail("names no object of this template");
        if (found->second.size() > 1) Fail("names " + std::to_string(found->second.size()) + " objects");
        return *found->second.front();
    }

    void ReadRecord(void* record, std::span<FieldAccess const> fields) const override {
        for (pugi::xml_attribute const attribute : node.attributes())
            Fill(record, fields, attribute.name(), node, attribute.value());
        for (pugi::xml_node const child : node.children())
            if (child.type() == pugi::node_element) Fill(record, fields, child.name(), child, std::nullopt);
        for (FieldAccess const& field : fields)
            if (field.required && !node.attribute(std::string(field.name).c_str()))
                Fail("lacks its reference " + std::string(field.name));
    }

    void Fill(void* record, std::span<FieldAccess const> fields, std::string_view name, pugi::xml_node at,
              std::optional<std::string_view> value) const {
        Source const from(file, scope, at, label + "." + std::string(name), value);
        auto const field = std::find_if(fields.rbegin(), fields.rend(),
                                        [&](FieldAccess const& access) { return access.name == name; });
        if (field == fields.rend()) from.Fail("is unknown");
        field->read(record, from);
    }

private:
    File const& file;
    Scope const* scope;
    pugi::xml_node node;
    std::string label;
    std::optional<std::string_view> text;
};

// Makes a whole tree first, then fills the fields, so that they may name what stands further down.
class TemplateBuilder {
public:
    using File = Template::File;

    std::unique_ptr<SceneObject> Build(Template const& made, Scope& scope) {
        if (++depth > 30) throw TemplateError(made.name + " uses itself");
        pugi::xml_node const top = made.file->document.document_element();
        std::unique_ptr<SceneObject> root = Make(*made.file, top, scope);
        --depth;
        scope.root = root.get();
        if (!scope.content) scope.content = root.get();
        return root;
    }

    void FillFields() {
        for (auto const& fill : fills) fill();
        for (auto const& [component, entry] : components)
            for (FieldAccess const& field : entry->fields())
                if (field.required && !given.contains({component, field.name}))
                    throw TemplateError(places.at(component) + std::string(entry->name) + " lacks its reference " +
                                        std::string(field.name));
        for (auto const& [component, entry] : components) component->FieldsChanged();
    }

private:
    [[noreturn]] static void Fail(File const& file, pugi::xml_node node, std::string const& what) {
        throw TemplateError(file.Where(node.offset_debug()) + what);
    }

    std::unique_ptr<SceneObject> Make(File const& file, pugi::xml_node node, Scope& scope) {
        std::string_view const element = node.name();
        if (element == "use") return MakeUsed(file, node, scope);
        if (element != "object") Fail(file, node, "<" + std::string(element) + "> is neither object nor use");

        auto object = SceneObject::Detached(node.attribute("name").as_string("object"));
        for (pugi::xml_attribute const attribute : node.attributes())
            if (!IsPlaceAttribute(attribute.name()) && std::string_view(attribute.name()) != "content")
                Fail(file, node, "object has no " + std::string(attribute.name()));
        Place(file, node, *object);
        Know(node, *object, scope);
        if (node.attribute("content").as_bool()) scope.content = object.get();
        MakeChildren(file, node, scope, *object, *object);
        return object;
    }

    std::unique_ptr<SceneObject> MakeUsed(File const& file, pugi::xml_node node, Scope& scope) {
        char const* const used = node.attribute("template").value();
        std::shared_ptr<Template const> const inner = Template::Get(used);
        if (!inner) Fail(file, node, "use.template \"" + std::string(used) + "\" names no template");

        auto innerScope = std::make_unique<Scope>();
        std::unique_ptr<SceneObject> object = Build(*inner, *innerScope);
        if (pugi::xml_attribute const name = node.attribute("name")) object->SetName(name.value());
        Place(file, node, *object);
        Know(node, *object, scope);
        for (pugi::xml_attribute const attribute : node.attributes())
            if (!IsPlaceAttribute(attribute.name()) && std::string_view(attribute.name()) != "template")
                Override(file, node, attribute, scope, *innerScope);
        MakeChildren(file, node, scope, *object, *innerScope->content);
        scope.uses.try_emplace(object->Name(), innerScope.get());
        scopes.push_back(std::move(innerScope));
        return object;
    }

    void MakeChildren(File const& file, pugi::xml_node node, Scope& scope, SceneObject& object, SceneObject& content) {
        for (pugi::xml_node const child : node.children()) {
            if (child.type() != pugi::node_element) continue;
            if (IsComponent(child))
                MakeComponent(file, child, scope, object);
            else
                content.Adopt(Make(file, child, scope));
        }
    }

    void MakeComponent(File const& file, pugi::xml_node node, Scope& scope, SceneObject& object) {
        ComponentEntry const* const entry = ComponentRegistry::Find(node.name());
        if (!entry) Fail(file, node, "there is no component " + std::string(node.name()));
        // On a `use`, the element fills more fields of the component that is there already.
        Component* component = IsUse(node.parent()) ? Present(object, *entry) : nullptr;
        if (!component) {
            component = &object.AddComponent(entry->make(), *entry->type);
            components.emplace_back(component, entry);
            places.emplace(component, file.Where(node.offset_debug()));
        }
        fills.push_back([this, &file, node, &scope, component, entry] {
            Source<File> const source(file, &scope, node, std::string(entry->name), std::nullopt);
            auto const fields = std::span(entry->fields());
            for (pugi::xml_attribute const attribute : node.attributes()) {
                if (std::string_view(attribute.name()) == "enabled") {
                    component->SetEnabled(attribute.as_bool());
                    continue;
                }
                source.Fill(component, fields, attribute.name(), node, attribute.value());
                given.emplace(component, Known(*entry, attribute.name()));
            }
            for (pugi::xml_node const child : node.children()) {
                if (child.type() != pugi::node_element) continue;
                source.Fill(component, fields, child.name(), child, std::nullopt);
                given.emplace(component, Known(*entry, child.name()));
            }
        });
    }

    // `label.text="@ok"` on a use: the first component on that object which has the field. `Button.interactable` is one
    // of the used root's own.
    void Override(File const& file, pugi::xml_node node, pugi::xml_attribute attribute, Scope& scope, Scope& inner) {
        std::string_view const path = attribute.name();
        std::size_t const dot = path.rfind('.');
        if (dot == path.npos)
            Fail(file, node, "use has no " + std::string(path) + "; a field inside is written object.field");
        std::string const objectPath(path.substr(0, dot));
        std::string const field(path.substr(dot + 1));
        Source<File> const where(file, &inner, node, std::string(path), attribute.value());
        SceneObject* const object =
            std::isupper(static_cast<unsigned char>(objectPath[0])) ? nullptr : &where.Object("#" + objectPath);
        fills.push_back([this, &file, node, attribute, &scope, root = &inner, object, objectPath, field] {
            Source<File> const source(file, &scope, node, std::string(attribute.name()), attribute.value());
            for (auto const& component : (object ? object : root->root)->Components()) {
                ComponentEntry const* const entry = ComponentRegistry::Of(*component);
                if (!entry || (!object && entry->name != objectPath)) continue;
                if (FieldAccess const* const access = entry->Field(field)) {
                    access->read(component.get(), source);
                    given.emplace(component.get(), access->name);
                    return;
                }
            }
            source.Fail("names no field inside the template");
        });
    }

    static Component* Present(SceneObject const& object, ComponentEntry const& entry) {
        for (auto const& component : object.Components())
            if (ComponentRegistry::Of(*component) == &entry) return component.get();
        return nullptr;
    }
    static bool IsUse(pugi::xml_node node) { return std::string_view(node.name()) == "use"; }
    static std::string_view Known(ComponentEntry const& entry, std::string_view field) {
        FieldAccess const* const access = entry.Field(field);
        return access ? access->name : std::string_view{};
    }
    static void Know(pugi::xml_node node, SceneObject& object, Scope& scope) {
        if (node.attribute("name")) scope.objects[object.Name()].push_back(&object);
    }

    static bool IsPlaceAttribute(std::string_view name) {
        static constexpr std::string_view known[]{"name",  "tag",    "active", "anchors",  "pivot", "size",
                                                  "inset", "offset", "scale",  "rotation", "turn"};
        return std::find(std::begin(known), std::end(known), name) != std::end(known);
    }

    static void Place(File const& file, pugi::xml_node node, SceneObject& object);

    std::vector<std::unique_ptr<Scope>> scopes;
    std::vector<std::function<void()>> fills;
    std::vector<std::pair<Component*, ComponentEntry const*>> components;
    std::map<Component*, std::string> places;
    std::set<std::pair<Component*, std::string_view>> given;
    int depth = 0;
};

// Where an object hangs.
void TemplateBuilder::Place(File const& file, pugi::xml_node node, SceneObject& object) {
    struct Anchors {
        std::string_view name;
        Vector2 min, max;
    };
    static constexpr Anchors known[]{
        {"stretch", {0, 0}, {1, 1}},          {"center", {.5f, .5f}, {.5f, .5f}}, {"top", {.5f, 1}, {.5f, 1}},
        {"bottom", {.5f, 0}, {.5f, 0}},       {"left", {0, .5f}, {0, .5f}},       {"right", {1, .5f}, {1, .5f}},
        {"topLeft", {0, 1}, {0, 1}},          {"topRight", {1, 1}, {1, 1}},       {"bottomLeft", {0, 0}, {0, 0}},
        {"bottomRight", {1, 0}, {1, 0}},      {"acrossTop", {0, 1}, {1, 1}},      {"acrossBottom", {0, 0}, {1, 0}},
        {"acrossMiddle", {0, .5f}, {1, .5f}}, {"downLeft", {0, 0}, {0, 1}},       {"downRight", {1, 0}, {1, 1}},
        {"downMiddle", {.5f, 0}, {.5f, 1}},
    };
    RectTransform& place = object.Transform();
    auto const source = [&](char const* attribute) {
        return Source<File>(file, nullptr, node, attribute, node.attribute(attribute).value());
    };
    auto const numbers = [&](char const* attribute, auto& into) { TemplateText::Numbers(source(attribute), into); };
    auto const has = [&](char const* attribute) { return static_cast<bool>(node.attribute(attribute)); };

    if (has("tag")) object.SetTag(node.attribute("tag").value());
    if (has("active")) object.SetActive(node.attribute("active").as_bool());
    if (has("pivot")) {
        float pivot[2];
        numbers("pivot", pivot);
        place.SetPivot({pivot[0], pivot[1]});
    }
    if (has("anchors")) {
        std::string_view const text = node.attribute("anchors").value();
        auto const named =
            std::find_if(std::begin(known), std::end(known), [&](auto& entry) { return entry.name == text; });
        float edges[4];
        if (named == std::end(known)) numbers("anchors", edges);
        Vector2 const min = named == std::end(known) ? Vector2{edges[0], edges[1]} : named->min;
        Vector2 const max = named == std::end(known) ? Vector2{edges[2], edges[3]} : named->max;
        place.SetAnchors(min, max);
        Vector2 const size = place.SizeDelta();
        place.SetSizeDelta({min.x == max.x ? size.x : 0, min.y == max.y ? size.y : 0});
        place.SetAnchoredPosition({0, 0});
    }
    if (has("size")) {
        float size[2];
        numbers("size", size);
        // A size given to something that stretched by itself holds it in the middle instead.
        Vector2 min = place.AnchorMin();
        Vector2 max = place.AnchorMax();
        if (!has("anchors")) {
            if (min.x != max.x) min.x = max.x = .5f;
            if (min.y != max.y) min.y = max.y = .5f;
            place.SetAnchors(min, max);
        }
        place.SetSizeDelta({min.x == max.x ? size[0] : 0, min.y == max.y ? size[1] : 0});
    }
    if (has("offset")) {
        float offset[2];
        numbers("offset", offset);
        place.SetAnchoredPosition({offset[0], offset[1]});
    }
    if (has("inset")) {
        auto const words = TemplateText::Words(node.attribute("inset").value());
        float edges[4]; // left, bottom, right, top
        if (words.size() == 1) {
            float all[1];
            numbers("inset", all);
            std::fill(std::begin(edges), std::end(edges), all[0]);
        } else if (words.size() == 2) {
            float both[2];
            numbers("inset", both);
            edges[0] = edges[2] = both[0];
            edges[1] = edges[3] = both[1];
        } else {
            numbers("inset", edges);
        }
        bool const wide = place.AnchorMin().x != place.AnchorMax().x;
        bool const high = place.AnchorMin().y != place.AnchorMax().y;
        Vector2 const low = place.OffsetMin();
        Vector2 const top = place.OffsetMax();
        place.SetOffsets({wide ? edges[0] : low.x, high ? edges[1] : low.y},
                         {wide ? -edges[2] : top.x, high ? -edges[3] : top.y});
    }
    if (has("scale")) {
        bool const even = TemplateText::Words(node.attribute("scale").value()).size() == 1;
        float scale[2]{};
        if (even) {
            float both[1];
            numbers("scale", both);
            scale[0] = scale[1] = both[0];
        } else {
            numbers("scale", scale);
        }
        place.SetScale({scale[0], scale[1]});
    }
    float degrees[1];
    if (has("rotation")) {
        numbers("rotation", degrees);
        place.SetRotation(degrees[0]);
    }
    if (has("turn")) {
        numbers("turn", degrees);
        place.SetTurn(degrees[0]);
    }
}

Template::Template(std::string templateName, std::unique_ptr<File> read)
    : name(std::move(templateName))
    , file(std::move(read)) {}
Template::~Template() = default;

std::shared_ptr<Template const> Template::Parse(std::string name, std::string text) {
    auto file = std::make_unique<File>(name + ".xml", std::move(text));
    return std::shared_ptr<Template const>(new Template(std::move(name), std::move(file)));
}

std::shared_ptr<Template const> Template::Get(std::string_view name) {
    static std::map<std::string, std::shared_ptr<Template const>, std::less<>> known;
    if (auto const found = known.find(name); found != known.end()) return found->second;
    std::shared_ptr<Template const>& entry = known[std::string(name)];
    if (auto text = Packaged::Read("templates/" + std::string(name) + ".xml"))
        entry = Parse(std::string(name), std::move(*text));
    else
        CrashReporter::Report("Template", "There is no template " + std::string(name));
    return entry;
}

std::unique_ptr<SceneObject> Template::Build() const {
    TemplateBuilder builder;
    Scope scope;
    std::unique_ptr<SceneObject> root = builder.Build(*this, scope);
    builder.FillFields();
    return root;
}

SceneObject& Template::Instantiate(SceneObject* parent) const {
    return parent ? parent->Adopt(Build()) : Scenes::Running().Adopt(Build());
}

Vector2 Template::Size() const { return Build()->Transform().SizeDelta(); }

// "@ok" is the text with that key, "@@" a plain "@".
std::string TemplateText::Translated(TemplateSource const& from) {
    std::string const text(from.Text());
    if (text.starts_with("@@")) return text.substr(1);
    return text.starts_with('@') && Translator() ? Translator()(text.substr(1)) : text;
}

void Template::SetTranslator(std::function<std::string(std::string const& key)> to) { Translator() = std::move(to); }

void Tables::ReadRecords(std::string_view table, std::function<void(TemplateSource const&)> const& each) {
    std::string const name = "tables/" + std::string(table) + ".xml";
    auto text = Packaged::Read(name);
    if (!text) throw TemplateError(name + " is missing");
    auto const file = std::make_unique<TemplateBuilder::File>(name, std::move(*text));
    for (pugi::xml_node const row : file->document.document_element().children())
        if (row.type() == pugi::node_element)
            each(Source<TemplateBuilder::File>(*file, nullptr, row, row.name(), std::nullopt));
}
