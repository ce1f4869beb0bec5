// Depot files: those shipped with the game, and the cache "refds" in the data folder, where each is named after the
// checksum of its content.
#pragma once
#include "data/refdata/depots/ChecksumRepo.h"

#include <vector>

namespace Com::Tarv::RefData {

class DepotFileManager {
public:
    explicit DepotFileManager(std::filesystem::path resourcesPath);

    std::string ReadDepotFile(std::string const& checksum) const;
    bool DepotFileExists(std::string const& checksum) const;
    bool AllDepotFilesExist(Checksums const& checksums) const;
    static std::filesystem::path GetDepotFilePath(std::string const& checksum);
    static std::filesystem::path GetResourcesDepotFilePath(std::filesystem::path const& resourcesPath,
                                                           std::string const& depotReference);

    // Puts shipped depots into the cache and says which file holds each. What isn't shipped is reported and left out.
    Checksums CopyDepotFilesFromResources(std::vector<std::string> const& depotReferences) const;

    void DeleteDepotFile(std::string const& checksum) const;
    void DeleteUnusedDepotFiles(Checksums const& currentChecksums) const;

private:
    std::filesystem::path resourcesPath;
};

}
