/*
 * Keeps templates by name once they are read, and builds copies of them. Get reads the file, the
 * first Build makes a plan from it, and later copies use the same plan. Instantiate hangs a
 * finished copy into the scene. Translation of "@" texts goes through one function shared by all
 * templates.
 */
#include "engine/assets/Template.h"

#include "engine/assets/Packaged.h"
#include "engine/assets/TemplatePlan.h"
#include "engine/objects/Scene.h"
#include "engine/services/CrashReporter.h"

// Empty until SetTranslator is called; until then keys are shown as they are written.
static std::function<std::string(std::string const&)>& Translator() {
    static std::function<std::string(std::string const&)> translator;
    return translator;
}

Template::Template(std::string templateName, std::unique_ptr<TemplateFile> read)
    : name(std::move(templateName))
    , file(std::move(read)) {}
Template::~Template() = default;

std::shared_ptr<Template const> Template::Parse(std::string name, std::string text) {
    // Copies the name, which the next line moves away. What is parsed here isn't entered among the
    // known templates.
    auto file = std::make_unique<TemplateFile>(name + ".xml", std::move(text));
    return std::shared_ptr<Template const>(new Template(std::move(name), std::move(file)));
}

static auto& Known() {
    static std::map<std::string, std::shared_ptr<Template const>, std::less<>> known;
    return known;
}
void Template::Forget(std::string const& folder) {
    // The slash keeps "easter" from also forgetting "easter2/Shop". Copies of the pointer held
    // elsewhere stay valid.
    std::erase_if(Known(), [&](auto const& entry) { return entry.first.starts_with(folder + "/"); });
}

std::shared_ptr<Template const> Template::Get(std::string_view name) {
    if (auto const found = Known().find(name); found != Known().end()) return found->second;
    // The entry is made before the file is read, so a missing template leaves an empty one: later
    // calls return none without a second report, until Forget removes it.
    std::shared_ptr<Template const>& entry = Known()[std::string(name)];
    std::string const file = "templates/" + std::string(name) + ".xml";
    if (auto text = Packaged::Read(file))
        entry.reset(new Template(std::string(name), std::make_unique<TemplateFile>(file, std::move(*text))));
    else
        CrashReporter::Report("Template", "There is no template " + std::string(name));
    return entry;
}

TemplatePlan const& Template::Plan() const {
    // Made on first use, so a template that is only looked up costs no plan.
    if (!plan) plan = std::make_unique<TemplatePlan>(*this);
    return *plan;
}
std::unique_ptr<SceneObject> Template::Build() const { return Plan().Build(); }

SceneObject& Template::Instantiate(SceneObject* parent) const {
    return parent ? parent->Adopt(Build()) : Scenes::Running().Adopt(Build());
}

// "@ok" is the text with that key, "@@" a plain "@".
std::string TemplateText::Translated(TemplateSource const& from) {
    std::string const text(from.Text());
    // Drops one of the two signs: "@@home" becomes "@home".
    if (text.starts_with("@@")) return text.substr(1);
    return text.starts_with('@') && Translator() ? Translator()(text.substr(1)) : text;
}

void Template::SetTranslator(std::function<std::string(std::string const& key)> to) { Translator() = std::move(to); }
