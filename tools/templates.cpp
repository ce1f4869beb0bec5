// Checks every template and table the way the game reads them, so that a broken one fails the build and not the player.
// Each mistake is one line with file, line and field.
#include <iostream>

#include "engine/assets/Packaged.h"
#include "engine/assets/Template.h"

namespace fs = std::filesystem;

int main() {
    int mistakes = 0;
    fs::path const folder = Packaged::Folder() / "templates";
    std::vector<fs::path> files;
    if (fs::exists(folder))
        for (auto const& entry : fs::recursive_directory_iterator(folder))
            if (entry.path().extension() == ".xml") files.push_back(entry.path());
    std::sort(files.begin(), files.end());
    for (fs::path const& file : files) {
        try {
            Template::Get(file.lexically_relative(folder).replace_extension().string())->Build();
        } catch (std::exception const& error) {
            std::cerr << "assets/templates/" << error.what() << "\n";
            ++mistakes;
        }
    }
    return mistakes == 0 ? 0 : 1;
}
