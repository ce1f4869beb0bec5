/*
 * Turns the single file of a bundle into pictures and templates that the engine finds by name for
 * as long as the bundle object lives. `Fetch` takes the file from the disk cache or downloads it
 * into there; either way `Open` reads it and `Unpack` builds the object, whose constructor
 * registers the files and whose destructor takes them back. A file that can't be used ends as a
 * null pointer for the caller. The cache is cleaned just before a download, by limits that the
 * whole program shares.
 */
#include "engine/assets/AssetBundle.h"

#include <msgpack.hpp>

#include "engine/assets/Sprites.h"
#include "engine/assets/Template.h"
#include "engine/frame/Guard.h"
#include "engine/services/Crypto.h"
#include "engine/services/DataFolder.h"
#include "engine/services/Http.h"
#include "engine/services/Log.h"
#include "engine/services/MainThread.h"
#include "engine/services/SafeFile.h"

namespace fs = std::filesystem;

// 64 times 1,048,576, so 67,108,864 bytes: the limit given when a cached file is read.
static constexpr std::size_t largest = 64 << 20;

namespace {
// Only values below zero mean no limit. Zero is a real one: with 0 bytes, the next cleaning
// removes every finished file that has any content.
struct CacheLimits {
    std::int64_t seconds = -1;
    std::int64_t bytes = -1;
} limits;
}

// Inside the game the files of a bundle stand in a folder named after it: "templates/easter/Banner.xml".
static std::string PlaceOf(std::string_view name, std::string_view path) {
    // For "easter" and "templates/Banner.xml" the slash is at 9, which gives "templates/",
    // "easter/" and "Banner.xml". Without a slash, npos + 1 wraps round to 0, so the first part is
    // empty and "notes" becomes "easter/notes".
    std::size_t const folder = path.find('/');
    return std::string(path.substr(0, folder + 1)) + std::string(name) + "/" + std::string(path.substr(folder + 1));
}

AssetBundle::AssetBundle(std::string bundleName, Packaged::Files content)
    : name(std::move(bundleName)) {
    Packaged::Files placed;
    // Uses the member `name`, since `bundleName` has already been moved from.
    for (auto& [path, bytes] : content) placed.emplace(PlaceOf(name, path), std::move(bytes));
    files = std::make_shared<Packaged::Files const>(std::move(placed));
    Packaged::Add(files);
    // Templates kept under this name may come from earlier files. They are forgotten once the new
    // files are in place, so the next request reads those.
    Template::Forget(name);
    Sprites::Add(name, files);
}

AssetBundle::~AssetBundle() {
    // Removed by the same pointer that was added, so the files must stay one shared object from
    // constructor to destructor.
    Packaged::Remove(files);
    Template::Forget(name);
    Sprites::Remove(files);
}

template <> std::shared_ptr<Sprite const> AssetBundle::Find<Sprite>(std::string_view asset) const {
    std::string const full = name + "/" + std::string(asset);
    // Asked first, because a missing asset is an ordinary case here and answers with null. "Icon"
    // in "easter" is looked up as "easter/Icon".
    return Sprites::Has(full) ? Sprites::Find(full) : nullptr;
}
template <> std::shared_ptr<Template const> AssetBundle::Find<Template>(std::string_view asset) const {
    std::string const full = name + "/" + std::string(asset);
    return Packaged::Has("templates/" + full + ".xml") ? Template::Get(full) : nullptr;
}

// A MessagePack array of the name and a map from path to bytes.
std::string AssetBundle::Pack(std::string const& name, Packaged::Files const& files) {
    msgpack::sbuffer packed;
    msgpack::packer packer(packed);
    packer.pack_array(2).pack(name).pack_map(static_cast<std::uint32_t>(files.size()));
    for (auto const& [path, bytes] : files) {
        // This writes only the length. Exactly that many bytes have to follow as the body, or the
        // reader takes the rest of the file wrongly.
        packer.pack(path).pack_bin(static_cast<std::uint32_t>(bytes.size()));
        packer.pack_bin_body(bytes.data(), static_cast<std::uint32_t>(bytes.size()));
    }
    return {packed.data(), packed.size()};
}

