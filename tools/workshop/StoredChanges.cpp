/*
 * Defines ftruncate64, unlink and rename in place of the C library's: each makes the system call
 * first and then passes its outcome through Noted, which counts it and, at the chosen number,
 * sleeps and kills the process.
 */
#include "tools/workshop/StoredChanges.h"

#include <atomic>
#include <csignal>
#include <sys/syscall.h>
#include <thread>
#include <unistd.h>

namespace {

std::atomic<int> counted = 0, fatal = -1;
std::chrono::microseconds delayOfKill{};

int Noted(long outcome) {
    if (++counted == fatal) {
        std::this_thread::sleep_for(delayOfKill);
        StoredChanges::Kill();
    }
    return static_cast<int>(outcome);
}

}

void StoredChanges::Count() {
    fatal = -1;
    counted = 0;
}

int StoredChanges::Counted() { return counted; }

void StoredChanges::KillAfter(int changes, std::chrono::microseconds delay) {
    Count();
    delayOfKill = delay;
    // Set last, so that a thread that meets the new limit also finds its delay. The first change
    // counts as 1 and never equals 0, hence the direct Kill below.
    fatal = changes;
    if (changes == 0) Kill();
}

void StoredChanges::Kill() {
    kill(getpid(), SIGKILL);
    std::abort();
}

// In the place of the C library's.
extern "C" {
int ftruncate64(int file, off64_t length) noexcept { return Noted(syscall(SYS_ftruncate, file, length)); }
int unlink(char const* file) noexcept { return Noted(syscall(SYS_unlink, file)); }
int rename(char const* from, char const* to) noexcept { return Noted(syscall(SYS_rename, from, to)); }
}
