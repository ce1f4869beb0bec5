/*
 * Copies of templates wait in a list until Look finds them active in the hierarchy; then the
 * template's name goes into a set, and FirstShown is raised for a name that is new there. The
 * destructor appends that set to a file, and NeverShown compares it with the XML files in the
 * package.
 */
#include "tools/workshop/ShownTemplates.h"

#include "engine/assets/Packaged.h"
#include "engine/assets/TemplateCopies.h"

#include <fstream>

ShownTemplates::ShownTemplates() {
    TemplateCopies::Made().Add(*this, [this](std::string const& name, SceneObject& copy) {
        if (!shown.contains(name)) waiting.emplace_back(name, copy);
    });
}

ShownTemplates::~ShownTemplates() {
    char const* const file = std::getenv("QUIZORA_SHOWN");
    if (!file) return;
    std::string lines;
    for (auto const& name : shown) lines += name + '\n';
    std::ofstream(file, std::ios::app) << lines; // in one piece, since other runs write there too
}

void ShownTemplates::Look() {
    for (auto const& [name, copy] : waiting)
        if (copy && copy->ActiveInHierarchy() && shown.insert(name).second) FirstShown.Raise(name, *copy);
    // A second copy of a template already shown leaves here too, as does a copy that no longer
    // exists.
    std::erase_if(waiting, [&](auto const& entry) { return !entry.second || entry.second->ActiveInHierarchy(); });
}

std::vector<std::string> ShownTemplates::NeverShown() const {
    std::vector<std::string> never;
    auto const folder = Packaged::Folder() / "templates";
    for (auto const& file : std::filesystem::recursive_directory_iterator(folder)) {
        std::string const name = file.path().lexically_relative(folder).replace_extension();
        if (file.path().extension() == ".xml" && !name.starts_with("gallery/") && !shown.contains(name))
            never.push_back(name);
    }
    std::ranges::sort(never);
    return never;
}