std::shared_ptr<AssetBundle> AssetBundle::Unpack(std::string const& file) {
    try {
        auto const content = msgpack::unpack(file.data(), file.size());
        auto [name, files] = content->as<std::tuple<std::string, Packaged::Files>>();
        // The name becomes one folder in each path. A slash would make it two, and an empty name
        // would give "templates//Banner.xml".
        if (name.empty() || name.find('/') != name.npos) throw std::invalid_argument("its name can't be used");
        // Plain `new`, because the constructor is private and `make_shared` could not reach it.
        return std::shared_ptr<AssetBundle>(new AssetBundle(std::move(name), std::move(files)));
    } catch (std::exception const& error) {
        Log::Error("An asset bundle can't be used: " + std::string(error.what()));
        return nullptr;
    }
}

std::shared_ptr<AssetBundle> AssetBundle::Load(std::string_view file) {
    auto const content = Packaged::Read("AssetBundles/" + std::string(file));
    return content ? Unpack(*content) : nullptr;
}

static fs::path Cache() {
    fs::path folder = DataFolder::Place("bundles");
    std::error_code noRoom; // then the download tells that it failed
    fs::create_directories(folder, noRoom);
    return folder;
}
static fs::path PlaceInCache(std::string const& address, int version) {
    // The hash makes a plain file name out of any address. The version is hashed too, so a new
    // version is a new file, and the old one stays until it is cleaned away.
    return Cache() / Crypto::Hex(Crypto::Sha1(address + " " + std::to_string(version)));
}
bool AssetBundle::IsCached(std::string const& address, int version) {
    return fs::exists(PlaceInCache(address, version));
}
void AssetBundle::LimitCache(std::int64_t seconds, std::int64_t bytes) { limits = {seconds, bytes}; }

// One that was left behind by a crash counts like any other file after a day.
static bool IsUnderWay(fs::directory_entry const& download) {
    // A fresh ".part" file is spared, so that cleaning for one download doesn't delete another
    // that is still being written.
    return download.path().extension() == ".part" &&
           fs::file_time_type::clock::now() - download.last_write_time() < std::chrono::hours(24);
}

// What was used last is kept first.
static void CleanCache() {
    // A multimap, because two files can have the same time and both must count.
    std::multimap<fs::file_time_type, fs::path, std::greater<>> byAge;
    std::error_code missing;
    for (auto const& entry : fs::directory_iterator(Cache(), missing))
        if (!IsUnderWay(entry)) byAge.emplace(entry.last_write_time(), entry.path());
    std::int64_t together = 0;
    for (auto const& [used, file] : byAge) {
        // A removed file still counts. With a limit of 100 bytes and files of 60, 30, 20 and 5
        // from newest to oldest, the sums are 60, 90, 110 and 115, so the last two go.
        together += static_cast<std::int64_t>(fs::file_size(file));
        bool const old =
            limits.seconds >= 0 && fs::file_time_type::clock::now() - used > std::chrono::seconds(limits.seconds);
        if (old || (limits.bytes >= 0 && together > limits.bytes)) fs::remove(file);
    }
}

static std::shared_ptr<AssetBundle> Open(fs::path const& cached) {
    std::error_code ignored;
    // Marks the file as just used, since `CleanCache` goes by the time of writing. If that fails,
    // the bundle is opened all the same.
    fs::last_write_time(cached, fs::file_time_type::clock::now(), ignored);
    std::shared_ptr<AssetBundle> bundle;
    Guard("an asset bundle in the cache", [&] {
        if (auto const content = SafeFile::Read(cached, largest)) bundle = AssetBundle::Unpack(*content);
    });
    if (!bundle) fs::remove(cached, ignored); // to be downloaded again
    return bundle;
}

void AssetBundle::Fetch(std::string const& address, int version,
                        std::function<void(std::shared_ptr<AssetBundle>)> done) {
    fs::path const cached = PlaceInCache(address, version);
    if (fs::exists(cached)) {
        // Posted instead of called, so that `done` doesn't run before `Fetch` has returned.
        MainThread::Post([cached, done = std::move(done)] { done(Open(cached)); });
        return;
    }
    // The size of the coming file is not known here, so the cache may exceed its limit until the
    // next download.
    CleanCache();
    Http::Send({.Address = address, .File = cached}, [cached, done = std::move(done)](HttpResponse const& response) {
        done(response.Succeeded() ? Open(cached) : nullptr);
    });
}
