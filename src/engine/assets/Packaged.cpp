#include "engine/assets/Packaged.h"

#include <fstream>

namespace fs = std::filesystem;

static fs::path FindFolder() {
    if (char const* const named = std::getenv("QUIZORA_PACKAGED")) return named;
    std::error_code ignored;
    for (fs::path folder = fs::read_symlink("/proc/self/exe", ignored).parent_path(); folder.has_relative_path();
         folder = folder.parent_path())
        if (fs::exists(folder / "packaged", ignored)) return folder / "packaged";
    return fs::current_path() / "build" / "packaged";
}

fs::path const& Packaged::Folder() {
    static fs::path const folder = FindFolder();
    return folder;
}

std::optional<std::string> Packaged::Read(std::string_view path) {
    std::ifstream file(Folder() / path, std::ios::binary);
    if (!file || fs::is_directory(Folder() / path)) return std::nullopt;
    return std::string(std::istreambuf_iterator<char>(file), {});
}

bool Packaged::Has(std::string_view path) { return fs::is_regular_file(Folder() / path); }
