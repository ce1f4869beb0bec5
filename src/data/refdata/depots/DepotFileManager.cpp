/*
 * Keeps depot contents in one flat folder where the MD5 of the content is the file name, so equal
 * contents share a file and a changed depot gets a new one beside the old. Shipped depots are read
 * from the resources, hashed and written there; reading, checking and deleting then go by checksum
 * alone. Which depot has which checksum is not remembered here: callers hand that map in, and the
 * cleanup deletes whatever it doesn't name.
 */
#include "data/refdata/depots/DepotFileManager.h"

#include "core/numbers/Numbers.h"
#include "data/refdata/Log.h"
#include "engine/services/Crypto.h"
#include "engine/services/DataFolder.h"
#include "engine/services/SafeFile.h"

#include <fstream>
#include <set>

namespace fs = std::filesystem;

namespace Com::Tarv::RefData {
namespace {

// A file of the cache needs no care: while it is written no map names it yet.
void WriteDepotFile(fs::path const& file, std::string const& content) {
    std::ofstream stream(file, std::ios::binary);
    stream << content;
    // Closing writes out what is still buffered, so a full disk may show in the stream's state
    // only after this. A test before it could miss the failure.
    stream.close();
    if (!stream) throw fs::filesystem_error("The disk takes no more", file, {errno, std::generic_category()});
}

fs::path RefdataDir() { return DataFolder::Place("refds"); }
}

DepotFileManager::DepotFileManager(fs::path shippedDepots)
    : resourcesPath(std::move(shippedDepots)) {
    // A stream doesn't create folders, and listing a missing one throws. A folder that is already
    // there is no error.
    fs::create_directories(RefdataDir());
}

fs::path DepotFileManager::GetDepotFilePath(std::string const& checksum) { return RefdataDir() / checksum; }

std::string DepotFileManager::ReadDepotFile(std::string const& checksum) const {
    if (auto content = SafeFile::Read(GetDepotFilePath(checksum))) return std::move(*content);
    throw fs::filesystem_error("The depot file is missing", GetDepotFilePath(checksum),
                               std::make_error_code(std::errc::no_such_file_or_directory));
}

bool DepotFileManager::DepotFileExists(std::string const& checksum) const {
    return fs::exists(GetDepotFilePath(checksum));
}

bool DepotFileManager::AllDepotFilesExist(Checksums const& checksums) const {
    // An empty map counts as complete.
    return std::ranges::all_of(checksums, [&](auto const& entry) { return DepotFileExists(entry.second); });
}

Checksums DepotFileManager::CopyDepotFilesFromResources(std::vector<std::string> const& depotReferences) const {
    Checksums copied;
    std::string missing;
    for (auto const& reference : depotReferences) {
        auto const content = SafeFile::Read(GetResourcesDepotFilePath(resourcesPath, reference));
        if (!content) {
            // One missing depot doesn't stop the others: the names are gathered and reported
            // together after the loop.
            missing += "\n- " + reference;
            continue;
        }
        auto const checksum = Crypto::Hex(Crypto::Md5(*content));
        WriteDepotFile(GetDepotFilePath(checksum), *content);
        copied.insert_or_assign(reference, checksum);
    }
    if (!missing.empty())
        Log::Exception(Failure(
            "Couldn't locate all depots files in Resources; their stores will not be loaded - missing:" + missing));
    return copied;
}

void DepotFileManager::DeleteDepotFile(std::string const& checksum) const { fs::remove(GetDepotFilePath(checksum)); }

void DepotFileManager::DeleteUnusedDepotFiles(Checksums const& currentChecksums) const {
    // Starts with all files and strikes out those in use. Both sides build their paths from
    // RefdataDir(), so they compare as equal. An empty map would strike out nothing and empty the
    // cache.
    std::set<fs::path> unused;
    for (auto const& entry : fs::directory_iterator(RefdataDir()))
        if (entry.is_regular_file()) unused.insert(entry.path());
    for (auto const& [depot, checksum] : currentChecksums) unused.erase(GetDepotFilePath(checksum));
    for (auto const& file : unused) fs::remove(file);
    Log::Info("cleaned up " + NumberText(unused.size()) + " unused depot files not in current checksums.");
}

// "refdata-de-translation" for the depot "de-translation-55.0.0": the version stays out of the name.
fs::path DepotFileManager::GetResourcesDepotFilePath(fs::path const& resourcesPath, std::string const& depotReference) {
    // Only what follows the last dash goes, so every version of a depot leads to the same shipped
    // file. Without a dash rfind gives npos, and the whole reference is kept.
    return resourcesPath / ("refdata-" + depotReference.substr(0, depotReference.rfind('-')));
}

}
