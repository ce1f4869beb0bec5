#include "engine/services/FolderLock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

// The folder itself is locked, which takes no room on a full disk.
FolderLock::FolderLock(std::filesystem::path const& folder)
    : descriptor(open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC)) {
    if (descriptor < 0) throw std::system_error(errno, std::generic_category(), folder.string());
    if (flock(descriptor, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) return;
    close(descriptor);
    throw AlreadyRunning();
}

FolderLock::~FolderLock() { close(descriptor); }
