// Packs an asset bundle: all files below some folders into OUTPUT/NAME, and without the large forms of its pictures
// into OUTPUT/NAME.sd, for small devices.
//
//     bundle NAME OUTPUT FOLDER...
#include <iostream>
#include <span>

#include "engine/assets/AssetBundle.h"
#include "engine/services/SafeFile.h"

namespace fs = std::filesystem;

// What the pictures are drawn from stays at home.
static bool IsRecipe(fs::path const& file) { return file.filename() == "pictures.xml" || file.extension() == ".svg"; }

static Packaged::Files ReadFolders(std::span<char*> folders) {
    Packaged::Files files;
    for (fs::path const folder : folders)
        for (auto const& entry : fs::recursive_directory_iterator(folder))
            if (entry.is_regular_file() && !IsRecipe(entry.path()))
                files[entry.path().lexically_relative(folder)] = SafeFile::Read(entry.path()).value();
    return files;
}

static void Write(fs::path const& file, std::string const& content) {
    fs::create_directories(file.parent_path());
    SafeFile::Write(file, content, SafeFile::Readers::Everybody);
}

int main(int count, char** arguments) {
    if (count < 4) {
        std::cerr << "usage: bundle NAME OUTPUT FOLDER...\n";
        return 2;
    }
    std::string const name = arguments[1];
    fs::path const output = arguments[2];
    try {
        Packaged::Files files = ReadFolders(std::span(arguments, static_cast<std::size_t>(count)).subspan(3));
        Write(output / name, AssetBundle::Pack(name, files));
        std::erase_if(files, [](auto const& file) { return file.first.ends_with("@2.png"); });
        Write(output / (name + ".sd"), AssetBundle::Pack(name, files));
    } catch (std::exception const& error) {
        std::cerr << "assets/bundles/" << name << ": " << error.what() << "\n";
        return 1;
    }
}
