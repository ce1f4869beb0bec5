#include "engine/services/FolderLock.h"

#include <chrono>
#include <thread>

#include <fcntl.h>
#include <sys/file.h>
#include <sys/socket.h>
#include <sys/stat.h>
#include <sys/un.h>
#include <unistd.h>

using namespace std::chrono_literals;

// Longer than a game takes to close.
static constexpr std::chrono::milliseconds patience = 15s;
// A game that hears the knock may have been told to close just before. After this time it hears no more.
static constexpr auto lastSteps = 500ms;

// A name that stands in no folder: it takes no room on a full disk, and goes with the process.
static std::pair<sockaddr_un, socklen_t> DoorOf(int folder) {
    struct stat facts {};
    fstat(folder, &facts);
    std::string const name = "quizora-" + std::to_string(facts.st_dev) + "-" + std::to_string(facts.st_ino);
    sockaddr_un address{};
    address.sun_family = AF_UNIX;
    name.copy(address.sun_path + 1, sizeof address.sun_path - 1);
    return {address, static_cast<socklen_t>(offsetof(sockaddr_un, sun_path) + 1 + name.size())};
}

static int NewSocket() { return socket(AF_UNIX, SOCK_DGRAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0); }

// False where nobody listens: that game is about to end. One that has heard it is left in peace, or its window would
// come forward again and again.
static bool Knock(int folder, bool wasHeard) {
    auto const [address, length] = DoorOf(folder);
    int const visitor = NewSocket();
    bool const listens = connect(visitor, reinterpret_cast<sockaddr const*>(&address), length) == 0;
    if (listens && !wasHeard) send(visitor, "", 0, 0);
    close(visitor);
    return listens;
}

// The folder itself is locked, which takes no room on a full disk.
FolderLock::FolderLock(std::filesystem::path const& folder)
    : descriptor(open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC)) {
    if (descriptor < 0) throw std::system_error(errno, std::generic_category(), folder.string());
    auto const start = std::chrono::steady_clock::now();
    for (bool heard = false; flock(descriptor, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK;) {
        heard = Knock(descriptor, heard);
        if (std::chrono::steady_clock::now() - start > (heard ? lastSteps : patience)) {
            close(descriptor);
            throw AlreadyRunning();
        }
        std::this_thread::sleep_for(20ms);
    }
    auto const [address, length] = DoorOf(descriptor);
    door = NewSocket();
    int const on = 1;
    setsockopt(door, SOL_SOCKET, SO_PASSCRED, &on, sizeof on);
    bind(door, reinterpret_cast<sockaddr const*>(&address), length);
}

FolderLock::~FolderLock() {
    SendVisitorsToTheQueue();
    close(descriptor);
}

// Anybody on this computer can knock, even without end. The system tells who it was.
bool FolderLock::HadVisitor() {
    constexpr int mostKnocks = 100;
    bool had = false;
    for (int i = 0; i < mostKnocks; ++i) {
        alignas(cmsghdr) std::array<char, CMSG_SPACE(sizeof(ucred))> note;
        msghdr knock{.msg_control = note.data(), .msg_controllen = note.size()};
        if (recvmsg(door, &knock, 0) < 0) break;
        auto const* const sender = CMSG_FIRSTHDR(&knock);
        had |= sender && reinterpret_cast<ucred const*>(CMSG_DATA(sender))->uid == getuid();
    }
    return had;
}

void FolderLock::SendVisitorsToTheQueue() {
    if (door >= 0) close(std::exchange(door, -1));
}
