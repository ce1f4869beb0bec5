// What it takes to make the tree of a template: read off its file and those of the templates it uses once, so that a
// list makes its rows quickly.
#pragma once
#include <memory>
#include <vector>

#include "engine/assets/TemplateFile.h"

struct ComponentEntry;

class TemplatePlan {
public:
    explicit TemplatePlan(Template const& of);

    std::unique_ptr<SceneObject> Build() const;

private:
    struct Object {
        std::unique_ptr<SceneObject> model; // its name, place and flags
        std::size_t parent;
    };
    struct Part { // a component
        std::size_t object;
        ComponentEntry const* entry;
        TemplateFile const* file;
        pugi::xml_node node;
        bool enabled = true;
    };
    struct Fill { // of one field
        std::size_t part;
        FieldAccess const* field;
        WrittenValue value;
    };

    TemplateScope& NewScope();
    std::size_t AddTemplate(Template const& of, std::size_t parent, TemplateScope& scope);
    std::size_t Add(TemplateFile const& file, pugi::xml_node node, std::size_t parent, TemplateScope& scope);
    std::size_t AddUsed(TemplateFile const& file, pugi::xml_node node, std::size_t parent, TemplateScope& scope);
    void AddContents(TemplateFile const& file, pugi::xml_node node, TemplateScope& scope, std::size_t object,
                     std::size_t content);
    void AddComponent(TemplateFile const& file, pugi::xml_node node, TemplateScope& scope, std::size_t object);
    void AddFill(std::size_t part, WrittenValue const& value);
    void Override(TemplateFile const& file, pugi::xml_node node, pugi::xml_attribute attribute,
                  TemplateScope const& scope, TemplateScope const& inner);
    void Place(TemplateFile const& file, pugi::xml_node node, std::size_t object, std::string const& prefix = {});
    void Know(pugi::xml_node node, std::size_t object, TemplateScope& scope);
    void CheckReferences() const;

    // Parents come before their children.
    std::vector<Object> objects;
    std::vector<Part> parts;
    std::vector<Fill> fills;
    std::vector<std::pair<std::string, std::size_t>> roots; // of this template and those it uses, by name
    std::vector<std::unique_ptr<TemplateScope>> scopes;
    std::vector<std::shared_ptr<Template const>> used; // their files must stay
    int depth = 0;
};
