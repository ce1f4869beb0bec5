/*
 * Finds files by their path, first in one folder on disc and then in sets of files held in memory.
 * The folder is looked up once and kept. The sets stand in one list behind a mutex, since threads
 * may read while sets come and go. The disc is asked first, so a set can't hide a file of the
 * folder.
 */
#include "engine/assets/Packaged.h"

#include <fstream>
#include <mutex>

namespace fs = std::filesystem;

static fs::path FindFolder() {
    if (char const* const named = std::getenv("QUIZORA_PACKAGED")) return named;
    std::error_code ignored;
    // Climbs from the program's folder: /a/build/bin tries /a/build/bin/packaged, then
    // /a/build/packaged. If the link can't be read, the path is empty, the loop never runs and the
    // working folder counts.
    for (fs::path folder = fs::read_symlink("/proc/self/exe", ignored).parent_path(); folder.has_relative_path();
         folder = folder.parent_path())
        if (fs::exists(folder / "packaged", ignored)) return folder / "packaged";
    return fs::current_path() / "build" / "packaged";
}

fs::path const& Packaged::Folder() {
    static fs::path const folder = FindFolder();
    return folder;
}

// Local services read files, too, on their own threads.
struct AddedFiles {
    std::mutex mutex;
    std::vector<std::shared_ptr<Packaged::Files const>> list;
};
static AddedFiles& Added() {
    static AddedFiles added;
    return added;
}
// The newest first: a bundle may come anew while the old one is still held.
void Packaged::Add(std::shared_ptr<Files const> files) {
    std::lock_guard const lock(Added().mutex);
    Added().list.insert(Added().list.begin(), std::move(files));
}
void Packaged::Remove(std::shared_ptr<Files const> const& files) {
    std::lock_guard const lock(Added().mutex);
    // Compares pointers, not contents, so only this very set goes.
    std::erase(Added().list, files);
}

// It keeps its bundle alive, which may be removed meanwhile.
static std::shared_ptr<std::string const> FindAdded(std::string_view path) {
    std::lock_guard const lock(Added().mutex);
    // The pointer returned is to one text but shares ownership of the whole map, so nothing is
    // copied under the lock.
    for (auto const& files : Added().list)
        if (auto const found = files->find(path); found != files->end()) return {files, &found->second};
    return nullptr;
}

std::optional<std::string> Packaged::Read(std::string_view path) {
    fs::path const place = Folder() / path;
    std::error_code missing;
    auto const size = fs::file_size(place, missing);
    std::ifstream file(place, std::ios::binary);
    if (missing || !file) {
        auto const added = FindAdded(path);
        return added ? std::optional(*added) : std::nullopt;
    }
    std::string content(size, '\0');
    file.read(content.data(), static_cast<std::streamsize>(size));
    return content;
}

bool Packaged::Has(std::string_view path) { return fs::is_regular_file(Folder() / path) || FindAdded(path) != nullptr; }
