/*
 * Starts other programs, spreads work over threads, and reads files, lists and numbers. Errors
 * come out as a Failure with a text to show; ForEach collects those of its threads and throws them
 * once all work is done.
 */
#include "craft/Process.h"

#include "craft/Failure.h"
#include <atomic>
#include <charconv>
#include <fcntl.h>
#include <fstream>
#include <mutex>
#include <spawn.h>
#include <sstream>
#include <sys/mman.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

void Run(std::vector<std::string> arguments) {
    // A file in memory takes any amount of output without blocking the program, as a full pipe
    // would, so it can be read after the end. The close-on-exec flag keeps it from programs
    // started by other threads; the copy made as descriptor 2 does not carry the flag.
    int const complaints = memfd_create("complaints", MFD_CLOEXEC);
    if (complaints < 0) throw Failure(std::string("There is no memory for complaints: ") + std::strerror(errno));
    std::vector<char*> pointers;
    for (auto& argument : arguments) pointers.push_back(argument.data());
    pointers.push_back(nullptr);

    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_addopen(&files, 1, "/dev/null", O_WRONLY, 0);
    posix_spawn_file_actions_adddup2(&files, complaints, 2);
    pid_t process = 0;
    int error = posix_spawnp(&process, pointers[0], &files, nullptr, pointers.data(), environ);
    posix_spawn_file_actions_destroy(&files);

    int status = 0;
    if (!error) waitpid(process, &status, 0);
    // Opening it anew reads from the start, while the offset of `complaints` is shared with the
    // program and stands at the end of what it wrote.
    auto said = ReadFile("/proc/self/fd/" + std::to_string(complaints));
    close(complaints);
    if (error) throw Failure(arguments[0] + " cannot be started: " + std::strerror(error));
    // Any status but 0 counts, an exit code as well as a signal. Complaints of a program that ends
    // with 0 are dropped.
    if (status != 0)
        throw Failure(said.empty() ? arguments[0] + " failed" : said.substr(0, said.find_last_not_of('\n') + 1));
}

void ForEach(std::size_t count, std::function<void(std::size_t)> const& work) {
    std::atomic<std::size_t> next = 0;
    std::mutex mutex;
    std::string failures;
    auto worker = [&] {
        // Each number is handed out once, and a failure does not stop the remaining ones. Only
        // std::exception is caught; anything else thrown by `work` would end the program.
        for (std::size_t i; (i = next++) < count;) {
            try {
                work(i);
            } catch (std::exception const& failure) {
                std::lock_guard lock(mutex);
                failures += (failures.empty() ? "" : "\n") + std::string(failure.what());
            }
        }
    };
    {
        // The threads are joined at the end of this block, so `failures` can be read afterwards
        // without the lock. hardware_concurrency may return 0, hence at least one.
        std::vector<std::jthread> workers;
        for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i) workers.emplace_back(worker);
    }
    if (!failures.empty()) throw Failure(failures);
}

std::string ReadFile(std::string const& path) {
    std::ifstream in(path, std::ios::binary);
    if (!in) throw Failure("cannot read " + path);
    std::ostringstream text;
    text << in.rdbuf();
    return std::move(text).str();
}

// Blank parts are dropped too, but the others are not trimmed: "a; ;  b" split at ';' gives "a"
// and "  b".
std::vector<std::string> Split(std::string const& text, char separator) {
    std::vector<std::string> parts;
    std::istringstream in(text);
    for (std::string part; std::getline(in, part, separator);)
        if (part.find_first_not_of(" \n\t") != part.npos) parts.push_back(part);
    return parts;
}

float ToNumber(std::string const& text) {
    float number = 0;
    // The whole text must be a number: "12px" stops after 12 and is refused, as are an empty text
    // and a leading space.
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc{} || end != text.data() + text.size()) throw Failure("'" + text + "' is not a number");
    return number;
}
