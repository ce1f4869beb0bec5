/*
 * Keeps the XML of a template next to the text it was parsed from, so that an error can give its
 * line, and wraps attributes and elements as values for fields to read. A value turns a written
 * reference into an object's index through its scope, and into an object through the array given
 * to Among. When a record is read, its inner values take over both and point back to the record,
 * so that messages show the full path.
 */
#include "engine/assets/TemplateFile.h"

#include "engine/assets/Template.h"

TemplateFile::TemplateFile(std::string fileName, std::string content)
    : name(std::move(fileName))
    , text(std::move(content)) {
    // load_buffer parses a copy, so text stays as written and offsets can be counted in it.
    auto const result = document.load_buffer(text.data(), text.size());
    if (!result) throw TemplateError(Where(result.offset) + result.description());
}

std::string TemplateFile::Where(std::ptrdiff_t offset) const {
    auto const end = text.begin() + std::clamp<std::ptrdiff_t>(offset, 0, std::ssize(text));
    return name + ":" + std::to_string(1 + std::count(text.begin(), end, '\n')) + ": ";
}

void TemplateFile::Fail(pugi::xml_node at, std::string const& what) const {
    throw TemplateError(Where(at.offset_debug()) + what);
}

WrittenValue::WrittenValue(TemplateFile const& in, std::string_view holder, pugi::xml_attribute attribute,
                           pugi::xml_node at)
    : file(&in)
    , node(at)
    , owner(holder)
    , name(attribute.name())
    , text(attribute.value()) {}

// Leaving text unset is what makes this an element: Text() then reads the node's own text.
WrittenValue::WrittenValue(TemplateFile const& in, std::string_view holder, pugi::xml_node element)
    : file(&in)
    , node(element)
    , owner(holder)
    , name(element.name()) {}

WrittenValue WrittenValue::In(TemplateScope const& names) const {
    WrittenValue same = *this;
    same.scope = &names;
    return same;
}
WrittenValue WrittenValue::Among(SceneObject* const* made) const {
    WrittenValue same = *this;
    same.objects = made;
    return same;
}
std::unique_ptr<TemplateSource> WrittenValue::Word(std::string_view word) const {
    auto same = std::make_unique<WrittenValue>(*this);
    // The copy keeps node, scope and path, but a failure quotes this word alone, not the whole
    // attribute.
    same->text = word;
    return same;
}

std::string WrittenValue::Path() const {
    std::string const above = around ? around->Path() : std::string(owner);
    return above.empty() ? std::string(name) : above + "." + std::string(name);
}
void WrittenValue::Fail(std::string_view what) const {
    file->Fail(node, Path() + (text ? " \"" + std::string(*text) + "\" " : " ") + std::string(what));
}

std::size_t WrittenValue::IndexOf(std::string_view reference) const {
    if (!scope) Fail("can't name an object: there are none in a table");
    if (!reference.starts_with('#')) Fail("names no object: write #name");
    TemplateScope const* within = scope;
    std::string_view path = reference.substr(1);
    // Each part before a dot steps into a used template's scope: "#more.label" goes through
    // uses["more"], then looks for "label" among the objects there.
    for (std::size_t dot; (dot = path.find('.')) != path.npos; path.remove_prefix(dot + 1)) {
        auto const used = within->uses.find(path.substr(0, dot));
        if (used == within->uses.end()) Fail("names no template used in this file");
        within = used->second;
    }
    auto const found = within->objects.find(path);
    if (found == within->objects.end()) Fail("names no object of this template");
    // Names may repeat in a template; just a reference to a repeated one is an error.
    if (found->second.size() > 1) Fail("names " + std::to_string(found->second.size()) + " objects");
    return found->second.front();
}

void WrittenValue::ReadRecord(void* record, std::span<FieldAccess const> fields) const {
    for (pugi::xml_attribute const attribute : node.attributes())
        Fill(record, fields, WrittenValue(*file, {}, attribute, node));
    for (pugi::xml_node const child : node.children())
        if (child.type() == pugi::node_element) Fill(record, fields, WrittenValue(*file, {}, child));
    for (FieldAccess const& field : fields)
        if (field.required && !node.attribute(std::string(field.name).c_str()))
            Fail("lacks its reference " + std::string(field.name));
}

void WrittenValue::Fill(void* record, std::span<FieldAccess const> fields, WrittenValue value) const {
    value.scope = scope;
    value.objects = objects;
    value.around = this;
    // Searched from the back, so the last of several accesses with the same name is taken.
    auto const field = std::find_if(fields.rbegin(), fields.rend(),
                                    [&](FieldAccess const& access) { return access.name == value.name; });
    if (field == fields.rend()) value.Fail("is unknown");
    field->read(record, value);
}
