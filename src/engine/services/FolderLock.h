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
    // Throws AlreadyRunning where another game goes on, which hears of it. One that is closing is waited for.
    explicit FolderLock(std::filesystem::path const& folder);
    FolderLock(FolderLock const&) = delete;
    ~FolderLock();

    // The same user has opened the game again since the last time this was asked.
    bool HadVisitor();
    // This game is closing: from now on visitors wait for its end.
    void SendVisitorsToTheQueue();

private:
    int descriptor;
    int door = -1;
};
