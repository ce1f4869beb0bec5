// Checks every template and table the way the game reads them, so that a broken one fails the build and not the player.
// Each mistake is one line with file, line and field. A text that a template asks for must exist.
#include <iostream>

#include "engine/assets/Packaged.h"
#include "engine/assets/Template.h"
#include "engine/services/Log.h"
#include "tools/SpokenLanguage.h"

namespace fs = std::filesystem;

int main() {
    Log::SetLowestLevel(Log::Level::Warning);
    SpokenLanguage const english("en");
    int mistakes = 0;
    fs::path const folder = Packaged::Folder() / "templates";
    std::vector<fs::path> files;
    if (fs::exists(folder))
        for (auto const& entry : fs::recursive_directory_iterator(folder))
            if (entry.path().extension() == ".xml") files.push_back(entry.path());
    std::sort(files.begin(), files.end());
    auto const report = [&](std::string const& mistake) {
        std::cerr << "assets/templates/" << mistake << "\n";
        ++mistakes;
    };
    for (fs::path const& file : files) {
        std::string const name = file.lexically_relative(folder);
        try {
            Template::Get(fs::path(name).replace_extension().string())->Build();
        } catch (std::exception const& error) {
            report(error.what());
        }
        for (auto const& key : TranslationStore::MissingKeys()) report(name + ": There is no text \"" + key + "\"");
        TranslationStore::ForgetMissingKeys();
    }
    return mistakes == 0 ? 0 : 1;
}
