#include "engine/assets/Template.h"

#include <pugixml.hpp>

#include "engine/assets/Packaged.h"
#include "engine/assets/Placement.h"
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
            if (!IsOwn(attribute.name()) && std::string_view(attribute.name()) != "content")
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
            if (!IsOwn(attribute.name()) && std::string_view(attribute.name()) != "template")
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

    // Changes something inside a used template: `label.text="@ok"` the first field of that name on the object,
    // `label.Text.size="20"` that of one component, `Button.interactable="false"` one on the root, `label.offset="0 4"`
    // the object's place.
    void Override(File const& file, pugi::xml_node node, pugi::xml_attribute attribute, Scope& scope, Scope& inner) {
        std::string_view path = attribute.name();
        std::string_view const field = CutLast(path);
        if (path.empty())
            Fail(file, node, "use has no " + std::string(field) + "; a field inside is written object.field");
        std::string_view const last = path.substr(path.rfind('.') + 1);
        std::string_view const component =
            std::isupper(static_cast<unsigned char>(last.front())) ? CutLast(path) : std::string_view{};

        Source<File> const inside(file, &inner, node, attribute.name(), attribute.value());
        SceneObject& object = path.empty() ? *inner.root : inside.Object("#" + std::string(path));
        if (component.empty() && Placement::IsAttribute(field)) {
            Place(file, node, object, std::string(path) + ".");
            return;
        }
        fills.push_back([this, &file, node, attribute, &scope, &object, component, field] {
            Source<File> const source(file, &scope, node, attribute.name(), attribute.value());
            for (auto const& candidate : object.Components()) {
                ComponentEntry const* const entry = ComponentRegistry::Of(*candidate);
                if (!entry || (!component.empty() && entry->name != component)) continue;
                if (FieldAccess const* const access = entry->Field(field)) {
                    access->read(candidate.get(), source);
                    given.emplace(candidate.get(), access->name);
                    return;
                }
            }
            source.Fail("names no field inside the template");
        });
    }

    // Takes the last word off a path of words with dots, and returns it.
    static std::string_view CutLast(std::string_view& path) {
        std::size_t const dot = path.rfind('.');
        std::string_view const last = path.substr(dot + 1);
        path = dot == path.npos ? std::string_view{} : path.substr(0, dot);
        return last;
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

    // What the element says of an object's place; with a prefix, of one inside a used template: `more.active="false"`.
    static void Place(File const& file, pugi::xml_node node, SceneObject& object, std::string const& prefix = {}) {
        Placement::Apply(object, [&](std::string_view name) -> std::unique_ptr<TemplateSource> {
            std::string const full = prefix + std::string(name);
            pugi::xml_attribute const attribute = node.attribute(full.c_str());
            if (!attribute) return nullptr;
            return std::make_unique<Source<File>>(file, nullptr, node, full, attribute.value());
        });
    }
    static bool IsOwn(std::string_view attribute) { return attribute == "name" || Placement::IsAttribute(attribute); }

    std::vector<std::unique_ptr<Scope>> scopes;
    std::vector<std::function<void()>> fills;
    std::vector<std::pair<Component*, ComponentEntry const*>> components;
    std::map<Component*, std::string> places;
    std::set<std::pair<Component*, std::string_view>> given;
    int depth = 0;
};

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

void Tables::ParseRecord(std::string const& name, std::string text, void* record, std::span<FieldAccess const> fields) {
    TemplateBuilder::File const file(name, std::move(text));
    pugi::xml_node const top = file.document.document_element();
    Source<TemplateBuilder::File>(file, nullptr, top, top.name(), std::nullopt).ReadRecord(record, fields);
}
