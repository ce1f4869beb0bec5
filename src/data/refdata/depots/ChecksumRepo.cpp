/*
 * Loads the map from depot to cached file once, on construction, and replaces it as a whole in
 * `Save`. A missing, unreadable or malformed file leaves `Current` empty instead of failing.
 */
#include "data/refdata/depots/ChecksumRepo.h"

#include "data/refdata/Log.h"
#include "engine/services/DataFolder.h"
#include "engine/services/SafeFile.h"
#include "engine/values/JsonRecords.h"

#include <algorithm>

namespace Com::Tarv::RefData {

bool IsFileName(std::string_view checksum) {
    constexpr std::size_t longest = 128;
    // The length 3 is given because the set ends in a NUL, which would otherwise cut it off.
    return !checksum.empty() && checksum.size() <= longest && checksum != "." && checksum != ".." &&
           checksum.find_first_of(std::string_view("/\\\0", 3)) == std::string_view::npos;
}

ChecksumRepo::ChecksumRepo() {
    try {
        auto const text = SafeFile::Read(FilePath());
        if (!text) return;
        auto checksums = FromJson<Checksums>(Json::Parse(*text));
        for (auto const& [depot, checksum] : checksums)
            if (!IsFileName(checksum)) throw InvalidFormat("Not a checksum: \"" + checksum + "\"");
        // Reached only when every name has passed, so one bad entry discards the whole map.
        currentChecksums = std::move(checksums);
    } catch (std::exception const& cause) {
        Log::Exception(
            Failure(std::string("Error loading cached checksums (will boot w/ shipped refdata): ") + cause.what()));
    }
}

void ChecksumRepo::Save(Checksums newChecksums) {
    // Disk first: if the write throws, memory keeps the old map.
    SafeFile::Write(FilePath(), ToJson(newChecksums).Write());
    currentChecksums = std::move(newChecksums);
}

std::filesystem::path ChecksumRepo::FilePath() { return DataFolder::Place("rmd5"); }

}
