// A template or table as a person wrote it, and the values in it, each with the place where it stands.
#pragma once
#include <map>
#include <pugixml.hpp>

#include "engine/assets/TemplateFields.h"

struct TemplateFile {
    std::string name; // with its ending, for messages
    std::string text;
    pugi::xml_document document;

    TemplateFile(std::string fileName, std::string content);

    // "dialogs/ConfirmationModal.xml:12: "
    std::string Where(std::ptrdiff_t offset) const;
    [[noreturn]] void Fail(pugi::xml_node at, std::string const& what) const;
};

// The objects of one template by name, and the templates used in it. Objects are counted through the whole tree.
struct TemplateScope {
    std::map<std::string, std::vector<std::size_t>, std::less<>> objects;
    std::map<std::string, TemplateScope*, std::less<>> uses;
    std::size_t root = 0;
    std::optional<std::size_t> content; // where the children of a `use` go
};

// The text of an attribute or word, or an element. Names point into the file, so it is cheap to copy.
class WrittenValue final : public TemplateSource {
public:
    // `holder` is whose field it is, for messages.
    WrittenValue(TemplateFile const& in, std::string_view holder, pugi::xml_attribute attribute, pugi::xml_node at);
    WrittenValue(TemplateFile const& in, std::string_view holder, pugi::xml_node element);

    // The same with objects that it may name: those of a scope, as far as they were made.
    WrittenValue In(TemplateScope const& names) const;
    WrittenValue Among(SceneObject* const* made) const;

    std::string_view Name() const { return name; }
    std::size_t IndexOf(std::string_view reference) const;

    std::string_view Text() const override { return text ? *text : std::string_view(node.text().get()); }
    bool IsElement() const override { return !text; }
    std::unique_ptr<TemplateSource> Word(std::string_view word) const override;
    SceneObject& Object(std::string_view reference) const override { return *objects[IndexOf(reference)]; }
    void ReadRecord(void* record, std::span<FieldAccess const> fields) const override;
    void Fail(std::string_view what) const override;

private:
    void Fill(void* record, std::span<FieldAccess const> fields, WrittenValue value) const;
    std::string Path() const;

    TemplateFile const* file;
    pugi::xml_node node;
    std::string_view owner;
    std::string_view name;
    std::optional<std::string_view> text;
    TemplateScope const* scope = nullptr;
    SceneObject* const* objects = nullptr;
    WrittenValue const* around = nullptr; // the record that it is a field of
};
