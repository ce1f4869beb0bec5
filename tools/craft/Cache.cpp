/*
 * Keeps made files in a folder of the user's, named by a hash of their ingredients, so a change in
 * the ingredients leads to a new file and nothing needs to be invalidated. New files are written
 * under a temporary name and then renamed, so an unfinished one is never found under its final
 * name.
 */
#include "craft/Cache.h"

#include "craft/Failure.h"
#include <array>
#include <atomic>
#include <chrono>
#include <openssl/evp.h>
#include <unistd.h>

namespace fs = std::filesystem;

namespace {

// Raised when assets come out differently although their descriptions are the same.
constexpr auto edition = "2 ";

// Process 812 making ab.png first gets .812.1ab.png: the process and the counter keep parallel
// writers apart, and the extension survives. Staying in the same folder lets rename work within
// one file system.
fs::path Unfinished(fs::path const& path) {
    static std::atomic<int> count = 0;
    auto name = "." + std::to_string(getpid()) + "." + std::to_string(++count) + path.filename().string();
    return path.parent_path() / name;
}

}

std::string Hash(std::string const& text) {
    std::array<unsigned char, EVP_MAX_MD_SIZE> digest{};
    if (!EVP_Q_digest(nullptr, "SHA256", nullptr, text.data(), text.size(), digest.data(), nullptr))
        throw Failure("SHA-256 is not available");
    std::string hex;
    // 20 of the 32 bytes are kept, which gives 40 hex digits; a byte 0xA7 becomes "a7".
    for (std::size_t i = 0; i < 20; ++i)
        for (int digit : {digest[i] >> 4, digest[i] & 15}) hex += "0123456789abcdef"[digit];
    return hex;
}

Cache::Cache() {
    char const *cache = std::getenv("XDG_CACHE_HOME"), *home = std::getenv("HOME");
    folder = (cache ? fs::path(cache) : (home ? fs::path(home) : fs::current_path()) / ".cache") / "quizora/assets";
    create_directories(folder);
    ForgetOld();
}

void Cache::ForgetOld() const {
    auto oldest = fs::file_time_type::clock::now() - std::chrono::days(30);
    std::error_code gone; // another build may be tidying up too
    for (auto& entry : fs::directory_iterator(folder))
        if (entry.last_write_time(gone) < oldest && !gone) fs::remove(entry.path(), gone);
}

fs::path Cache::PathOf(std::string const& ingredients, std::string const& extension) const {
    return folder / (Hash(edition + ingredients) + extension);
}

bool Cache::Has(std::string const& ingredients, std::string const& extension) const {
    return exists(PathOf(ingredients, extension));
}

fs::path Cache::Get(std::string const& ingredients, std::string const& extension,
                    std::function<void(fs::path const&)> const& make) const {
    auto path = PathOf(ingredients, extension);
    if (exists(path)) {
        // Renewing the time makes ForgetOld count the 30 days from the last use, not from the
        // making. Has does not renew it.
        last_write_time(path, fs::file_time_type::clock::now());
        return path;
    }
    auto unfinished = Unfinished(path);
    make(unfinished);
    rename(unfinished, path);
    return path;
}

void Deliver(fs::path const& from, fs::path const& to) {
    create_directories(to.parent_path());
    auto unfinished = Unfinished(to);
    copy_file(from, unfinished, fs::copy_options::overwrite_existing);
    rename(unfinished, to);
}

void RemoveOthers(fs::path const& folder, std::set<fs::path> const& wanted) {
    if (!exists(folder)) return;
    // Collected first, because deleting while the iterator walks the folder leaves open what it
    // visits. Paths are compared as spelled, so `wanted` must begin the way `folder` does.
    std::vector<fs::path> others;
    for (auto& entry : fs::recursive_directory_iterator(folder))
        if (entry.is_regular_file() && !wanted.contains(entry.path())) others.push_back(entry.path());
    for (auto& other : others) fs::remove(other);
}
