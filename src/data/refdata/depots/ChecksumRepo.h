// Which cached file holds each depot right now: the file "rmd5" in the data folder.
#pragma once
#include "core/collections/OrderedMap.h"

#include <filesystem>

namespace Com::Tarv::RefData {

// The checksum of a depot is the name of its file in the cache.
using Checksums = OrderedMap<std::string, std::string>;

// Checksums come from the server and from disk: one that isn't a plain file name would lead out of the cache.
bool IsFileName(std::string_view checksum);

class ChecksumRepo {
public:
    ChecksumRepo();

    // Nothing when there is no usable map: then the shipped depots are needed.
    std::optional<Checksums> const& Current() const { return currentChecksums; }
    void Save(Checksums newChecksums);

    static std::filesystem::path FilePath();

private:
    std::optional<Checksums> currentChecksums;
};

}
