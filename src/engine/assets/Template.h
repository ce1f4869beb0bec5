// A screen, dialog, button or list row that a person wrote as a file in assets/templates/, ready to be made any number
// of times:
//
//     SceneObject& dialog = Template::Get("dialogs/Confirmation")->Instantiate(&canvas);
//
// Lower-case elements are objects, capitalised ones are components with their fields, `use` places another template.
#pragma once
#include <filesystem>
#include <functional>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/objects/SceneObject.h"

class TemplatePlan;
struct TemplateFile;

// Says where: "dialogs/ConfirmationModal.xml:12: Image.sprite ...".
struct TemplateError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

class Template : public std::enable_shared_from_this<Template> {
public:
    // By its path below the templates folder, without ending. None when there is none; the log says so once.
    static std::shared_ptr<Template const> Get(std::string_view name);
    // Those of a folder are read anew when they are next asked for: an asset bundle has come or gone.
    static void Forget(std::string const& folder);
    // Reads one from text: for tests and the compiler.
    static std::shared_ptr<Template const> Parse(std::string name, std::string text);
    ~Template();

    std::string const& Name() const { return name; }

    // A new copy whose fields are filled before it wakes; below `parent`, or at the top of the running scene.
    SceneObject& Instantiate(SceneObject* parent = nullptr) const;
    // The same, hung nowhere yet.
    std::unique_ptr<SceneObject> Build() const;

    // A player rather sees a screen without a picture than no screen: from now on, one that is missing is reported once
    // and left out; `tell` takes the report. Tests and the build take it for a mistake.
    static void ForgiveMissingAssets(std::function<void(std::exception const&)> tell = {});

    // Texts like "@ok" are keys: this gives their translation. Values for its placeholders follow: "@rung 6 15".
    static void SetTranslator(std::function<std::string(std::string const& keyAndValues)> translator);

private:
    friend class TemplatePlan;
    Template(std::string templateName, std::unique_ptr<TemplateFile> read);
    TemplateFile const& File() const { return *file; }
    TemplatePlan const& Plan() const;

    std::string name;
    std::unique_ptr<TemplateFile> file;
    mutable std::unique_ptr<TemplatePlan const> plan; // when it is first made
};

// A new copy of a template, as the component on its root: `Instantiate<GoalRow>(*rowTemplate, content)`.
template <class T> T& Instantiate(Template const& from, SceneObject* parent = nullptr) {
    SceneObject& made = from.Instantiate(parent);
    if (T* const component = made.Get<T>()) return *component;
    Destroy(made);
    throw TemplateError(from.Name() + " has no " + ComponentType::PlainName(typeid(T)) + " on its root");
}
template <class T> T& Instantiate(Template const& from, SceneObject& parent) { return Instantiate<T>(from, &parent); }
