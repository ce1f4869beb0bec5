// Keeps a second game out of a data folder: two that write the same player would undo each other's purchases. The
// system lets go of the lock when the process ends, however it ends.
#pragma once
#include <filesystem>
#include <stdexcept>

struct AlreadyRunning : std::runtime_error {
    AlreadyRunning()
        : std::runtime_error("The game is running already") {}
};

class FolderLock {
public:
    explicit FolderLock(std::filesystem::path const& folder);
    FolderLock(FolderLock const&) = delete;
    ~FolderLock();

private:
    int descriptor;
};
