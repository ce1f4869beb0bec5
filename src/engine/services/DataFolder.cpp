/*
 * Settles on one folder for the player's data and remembers it. SDL's folder is preferred; when it
 * can't be written to, a folder in the temporary directory takes its place, after a check that it
 * belongs to this user. `Set` called before the first `Path` skips that search.
 */
#include "engine/services/DataFolder.h"

#include <SDL2/SDL_filesystem.h>
#include <SDL2/SDL_stdinc.h>

#include "engine/services/Log.h"

#include <sys/stat.h>
#include <unistd.h>

namespace fs = std::filesystem;

namespace {

// Others may have put something there before. Through a link, the game would clean up elsewhere.
bool IsOwnFolder(fs::path const& place) {
    // A new folder is open to its owner only. One that exists already is no failure yet; the next
    // lines examine it.
    if (mkdir(place.c_str(), S_IRWXU) != 0 && errno != EEXIST)
        throw fs::filesystem_error("No folder can be made", place, std::error_code(errno, std::generic_category()));
    struct stat facts {};
    // `lstat` looks at a link itself and not at its target, so a link is no folder here.
    return lstat(place.c_str(), &facts) == 0 && S_ISDIR(facts.st_mode) && facts.st_uid == getuid();
}

fs::path UsualFolder() {
    std::unique_ptr<char, decltype(&SDL_free)> const folder(SDL_GetPrefPath("", "Quizora"), SDL_free);
    if (folder && access(folder.get(), W_OK) == 0) return folder.get();
    // The user's number keeps several users of one computer apart.
    auto const temporary = fs::temp_directory_path() / ("Quizora-" + std::to_string(getuid()));
    if (!IsOwnFolder(temporary))
        throw std::runtime_error("Your home folder can't be written to, and " + temporary.string() +
                                 " is no folder of yours.");
    // A folder from before may be open to others, so its rights are narrowed after the ownership
    // is known.
    fs::permissions(temporary, fs::perms::owner_all);
    Log::Error("Your home folder can't be written to. Progress is kept in " + temporary.string() +
               ", and may be gone after the next start of the computer.");
    return temporary;
}

fs::path& Current() {
    static fs::path folder;
    return folder;
}

}

fs::path const& DataFolder::Path() {
    if (Current().empty()) Set(UsualFolder());
    return Current();
}

fs::path DataFolder::Place(std::string_view name) {
    // The length 2 is given because the zero byte would otherwise end the list of refused letters.
    if (name.empty() || name == "." || name == ".." || name.find_first_of(std::string_view("/\0", 2)) != name.npos)
        throw std::invalid_argument("\"" + std::string(name) + "\" names no place in the data folder");
    return Path() / name;
}

void DataFolder::Set(fs::path folder) {
    // Made before it is remembered: if this throws, the former folder stays in use.
    fs::create_directories(folder);
    Current() = std::move(folder);
}
